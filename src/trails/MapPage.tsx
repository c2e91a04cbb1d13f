import { type ComponentProps, type ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { type ApiError } from '@/core/api/error';
import { useGoBack } from '@/core/links/goBack';
import { type Query } from '@/core/load/useApi';
import OstraMap from '@/maps/view/OstraMap';
import { type MapLine } from '@/maps/view/types';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { LuxEmpty } from '@/ui/lux';
import { Screen, ScreenScroll } from '@/ui/screen';
import { Spinner } from '@/ui/Spinner';
import { C, T, tone } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { pageFrame } from './pageFrame';

// What the pages of a track and of a spot share: each begins with a map.

const SIDE = 16;

export const PlateButton = (button: ComponentProps<typeof IconButton>) => (
  <IconButton bare size={36} color="#ffffff" {...button} style={styles.plate} />
);

export const PlaceLine = ({ text }: { text: string }) =>
  text ? (
    <Row gap={4}>
      <Icon name="location-outline" size={14} color={C.mu} />
      <Txt kind="bodySm" color={C.mu}>
        {text}
      </Txt>
    </Row>
  ) : null;

type MapPageProps = {
  mapHeight: number;
  lines: MapLine[];
  /** In the map's place, when there is no line to draw. */
  noLines?: ReactNode;
  /** Opposite the way back. */
  right?: ReactNode;
  children: ReactNode;
};

export function MapPage({ mapHeight, lines, noLines, right, children }: MapPageProps) {
  const { top } = useSafeAreaInsets();
  const { width } = useWindowDimensions();
  const goBack = useGoBack();
  return (
    <ScreenScroll contentContainerStyle={styles.page}>
      <View style={[styles.map, { height: mapHeight + top }]}>
        {lines.length ? (
          <OstraMap
            style={StyleSheet.absoluteFill}
            theme={T.mapTheme}
            gpxTracks={lines}
            initialRegion={pageFrame(lines, width, mapHeight)}
          />
        ) : (
          noLines
        )}
        <Row style={[styles.buttons, { top: top + 6 }]}>
          <PlateButton icon="chevron-back" label="Назад" onPress={goBack} />
          {right}
        </Row>
      </View>
      {children}
    </ScreenScroll>
  );
}

type OrMissingProps = { query: Query<unknown>; missing: string; children: ReactNode };

/** The page; without one a spinner, and then `missing`. What is deleted does not stay for having been seen before. */
export function OrMissing({ query, missing, children }: OrMissingProps) {
  const goBack = useGoBack();
  const status = (query.error as ApiError | null)?.status;
  const isGone = status === 404;
  return (
    <Screen bare>
      {(!isGone && children) || (
        <View style={styles.centre}>
          {query.loading ? (
            <Spinner size="large" />
          ) : (
            <LuxEmpty
              icon="trail-sign-outline"
              title={missing}
              sub={
                query.error && !status
                  ? 'Нет связи с сервером. Откройте страницу, когда появится сеть.'
                  : undefined
              }
              action={<Button look="link" label="Назад" onPress={goBack} />}
            />
          )}
        </View>
      )}
    </Screen>
  );
}

export const NoLines = () => (
  <View style={[styles.centre, { backgroundColor: C.acc + '14' }]}>
    <Icon name="trail-sign-outline" size={40} color={C.acc} />
  </View>
);

const styles = StyleSheet.create({
  page: { paddingTop: 0 },
  map: { marginHorizontal: -SIDE, marginBottom: 4, backgroundColor: tone('#10130f', '#f0efec') },
  buttons: {
    position: 'absolute',
    left: SIDE,
    right: SIDE,
    justifyContent: 'space-between',
    pointerEvents: 'box-none',
  },
  plate: { borderRadius: 12, backgroundColor: 'rgba(13,15,20,0.78)' },
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
