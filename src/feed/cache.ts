import { listOf } from '@/core/api/record';
import { getToken } from '@/core/api/token';
import { readJson, writeJson } from '@/core/state/jsonFile';
import { serial } from '@/core/state/serial';
import { documents } from '@/platform/storage/files';

import { type FeedItem, type FeedMeta, type FeedPage } from './records';

// The last first page, so that the next start shows the feed before the network answers.

const FILE = 'feed-cache.json';
const KEPT_MS = 7 * 86_400_000;

export type FeedCacheFile = {
  ts: number;
  /** Whose feed it is: signing out leaves the file where it is. */
  tokenTail: string;
  items: FeedItem[];
  nextBefore: string | null;
  meta: FeedMeta | null;
};

const inOrder = serial();
let held: string | null = null;

const tokenTail = async () => (await getToken())?.slice(-16);

/** Without the counters: a like is no reason to write the file. */
function signatureOf({ tokenTail, items, nextBefore, meta }: FeedCacheFile): string {
  const keys = items.map((item) =>
    item.type === 'post' ? `p${item.post.id}` : (item.carousel?.key ?? item.type),
  );
  return [tokenTail, keys.join('|'), nextBefore ?? '', JSON.stringify(meta ?? null)].join('#');
}

/** Never rejects: what cannot be read is no cache. */
export async function readFeedCache(): Promise<FeedCacheFile | null> {
  try {
    const file = await readJson<FeedCacheFile>(documents, FILE);
    const tail = await tokenTail();
    if (!file || !tail || file.tokenTail !== tail || listOf(file.items).length === 0) return null;
    if (Date.now() - (file.ts ?? 0) > KEPT_MS) return null;
    held = signatureOf(file);
    return file;
  } catch {
    return null;
  }
}

/** Never rejects: then the next first page replaces it. */
export const changeFeedCache = (change: (items: FeedItem[]) => FeedItem[]): Promise<void> =>
  inOrder(async () => {
    const file = await readFeedCache();
    if (!file) return;
    const changed = { ...file, items: change(file.items) };
    if (changed.items.length === file.items.length) return;
    await writeJson(documents, FILE, changed);
    held = signatureOf(changed);
  }).catch(() => {});

/** Never rejects. */
export const writeFeedCache = (
  items: FeedPage['items'],
  nextBefore: FeedPage['nextBefore'] = null,
  meta: FeedPage['meta'] = null,
): Promise<void> =>
  inOrder(async () => {
    const tail = await tokenTail();
    if (!tail || listOf(items).length === 0) return;
    const file: FeedCacheFile = { ts: Date.now(), tokenTail: tail, items: listOf(items), nextBefore, meta };
    const signature = signatureOf(file);
    if (signature === held) return;
    await writeJson(documents, FILE, file);
    held = signature;
  }).catch(() => {}); // the next first page tries again
