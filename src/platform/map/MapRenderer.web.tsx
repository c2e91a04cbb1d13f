/// <reference path="./reactDom.d.ts" />
import {
  addProtocol,
  type GeoJSONSource,
  Map as GlMap,
  type MapLibreEvent,
  type MapMouseEvent,
  Marker,
} from 'maplibre-gl';
import { Protocol } from 'pmtiles';
import { memo, useCallback, useEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';

import { noteMessage } from './messages';
import { samePin } from './samePin';
import {
  type MapCamera,
  type MapDrawing,
  type MapImagery,
  type MapPin,
  type MapRendererProps,
  type MapView,
  NO_PADDING,
  type Padding,
} from './surface.types';

addProtocol('pmtiles', new Protocol().tile);

// The few rules that a map without the renderer's own controls needs. Its whole sheet is 70 KB of button pictures.
const sheet = document.createElement('style');
sheet.textContent = `
.maplibregl-map { overflow: hidden; position: absolute; inset: 0; -webkit-tap-highlight-color: transparent; }
.maplibregl-canvas { position: absolute; left: 0; top: 0; outline: none; }
.maplibregl-canvas-container { user-select: none; touch-action: none; cursor: grab; }
.maplibregl-canvas-container:active { cursor: grabbing; }
.maplibregl-canvas-container .maplibregl-canvas { touch-action: none; }
.maplibregl-marker { position: absolute; left: 0; top: 0; will-change: transform; }
[data-pin][role=button] { cursor: pointer; }`;
document.head.append(sheet);

function paddingOf(map: GlMap): Padding {
  const { top = 0, right = 0, bottom = 0, left = 0 } = map.getPadding();
  return { top, right, bottom, left };
}

const less = (a: Padding, b: Padding): Padding => ({
  top: a.top - b.top,
  right: a.right - b.right,
  bottom: a.bottom - b.bottom,
  left: a.left - b.left,
});

function moveTo(map: GlMap, { box, center, zoom, padding = NO_PADDING, ...rest }: MapCamera): void {
  if (box) {
    const bearing = rest.bearing ?? map.getBearing();
    map.easeTo({
      ...map.cameraForBounds(box, { padding: less(padding, paddingOf(map)), bearing }),
      ...rest,
    });
  } else {
    map.easeTo({ ...rest, ...(zoom !== undefined && { zoom }), ...(center && { center, padding }) });
  }
}

/** A gesture is felt a frame before the map reports it. A move of ours in between would end it under the finger. */
const isHeld = ({ dragPan, scrollZoom, touchZoomRotate }: GlMap) =>
  dragPan.isActive() || scrollZoom.isActive() || touchZoomRotate.isActive();

function viewOf(map: GlMap): MapView {
  const { lng, lat } = map.getCenter();
  return { center: [lng, lat], zoom: map.getZoom(), bearing: map.getBearing(), padding: paddingOf(map) };
}

/** All drawings are there or none: so they lie over each other in the order of the list. */
function draw(map: GlMap, drawings: MapDrawing[], drawn: Map<string, unknown>): void {
  for (const { id, data, layers } of drawings) {
    if (drawn.get(id) === data) continue;
    const source = map.getSource<GeoJSONSource>(id);
    if (source) void source.setData(data);
    else {
      map.addSource(id, { type: 'geojson', data });
      for (const layer of layers) map.addLayer({ ...layer, source: id });
    }
    drawn.set(id, data);
  }
}

function drawImagery(map: GlMap, imagery: MapImagery[], drawn: Map<string, MapImagery>): void {
  for (const [url, { source, layer }] of [...drawn]) {
    if (imagery.some((one) => one.url === url)) continue;
    map.removeLayer(layer);
    map.removeSource(source);
    drawn.delete(url);
  }
  for (const one of imagery) {
    if (drawn.has(one.url) || !map.getLayer(one.beneath)) continue;
    map.addSource(one.source, { type: 'raster', url: one.url, tileSize: 256 });
    map.addLayer({ id: one.layer, type: 'raster', source: one.source }, one.beneath);
    drawn.set(one.url, one);
  }
}

function markerFor({ anchor, level }: MapPin): Marker {
  const element = document.createElement('div');
  element.style.zIndex = String(level);
  element.role = 'none'; // what it is says the view inside
  element.ariaLabel = '';
  return new Marker({ element, anchor, opacityWhenCovered: '1', subpixelPositioning: true });
}

const Pin = memo(function Pin({ map, pin }: { map: GlMap; pin: MapPin }) {
  const [lng, lat] = pin.at;
  const pressable = Boolean(pin.onPress);
  const [marker] = useState(() => markerFor(pin));

  useEffect(() => void marker.setLngLat([lng, lat]), [marker, lng, lat]);
  useEffect(() => {
    marker.addTo(map);
    return () => void marker.remove();
  }, [marker, map]);

  return createPortal(
    <div
      data-pin={pin.id}
      role={pressable ? 'button' : undefined}
      tabIndex={pressable ? 0 : undefined}
      aria-label={pin.label}
      style={{ pointerEvents: pressable ? 'auto' : 'none' }}
    >
      {pin.view}
    </div>,
    marker.getElement(),
  );
}, samePin);

export default function MapRenderer(props: MapRendererProps) {
  const { mapStyle, camera, rotates, drawings, imagery, pins, attach } = props;
  const latest = useRef(props);
  const [map, setMap] = useState<GlMap | null>(null);
  const [drawn] = useState(() => ({
    data: new Map<string, unknown>(),
    imagery: new Map<string, MapImagery>(),
  }));
  const styled = useRef(false);
  const shownStyle = useRef(mapStyle);
  const cameraText = JSON.stringify(camera);

  useEffect(() => {
    latest.current = props;
  });

  const start = useCallback(
    (container: HTMLDivElement) => {
      const { mapStyle: style, camera: first, rotates: turns } = latest.current;
      const made = new GlMap({
        container,
        style: style as string,
        attributionControl: false,
        dragRotate: turns,
        locale: { 'Map.Title': 'Карта' },
      });
      if (first) moveTo(made, { ...first, duration: 0 });

      const drawAll = () => {
        draw(made, latest.current.drawings, drawn.data);
        drawImagery(made, latest.current.imagery, drawn.imagery);
      };
      const press = ({ originalEvent, point, lngLat }: MapMouseEvent) => {
        const pinned = (originalEvent.target as Element).closest<HTMLElement>('[data-pin]');
        if (pinned) {
          latest.current.pins.find(({ id }) => id === pinned.dataset.pin)?.onPress?.();
          return;
        }
        for (const { id: drawing, layers, pressRadius: r } of [...latest.current.drawings].reverse()) {
          if (r === undefined || !styled.current) continue;
          const around: [[number, number], [number, number]] = [
            [point.x - r, point.y - r],
            [point.x + r, point.y + r],
          ];
          const [hit] = made.queryRenderedFeatures(around, { layers: layers.map(({ id }) => id) });
          if (hit) return latest.current.onDrawingPress(drawing, hit.properties);
        }
        latest.current.onPress([lngLat.lng, lngLat.lat]);
      };

      made.on('style.load', () => {
        const isFirst = !styled.current;
        styled.current = true;
        drawn.data.clear();
        drawn.imagery.clear();
        drawAll();
        latest.current.onStyle();
        if (isFirst) latest.current.onMoveEnd(viewOf(made), false);
      });
      made.on('load', () => latest.current.onLoad());
      made.on('error', (event) => {
        noteMessage(event.error.message);
        // A tile that is missing names its source; what fails before the style stands is the style.
        if (!styled.current && !('sourceId' in event)) latest.current.onFail();
      });
      made.on('click', press);
      let byHand = false;
      made.on('movestart', (event: MapLibreEvent) => {
        byHand = Boolean(event.originalEvent) || isHeld(made); // a wheel's zoom names no event
        latest.current.onMoveStart(byHand);
      });
      made.on('moveend', () => {
        const ended = byHand;
        byHand = false;
        latest.current.onMoveEnd(viewOf(made), ended);
      });
      setMap(made);
      return () => {
        setMap(null);
        made.remove();
      };
    },
    [drawn],
  );

  useEffect(() => {
    if (!map || shownStyle.current === mapStyle) return;
    shownStyle.current = mapStyle;
    styled.current = false;
    map.setStyle(mapStyle as string, { diff: false });
  }, [map, mapStyle]);
  useEffect(() => {
    if (!map || !styled.current) return;
    draw(map, drawings, drawn.data);
    drawImagery(map, imagery, drawn.imagery);
  }, [map, drawings, imagery, drawn]);
  useEffect(() => {
    const next = JSON.parse(cameraText) as MapCamera | null;
    if (map && next && !isHeld(map)) moveTo(map, next);
  }, [map, cameraText]);
  useEffect(() => {
    if (!map) return;
    const handlers = [map.dragRotate, map.touchPitch];
    for (const handler of handlers) handler[rotates ? 'enable' : 'disable']();
    map.touchZoomRotate[rotates ? 'enableRotation' : 'disableRotation']();
  }, [map, rotates]);
  useEffect(() => {
    if (!map) return;
    attach((next) => moveTo(map, next));
    return () => attach(null);
  }, [map, attach]);

  return (
    <div ref={start} style={{ position: 'absolute', inset: 0 }}>
      {map && pins.map((pin) => <Pin key={pin.id} map={map} pin={pin} />)}
    </div>
  );
}
