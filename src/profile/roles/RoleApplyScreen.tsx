import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';

import { readFresh } from '@/core/api/readFresh';
import { useGoBack } from '@/core/links/goBack';
import { useLoad } from '@/core/load/load';
import { useLeaveForm } from '@/ui/form';
import { KeyboardPad } from '@/ui/keyboard';
import { Loaded, Screen, ScreenScroll } from '@/ui/screen';

import { PaneSpinner } from '../PaneSpinner';
import { readProfile } from '../readProfile';
import { type ProfileRecord, type RoleApplication, type RoleApplications, type RoleName } from '../records';
import { ApplicationForm } from './ApplicationForm';
import { ApplicationState } from './ApplicationState';
import { NoticeCard } from './NoticeCard';
import { GRANTED, type RoleForm, roleForm, roleNamed, ROLES } from './roles';

export function RoleApplyScreen() {
  const role = roleNamed(useLocalSearchParams<{ role?: string }>().role);
  return <RoleApply key={role} role={role} />;
}

/** Without the applications nobody may apply: a new one takes the place of the one that waits. */
const readBoth = () =>
  Promise.all([readFresh<RoleApplications>('/roles/my'), readProfile().catch(() => null)]);

function RoleApply({ role }: { role: RoleName }) {
  const query = useLoad<[RoleApplications, ProfileRecord | null]>(role, (show) => readBoth().then(show));
  const [sent, setSent] = useState<RoleApplication>();
  const [editing, setEditing] = useState(false);
  const [typed, setTyped] = useState<RoleForm>();
  const leave = useLeaveForm(typed !== undefined, useGoBack());

  const [roles, profile = null] = query.data ?? [];
  const application = sent ?? roles?.applications?.[role];
  const form = typed ?? roleForm(application, profile);

  function onSent() {
    setSent({ ...application, ...form, status: 'pending' });
    setEditing(false);
    setTyped(undefined);
  }
  return (
    <Screen title="Верификация" onBack={leave}>
      <Loaded query={query} placeholder={<PaneSpinner color={ROLES[role].color} />}>
        {() => (
          <ScreenScroll>
            <NoticeCard notice={ROLES[role]} />
            {roles?.granted?.includes(role) ? (
              <NoticeCard tinted notice={GRANTED} />
            ) : application && !editing ? (
              <ApplicationState application={application} onEdit={() => setEditing(true)} />
            ) : (
              <ApplicationForm role={role} form={form} onChange={setTyped} onSent={onSent} />
            )}
          </ScreenScroll>
        )}
      </Loaded>
      <KeyboardPad />
    </Screen>
  );
}
