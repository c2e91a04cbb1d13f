import { type ReactNode, useMemo, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { apiPath } from '@/core/api/apiPath';
import { type ApiError } from '@/core/api/error';
import { type Query, useApi } from '@/core/load/useApi';
import OstraMap from '@/maps/view/OstraMap';
import { type OstraMapProps } from '@/maps/view/types';
import { Button } from '@/ui/controls/Button';
import { Row } from '@/ui/layout';
import { LuxEmpty } from '@/ui/lux';
import { Spinner } from '@/ui/Spinner';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { conformanceLines, isCompared, type Layer, type Layers, LINE_COLOR, lineBounds } from './conformance';
import { FilterChip, Swatch } from './FilterChip';
import { type ConformanceCandidate, type ConformanceMap } from './records';

export const useConformanceMap = (eventId: string, regId: string, day: string | number) =>
  useApi<ConformanceMap>(apiPath`/events/${eventId}/race/conformance/${regId}/map?day=${day}`, {
    onFocus: false,
  });

type Look = {
  eventId: string;
  /** The chip of the rider's own track. */
  trackLabel: string;
  /** Below the chips: the shortcuts. */
  children: (map: ConformanceMap, zoomTo: (shortcut: ConformanceCandidate) => void) => ReactNode;
};

/** All below the header of a screen that holds a rider's day against the reference. */
export function ComparedTrack({ query, ...look }: Look & { query: Query<ConformanceMap> }) {
  if (query.data) return <MapAndPanel map={query.data} {...look} />;
  if (query.loading || !query.error) return <Spinner size="large" style={styles.fill} />;
  return (
    <LuxEmpty
      icon="warning-outline"
      tone="gold"
      title={(query.error as ApiError).message || 'Ошибка загрузки'}
      action={<Button label="Повторить" onPress={query.reload} style={styles.retry} />}
    />
  );
}

function MapAndPanel({ map, eventId, trackLabel, children }: Look & { map: ConformanceMap }) {
  const { bottom } = useSafeAreaInsets();
  const [on, setOn] = useState<Layers>({ ok: true, miss: true, off: true, part: true });
  const [focus, setFocus] = useState<OstraMapProps['focusBounds']>(null);
  const lines = useMemo(() => conformanceLines(map, on), [map, on]);

  function zoomTo({ line }: ConformanceCandidate) {
    const bounds = lineBounds(line);
    // A new key each time: the same shortcut is framed again after the map was dragged away.
    if (bounds) setFocus((before) => ({ bounds, key: Number(before?.key ?? 0) + 1 }));
  }
  const chip = (layer: Layer, label: string) => (
    <FilterChip
      label={label}
      on={on[layer]}
      color={LINE_COLOR[layer]}
      bold={layer === 'miss'}
      onPress={() => setOn((now) => ({ ...now, [layer]: !now[layer] }))}
    />
  );

  return (
    <>
      <OstraMap
        gpxTracks={lines}
        offlineKey={eventId}
        theme={T.mapTheme}
        focusBounds={focus}
        style={styles.fill}
      />
      <View style={[styles.panel, { paddingBottom: bottom + 8 }]}>
        <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.chips}>
          {isCompared(map) ? (
            <>
              {chip('ok', 'Проехал')}
              {chip('miss', 'Не был')}
            </>
          ) : (
            <Row gap={6}>
              <Swatch color={LINE_COLOR.ref} />
              <Txt kind="caption" color={C.mu}>
                Эталон
              </Txt>
            </Row>
          )}
          {chip('off', 'Вне трека')}
          {chip('part', trackLabel)}
        </ScrollView>
        {children(map, zoomTo)}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  retry: { marginTop: 18 },
  panel: { borderTopWidth: 1, borderTopColor: C.brd, backgroundColor: C.bg },
  chips: { gap: 6, paddingHorizontal: 16, paddingVertical: 10 },
});
