import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { listOf } from '@/core/api/record';
import OstraMap from '@/maps/view/OstraMap';
import { Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { Pill } from '@/ui/Pill';
import { Screen } from '@/ui/screen';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { MapBar } from '../MapWindow';
import { Waiting } from '../parts';
import { PollFailure, useMonitor } from './monitor';
import { type LivePositions } from './records';

const EVERY_MS = 4000;
const pathOf = (eventId: string) => apiPath`/events/${eventId}/live/positions`;

/** Where every rider who transmits was last. */
export function LiveMapScreen() {
  const { eventId, event, data, error, isFirst } = useMonitor<LivePositions>(pathOf, EVERY_MS);
  const riders = useMemo(() => listOf(data?.positions), [data]);
  const online = data?.online ?? 0;
  const { locationLat: lat, locationLng: lng } = event ?? {};
  const cell = (text: string, color: string) => (
    <Txt kind="bodySm" weight="700" color={color} center grow>
      {text}
    </Txt>
  );

  return (
    <Screen
      title="Живая карта"
      subtitle={event?.title ?? '...'}
      right={<Pill icon="ellipse" label={`${online} в эфире`} color={HUE.green} outlined />}
    >
      <PollFailure error={error} />
      <View style={styles.fill}>
        <OstraMap
          riders={riders}
          offlineKey={eventId}
          initialRegion={lat && lng ? { lat, lng } : null}
          showUserLocation
          style={styles.fill}
        />
        {isFirst ? (
          <View style={[StyleSheet.absoluteFill, styles.dimmed]}>
            <Waiting />
          </View>
        ) : riders.length || !data ? null : (
          <Panel flush style={styles.nobody}>
            <ListRow
              icon="radio-outline"
              title="Пока никто не транслирует"
              sub="Позиции появятся, когда участники включат трансляцию геопозиции"
            />
          </Panel>
        )}
      </View>
      <MapBar>
        {cell(`${online} онлайн`, HUE.green)}
        {cell(`${(data?.count ?? 0) - online} оффлайн`, C.mu)}
        {cell(`обновление ${EVERY_MS / 1000} с`, C.mu2)}
      </MapBar>
    </Screen>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  dimmed: { backgroundColor: C.bg + '99' },
  nobody: { position: 'absolute', top: 12, left: 16, right: 16, pointerEvents: 'none' },
});
