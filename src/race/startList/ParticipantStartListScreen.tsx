/*
 * Shows riders the published start list of one race day. RaceDayScreen supplies the event, the day
 * and the zone; PublishedList loads the list, cuts it into sections and hands them to EntryList,
 * or explains that nothing is published yet.
 */
import { useLocalSearchParams } from 'expo-router';
import { useMemo } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { useApi } from '@/core/load/useApi';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { LuxEmpty } from '@/ui/lux';
import { Loaded } from '@/ui/screen';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type StartList } from '../course/records';
import { type RaceDay, RaceDayScreen } from '../results/RaceDayScreen';
import { EntryList } from './EntryList';
import { buildSections, summaryOf } from './sections';

/**
 * The day and the status go into the request, so the server picks the list; buildSections does not
 * check the status again.
 */
function PublishedList({ eventId, day, zone }: Pick<RaceDay, 'eventId' | 'day' | 'zone'>) {
  // A route parameter may come as an array when it is repeated; the first value is used.
  const { mine } = useLocalSearchParams<{ mine?: string | string[] }>();
  const query = useApi<{ startList?: StartList | null }>(
    apiPath`/events/${eventId}/start-list?day=${day}&status=PUBLISHED`,
    { onFocus: false },
  );
  const list = query.data?.startList;
  // EntryList memoises its lines on this array, so a new one at each render would undo that.
  const sections = useMemo(() => buildSections(list, zone), [list, zone]);

  // A list with no entries counts as not published. This stands before the error check, so a list
  // already loaded stays on screen when a later request fails.
  if (list && sections.length) {
    const summary = (
      <Row>
        <Icon name="flag" size={15} color={C.accTxt} />
        <Txt weight="700">{summaryOf(list)}</Txt>
      </Row>
    );
    return (
      <EntryList
        sections={sections}
        format={list.format}
        mine={[mine].flat()[0]}
        zone={zone}
        header={summary}
      />
    );
  }
  // Without a network an earlier "not yet" may have long been untrue.
  const known = query.error ? { ...query, data: undefined } : query;
  // The empty state is drawn for an answer without riders; on an error the data has been taken
  // away.
  return (
    <Loaded query={known} placeholder={<Spinner size="large" style={{ flex: 1 }} />}>
      {() => (
        <LuxEmpty
          icon="list-outline"
          title="Ведомость ещё не опубликована"
          sub="Организатор опубликует стартовый порядок ближе к гонке. Загляните позже."
        />
      )}
    </Loaded>
  );
}

/**
 * The key makes each day a fresh PublishedList, so nothing held by the component for one day
 * carries over to another.
 */
export const ParticipantStartListScreen = () => (
  <RaceDayScreen title="СТАРТОВАЯ ВЕДОМОСТЬ">
    {({ eventId, day, zone }) => <PublishedList key={day} eventId={eventId} day={day} zone={zone} />}
  </RaceDayScreen>
);
