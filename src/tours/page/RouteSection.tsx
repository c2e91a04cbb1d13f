import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';

import { type PageProps } from '@/events/context/context';
import { MapDlButton } from '@/events/page/MapDlButton';
import { routePoints } from '@/events/page/routePoints';
import { routeSub } from '@/events/page/routeSub';
import { Section } from '@/events/page/Section';
import OstraMap from '@/maps/view/OstraMap';
import { T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

export function RouteSection({ ctx: { id, event, mapPack, onDownloadMap } }: PageProps) {
  const { friendlyRoute, locationLat: lat, locationLng: lng } = event;
  const points = routePoints(friendlyRoute);
  const meeting = useMemo(
    () => (lat && lng ? [{ id: 'meet', type: 'START', name: 'Сбор', lat, lng, order: 0 }] : []),
    [lat, lng],
  );
  if (points.length === 0) return null;
  return (
    <Section title="Маршрут" right={<MapDlButton mapPack={mapPack} onDownloadMap={onDownloadMap} />}>
      <View style={styles.frame}>
        <OstraMap
          theme={T.mapTheme}
          offlineKey={id}
          gpxPoints={points}
          checkpoints={meeting}
          style={styles.map}
        />
      </View>
      <Txt kind="note">{routeSub(points.length, friendlyRoute?.distanceKm)}</Txt>
    </Section>
  );
}

const styles = StyleSheet.create({
  frame: { height: 220, borderRadius: T.radius.lg, overflow: 'hidden' },
  map: { flex: 1 },
});
