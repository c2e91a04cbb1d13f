import { type Href, router } from 'expo-router';
import { Fragment } from 'react';

import { api } from '@/core/api/client';
import { useLoad } from '@/core/load/load';
import { type RoleApplications } from '@/profile/records';
import { SectionTitle } from '@/ui/layout';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { ScreenScroll } from '@/ui/screen';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Access, CREATE_KINDS, type CreateKind } from './kinds';
import { TypeCard } from './TypeCard';

type Rights = { granted: readonly string[]; isAdmin: boolean };

async function loadRights(): Promise<Rights> {
  const [roles, profile] = await Promise.all([
    api.get<RoleApplications | null>('/roles/my').catch(() => null),
    api.get<{ isAdmin?: unknown } | null>('/profile').catch(() => null),
  ]);
  return { granted: roles?.granted ?? [], isAdmin: profile?.isAdmin === true };
}

function stateOf({ role }: CreateKind, { granted, isAdmin }: Rights): Access {
  if (!role) return 'open';
  return isAdmin || granted.includes(role) ? 'granted' : 'locked';
}

export function EventTypeChooser({ onBeforeNavigate }: { onBeforeNavigate?: () => void }) {
  const { data: rights } = useLoad<Rights>('rights', (show) => loadRights().then(show));
  if (!rights) return <Spinner size="large" color={C.acc} style={{ flex: 1 }} />;

  function open(kind: CreateKind, state: Access) {
    onBeforeNavigate?.();
    router.navigate((state === 'locked' ? `/role-apply?role=${kind.role}` : kind.route) as Href);
  }

  return (
    <ScreenScroll>
      {CREATE_KINDS.map((kind, i) => {
        const state = stateOf(kind, rights);
        return (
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
    </ScreenScroll>
  );
}
