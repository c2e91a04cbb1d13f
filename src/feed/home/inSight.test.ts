import { api } from '@/core/api/client';

import { watchSight } from './inSight';
import { flushAdTrack, reportAdImpression } from '../ads';
import { type FeedItem } from '../records';
import { getFeedActive, noteFeedScroll } from '../state';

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

test('a campaign is shown once, and twenty go in a request', () => {
  for (let i = 0; i < 50; i++) reportAdImpression({ campaignId: `c${i % 25}` });
  flushAdTrack();
  jest.advanceTimersByTime(3000);
  const batches = sent().map(([, body]) => (body as { events: unknown[] }).events);
  expect(batches.map(({ length }) => length)).toEqual([20, 5]);
  expect(batches[1]![0]).toEqual({ campaignId: 'c20', impressions: 1, clicks: 0 });
});
