/*
 * Draws the map with MapLibre and reports presses and moves through the props. A camera comes in
 * two ways, as a prop or through the function handed to `attach`; both pass `stopOf` and leave
 * their padding in a ref for `onMoveEnd`. Pins and drawings are memoised, so their press callbacks
 * keep one identity and find the current props in `latest`. Imagery and drawings keep their order
 * by naming the layer each lies beneath.
 */
import {
  Camera,
  type CameraRef,
  type CameraStop,
  GeoJSONSource,
  type InitialViewState,
  Layer,
  LogManager,
  Map,
  Marker,
  type PressEventWithFeatures,
  RasterSource,
  type ViewStateChangeEvent,
} from '@maplibre/maplibre-react-native';
import { memo, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { type NativeSyntheticEvent, StyleSheet, View } from 'react-native';

import { noteMessage } from './messages';
import { samePin } from './samePin';
import {
  type LngLat,
  type MapCamera,
  type MapDrawing,
  type MapImagery,
  type MapPin,
  type MapRendererProps,
  NO_PADDING,
} from './surface.types';

// Registered once as the module loads, not by each map. Warnings are noted as well, but return
// false.
LogManager.onLog(({ level, message }) => {
  if (level === 'error' || level === 'warn') noteMessage(message);
  return level === 'error'; // kept for the diagnostics: it need not be logged as well
});

/**
 * A box wins over a centre. Padding goes along only with a place: { zoom: 12, padding } becomes {
 * zoom: 12 }, while { center, duration: 300 } becomes the centre, NO_PADDING, 300 and the easing
 * 'ease'.
 */
function stopOf({ box, center, padding, ...rest }: MapCamera): CameraStop {
  const where = box ? { bounds: box } : center ? { center } : null;
  const stop = {
    ...rest,
    ...where,
    ...(where && { padding: padding ?? NO_PADDING }),
    easing: rest.duration ? 'ease' : undefined,
  };
  // The renderer takes a key without a value for a number that is missing.
  return Object.fromEntries(Object.entries(stop).filter(([, value]) => value !== undefined));
}

/**
 * Only a gesture is interaction without being an animation. Moves of the app come as animations, and by the renderer's
 * own table some of them as interaction too.
 */
const movedByHand = ({ userInteraction, animated }: ViewStateChangeEvent) => userInteraction && !animated;

/**
 * `samePin` decides whether a marker is drawn again, so its press passes on only the id, and the
 * handler is looked up at that moment.
 */
const Pin = memo(function Pin({ pin, onPress }: { pin: MapPin; onPress: (id: string, at: LngLat) => void }) {
  return (
    <Marker
      id={pin.id}
      lngLat={pin.at}
      anchor={pin.anchor}
      style={{ zIndex: pin.level }}
      onPress={({ nativeEvent }) => onPress(pin.id, nativeEvent.lngLat)}
    >
      <View
        accessible={Boolean(pin.label)}
        accessibilityLabel={pin.label}
        accessibilityRole={pin.onPress && 'button'}
      >
        {pin.view}
      </View>
    </Marker>
  );
}, samePin);

type DrawingProps = { drawing: MapDrawing; beneath?: string; onPress: MapRendererProps['onDrawingPress'] };

/** After a change of style the renderer adds the sources back in any order: `beneath` keeps them in ours. */
const Drawing = memo(function Drawing({ drawing, beneath, onPress }: DrawingProps) {
  const { id, data, layers, pressRadius: r } = drawing;
  const press = (event: NativeSyntheticEvent<PressEventWithFeatures>) => {
    // Keeps the press from going on to the map's own `onPress`.
    event.stopPropagation();
    // Only the first feature under the finger is told; with none, or one without properties, the
    // listener gets an empty object.
    onPress(id, event.nativeEvent.features[0]?.properties ?? {});
  };
  // Without a radius the source gets neither handler nor hitbox. A radius of 0 still makes it
  // pressable, hence the comparison with undefined.
  return (
    <GeoJSONSource
      id={id}
      data={data}
      {...(r !== undefined && { onPress: press, hitbox: { top: r, right: r, bottom: r, left: r } })}
    >
      {layers.map((layer) => (
        <Layer key={layer.id} {...layer} beforeId={beneath} />
      ))}
    </GeoJSONSource>
  );
});

/**
 * Unlike a drawing, imagery always has a layer to lie beneath: that of the next imagery or, for
 * the last one, the layer it names itself.
 */
const Imagery = memo(function Imagery({ imagery, beneath }: { imagery: MapImagery; beneath: string }) {
  return (
    <RasterSource id={imagery.source} url={imagery.url} tileSize={256}>
      <Layer id={imagery.layer} type="raster" beforeId={beneath} paint={{ 'raster-opacity': 1 }} />
    </RasterSource>
  );
});

export default function MapRenderer(props: MapRendererProps) {
  const { mapStyle, camera, rotates, drawings, imagery, pins, attach } = props;
  const latest = useRef(props);
  const cameraRef = useRef<CameraRef>(null);
  const byHand = useRef(false);
  const moving = useRef(false);
  const padding = useRef(NO_PADDING);
  // Without it the first camera would fly in from the middle of the ocean.
  const [start] = useState(() => camera && (stopOf(camera) as InitialViewState));

  // Has no dependencies on purpose: it runs after every render, so the callbacks with a fixed
  // identity never see old props.
  useEffect(() => {
    latest.current = props;
  });

  // A camera that names no place leaves the padding as it was, just as `stopOf` sends none for it.
  // A change of zoom alone must not reset it.
  const padded = (next: MapCamera | null) => {
    if (next?.center || next?.box) padding.current = next.padding ?? NO_PADDING;
  };
  useEffect(() => padded(camera), [camera]);

  // The owner gets a function that moves the camera without a render. On unmounting it gets null,
  // so it does not go on calling a map that is gone.
  useEffect(() => {
    attach((next) => {
      padded(next);
      void cameraRef.current?.setStop(stopOf(next));
    });
    return () => attach(null);
  }, [attach]);

  // A pin without a handler, or one no longer in the list, lets the press through to the map, at
  // the pin's position.
  const pressPin = useCallback((id: string, at: LngLat) => {
    const pin = latest.current.pins.find((one) => one.id === id);
    if (pin?.onPress) pin.onPress();
    else latest.current.onPress(at);
  }, []);

  // Only remembers the cause: the start itself is told at the first change.
  const onWillChange = ({ nativeEvent }: NativeSyntheticEvent<ViewStateChangeEvent>) => {
    byHand.current = movedByHand(nativeEvent);
  };
  // A finger that only trembles is announced as well, and no end ever follows: a move begins when the map moves.
  const onChanging = () => {
    // The flag lets one call through for each move: ten changes give one `onMoveStart`.
    if (!moving.current) props.onMoveStart(byHand.current);
    moving.current = true;
  };
  const onDidChange = ({
    nativeEvent: { center, zoom, bearing },
  }: NativeSyntheticEvent<ViewStateChangeEvent>) => {
    // The cause comes from the announcement, not from this event. Both flags are reset only after
    // the call, so that the next move starts afresh.
    props.onMoveEnd({ center, zoom, bearing, padding: padding.current }, byHand.current);
    byHand.current = false;
    moving.current = false;
  };

  const pressDrawing = useCallback<MapRendererProps['onDrawingPress']>((id, properties) => {
    latest.current.onDrawingPress(id, properties);
  }, []);

  // A style object is turned into text again only when it is replaced, not at each render.
  const style = useMemo(
    () => (typeof mapStyle === 'string' ? mapStyle : JSON.stringify(mapStyle)),
    [mapStyle],
  );
  // For drawings A, B and C, the layers of A go beneath the first of B, and those of B beneath the
  // first of C. C names none. A neighbour without layers gives no limit either.
  return (
    <Map
      style={StyleSheet.absoluteFill}
      androidView="texture"
      mapStyle={style}
      touchRotate={rotates}
      attribution={false}
      logo={false}
      compass={false}
      scaleBar={false}
      onPress={({ nativeEvent }) => props.onPress(nativeEvent.lngLat)}
      onRegionWillChange={onWillChange}
      onRegionIsChanging={onChanging}
      onRegionDidChange={onDidChange}
      onDidFinishLoadingMap={props.onLoad}
      onDidFailLoadingMap={props.onFail}
      onDidFinishLoadingStyle={props.onStyle}
    >
      <Camera ref={cameraRef} initialViewState={start ?? undefined} {...(camera && stopOf(camera))} />
      {imagery.map((one, i) => (
        <Imagery key={one.url} imagery={one} beneath={imagery[i + 1]?.layer ?? one.beneath} />
      ))}
      {drawings.map((drawing, i) => (
        <Drawing
          key={drawing.id}
          drawing={drawing}
          beneath={drawings[i + 1]?.layers[0]?.id}
          onPress={pressDrawing}
        />
      ))}
      {pins.map((pin) => (
        <Pin key={pin.id} pin={pin} onPress={pressPin} />
      ))}
    </Map>
  );
}
