import { fetchMapStyle } from '@/core/api/mediaHosts';
import { track } from '@/core/session/appEvents';
import { createStore, useStore } from '@/core/state/store';
import { newestMessages } from '@/platform/map/messages';
import { FALLBACK_API_URL, MAP_DIRECT, WEB_ORIGIN } from '@/settings';

import { type MapStyle, styleTag } from '../mapStyles';

// A style that does not load is fetched by another way. Its copy then serves every map until the app ends.

const LIMIT_MS = 8000;

const copies = createStore<ReadonlyMap<string, object>>(new Map());
/** Addresses whose copy is being fetched, or could not be had: they are not tried again. */
const marked = new Set<string>();

/** The style itself, or its copy once there is one. */
export function useStyleOrCopy(style: MapStyle): MapStyle {
  const known = useStore(copies);
  return (typeof style === 'string' && known.get(style)) || style;
}

async function fetchStyleFallback(url: string): Promise<{ style: object; via: string } | null> {
  const known = copies.get().get(url);
  if (known) return { style: known, via: 'memo' };
  const path = url.slice(WEB_ORIGIN.length);
  for (const via of [FALLBACK_API_URL, WEB_ORIGIN]) {
    try {
      const style = await fetchMapStyle(via + path, { signal: AbortSignal.timeout(LIMIT_MS) });
      if (style) return { style, via };
    } catch {
      // The next host may have it.
    }
  }
  return null;
}

export async function tryStyleFallback(requested: MapStyle, reason: 'fail' | 'timeout'): Promise<void> {
  if (typeof requested !== 'string' || !requested.startsWith(MAP_DIRECT) || marked.has(requested)) return;
  marked.add(requested);
  const found = await fetchStyleFallback(requested);
  track('map_diag', {
    kind: found ? 'style_fallback' : 'style_fallback_failed',
    via: found?.via ?? null,
    reason,
    style: styleTag(requested),
  });
  if (!found) return;
  marked.delete(requested);
  copies.set((known) => new Map(known).set(requested, found.style));
}

/** Tells why riders see no map. */
export function reportMap(kind: 'fail' | 'not_loaded_12s', style: MapStyle, theme = 'light'): void {
  track('map_diag', { kind, style: styleTag(style), theme, os: 'android', errs: newestMessages(3) });
}
