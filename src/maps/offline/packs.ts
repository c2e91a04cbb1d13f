import { readJson, writeJson } from '@/core/state/jsonFile';
import { serial } from '@/core/state/serial';
import { swallow } from '@/core/swallow';
import { type LatLng } from '@/geo/distance';
import { type Box } from '@/platform/map/surface.types';
import { documents } from '@/platform/storage/files';

import { type StyleDocument } from './styleDocument';

// The store of offline packs: one folder a pack, which is one only once its meta.json is written.

export const ARCHIVES = ['map', 'contours', 'terrain', 'sat'] as const;
export type Archive = (typeof ARCHIVES)[number];
export type ArchiveSizes = Partial<Record<Archive, number>>;

export type OfflinePackMeta = {
  /** The pack's key: an event's id, or an area's grid key. */
  eventId: string;
  bbox?: Box;
  /** Where the event lay when its pack was cut. */
  place?: LatLng;
  /** Bytes, as the server reported them. */
  sizes?: ArchiveSizes;
  hasSat: boolean;
  createdAt?: number;
  /** The light style, reading from the pack's folder. */
  style?: StyleDocument;
  /** Of area packs only, as the two below. */
  key?: string;
  maxzoom?: number;
  /** Cached by a ride, and so subject to the budget. */
  auto?: boolean;
};

export type OfflinePackInfo = Pick<OfflinePackMeta, 'eventId' | 'createdAt' | 'bbox' | 'hasSat'> & {
  bytes: number;
};

/** A pack with its description, under the name of its folder. */
export type StoredPack = OfflinePackMeta & OfflinePackInfo;

type OfflinePackPrefs = { wifiOnly?: boolean };

export const STORE_ROOT = 'offline/';
export const PREFS = `${STORE_ROOT}prefs.json`;

/** Keys come from the server and from links, and name a folder that is written and deleted. */
export function folderOf(key: string): string {
  if (typeof key !== 'string' || !/^[\w-]+$/.test(key)) throw new Error('Недопустимое имя района');
  return `${STORE_ROOT}${key}/`;
}

export const saveMeta = (key: string, meta: OfflinePackMeta): Promise<void> =>
  writeJson(documents, `${folderOf(key)}meta.json`, meta);

export async function getOfflinePack(key: string): Promise<OfflinePackMeta | null> {
  try {
    return await readJson<OfflinePackMeta>(documents, `${folderOf(key)}meta.json`);
  } catch {
    return null;
  }
}

const bytesOf = ({ sizes }: OfflinePackMeta) => ARCHIVES.reduce((sum, name) => sum + (sizes?.[name] || 0), 0);

/** In the order of the folders. */
export async function readPacks(): Promise<StoredPack[]> {
  const keys = await documents.list(STORE_ROOT).catch(() => []);
  const metas = await Promise.all(keys.map(getOfflinePack));
  return metas.flatMap((meta, i) =>
    meta ? { ...meta, eventId: keys[i]!, hasSat: Boolean(meta.hasSat), bytes: bytesOf(meta) } : [],
  );
}

export const listOfflinePacks = async (): Promise<OfflinePackInfo[]> =>
  (await readPacks()).map(({ eventId, createdAt, bbox, bytes, hasSat }) => ({
    eventId,
    createdAt,
    bbox,
    bytes,
    hasSat,
  }));

export const newestFirst = <Pack extends OfflinePackInfo>(packs: readonly Pack[]): Pack[] =>
  [...packs].sort((a, b) => (b.createdAt ?? 0) - (a.createdAt ?? 0));

export const totalBytes = (packs: readonly OfflinePackInfo[]): number =>
  packs.reduce((sum, { bytes }) => sum + bytes, 0);

export const totalOfflineBytes = async (): Promise<number> => totalBytes(await listOfflinePacks());

export async function deleteOfflinePack(key: string): Promise<void> {
  try {
    // The description first: a folder that is only half removed must not be listed as a pack.
    await documents.remove(`${folderOf(key)}meta.json`);
    await documents.remove(folderOf(key));
  } catch (error) {
    swallow(error, 'delete pack');
  }
}

/** The Wi-Fi choice goes with the packs. */
export async function clearAllOfflinePacks(): Promise<void> {
  for (const { eventId } of await readPacks()) await deleteOfflinePack(eventId);
  await documents.remove(STORE_ROOT).catch((error) => swallow(error, 'clear packs'));
}

const readPrefs = async (): Promise<OfflinePackPrefs> =>
  (await readJson<OfflinePackPrefs>(documents, PREFS).catch(() => null)) ?? {};
const inOrder = serial();

export const getWifiOnly = (): Promise<boolean> => inOrder(async () => Boolean((await readPrefs()).wifiOnly));

export const setWifiOnly = (wifiOnly: boolean): Promise<void> =>
  inOrder(async () => writeJson(documents, PREFS, { ...(await readPrefs()), wifiOnly })).catch((error) =>
    swallow(error, 'pack preferences'),
  );
