import { type FeatureCollection } from 'geojson';
import { type LayerSpecification } from 'maplibre-gl';
import { type ReactElement } from 'react';

// What the app's map view asks of a renderer. The phone's and the browser's both offer just this.

/** Longitude first, as in every map format. */
export type LngLat = [lng: number, lat: number];
/** West, south, east, north. */
export type Box = [west: number, south: number, east: number, north: number];
/** Pixels covered at the edges: the centre lies in the middle of what they leave free. */
export type Padding = { top: number; right: number; bottom: number; left: number };
export const NO_PADDING: Padding = { top: 0, right: 0, bottom: 0, left: 0 };

/**
 * Where the camera goes, and how long it takes, in milliseconds. What is left out stays as it is, except the padding:
 * a centre or a box without one stands in the middle of the whole view.
 */
export type MapCamera = {
  duration: number;
  bearing?: number;
  pitch?: number;
  padding?: Padding;
} & ({ center?: LngLat; zoom?: number; box?: never } | { box: Box; center?: never; zoom?: never });

/** Where the camera stands. */
export type MapView = { center: LngLat; zoom: number; bearing: number; padding: Padding };

type Layer<T> = T extends { source: string } ? Omit<T, 'source'> : never;

/** Lines and areas of our own, over the map's. Layers from the bottom. */
export type MapDrawing = {
  id: string;
  data: FeatureCollection;
  layers: Layer<LayerSpecification>[];
  /** A press within so many pixels of a feature goes to `onDrawingPress`, and not to the map. */
  pressRadius?: number;
};

/** Satellite pictures: a PMTiles archive, drawn right below the map's layer `beneath`. */
export type MapImagery = { source: string; layer: string; url: string; beneath: string };

/** A view that stands on a point of the map. It is drawn again only when its component gets other properties. */
export type MapPin = {
  id: string;
  at: LngLat;
  /** The part of the view that stands on the point. */
  anchor?: 'center' | 'top';
  /** Higher ones cover lower ones. */
  level: number;
  view: ReactElement;
  /** What a screen reader says of it. */
  label?: string;
  /** Without it the pin lets presses through to the map. */
  onPress?: () => void;
};

export type MapRendererProps = {
  /** A style document or its address. */
  mapStyle: string | object;
  /** The camera moves when this changes. null leaves the map where it is; the same camera after null moves it again. */
  camera: MapCamera | null;
  rotates: boolean;
  /** From the bottom. */
  drawings: MapDrawing[];
  /** From the bottom. */
  imagery: MapImagery[];
  pins: MapPin[];
  onPress: (at: LngLat) => void;
  onDrawingPress: (drawing: string, properties: Record<string, unknown>) => void;
  /** `byHand`: a finger moves the map, not the app. */
  onMoveStart: (byHand: boolean) => void;
  onMoveEnd: (view: MapView, byHand: boolean) => void;
  /** The map stands, with all it shows. */
  onLoad: () => void;
  onFail: () => void;
  /** A style is in place: the first, and each that follows. */
  onStyle: () => void;
  /** Gets what moves the camera once, beside the declared moves; null when the map goes. Works from `onStyle` on. */
  attach: (move: ((camera: MapCamera) => void) | null) => void;
};
