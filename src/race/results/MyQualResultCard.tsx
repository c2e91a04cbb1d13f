/*
 * Loads the rider's own qualification result for an event and shows the time, with the place and
 * the class when they are known. Until there is data that says it has a result, it renders
 * nothing, so a first load shows no spinner and a failed one no message.
 */
import { Text } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { useApi } from '@/core/load/useApi';
import { classLabel } from '@/events/classes';
import { Column, Panel, Row } from '@/ui/layout';
import { IconTile } from '@/ui/ListRow';
import { C, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type MyQualResult } from './records';
import { fmtMinutes } from './times';

/** Nothing, until the rider has a time in the qualification. */
export function MyQualResultCard({ eventId, asOf }: { eventId: string; asOf?: unknown }) {
  const { data } = useApi<MyQualResult>(apiPath`/events/${eventId}/race/my-qual-result`, {
    onFocus: false,
    asOf,
  });
  if (!data?.hasResult) return null;
  // The class is written only inside the place's text: place 3 adds «3 место» and then the class,
  // while a null place leaves the time alone.
  const { totalTimeSec, place, className } = data;
  return (
    <Panel>
      <Row gap={12}>
        <IconTile icon="stopwatch-outline" color={C.pur} />
        <Column grow gap={2}>
          <Txt kind="caption" color={C.mu}>
            Квалификация · ваш результат
          </Txt>
          <Txt kind="h1">
            {fmtMinutes(totalTimeSec)}
            {place == null ? null : (
              <Text style={{ color: readable(C.gold) }}>
                {`  ·  ${place} место${className ? ` в ${classLabel(className)}` : ''}`}
              </Text>
            )}
          </Txt>
        </Column>
      </Row>
    </Panel>
  );
}
