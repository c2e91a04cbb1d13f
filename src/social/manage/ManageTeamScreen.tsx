import { type ComponentProps, useState } from 'react';
import { View } from 'react-native';

import { useGoBack } from '@/core/links/goBack';
import { ChipRow } from '@/ui/controls/ChipRow';
import { useLeaveForm } from '@/ui/form';
import { KeyboardPad } from '@/ui/keyboard';
import { ShimmerList } from '@/ui/lux';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { Loaded, Screen, ScreenScroll } from '@/ui/screen';

import { AddItemSheet } from '../merch/AddItemSheet';
import { newOrderCount, NO_ITEM } from '../merch/merch';
import { MerchDesk } from '../merch/MerchDesk';
import { type TeamRecord } from '../records';
import { isOwner, teamRoute, useTeamId } from '../team';
import { Journal } from './Journal';
import { PeopleSection } from './PeopleSection';
import { DangerZone, ProfileSection } from './ProfileSection';
import { type ManageTab, tabsOf } from './rights';
import { type Management, useManagement } from './useManagement';
import { type ProfileForm, useProfileForm } from './useProfileForm';

type TabsProps = {
  management: Management;
  team: TeamRecord;
  profile: ProfileForm;
  /** The item that is being added to the catalogue. */
  item: Pick<ComponentProps<typeof AddItemSheet>, 'draft' | 'setDraft'>;
};

function Tabs({ management, team, profile, item }: TabsProps) {
  const { id, items, orders, reloadMerch } = management;
  const [chosen, setChosen] = useState<ManageTab | null>(null);
  const [adding, setAdding] = useState(false);
  const tabs = tabsOf(team, { requests: management.requests.length, orders: newOrderCount(orders) });
  const tab = (tabs.find(({ key }) => key === chosen) ?? tabs[0]!).key;
  return (
    <>
      <View style={{ paddingBottom: 6 }}>
        <ChipRow items={tabs} value={tab} onChange={setChosen} />
      </View>
      {tab === 'people' ? (
        <PeopleSection management={management} team={team} />
      ) : (
        <ScreenScroll key={tab}>
          <FadeInUp>
            {tab === 'profile' && team.perms?.editTeam ? (
              <ProfileSection logoUrl={team.logoUrl} profile={profile} />
            ) : null}
            {tab === 'profile' && isOwner(team) ? <DangerZone id={id} /> : null}
            {tab === 'merch' ? (
              <MerchDesk items={items} orders={orders} reload={reloadMerch} onAdd={() => setAdding(true)} />
            ) : null}
            {tab === 'money' ? <Journal log={management.log} /> : null}
          </FadeInUp>
        </ScreenScroll>
      )}
      {/* Android brings a field above the keyboard only where what scrolls ends there. */}
      <KeyboardPad />
      <AddItemSheet
        {...item}
        teamId={id}
        visible={adding}
        onClose={() => setAdding(false)}
        onAdded={reloadMerch}
      />
    </>
  );
}

function Manage({ id }: { id: string }) {
  const management = useManagement(id);
  const team = management.record.data;
  const profile = useProfileForm(management);
  const [draft, setDraft] = useState(NO_ITEM);
  const leave = useLeaveForm(profile.changed || draft !== NO_ITEM, useGoBack(teamRoute(id)));
  return (
    <Screen title="Управление" subtitle={team?.name} onBack={leave}>
      {team ? (
        <Tabs management={management} team={team} profile={profile} item={{ draft, setDraft }} />
      ) : (
        <ScreenScroll>
          <Loaded
            query={{ ...management.record, reload: management.reload }}
            placeholder={<ShimmerList count={5} height={64} />}
          >
            {() => null}
          </Loaded>
        </ScreenScroll>
      )}
    </Screen>
  );
}

export function ManageTeamScreen() {
  const id = useTeamId();
  return <Manage key={id} id={id} />;
}
