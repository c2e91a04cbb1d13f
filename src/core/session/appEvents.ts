import { api } from '@/core/api/client';

import { isUnifiedOn } from './unifiedMap';

/** What we count to see how the map is used. */
export type AppEvents = {
  ride_start: { from: 'dock_hold' | 'ride'; route: boolean; event: boolean };
  map_open: { from: 'calendar' | 'track' | 'dock' };
  map_layer: { layer: string; on: boolean };
  map_search: Record<string, never>;
  map_sheet: { kind: 'base' | 'lodging' | 'guide' | 'event' | 'trail' };
  trail_follow: { from: 'map' };
  /** The place's type as it is shown: "База". */
  contact_open: { kind: string };
  map_diag:
    | { kind: 'fail' | 'not_loaded_12s'; style: string; theme: string; os: string; errs: string[] }
    | { kind: 'style_fallback' | 'style_fallback_failed'; via: string | null; reason: string; style: string };
};

export type AppEvent = { name: keyof AppEvents; props: object; t: string };

const KEPT = 100;
const BATCH = 50;
const WAIT_MS = 8000;

const buffer: AppEvent[] = [];
let timer: ReturnType<typeof setTimeout> | null = null;

/** Counts a use of the map, when it is switched on. Several go together in one request. */
export function track<Name extends keyof AppEvents>(name: Name, props?: AppEvents[Name]): void {
  if (!isUnifiedOn()) return;
  buffer.push({ name, props: props ?? {}, t: new Date().toISOString() });
  buffer.splice(0, buffer.length - KEPT);
  timer ??= setTimeout(send, WAIT_MS);
}

function send(): void {
  timer = null;
  const events = buffer.splice(0, BATCH);
  api.post('/app-events', { events }).catch(() => {}); // a lost count harms nobody
}
