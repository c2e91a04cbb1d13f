import { useLocalSearchParams } from 'expo-router';
import { ScrollView } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { dotted } from '@/core/text/names';
import { ComparedTrack, useConformanceMap } from '@/race/course/ComparedTrack';
import { candidatesOf } from '@/race/course/conformance';
import { type ConformanceCandidate } from '@/race/course/records';
import { dayOfQuery } from '@/race/results/DayTabs';
import { Column } from '@/ui/layout';
import { Screen } from '@/ui/screen';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { DecidedShortcut, PendingShortcut } from './ShortcutRow';

const isPending = ({ status }: ConformanceCandidate) => status === 'PENDING';

/** One rider's day against the reference, where each shortcut is decided. */
export function ConformanceMapScreen() {
  const params = useLocalSearchParams<{ eventId: string; regId: string; day?: string }>();
  const { eventId, regId } = params;
  const day = dayOfQuery(params.day);
  const query = useConformanceMap(eventId, regId, day);
  const { rider, source, coveragePct, deviationM } = query.data ?? {};

  // The facts may need two lines, which the usual header does not give.
  const heading = (
    <Column grow gap={0}>
      <Txt role="heading" kind="h1" lines={1}>
        {dotted(rider?.startNumber != null && `№${rider.startNumber}`, rider?.name || 'Трек участника')}
      </Txt>
      <Txt kind="caption" color={C.mu2} lines={2} style={{ fontSize: 11 }}>
        {dotted(
          `День ${day}`,
          source && (source === 'RECORDED' ? 'запись' : 'трансляция'),
          coveragePct != null && `эталон пройден на ${coveragePct}%`,
          deviationM && `коридор ${deviationM} м`,
        )}
      </Txt>
    </Column>
  );

  return (
    <Screen title={heading} fallback={apiPath`/organizer/conformance?eventId=${eventId}`}>
      <ComparedTrack query={query} eventId={eventId} trackLabel="Трек участника">
        {(map, zoomTo) => {
          const shortcuts = candidatesOf(map, 'SHORTCUT');
          const rowOf = (shortcut: ConformanceCandidate) => ({ shortcut, onZoom: () => zoomTo(shortcut) });
          return (
            <ScrollView style={{ maxHeight: 190 }}>
              {shortcuts.filter(isPending).map((one) => (
                <PendingShortcut key={one.id} {...rowOf(one)} eventId={eventId} reload={query.reload} />
              ))}
              {shortcuts
                .filter((one) => !isPending(one))
                .map((one) => (
                  <DecidedShortcut key={one.id} {...rowOf(one)} />
                ))}
            </ScrollView>
          );
        }}
      </ComparedTrack>
    </Screen>
  );
}
