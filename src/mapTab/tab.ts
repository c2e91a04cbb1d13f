import { router } from 'expo-router';

import { type Id, sameId, type Sent } from '@/core/api/record';
import { type RideRequest } from '@/core/dock/rideRequest';
import { track } from '@/core/session/appEvents';
import { createStore } from '@/core/state/store';
import { type EventRecord } from '@/events/records/event';
import { type LatLng } from '@/geo/distance';
import { type LngLat } from '@/platform/map/surface.types';
import { type RideMapOverlay } from '@/ride/map/overlay';
import { type Frame, stepped } from '@/trails/framing';
import { readTrack } from '@/trails/readTrack';
import { type CommunityTrackDetail } from '@/trails/records';

import { type Choice, type LayerKey, readChoice, saveLayers, type Vehicle } from './choice';
import { type MapProvider } from './records';

/** What is known of a trail when it is pressed. */
export type PressedTrail = { id: Id } & Sent<{ title: string; diff: number; vt: string }>;

export type MapSheet =
  | { kind: 'trail'; tp: PressedTrail; data: CommunityTrackDetail | null }
  | { kind: 'provider'; p: MapProvider }
  | { kind: 'event'; e: EventRecord }
  | { kind: 'list'; title: string; items: readonly MapProvider[] }
  | { kind: 'onscreen'; tab: LayerKey }
  | { kind: 'layers' };

export type TabState = Choice & {
  period: 'month' | 'all';
  /** Where the tab has last sent the camera. */
  target: (Frame & { animate: boolean }) | null;
  /** Where the map looks, in steps: badges, trails and counts are worked out anew only at a step. */
  zoom: number;
  centre: LatLng | null;
  sheet: MapSheet | null;
  searching: boolean;
  /** The ride that the tab holds. */
  request: RideRequest | null;
};

type Trail = { id: Id } & Sent<{ title: string; difficulty: number; vehicleType: string }>;

export const pressed = ({ id, title, difficulty, vehicleType }: Trail): PressedTrail => ({
  id,
  title,
  diff: difficulty,
  vt: vehicleType,
});

export type Tab = ReturnType<typeof createTab>;

/** The map tab's state, and all that changes it. Its functions stay the same for the life of the tab. */
export function createTab(request: RideRequest | null = null) {
  const state = createStore<TabState>({
    ...readChoice(),
    period: 'month',
    target: null,
    zoom: 4,
    centre: null,
    sheet: null,
    searching: false,
    request,
  });
  // Apart from the state: it changes every second of a ride, and concerns the map alone.
  const overlay = createStore<RideMapOverlay | null>(null);
  let lastCamera: Frame | null = null;

  const change = (part: Partial<TabState>) => state.set((now) => ({ ...now, ...part }));
  const open = (sheet: MapSheet) => change({ sheet });
  const close = () => change({ sheet: null });

  function moveTo({ lat, lng, zoom }: Frame, animate: boolean): void {
    const { target } = state.get();
    // A ride steers the camera. Until it has a position, the map needs some place to show.
    if (overlay.get()) return change({ target: target ?? { lat, lng, zoom, animate } });
    // The map moves only for a target that differs from the last, and the rider may have dragged it away since.
    const nudge = target?.lat === lat && target.lng === lng && target.zoom === zoom ? 1e-6 : 0;
    change({ target: { lat, lng, zoom: zoom + nudge, animate }, zoom, centre: { lat, lng } });
  }

  function syncCam(): void {
    if (!lastCamera) return;
    const { lat, lng, zoom } = lastCamera;
    const target = { ...lastCamera, animate: false };
    change({ target, zoom: stepped(zoom, [lng, lat]).zoom, centre: { lat, lng } });
  }

  return {
    state,
    overlay,
    change,
    open,
    close,
    moveTo,
    fly: (lat: number, lng: number, zoom = 12) => moveTo({ lat, lng, zoom }, true),

    onZoomChange(exact: number, point: LngLat): void {
      if (![exact, ...point].every(Number.isFinite)) return;
      lastCamera = { lat: point[1], lng: point[0], zoom: exact };
      const { lat, lng, zoom } = stepped(exact, point);
      const now = state.get();
      const hasMoved = now.centre?.lat !== lat || now.centre.lng !== lng;
      if (hasMoved || now.zoom !== zoom) change({ zoom, centre: hasMoved ? { lat, lng } : now.centre });
    },

    toggleLayer(layer: LayerKey): void {
      const now = state.get();
      const layers = { ...now.layers, [layer]: !now.layers[layer] };
      change({ layers });
      saveLayers(layers, now.vehicle);
      track('map_layer', { layer, on: layers[layer] });
    },
    chooseVehicle(vehicle: Vehicle): void {
      change({ vehicle });
      saveLayers(state.get().layers, vehicle);
    },
    /** For what a link or a button is about to show. It was not the rider's choice, and is not stored. */
    showLayer(layer: LayerKey): void {
      const { layers } = state.get();
      if (!layers[layer]) change({ layers: { ...layers, [layer]: true } });
    },

    openLayers: () => open({ kind: 'layers' }),
    openTrail(tp: PressedTrail): void {
      track('map_sheet', { kind: 'trail' });
      open({ kind: 'trail', tp, data: null });
      readTrack(tp.id).then(
        (data) => {
          const { sheet } = state.get();
          if (data && sheet?.kind === 'trail' && sameId(sheet.tp.id, tp.id)) open({ ...sheet, data });
        },
        () => {}, // the sheet keeps what the press has told
      );
    },
    /** From a sheet to another screen. The second tap of a double one finds the sheet closed. */
    leaveFor(path: string): void {
      if (!state.get().sheet) return;
      close();
      router.push(path);
    },

    /** A ride that is shown stays: another request changes nothing. */
    embed(next: RideRequest | null): void {
      if (!next || state.get().request) return;
      syncCam();
      change({ request: next });
    },
    exitRide(): void {
      syncCam();
      overlay.set(null);
      change({ request: null });
    },
  };
}
