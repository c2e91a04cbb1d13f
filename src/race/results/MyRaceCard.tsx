/*
 * Shows the rider's own result of one race day, with the track summary and the caller's actions
 * beneath it. The chosen day is local state and part of the request path, so a press on a tab asks
 * for another path. The answer then picks what is drawn: nothing for an unregistered rider, a
 * spinner or a retry panel, a note that the day has no result yet, or the full summary.
 */
import { router } from 'expo-router';
import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { useApi } from '@/core/load/useApi';
import { type MyRaceResult } from '@/events/records/race';
import { Column, Panel } from '@/ui/layout';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ActionsRow, type CardAction } from './cards/ActionsRow';
import { placeOf, trackSummary } from './cards/myResult';
import { ResultSummary } from './cards/ResultSummary';
import { TrackBox } from './cards/TrackBox';
import { DayTabs } from './DayTabs';
import { medalOf } from './times';

type MyRaceCardProps = {
  eventId: string;
  twoDay?: boolean;
  /** Of the rider's registration. It wins over the result's. */
  className?: string | null;
  actions?: readonly CardAction[];
  /** The result is read again whenever this changes. */
  asOf?: unknown;
};

/** The rider's own result of a race day. */
export function MyRaceCard({ eventId, twoDay, className, actions, asOf }: MyRaceCardProps) {
  // Without twoDay there are no tabs, and the day stays 1.
  const [day, setDay] = useState(1);
  const path = apiPath`/events/${eventId}/race/my-result?day=${day}`;
  const { data: result, error, loading, reload } = useApi<MyRaceResult>(path, { onFocus: false, asOf });
  // Only an explicit false hides the card. An answer that has not come yet goes on to the spinner
  // below.
  if (result?.registered === false) return null;

  // An error hides an answer without a result, but a result that is at hand stays on show even
  // when an error comes with it.
  if (!result || (error && !result.hasResult)) {
    return (
      <Panel>
        {loading ? (
          <Spinner style={{ padding: 16 }} />
        ) : (
          <Txt color={C.mu}>Не удалось загрузить результат</Txt>
        )}
        {loading ? null : (
          <ActionsRow
            actions={[{ icon: 'refresh', label: 'Повторить', onPress: reload }, ...(actions ?? [])]}
          />
        )}
      </Panel>
    );
  }

  // The panel's border takes this colour with 55 appended as hex alpha, 85 of 255 or one third, so
  // it has to be a six-digit hex colour.
  const medal = medalOf(placeOf(result));
  const track = trackSummary(result);
  // The assertion on registrationId holds because TrackBox passes this on only when hasMap is
  // true, and trackSummary sets hasMap only for a result that has a registrationId.
  const openMap = () =>
    router.navigate(
      apiPath`/event/my-track/${eventId}?regId=${result.registrationId!}&day=${day}&twoDay=${twoDay ? 1 : 0}`,
    );
  return (
    <Column>
      {twoDay ? <DayTabs compact day={day} onChange={setDay} style={{ alignSelf: 'flex-end' }} /> : null}
      <Panel gap={12} style={medal ? { borderColor: medal + '55' } : null}>
        {result.hasResult ? (
          <>
            <ResultSummary result={result} code={className || result.className} />
            {track ? <TrackBox {...track} onOpen={openMap} /> : null}
          </>
        ) : (
          <Txt color={C.mu}>Результат за день {day} ещё не зафиксирован</Txt>
        )}
        <ActionsRow actions={actions} />
      </Panel>
    </Column>
  );
}
