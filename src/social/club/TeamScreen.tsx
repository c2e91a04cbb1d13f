import { useCallback, useMemo, useState } from 'react';

import { useFocusReading } from '@/core/load/screenFocus';
import { useStore } from '@/core/state/store';
import { IconButton } from '@/ui/controls/IconButton';
import { TitleSegs } from '@/ui/controls/TitleSegs';
import { KeyboardPad } from '@/ui/keyboard';
import { Row, SectionTitle } from '@/ui/layout';
import { LuxEmpty, ShimmerList } from '@/ui/lux';
import { Loaded, Screen, ScreenScroll } from '@/ui/screen';
import { shareText } from '@/ui/shareText';
import { Txt } from '@/ui/Txt';

import { useGate } from '../gate/gate';
import { type TeamRecord } from '../records';
import { canOpenManagement, openTeamScreen, useTeamId } from '../team';
import { FeedTab, Rides } from './FeedTab';
import { upcomingRides } from './rides';
import { RosterTab } from './Roster';
import { createTeamPage, type PageState, type TeamPage } from './teamPage';
import { shareMessage } from './texts';

/** The sections come one by one: the spinner of a pull waits for none of them. */
const PULL_MS = 600;

const HeaderButtons = ({ id, team }: { id: string; team: TeamRecord }) => (
  <>
    <IconButton
      icon="share-outline"
      label="Поделиться ссылкой на сообщество"
      onPress={() => shareText(shareMessage(id, team))}
    />
    {canOpenManagement(team) ? (
      <IconButton
        icon="settings-outline"
        label="Управление командой"
        onPress={() => openTeamScreen('manage', id)}
      />
    ) : null}
  </>
);

function Tabs({ page, team, state }: { page: TeamPage; team: TeamRecord; state: PageState }) {
  const [tab, setTab] = useState<'feed' | 'rides' | 'roster'>('feed');
  // Above the tabs: an opening stays under way, whichever is shown.
  const gate = useGate();
  const tabs = [
    { key: 'feed', label: 'Лента' },
    { key: 'rides', label: 'Выезды', badge: upcomingRides(state.rides).length, plain: true },
    { key: 'roster', label: 'Состав', badge: team.memberCount ?? 0, plain: true },
  ] as const;
  return (
    <>
      <Row>
        <TitleSegs items={tabs} value={tab} onChange={setTab} />
      </Row>
      {tab === 'feed' ? <FeedTab page={page} team={team} state={state} gate={gate} /> : null}
      {tab === 'rides' ? (
        <>
          <SectionTitle>ВЫЕЗДЫ КЛУБА</SectionTitle>
          {state.rides.length ? (
            <Rides page={page} team={team} rides={state.rides} />
          ) : (
            <Txt kind="note">Выездов пока нет</Txt>
          )}
        </>
      ) : null}
      {tab === 'roster' ? <RosterTab id={page.id} team={team} standings={state.standings} /> : null}
    </>
  );
}

export function TeamScreen() {
  const id = useTeamId();
  const page = useMemo(() => createTeamPage(id), [id]);
  const state = useStore(page.state);
  const team = state.team === 'gone' ? null : state.team;
  useFocusReading(useCallback(() => page.read(false), [page]));

  const record = {
    data: team ?? undefined,
    error: state.failure,
    loading: false,
    reload: () => page.load(true),
  };

  function pull() {
    void page.load(true);
    return new Promise((resolve) => setTimeout(resolve, PULL_MS));
  }
  return (
    <Screen
      title={team?.name?.toUpperCase()}
      fallback="/teams"
      right={team && <HeaderButtons id={id} team={team} />}
    >
      <ScreenScroll onRefresh={pull}>
        {state.team === 'gone' ? (
          <LuxEmpty icon="search-outline" title="Сообщество не найдено" sub="Возможно, его распустили" />
        ) : (
          <Loaded query={record} placeholder={<ShimmerList count={4} height={90} />}>
            {(team) => <Tabs key={id} page={page} team={team} state={state} />}
          </Loaded>
        )}
      </ScreenScroll>
      {/* Android brings a field above the keyboard only where what scrolls ends there. */}
      <KeyboardPad />
    </Screen>
  );
}
