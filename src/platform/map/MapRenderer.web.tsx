/// <reference path="./reactDom.d.ts" />
import {
  type GeoJSONSource,
  Map as GlMap,
  type MapLibreEvent,
  type MapMouseEvent,
  Marker,
  type StyleSpecification,
} from 'maplibre-gl';
import { memo, useCallback, useEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';

import { noteMessage } from './messages';
import { addProtocols } from './protocols.web';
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

addProtocols();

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

/** Before its style stands, a map takes no lines, and no move of it would ever end. */
const stands = (map: GlMap) => map.style?._loaded;

function moveTo(map: GlMap, { box, center, zoom, padding = NO_PADDING, ...move }: MapCamera): void {
  const rest = stands(map) ? move : { ...move, duration: 0 };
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

type Drawn = { data: Map<string, unknown>; imagery: Map<string, MapImagery> };

/** All drawings are there or none: so they lie over each other in the order of the list. */
function draw(map: GlMap, drawings: MapDrawing[], drawn: Drawn['data']): void {
  for (const { id, data, layers } of drawings) {
    const source = map.getSource<GeoJSONSource>(id);
    if (source && drawn.get(id) === data) continue;
    if (source) void source.setData(data);
    else {
      map.addSource(id, { type: 'geojson', data });
      for (const layer of layers) map.addLayer({ ...layer, source: id });
    }
    drawn.set(id, data);
  }
}

function drawImagery(map: GlMap, imagery: MapImagery[], drawn: Drawn['imagery']): void {
  for (const [url, { source, layer }] of [...drawn]) {
    if (imagery.some((one) => one.url === url)) continue;
    if (map.getLayer(layer)) map.removeLayer(layer);
    if (map.getSource(source)) map.removeSource(source);
    drawn.delete(url);
  }
  for (const one of imagery) {
    if (map.getSource(one.source) || !map.getLayer(one.beneath)) continue;
    map.addSource(one.source, { type: 'raster', url: one.url, tileSize: 256 });
    map.addLayer({ id: one.layer, type: 'raster', source: one.source }, one.beneath);
    drawn.set(one.url, one);
  }
}

/** The next style with all that we have drawn over the last: then only what differs is drawn anew, without a flash. */
function carryOver({ data, imagery }: Drawn, before: StyleSpecification, next: StyleSpecification) {
  const pictures = [...imagery.values()];
  const ours = new Set([...data.keys(), ...pictures.map(({ source }) => source)]);
  const layersOf = (sources: { has(id: string): boolean }) =>
    before.layers.filter((layer) => 'source' in layer && sources.has(layer.source));
  const below = next.layers.findIndex(({ id }) => id === pictures[0]?.beneath);
  return {
    ...next,
    sources: {
      ...next.sources,
      ...Object.fromEntries(Object.entries(before.sources).filter(([id]) => ours.has(id))),
    },
    layers: [
      ...next.layers.slice(0, Math.max(0, below)),
      ...(below < 0 ? [] : layersOf(new Set(pictures.map(({ source }) => source)))),
      ...next.layers.slice(Math.max(0, below)),
      ...layersOf(data),
    ],
  };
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
  const awaited = useRef(true); // the style asked for last has not come yet
  const raised = useRef<StyleSpecification | null>(null); // the style whose terrain is still to come
  const shownStyle = useRef(mapStyle);
  const cameraText = JSON.stringify(camera);

  useEffect(() => {
    latest.current = props;
  });

  const raiseTerrain = useCallback((on: GlMap) => {
    const style = raised.current;
    if (!style?.terrain || !stands(on)) return;
    raised.current = null;
    on.setTerrain(style.terrain);
    // By itself the renderer fills the far side with tiles of low zooms, which hold neither names nor paths.
    for (const [id, { type }] of Object.entries(style.sources)) {
      if (type === 'vector') on.setSourceTileLodParams(4, 3, id);
    }
  }, []);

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
          if (r === undefined || !stands(made)) continue;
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
        awaited.current = false;
        raiseTerrain(made);
        drawAll();
        latest.current.onStyle();
      });
      made.once('style.load', () => latest.current.onMoveEnd(viewOf(made), false));
      made.on('load', () => latest.current.onLoad());
      made.on('error', (event) => {
        noteMessage(event.error.message);
        // What fails beside the style, a missing tile for one, names its source.
        if (awaited.current && !('sourceId' in event)) latest.current.onFail();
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
        // Over the relief the renderer keeps the height of its last move (5.24): from there the next place may be seen
        // from below the ground, that is, not at all. The pins are placed right after this.
        const { terrain, transform } = made;
        const { center, tileZoom } = transform;
        if (terrain) transform.setElevation(terrain.getElevationForLngLatZoom(center, tileZoom));
        made._elevationFreeze = false;
        latest.current.onMoveEnd(viewOf(made), ended);
      });
      setMap(made);
      return () => {
        setMap(null);
        made.remove();
      };
    },
    [drawn, raiseTerrain],
  );

  useEffect(() => {
    if (!map || shownStyle.current === mapStyle) return;
    shownStyle.current = mapStyle;
    awaited.current = true;
    const transformStyle = (before: StyleSpecification | undefined, next: StyleSpecification) => {
      awaited.current = false;
      if (!before) return next;
      // The renderer fails to change the terrain along with the rest (5.24): it is taken off before and put on after.
      map.setTerrain(null);
      delete before.terrain;
      raised.current = next;
      queueMicrotask(() => raiseTerrain(map)); // a style like the last one is never announced
      return carryOver(drawn, before, { ...next, terrain: undefined });
    };
    map.setStyle(mapStyle as string, stands(map) ? { transformStyle } : { diff: false });
  }, [map, mapStyle, drawn, raiseTerrain]);
  useEffect(() => {
    if (!map || !stands(map)) return;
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
    <div ref={start} style={{ isolation: 'isolate' }}>
      {map && pins.map((pin) => <Pin key={pin.id} map={map} pin={pin} />)}
    </div>
  );
}
