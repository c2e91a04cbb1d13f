import { swallow } from '@/core/swallow';
import { type Box } from '@/platform/map/surface.types';
import { isOnWifi } from '@/platform/network/network';

import { downloadAreaPack, removeRemains } from './download';
import { gridKeyFor } from './gridKey';
import { deleteOfflinePack, getOfflinePack, getWifiOnly, newestFirst, readPacks, totalBytes } from './packs';

const BUDGET_BYTES = 1024 ** 3;

export type AreaOutcome = { cached?: true; skipped?: true | 'wifi_only'; error?: string };

/** Drops the oldest of the packs that rides have cached, until they fit. What the rider downloaded is not counted. */
export async function enforceAutoBudget(): Promise<void> {
  const packs = newestFirst((await readPacks()).filter(({ auto }) => auto));
  while (totalBytes(packs) > BUDGET_BYTES) await deleteOfflinePack(packs.pop()!.eventId);
}

/** By grid key. A ride screen that is opened again asks for the area that is still arriving. */
const arriving = new Map<string, Promise<unknown>>();

/** Makes sure that a pack covers the area. Never fails. */
export async function ensureAreaCached(
  bbox: Box,
  token: string | null,
  { maxzoom = 13, auto = true } = {},
): Promise<AreaOutcome> {
  try {
    const key = gridKeyFor(bbox, maxzoom);
    if (await getOfflinePack(key)) return { skipped: true };
    if (auto && (await getWifiOnly()) && (await isOnWifi()) !== true) return { skipped: 'wifi_only' };
    if (!arriving.has(key)) {
      arriving.set(
        key,
        downloadAreaPack({ bbox, maxzoom, token, auto }).finally(() => arriving.delete(key)),
      );
    }
    await arriving.get(key);
    await removeRemains().catch((error) => swallow(error, 'pack remains'));
    await enforceAutoBudget();
    return { cached: true };
  } catch (error) {
    return { error: (error as Error).message };
  }
}
