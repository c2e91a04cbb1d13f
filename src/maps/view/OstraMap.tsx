/*
 * Turns its props into a camera, a style, drawings and pins for MapSurface, and lays controls,
 * cards and banners over it. The camera hook runs before the style hook, which needs its relief
 * and satellite switches and the current view; the same state decides which trail icons are shown.
 * Layout height, moves and style events go back from the view to the camera hook. A press on a
 * trail or a checkpoint goes to the owner's handler if there is one, and otherwise opens the card
 * kept here; a press on a rider always opens the card.
 */
import { Suspense, useEffect, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { isUnifiedOn } from '@/core/session/unifiedMap';
import { isPlaced } from '@/geo/place';
import { MapSurface } from '@/platform/map/MapSurface';
import { type MapPin } from '@/platform/map/surface.types';
import { C, T } from '@/ui/theme';

import { loadBadgeFace } from './badges/badgeFace';
import { type CameraState } from './camera';
import { contentBox, overviewBox, withPoint } from './frames';
import { MapControls } from './hud/MapControls';
import { Attribution, InfoCard, Loading, ScaleBar, SelectBanner, Wordmark } from './hud/overlays';
import { TRAILS_FROM_ZOOM } from './layers';
import { badgePins, markerCard, markerPins, ownPin, riderPins, selectedPin, trailPins } from './pins';
import { type Card, riderCard } from './riders';
import { type Trail, trailGroups, trailIcons } from './trails';
import { type MapSpotBadge, type OstraMapProps, type TrailInfo } from './types';
import { useDrawings } from './useDrawings';
import { useMapCamera } from './useMapCamera';
import { useStyle } from './useStyle';

/**
 * One shared array stands in for all missing lists. A fresh [] at each render would be a new
 * dependency each time, and the memos below would compute everything again.
 */
const NONE: never[] = [];

/** The one map of the app: a free map, one that follows the rider, and one to choose a point on. */
export default function OstraMap<Badge extends MapSpotBadge = MapSpotBadge>(props: OstraMapProps<Badge>) {
  // These defaults replace only undefined, while the ?? on the two GPX lists below replaces null
  // as well.
  const { checkpoints = NONE, riders = NONE, spotBadges = NONE } = props;
  const gpxPoints = props.gpxPoints ?? NONE;
  const gpxTracks = props.gpxTracks ?? NONE;
  // What the owner calls manualCamera is read here as following: the map then keeps to recenterTo,
  // and that place also carries the rider's own pin.
  const {
    manualCamera: follows = false,
    posMarker = false,
    showUserLocation = false,
    heading = null,
  } = props;
  const { recenterTo, selectedPoint, selectMode = false, bottomInset = 0, mapStyle, theme } = props;
  const [card, setCard] = useState<Card | null>(null);
  // Runs after the first render, so badges may appear in the phone's bold face first and change
  // when the font arrives. Further maps may call it too: only the first call starts the loading.
  useEffect(loadBadgeFace, []);

  const trails = useMemo(() => trailGroups(gpxTracks), [gpxTracks]);
  // Computing the box goes through all points of all tracks, so it is kept until one of the four
  // lists is replaced. A list changed in place would not be noticed.
  const content = useMemo(
    () => contentBox({ checkpoints, gpxPoints, gpxTracks, riders }),
    [checkpoints, gpxPoints, gpxTracks, riders],
  );
  // The chosen point joins only the box for the fit button, so that choosing a point leaves the
  // content box as it was.
  const fitBox = withPoint(content, selectedPoint);
  const overview = props.overviewMode ? overviewBox({ checkpoints, gpxPoints, gpxTracks }, recenterTo) : null;
  const camera = useMapCamera(props, { content, fitBox, overview, hasTrails: trails.length > 0 });
  const { state, position } = camera;
  // Until the map has reported a view, the declared camera stands in for it.
  const view = state.last ?? camera.camera;
  const map = useStyle({ ...props, relief: state.relief, satellite: state.satellite, view });

  // The user is passed here only without posMarker; with it, a free map shows the position as a
  // pin instead.
  const drawings = useDrawings({
    tracks: gpxTracks,
    main: gpxPoints,
    relief: state.relief,
    user: showUserLocation && !posMarker ? position : null,
  });
  const icons = useTrailIcons(trails, state, follows, recenterTo);
  // While following, the pin stands on recenterTo and not on the camera hook's position. A free
  // map needs both flags: with showUserLocation alone this is null, and the position goes to the
  // drawings above.
  const ownPlace = follows ? recenterTo : posMarker && showUserLocation ? position : null;

  // An owner's handler gets the trail without the subtitle, which serves only the card. The ||
  // also gives a trail with an empty title the general name.
  const pressTrail = (trail: TrailInfo, sub?: string) =>
    props.onTrailPress ? props.onTrailPress(trail) : setCard({ title: trail.title || 'Тропа', sub });
  const pins: MapPin[] = [
    ...trailPins(icons, pressTrail),
    ...markerPins(checkpoints, { follows, heading }, (marker) =>
      props.onCheckpointPress ? props.onCheckpointPress(marker) : setCard(markerCard(marker)),
    ),
    ...badgePins(spotBadges, (badge) => props.onSpotPress?.(badge)),
    ...(isPlaced(selectedPoint) ? [selectedPin(selectedPoint)] : []),
    ...riderPins(riders, (rider) => setCard(riderCard(rider, isUnifiedOn()))),
    ...(isPlaced(ownPlace) ? [ownPin(ownPlace, heading, state.bearing)] : []),
  ];

  // Relief and pictures change the map's own style: not one that the owner has given.
  const hasBasemaps = !mapStyle && (theme === 'dark' || T.mapTheme === 'light');
  return (
    <View
      style={[styles.map, props.style]}
      onLayout={({ nativeEvent }) => camera.onLayout(nativeEvent.layout.height)}
    >
      <Suspense fallback={null}>
        <MapSurface
          attach={camera.attach}
          mapStyle={map.style}
          camera={camera.camera}
          rotates={!follows}
          drawings={drawings}
          imagery={map.imagery}
          pins={pins}
          onPress={([lng, lat]) =>
            selectMode && props.onMapPress ? props.onMapPress({ lat, lng }) : setCard(null)
          }
          onDrawingPress={(_, trail) =>
            pressTrail(trail as TrailInfo, trail.kind === 'wide' ? 'Широкая тропа' : 'Тропа')
          }
          onMoveStart={camera.onMoveStart}
          onMoveEnd={camera.onMoveEnd}
          onLoad={map.onLoad}
          onFail={() => {
            map.onFail();
            camera.onFail();
          }}
          onStyle={camera.onStyle}
        />
      </Suspense>
      {map.isCovered && !props.hideLoading && <Loading bottomInset={bottomInset} />}
      {card && <InfoCard card={card} bottomInset={bottomInset} onClose={() => setCard(null)} />}
      {!props.hideControls && (
        <MapControls
          bigControls={props.bigControls}
          bottomInset={bottomInset}
          top={props.controlsTop}
          relief={state.relief}
          satellite={state.satellite}
          locate={follows ? (props.userDrifted ? 'away' : 'follows') : posMarker ? 'arrow' : 'dot'}
          onFit={fitBox && !props.noFit ? camera.centerOnPoints : undefined}
          onLocate={props.onLocatePress ?? (showUserLocation ? camera.centerOnUser : undefined)}
          on3D={hasBasemaps ? (props.on3DPress ?? (() => camera.toggleBasemap('3d'))) : undefined}
          onSatellite={hasBasemaps ? (props.onSatPress ?? (() => camera.toggleBasemap('sat'))) : undefined}
        />
      )}
      {selectMode && <SelectBanner />}
      {camera.scale && <ScaleBar scale={camera.scale} bottomInset={bottomInset} />}
      <Wordmark theme={theme} satellite={state.satellite} bottomInset={bottomInset} />
      <Attribution theme={theme} satellite={state.satellite} bottomInset={bottomInset} />
    </View>
  );
}

/** The icons gather around the place that the rider looks at, and stay put while the map moves a little. */
function useTrailIcons(
  trails: readonly Trail[],
  { anchor, last, zoom, followZoom }: CameraState,
  follows: boolean,
  recenterTo: OstraMapProps['recenterTo'],
) {
  // The map gives its centre as longitude first; here it becomes named fields like the other
  // places. Before the first report it stays null.
  const seen = last && { lng: last.center[0], lat: last.center[1] };
  // By its numbers: the place is a new object at every drawing, and the icons cost a scan of all points.
  const { lat, lng } = anchor ?? (isPlaced(recenterTo) ? recenterTo : seen) ?? {};
  // While following, the icons keep to followZoom, which ignores the passing zooms of moves that
  // were cut short. A free map uses the stepped zoom, and followZoom until one has been reported.
  const scale = follows ? followZoom : (zoom ?? followZoom);
  // An unknown zoom counts as near enough, so icons need not wait for the first move to end.
  const isShown = zoom === null || zoom >= TRAILS_FROM_ZOOM;
  // The checks against null let a latitude or longitude of 0 through, which a plain truth test
  // would drop. Returning NONE keeps the empty result the same array from render to render.
  return useMemo(
    () =>
      trails.length && isShown && lat != null && lng != null ? trailIcons(trails, { lat, lng }, scale) : NONE,
    [trails, lat, lng, isShown, scale],
  );
}

const styles = StyleSheet.create({
  map: { overflow: 'hidden', backgroundColor: C.bg3 },
});
