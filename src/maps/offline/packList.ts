import { readJson } from '@/core/state/jsonFile';
import { documents } from '@/platform/storage/files';

const ARCHIVES = ['map', 'contours', 'terrain', 'sat'] as const;

export type OfflinePackInfo = {
  /** The pack's folder: an event's id, or an area's key. */
  eventId: string;
  createdAt?: number;
  bbox?: number[];
  bytes: number;
  hasSat: boolean;
};

type Described = Partial<Pick<OfflinePackInfo, 'createdAt' | 'bbox' | 'hasSat'>> & {
  sizes?: Partial<Record<(typeof ARCHIVES)[number], number>>;
};

async function packIn(folder: string): Promise<OfflinePackInfo[]> {
  const meta = await readJson<Described>(documents, `offline/${folder}/meta.json`).catch(() => null);
  if (!meta) return []; // the description is written last: this download was interrupted
  const bytes = ARCHIVES.reduce((sum, archive) => sum + (meta.sizes?.[archive] ?? 0), 0);
  return [
    { eventId: folder, createdAt: meta.createdAt, bbox: meta.bbox, bytes, hasSat: Boolean(meta.hasSat) },
  ];
}

/** The maps that the phone holds. Never fails. */
export async function listOfflinePacks(): Promise<OfflinePackInfo[]> {
  const folders = await documents.list('offline').catch(() => []);
  return (await Promise.all(folders.map(packIn))).flat();
}
