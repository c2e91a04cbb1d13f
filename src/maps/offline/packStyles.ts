import { isReachable } from '@/platform/network/network';
import { documents } from '@/platform/storage/files';

import { MAP_STYLE_URL } from '../mapStyles';
import { readDarkStyle } from './darkStyle';
import { ensureTileServer } from './localTiles';
import { folderOf, getOfflinePack, readPacks, STORE_ROOT, type StoredPack } from './packs';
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

/** The first answer of the packs that hold the point, if `isWanted` says that they are to be asked. */
async function fromPacksAt<T>(
  [lat, lng]: [Degrees, Degrees],
  ask: (pack: StoredPack) => Promise<T | null | undefined>,
  isWanted = async () => true,
): Promise<T | null> {
  if (lat == null || lng == null || !(await isWanted())) return null;
  for (const pack of await readPacks()) {
    if (!Array.isArray(pack.bbox)) continue;
    const [west, south, east, north] = pack.bbox;
    const answer = west <= lng && lng <= east && south <= lat && lat <= north && (await ask(pack));
    if (answer) return answer;
  }
  return null;
}

const isUnreachable = async () => !(await isReachable().catch(() => false));

/** Only while the phone says that it has no internet. */
export const styleForPointViaServer = (lat: Degrees, lng: Degrees, { dark = false } = {}): Style =>
  fromPacksAt([lat, lng], ({ eventId }) => styleViaLocalServer(eventId, { dark }), isUnreachable);

/** Only while the map's host does not answer. */
export const offlineStyleForPoint = (lat: Degrees, lng: Degrees): Style =>
  fromPacksAt([lat, lng], async (pack) => (await styleViaLocalServer(pack.eventId)) ?? pack.style, isOffline);

export const localStyleForPointOnline = (lat: Degrees, lng: Degrees): Style =>
  fromPacksAt([lat, lng], async ({ style }) => style);

export const offlineSatUrlForPoint = (lat: Degrees, lng: Degrees): Promise<string | null> =>
  fromPacksAt([lat, lng], ({ eventId }) => offlineSatUrl(eventId));
