/*
 * Turns a wish for an offline map into a pack on the phone. The server is first asked to cut the
 * area, the event or the missing satellite pictures; the links in its reply then go through
 * `receive`, which downloads them, moves them in and clears up. `store` builds a whole pack,
 * `topUpPackSat` adds one archive to an existing one. Both save the description after the files
 * have moved, since its presence marks a finished pack. `removeRemains` consults the downloads'
 * `queues` before it deletes.
 */
import { fetchMapStyle } from '@/core/api/mediaHosts';
import { own } from '@/core/ownKey';
import { serial } from '@/core/state/serial';
import { swallow } from '@/core/swallow';
import { type LatLng } from '@/geo/distance';
import { type Box } from '@/platform/map/surface.types';
import { isOnWifi } from '@/platform/network/network';
import { documents } from '@/platform/storage/files';
import { isStorageFull } from '@/platform/storage/files.types';

import { MAP_STYLE_URL } from '../mapStyles';
import { cutArea, cutEvent, cutSatellite, notCut, type PackReply } from './packRequests';
import {
  type Archive,
  ARCHIVES,
  folderOf,
  getOfflinePack,
  type OfflinePackMeta,
  PREFS,
  saveMeta,
  STORE_ROOT,
} from './packs';
import { ARCHIVE_OF, PACK_FONT, readingFrom, type StyleDocument, withSources } from './styleDocument';

// Everything arrives in a folder beside the pack's files, and takes their place only when all of it is whole:
// a download that breaks leaves the pack as it was.

const DETAILED_ZOOM = 14;
const FULL_FONT_NAME = 'Noto Sans Regular';
/**
 * Blocks of 256 code points, the unit in which glyph files are served: Latin first, Cyrillic from
 * 1024, dashes and curly quotes from 8192.
 */
const GLYPH_RANGES = ['0-255', '256-511', '512-767', '768-1023', '1024-1279', '1280-1535', '8192-8447'];

type Asker = { token: string | null; onProgress?: (percent: number) => void };
type Incoming = { fetch(url: string, name: string): Promise<void>; moveIn(): Promise<void> };

/**
 * Entries stay after a download ends, so a key in here means that this run of the app has worked
 * on that pack.
 */
const queues = new Map<string, ReturnType<typeof serial>>();

/** One at a time for a pack: its downloads share that folder. */
function receive<T>(key: string, work: (incoming: Incoming) => Promise<T>): Promise<T> {
  const folder = folderOf(key);
  const beside = `${folder}incoming/`;
  // Lists finished downloads alone, so a letter file that failed and was forgiven is not looked
  // for in `moveIn`.
  const arrived: string[] = [];
  if (!queues.has(key)) queues.set(key, serial());
  return queues.get(key)!(() =>
    work({
      async fetch(url, name) {
        await documents.download(url, beside + name);
        arrived.push(name);
      },
      async moveIn() {
        for (const name of arrived) await documents.move(beside + name, folder + name);
      },
    }).finally(() => documents.remove(beside).catch((error) => swallow(error, 'pack download'))),
  );
}

/** What a kill in mid-download has left. No list shows it, so the rider could never free its room. */
export async function removeRemains(): Promise<void> {
  for (const key of await documents.list(STORE_ROOT)) {
    // The settings lie among the pack folders and have no meta.json: without this line they would
    // be removed as remains.
    if (STORE_ROOT + key === PREFS) continue;
    const isPack = (await documents.list(folderOf(key))).includes('meta.json');
    // The queue is looked up after the awaited listing, so a download that began meanwhile keeps
    // its folder. A described pack loses just `incoming/`, an undescribed one its whole folder.
    if (!queues.has(key)) await documents.remove(folderOf(key) + (isPack ? 'incoming/' : ''));
  }
}

async function fetchGlyphs(template: string, incoming: Incoming): Promise<void> {
  for (const range of GLYPH_RANGES) {
    const url = template.replace('{fontstack}', encodeURIComponent(FULL_FONT_NAME)).replace('{range}', range);
    await incoming.fetch(url, `fonts/${PACK_FONT}/${range}.pbf`).catch((error) => {
      if (isStorageFull(error)) throw error;
      // A map without these letters will do.
    });
  }
}

