import { router } from 'expo-router';
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { apiPath } from '@/core/api/apiPath';
import { useStore } from '@/core/state/store';
import { boxOfList } from '@/geo/bounds';
import OstraMap from '@/maps/view/OstraMap';
import { flySupported } from '@/platform/screen/webView';
import { Icon } from '@/ui/Icon';
import { Column } from '@/ui/layout';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type OutingRef } from '../records';
import { buildMarkers } from '../stats/markers';
import { buildColoredRuns, greyBelow } from '../stats/runs';
import { scaleFor } from '../stats/scales';
import { type Analysis } from './analysis';
import { Legend } from './Legend';
import { ModeChips } from './ModeChips';
import { PANEL_OVERLAP } from './OutingPanel';
import { type Looking } from './useLook';

const NONE: never[] = [];
const UNITS = { speed: 'км/ч', hr: '% HRmax', tech: 'из 10', grade: '' };

function flyRoute(outing: OutingRef): string {
  if (!outing.isEvent) return apiPath`/fly?rideId=${outing.rideId}&mode=view`;
  return apiPath`/fly?eventId=${outing.eventId}&mode=view` + (outing.day ? apiPath`&day=${outing.day}` : '');
}

type OutingMapProps = { outing: OutingRef; analysis: Analysis; looking: Looking };

export function OutingMap({ outing, analysis, looking }: OutingMapProps) {
  const { points, axis, stats, hrMax, techByKm, modes } = analysis;
  const { trackMode, view, chartPin, focusBounds } = useStore(looking.look);
  const { top } = useSafeAreaInsets();
  const runs = useMemo(
    () => greyBelow(buildColoredRuns({ pts: points, trackMode, hrMax, mapWin: view, techByKm, axis })),
    [points, trackMode, hrMax, view, techByKm, axis],
  );
  const markers = useMemo(() => buildMarkers(points, stats, chartPin), [points, stats, chartPin]);
  // Left to itself the map would frame the track for a whole screen, half of it under the panel.
  const bounds = boxOfList(points);
  const whole = bounds && {
    bounds,
    key: 'whole',
    padding: { top: top + 138, bottom: 44, left: 40, right: 70 },
  };
  return (
    <View style={styles.area}>
      <OstraMap
        style={StyleSheet.absoluteFill}
        theme={T.mapTheme}
        gpxPoints={runs ? NONE : points}
        gpxTracks={runs ?? NONE}
        checkpoints={markers}
        focusBounds={focusBounds ?? whole}
        bottomInset={PANEL_OVERLAP}
        on3DPress={flySupported() ? () => router.navigate(flyRoute(outing)) : undefined}
      />
      <View style={[styles.modes, { top: top + 58 }]}>
        <ModeChips modes={modes} value={trackMode} onChange={looking.setMode} />
      </View>
      {trackMode ? (
        <Legend entries={scaleFor(trackMode)} style={[styles.legend, { top: top + 96 }]}>
          {UNITS[trackMode] ? (
            <Txt kind="micro" color={C.mu2}>
              {UNITS[trackMode]}
            </Txt>
          ) : null}
        </Legend>
      ) : null}
    </View>
  );
}

export const NoTrack = ({ isEvent }: { isEvent: boolean }) => (
  <Column style={[styles.area, styles.empty]}>
    <Icon name="map-outline" size={40} color={C.mu2} />
    <Txt kind="h2" color={C.mu} center>
      {isEvent ? 'GPS-трек события пока не записан' : 'Трек без точек'}
    </Txt>
    {isEvent ? (
      <Txt kind="bodySm" color={C.mu2} center>
        Он появится, когда запись во время события будет сохранять маршрут.
      </Txt>
    ) : null}
  </Column>
);

const styles = StyleSheet.create({
  area: { flex: 1 },
  empty: { alignItems: 'center', justifyContent: 'center', padding: 32, backgroundColor: C.bg3 },
  modes: { position: 'absolute', left: 0, maxWidth: '100%' },
  legend: {
    position: 'absolute',
    left: 14,
    maxWidth: '93%',
    paddingHorizontal: 9,
    paddingVertical: 5,
    borderRadius: 9,
    backgroundColor: C.bg2 + 'e6',
    pointerEvents: 'none',
  },
});
