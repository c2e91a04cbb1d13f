/*
 * Checks whose feed the cache gives back, for how long, and when the file is written, with files
 * in memory and real token storage calls.
 */
import { clearToken, persistToken } from '@/core/api/token';
import { documents } from '@/platform/storage/files';

import { changeFeedCache, readFeedCache, writeFeedCache } from './cache';
import { type FeedItem } from './records';

jest.mock('@/platform/storage/files', () => ({
  documents: jest.requireActual('@/platform/storage/files.memory').memoryFiles(),
}));

const items = (likes: number): FeedItem[] => [{ type: 'post', post: { id: '1', userId: '2', likes } }];

afterEach(() => jest.useRealTimers());

test('the page comes back to its own rider, for a week, and is not written again for a like', async () => {
  await persistToken('the-token-of-artem');
  await writeFeedCache(items(1), 'cursor', null);
  // Only the likes differ, so the signature is the same and the file keeps the first version.
  await writeFeedCache(items(2), 'cursor', null);
  expect(await readFeedCache()).toMatchObject({ items: items(1), nextBefore: 'cursor' });

  await clearToken();
  expect(await readFeedCache()).toBeNull();
  // The file is still there, but its token tail is another rider's.
  await persistToken('the-token-of-marina');
  expect(await readFeedCache()).toBeNull();
  await writeFeedCache(items(3), 'cursor', null);
  expect(await readFeedCache()).toMatchObject({ items: items(3) });

  // One second more than a week after the last write.
  jest.useFakeTimers({ now: Date.now() + 7 * 86_400_000 + 1000 });
  expect(await readFeedCache()).toBeNull();
});

test('a post that is deleted does not come back with the next start', async () => {
  await persistToken('the-token-of-artem');
  await writeFeedCache([...items(1), { type: 'post', post: { id: '2', userId: '2' } }]);
  // The change is written because the list got shorter; one of equal length would be skipped.
  await changeFeedCache((list) => list.slice(1));
  expect((await readFeedCache())?.items).toEqual([{ type: 'post', post: { id: '2', userId: '2' } }]);
});

// Cut-off JSON, a bare null, and a file with the right token but no `ts`, which counts as 0 and so
// as too old.
test.each(['{"ts":', 'null', '{"tokenTail":"t","items":[{"type":"carousel"}]}'])(
  '%s is no cache',
  async (text) => {
    await persistToken('t');
    await documents.write('feed-cache.json', text);
    expect(await readFeedCache()).toBeNull();
  },
);
