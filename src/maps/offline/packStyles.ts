import { isReachable } from '@/platform/network/network';
import { documents } from '@/platform/storage/files';

import { MAP_STYLE_URL } from '../mapStyles';
import { readDarkStyle } from './darkStyle';
import { ensureTileServer } from './localTiles';
import {
  folderOf,
  getOfflinePack,
  type OfflinePackMeta,
  readPacks,
  STORE_ROOT,
  type StoredPack,
} from './packs';
import { PACK_SOURCES, readingFrom, type StyleDocument, withoutLabels, withSources } from './styleDocument';

// Which style and which satellite pictures the packs offer to a map. Nothing here fails: it answers null.

const PROBE_LIMIT_MS = 2500;

type Style = Promise<StyleDocument | null>;
type Degrees = number | null | undefined;

/** Whether the map's host is out of reach, whatever the phone thinks of its network. */
export async function isOffline(): Promise<boolean> {
  try {
    return !(await fetch(MAP_STYLE_URL, { method: 'HEAD', signal: AbortSignal.timeout(PROBE_LIMIT_MS) })).ok;
  } catch {
    return true;
  }
}

async function servedFolder(key: string): Promise<string | null> {
  const origin = await ensureTileServer(documents.uri(STORE_ROOT));
  return origin && `${origin}/${encodeURIComponent(key)}/`;
}

/** Of the dark style only what the pack has archives and letters for. */
function fitted(dark: StyleDocument, stored: StyleDocument): StyleDocument {
  const held: string[] = PACK_SOURCES.filter((name) => stored.sources?.[name]);
  return withSources(stored.glyphs ? dark : withoutLabels(dark), (name) => held.includes(name));
}

/** Without a copy of the dark style on the phone, `dark` gives the light one. */
export async function styleViaLocalServer(key: string, { dark = false } = {}): Style {
  const stored = (await getOfflinePack(key))?.style;
  const base = stored && (await servedFolder(key));
  if (!stored || !base) return null;
  const copy = dark ? await readDarkStyle() : null;
  try {
    return readingFrom(base, copy ? fitted(copy, stored) : stored);
  } catch {
    return null; // a document that is no style
  }
}

export async function offlineStyleIfNeeded(key: string): Style {
  const stored = (await getOfflinePack(key))?.style;
  if (!stored || !(await isOffline())) return null;
  return (await styleViaLocalServer(key)) ?? stored;
}

/** The PMTiles address of a pack's satellite pictures. */
export async function offlineSatUrl(key: string): Promise<string | null> {
  if (!(await getOfflinePack(key))?.hasSat) return null;
  const base = (await servedFolder(key)) ?? documents.uri(folderOf(key)).replace('file://', '');
  return `pmtiles://${base}sat.pmtiles`;
}

const outside = (low: number, value: number, high: number) => Math.max(low - value, value - high, 0);

/**
 * How far the point lies outside the pack's area, in degrees. An event's pack may not know its bounds: it is taken for
 * what is looked at on behalf of that event, `key`.
 */
export function degreesOutside(
  { bbox, eventId }: Pick<OfflinePackMeta, 'bbox' | 'eventId'>,
  [lat, lng]: [lat: number, lng: number],
  key?: string | null,
): number {
  if (!Array.isArray(bbox)) return eventId === key ? 0 : Infinity;
  const [west, south, east, north] = bbox;
  return Math.max(outside(west, lng, east), outside(south, lat, north));
}

/** The first answer of the packs that hold the point, if `isWanted` says that they are to be asked. */
async function fromPacksAt<T>(
  [lat, lng]: [Degrees, Degrees],
  ask: (pack: StoredPack) => Promise<T | null | undefined>,
  isWanted = async () => true,
  key?: string | null,
): Promise<T | null> {
  if (lat == null || lng == null || !(await isWanted())) return null;
  for (const pack of await readPacks()) {
    const answer = degreesOutside(pack, [lat, lng], key) === 0 && (await ask(pack));
    if (answer) return answer;
  }
  return null;
}

const isUnreachable = async () => !(await isReachable().catch(() => false));

type PointWish = {
  dark?: boolean;
  /** The event that the rider is at. */
  eventId?: string | null;
};

/** Only while the phone says that it has no internet. */
export const styleForPointViaServer = (lat: Degrees, lng: Degrees, wish: PointWish = {}): Style =>
  fromPacksAt([lat, lng], (pack) => styleViaLocalServer(pack.eventId, wish), isUnreachable, wish.eventId);

/** The pack to draw a view from, nearest to its middle or else within `reach` degrees of it: again only without internet. */
export async function packInView(
  centre: [lat: number, lng: number],
  reach: number,
  key?: string | null,
): Promise<StoredPack | null> {
  if (!(await isUnreachable())) return null;
  let best: StoredPack | null = null;
  let least = reach;
  for (const pack of await readPacks()) {
    const away = degreesOutside(pack, centre, key);
    if (!pack.style || away > least || (best && away === least)) continue;
    [best, least] = [pack, away];
  }
  return best;
}

/** Only while the map's host does not answer. */
export const offlineStyleForPoint = (lat: Degrees, lng: Degrees): Style =>
  fromPacksAt([lat, lng], async (pack) => (await styleViaLocalServer(pack.eventId)) ?? pack.style, isOffline);

export const localStyleForPointOnline = (lat: Degrees, lng: Degrees): Style =>
  fromPacksAt([lat, lng], async ({ style }) => style);

export const offlineSatUrlForPoint = (lat: Degrees, lng: Degrees): Promise<string | null> =>
  fromPacksAt([lat, lng], ({ eventId }) => offlineSatUrl(eventId));
