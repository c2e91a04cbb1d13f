import { api } from '@/core/api/client';

import { flushAdTrack, reportAdImpression } from '../ads';
import { type FeedItem } from '../records';
import { getFeedActive, noteFeedScroll } from '../state';
import { rowsInSight, watchSight } from './inSight';

jest.mock('@/core/api/client', () => ({ api: { post: jest.fn(async () => null) } }));
const sent = () => jest.mocked(api.post).mock.calls;

const [a, b, c, d] = [...'abcd'].map((id): FeedItem => ({ type: 'post', post: { id, userId: '2' } }));
const LIST = [a!, { type: 'carousel' } as const, b!, c!, d!];
const slots = () => Object.values(getFeedActive());

beforeEach(() => {
  jest.useFakeTimers();
  jest.mocked(api.post).mockClear();
});
afterEach(() => jest.useRealTimers());

test('a video starts when the list rests, the warm one at once, and none under another screen', () => {
  const sight = watchSight(() => LIST);
  let blur = sight.onFocus();
  sight.onViewable([d!]);
  jest.advanceTimersByTime(100);
  noteFeedScroll();
  sight.onViewable([a!, b!]);
  jest.advanceTimersByTime(100);
  expect(slots()).toEqual([null, null]);
  jest.advanceTimersByTime(160);
  expect(slots()).toEqual(['a', 'b']);
  sight.onViewable([b!]);
  expect(slots()).toEqual(['b', 'c']);

  blur();
  sight.onViewable([b!, c!]);
  sight.onListChange();
  expect(slots()).toEqual([null, null]);
  expect(sent()).toEqual([['/feed/seen', { postIds: ['d', 'a', 'b'] }]]);
  blur = sight.onFocus();
  expect(slots()).toEqual(['b', 'c']);
  blur();
  expect(sent()[1]).toEqual(['/feed/seen', { postIds: ['c'] }]);
});

test.each([
  ['a card that fits counts as the list says', 700, 0, 'a'],
  ['a taller one counts while its pictures are in sight', 1500, 200, 'a'],
  ['and no longer when only its caption is', 1500, 400, ''],
])('%s', (_, height, scroll, shown) => {
  const state = { start: 0, end: 1, scroll, scrollLength: 750, positionAtIndex: (i: number) => i * height };
  const list = { ...state, data: [a, b], sizeAtIndex: (i: number) => (i ? 500 : height) };
  const viewable = height > 750 ? [] : [a!];
  const rows = rowsInSight(list, viewable, 100, () => 400);
  expect(rows.map(({ post }) => post?.id).join('')).toBe(shown);
});

test('a campaign is shown once, and twenty go in a request', () => {
  for (let i = 0; i < 50; i++) reportAdImpression({ campaignId: `c${i % 25}` });
  flushAdTrack();
  jest.advanceTimersByTime(3000);
  const batches = sent().map(([, body]) => (body as { events: unknown[] }).events);
  expect(batches.map(({ length }) => length)).toEqual([20, 5]);
  expect(batches[1]![0]).toEqual({ campaignId: 'c20', impressions: 1, clicks: 0 });
});