type Description = Omit<OfflinePackMeta, 'hasSat' | 'createdAt' | 'style'>;

function store(description: Description, files: PackReply['files'] = {}, onProgress?: Asker['onProgress']) {
  const key = description.eventId;
  const archives = ARCHIVES.filter((name) => files?.[name]);
  if (!archives.length) throw new Error(notCut(200));
  // A source that stands for no archive stays in the style; one whose archive did not come is left
  // out.
  const isHeld = (source: string) => {
    const archive = own<Archive>(ARCHIVE_OF, source);
    return !archive || archives.includes(archive);
  };

  return receive(key, async (incoming): Promise<OfflinePackMeta> => {
    for (const [i, name] of archives.entries()) {
      await incoming.fetch(files[name]!, `${name}.pmtiles`);
      // Archives share the first 85 percent: four of them report 21, 43, 64 and 85.
      onProgress?.(Math.round(((i + 1) / archives.length) * 85));
    }
    const light: StyleDocument = await fetchMapStyle(MAP_STYLE_URL);
    if (light.glyphs) await fetchGlyphs(light.glyphs, incoming);
    // Addresses point at the final folder, not at `incoming/`, because the files will have moved
    // by the time the style is read.
    const style = readingFrom(documents.uri(folderOf(key)), withSources(light, isHeld));
    onProgress?.(95);
    await incoming.moveIn();
    const meta = { ...description, hasSat: archives.includes('sat'), createdAt: Date.now(), style };
    await saveMeta(key, meta);
    onProgress?.(100);
    return meta;
  });
}

type AreaWish = Asker & { bbox: Box; maxzoom?: number; auto?: boolean; withSat?: boolean };

/** Unless `withSat` says otherwise, an automatic download takes the satellite pictures only on a Wi-Fi. */
export async function downloadAreaPack(wish: AreaWish): Promise<OfflinePackMeta> {
  const { maxzoom = DETAILED_ZOOM, auto = false } = wish;
  const { key = '', bbox, ...reply } = await cutArea({ bbox: wish.bbox, maxzoom }, wish.token);
  // An unknown network (null) counts as no Wi-Fi.
  const withSat = wish.withSat ?? (!auto || (await isOnWifi()) === true);
  const files = { ...reply.files, ...(!withSat && { sat: null }) };
  const sizes = { ...reply.sizes };
  // A size left here would be counted as room taken, although the pictures were not fetched.
  if (!files.sat) delete sizes.sat;
  return store({ eventId: key, key, bbox, sizes, maxzoom, auto }, files, wish.onProgress);
}

/** Without a `bbox` the server takes the event's own area. */
export async function downloadOfflinePack(
  wish: Asker & { eventId: string; bbox?: Box | null; place?: LatLng },
) {
  const eventId = String(wish.eventId);
  const bbox = wish.bbox ?? undefined;
  const { files, sizes } = await cutEvent(eventId, { bbox, maxzoom: DETAILED_ZOOM }, wish.token);
  return store({ eventId, bbox, place: wish.place, sizes }, files, wish.onProgress);
}

async function existingPack(key: string): Promise<OfflinePackMeta> {
  const pack = await getOfflinePack(key);
  if (!pack) throw new Error('Пак не найден');
  return pack;
}

export async function topUpPackSat(key: string, token: string | null): Promise<OfflinePackMeta> {
  const pack = await existingPack(key);
  if (pack.hasSat) return pack;
  if (pack.bbox?.length !== 4) throw new Error('У пака нет границ района');
  // Event packs are stored without a `maxzoom`; they were cut at 14.
  const wish = { bbox: pack.bbox, maxzoom: pack.maxzoom ?? DETAILED_ZOOM };
  const { files, sizes } = await cutSatellite(key, wish, token);
  const url = files?.sat;
  if (!url) throw new Error('Для этого района снимков нет');

  return receive(key, async (incoming) => {
    await incoming.fetch(url, 'sat.pmtiles');
    const stored = await existingPack(key); // the rider may have deleted it meanwhile
    await incoming.moveIn();
    // `createdAt` stays as it was, so added pictures do not make an old pack look new.
    const meta = { ...stored, hasSat: true, sizes: { ...stored.sizes, sat: sizes?.sat ?? 0 } };
    await saveMeta(key, meta);
    return meta;
  });
}
