import { useEffect, useReducer, useState } from 'react';

import { secureStore } from '@/platform/storage/secureStore';
import { CDN, DIRECT, MAP_CDN, MAP_DIRECT } from '@/settings';

export { CDN, DIRECT, MAP_CDN, MAP_DIRECT } from '@/settings';

// Some networks cut off the delivery hosts. Then every address in replies, pictures and map styles is turned to the
// hosts behind them, from the first reply of the next start on.
const OFF_KEY = 'media_cdn_off';
const PROBE_FILE = 'probe/cdn-check.txt';
const PROBE_AFTER_MS = 3000;
const PROBE_LIMIT_MS = 8000;

let off = false;
const listeners = new Set<() => void>();

export const cdnOff = (): boolean => off;

/** Told when the delivery hosts are switched off. Returns the function that ends it. */
export function onCdnOff(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** Settles when the decision of the last start has been read; never fails. */
export const mediaHostReady: Promise<void> = secureStore.read(OFF_KEY).then(
  (stored) => {
    off = stored === '1';
  },
  () => {},
);
void mediaHostReady.then(() => setTimeout(() => void probe(), PROBE_AFTER_MS));

const replaced = (text: string, from: string, to: string) =>
  off && typeof text === 'string' ? text.replaceAll(from, to) : text;

export const rewriteMedia = (text: string): string => replaced(text, CDN, DIRECT);
export const rewriteMap = (text: string): string => replaced(text, MAP_CDN, MAP_DIRECT);

export const directOf = <T>(uri: T): T | string =>
  typeof uri === 'string' && uri.startsWith(CDN) ? DIRECT + uri.slice(CDN.length) : uri;

/** The address to show a picture from. */
export const mediaUri = <T>(uri: T): T | string => (off ? directOf(uri) : uri);

async function statusOf(prefix: string): Promise<number | 'net'> {
  const abort = new AbortController();
  const timer = setTimeout(() => abort.abort(), PROBE_LIMIT_MS);
  try {
    return (await fetch(`${prefix}${PROBE_FILE}?t=${Date.now()}`, { signal: abort.signal })).status;
  } catch {
    return 'net';
  } finally {
    clearTimeout(timer);
  }
}

/** Only a direct host that answers can say anything about a delivery host that does not. */
async function probe(): Promise<void> {
  const [delivery, direct] = await Promise.all([statusOf(CDN), statusOf(DIRECT)]);
  if (direct === 200) setOff(delivery === 'net');
}

function setOff(next: boolean): void {
  if (next === off) return;
  off = next;
  secureStore.write(OFF_KEY, next ? '1' : '0').catch(() => {}); // the next start probes again
  if (!next) return; // replies already read keep their direct addresses, which still work
  for (const listener of [...listeners]) {
    try {
      listener();
    } catch {
      // The others still have to hear of it.
    }
  }
}

export async function fetchMapStyle(url: string, init?: RequestInit): Promise<object> {
  const response = await fetch(url, init);
  if (!response.ok) throw new Error(`style ${response.status}`);
  return JSON.parse(rewriteMap(await response.text())) as object;
}

const styles = new Map<string, object>();

/** A style document whose tiles come from the direct host when the delivery host is off; else the address itself. */
export function useMapStyle(url: string): string | object {
  const [isOff, setIsOff] = useState(cdnOff);
  const [, redraw] = useReducer((n: number) => n + 1, 0);
  const wanted = isOff && typeof url === 'string' && url.startsWith(MAP_DIRECT);

  useEffect(() => onCdnOff(() => setIsOff(true)), []);
  useEffect(() => {
    if (!wanted || styles.has(url)) return;
    let current = true;
    fetchMapStyle(url).then(
      (style) => {
        styles.set(url, style);
        if (current) redraw();
      },
      () => {}, // the map loads the style from its address
    );
    return () => {
      current = false;
    };
  }, [wanted, url]);

  return (wanted && styles.get(url)) || url;
}
