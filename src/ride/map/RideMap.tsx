import { memo, type ReactNode, useEffect, useEffectEvent, useMemo, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import OstraMap from '@/maps/view/OstraMap';
import { type MapMarker } from '@/maps/view/types';
import { C, T } from '@/ui/theme';

import { useSteady } from '../panel/steady';
import { PILL_HEIGHT } from '../pill/StatusPill';
import { type PanelCover } from '../state';
import { EventButtons } from './buttons';
import { useLayers } from './choices';
import { areaLines, BASE, baseMarkers } from './content';
import { LayersSheet } from './LayersSheet';
import { MapButton } from './MapButton';
import { type RideMapOverlay } from './overlay';
import { openBase } from './presses';
import { useAreaLayer } from './surroundings';
import { placeOf, type RideOnMap, useOverlay } from './useOverlay';

/** The screen's way in is over by then: a map made during it would stutter. */
const MOUNT_MS = 350;

/** Three buttons, and the map's scale below them. */
const COLUMN_ROOM = 220;
/** Two of them, with the scale. */
const FOLDED_ROOM = 150;

const SteadyMap = memo(OstraMap);

type RideMapProps = RideOnMap & { focused: boolean; onMapProps?: (overlay: RideMapOverlay | null) => void };

/** The map below the panel, and the buttons over it. Inside the map tab, the tab draws what this hands over. */
export const RideMap = (props: RideMapProps) =>
  props.embedded ? <LentMap {...props} /> : <OwnMap {...props} />;

function LentMap(props: RideMapProps) {
  const { ride, now, live, unified, onMapProps } = props;
  const overlay = useOverlay(props);
  const handOver = useEffectEvent((next: RideMapOverlay | null) => onMapProps?.(next));
  useEffect(() => {
    if (live) handOver(overlay);
  }, [overlay, live]);
  useEffect(() => () => handOver(null), []);
  return (
    <LeftColumn cover={props.cover}>
      <EventButtons ride={ride} now={now} unified={unified} />
    </LeftColumn>
  );
}

function OwnMap(props: RideMapProps) {
  const { ride, now, focused, unified, landscape, cover } = props;
  const { top, insets, folded, inLine } = useButtonsPlace(cover);
  const { wrapRight, controlsTop, onLocatePress, ...overlay } = useOverlay(props);
  const { gpxTracks, checkpoints, userDrifted, bottomInset } = overlay;

  const [layers, saveLayers] = useLayers();
  const area = useAreaLayer(placeOf(now), layers.tracks || layers.bases);
  const trails = useMemo(() => areaLines(layers.tracks ? area : null), [layers.tracks, area]);
  const bases = useMemo(() => baseMarkers(layers.bases ? area : null), [layers.bases, area]);
  const lines = useMemo(() => [...trails, ...gpxTracks], [trails, gpxTracks]);
  const markers = useMemo(() => [...checkpoints, ...bases], [checkpoints, bases]);
  const { pressMarker } = useSteady({
    pressMarker(marker: MapMarker) {
      if (!String(marker.id).startsWith(BASE)) return overlay.onCheckpointPress(marker);
      const base = area?.bases?.find(({ id }) => BASE + id === marker.id);
      if (base) openBase(base, placeOf(now), unified);
    },
  });

  // Every return builds a fresh map: one that has lain below another screen may have lost its surface.
  const [isMounted, setMounted] = useState(false);
  useEffect(() => {
    if (!focused) return;
    const timer = setTimeout(setMounted, MOUNT_MS, true);
    return () => {
      clearTimeout(timer);
      setMounted(false);
    };
  }, [focused]);

  // Above the map's credits, and above the card that a column put aside leaves in the corner.
  const lift = landscape && !wrapRight ? 96 : 30;
  return (
    <>
      <View style={[StyleSheet.absoluteFill, { right: wrapRight }]}>
        {isMounted ? (
          <SteadyMap
            {...overlay}
            gpxTracks={lines}
            checkpoints={markers}
            onCheckpointPress={pressMarker}
            initialRegion={now.region}
            theme={T.mapTheme}
            manualCamera
            hideControls
            hideLoading={now.awaitsStart}
            style={StyleSheet.absoluteFill}
          />
        ) : null}
      </View>
      <LeftColumn cover={cover}>
        <LayersSheet layers={layers} onChange={saveLayers} />
        <EventButtons ride={ride} now={now} unified={unified} />
      </LeftColumn>
      {landscape || cover.bottom > 0 ? (
        <View
          style={[
            styles.column,
            folded,
            styles.fromCorner,
            { right: Math.max(wrapRight, insets.right) + 14 },
            inLine ? { top } : { bottom: bottomInset + lift },
          ]}
        >
          {controlsTop}
          <MapButton
            label="Показать меня на карте"
            icon={userDrifted ? 'navigate' : 'navigate-outline'}
            color={userDrifted ? '#ff6a2b' : C.text}
            marked={userDrifted}
            onPress={onLocatePress}
          />
        </View>
      ) : null}
    </>
  );
}

/**
 * On a small phone the full panel leaves no room for three buttons above each other: they fold into two columns, or
 * stand in one line.
 */
function useButtonsPlace(cover: PanelCover) {
  const insets = useSafeAreaInsets();
  const { height } = useWindowDimensions();
  const top = insets.top + PILL_HEIGHT + 22;
  const room = height - cover.bottom - top;
  const inLine = room < FOLDED_ROOM;
  return { top, insets, inLine, folded: inLine ? styles.line : room < COLUMN_ROOM && styles.folded };
}

function LeftColumn({ cover, children }: { cover: PanelCover; children: ReactNode }) {
  const { top, insets, folded } = useButtonsPlace(cover);
  return <View style={[styles.column, folded, { top, left: insets.left + 14 }]}>{children}</View>;
}

const styles = StyleSheet.create({
  column: { position: 'absolute', alignItems: 'center', gap: 10, pointerEvents: 'box-none' },
  folded: { width: 118, height: 118, flexWrap: 'wrap' },
  line: { flexDirection: 'row', gap: 6 },
  fromCorner: { justifyContent: 'flex-end', alignContent: 'flex-end' },
});
