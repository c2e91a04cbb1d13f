import { type Href, router } from 'expo-router';
import { Fragment } from 'react';

import { type Query, useApi } from '@/core/load/useApi';
import { type RoleApplications } from '@/profile/records';
import { SectionTitle } from '@/ui/layout';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { NotLoaded } from '@/ui/NotLoaded';
import { ScreenScroll } from '@/ui/screen';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Access, CREATE_KINDS, type CreateKind } from './kinds';
import { TypeCard } from './TypeCard';

const isPending = ({ data, error }: Pick<Query<unknown>, 'data' | 'error'>) => !data && !error;

export function EventTypeChooser({ onBeforeNavigate }: { onBeforeNavigate?: () => void }) {
  const roles = useApi<RoleApplications>('/roles/my');
  const profile = useApi<{ isAdmin?: unknown }>('/profile');
  if (isPending(roles) || isPending(profile))
    return <Spinner size="large" color={C.acc} style={{ flex: 1 }} />;

  /** null while nobody knows: whoever is verified must not be sent to apply. */
  function stateOf({ role }: CreateKind): Access | null {
    if (!role) return 'open';
    if (profile.data?.isAdmin === true || roles.data?.granted?.includes(role)) return 'granted';
    return roles.data && profile.data ? 'locked' : null;
  }

  function open(kind: CreateKind, state: Access) {
    onBeforeNavigate?.();
    router.navigate((state === 'locked' ? `/role-apply?role=${kind.role}` : kind.route) as Href);
  }

  return (
    <ScreenScroll>
      {CREATE_KINDS.map((kind, i) => {
        const state = stateOf(kind);
        return state === null ? null : (
          <Fragment key={kind.key}>
            {kind.section ? (
              <FadeInUp delay={i * 60}>
                <SectionTitle>{kind.section}</SectionTitle>
                {kind.sectionSub ? (
                  <Txt kind="caption" color={C.mu} style={{ paddingHorizontal: 2 }}>
                    {kind.sectionSub}
                  </Txt>
                ) : null}
              </FadeInUp>
            ) : null}
            <TypeCard t={kind} state={state} delay={40 + i * 60} onPress={() => open(kind, state)} />
          </Fragment>
        );
      })}
      {CREATE_KINDS.some((kind) => stateOf(kind) === null) ? (
        <NotLoaded reload={() => Promise.all([roles.reload(), profile.reload()])}>
          Не удалось проверить, какие ещё события вы можете создать
        </NotLoaded>
      ) : null}
    </ScreenScroll>
  );
}
