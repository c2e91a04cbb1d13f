import { CARD_DEFS } from '../carousels/serviceCards';
import { type FeedItem, type FeedPage, type Post, postsOf } from '../records';
import { EMPTY_FEED, endOf, feedAfter, type FeedEvent, type FeedState, retryAfterMs } from './feedState';
import { mergeFreshInto, withoutPosts, withServiceCards } from './list';

const post = (id: string, fields?: Partial<Post>): FeedItem => ({
  type: 'post',
  post: { id, userId: '2', ...fields },
});
const CAROUSEL: FeedItem = { type: 'carousel', carousel: { key: 'events' } };
/** "abc" is three posts. */
const page = (ids: string, nextBefore?: string): FeedPage => ({
  items: [...ids].map((id) => post(id)),
  nextBefore,
});

const cached = (page: FeedPage): FeedEvent => ({ type: 'cached', page, serviceKeys: [] });
const came = (page: FeedPage, offset = 0, force = false): FeedEvent => ({
  type: 'firstCame',
  page,
  serviceKeys: [],
  offset,
  force,
  at: 1,
});
const next = (page: FeedPage, edition = 1): FeedEvent => ({ type: 'nextCame', page, edition });
const after = (...events: FeedEvent[]) => events.reduce(feedAfter, EMPTY_FEED);
const shown = ({ list, cursor, parked }: FeedState) => [
  postsOf(list)
    .map(({ id }) => id)
    .join(''),
  cursor,
  Boolean(parked),
];

const AB = came(page('ab', 'b'));
const PARKED = came(page('xa', 'a'), 80);
const dropA: FeedEvent = { type: 'changed', change: (list) => withoutPosts(list, ({ id }) => id === 'a') };

test.each<[string, FeedEvent[], string, string | null, boolean]>([
  ['the cache shows first', [cached(page('ab', 'b'))], 'ab', 'b', false],
  ['a late cache leaves an empty page empty', [came(page('')), cached(page('ab', 'b'))], '', null, false],
  ['a late cache gives a last page no cursor', [came(page('x')), cached(page('ab', 'b'))], 'x', null, false],
  ['at the top a fresh page replaces the list', [AB, came(page('xa', 'a'), 79)], 'xa', 'a', false],
  ['under a reader it waits', [AB, PARKED], 'ab', 'b', true],
  ['… until it is asked for', [AB, PARKED, { type: 'parkedTaken' }], 'xa', 'a', false],
  ['… without what was deleted meanwhile', [AB, PARKED, dropA, { type: 'parkedTaken' }], 'x', 'a', false],
  ['… or a pull replaces both', [AB, PARKED, came(page('y'), 500, true)], 'y', null, false],
  ['with the same head nothing is added', [AB, PARKED, came(page('axb', 'z'), 500)], 'ab', 'b', false],
  [
    'a next page adds only new posts',
    [AB, next({ items: [post('b'), CAROUSEL, post('c')] })],
    'abc',
    null,
    false,
  ],
  [
    'a next page of a replaced list is dropped',
    [AB, came(page('xa', 'a')), next(page('c', 'c'))],
    'xa',
    'a',
    false,
  ],
])('%s', (_, events, ...expected) => {
  expect(shown(after(...events))).toEqual(expected);
});

test('a merge replaces only the posts that have changed for the eye', () => {
  const list = [post('a', { likes: 1 }), CAROUSEL, post('b')];
  expect(mergeFreshInto(list, [post('a', { likes: 1, views: 9, commentsPreview: [] })])).toBe(list);
  const merged = mergeFreshInto(list, [post('a', { likes: 2 }), post('b')]);
  expect(merged.map((item, i) => item === list[i])).toEqual([false, true, true]);
});

test('the skeleton stays through three retries, and later failures get none', () => {
  const failures = [1, 2, 3, 4, 5].map((count) =>
    after(...Array<FeedEvent>(count).fill({ type: 'firstFailed' })),
  );
  expect(failures.map(({ first }) => retryAfterMs(first))).toEqual([1200, 2400, 3600, null, null]);
  expect(failures.map(({ loading }) => loading)).toEqual([true, true, true, false, false]);
  expect(feedAfter(failures[4]!, { type: 'firstAgain' })).toEqual(EMPTY_FEED);
});

const FAILED: FeedEvent = { type: 'nextFailed', edition: 1 };
test.each<[FeedEvent[], ReturnType<typeof endOf>]>([
  [[came(page(''))], null],
  [[AB], null],
  [[AB, { type: 'nextAsked' }], 'loading'],
  [[AB, { type: 'nextAsked' }, came(page('x', 'x'))], null],
  [[AB, FAILED, FAILED, FAILED], 'loading'],
  [[AB, FAILED, FAILED, FAILED, FAILED], 'failed'],
  [[AB, FAILED, next(page('c'))], 'all'],
])('below the last post, case %#', (events, end) => {
  expect(endOf(after(...events))).toBe(end);
});

test('service cards follow the first post, and need one', () => {
  const typesOf = (list: FeedItem[]) => withServiceCards(list, [CARD_DEFS.garage]).map(({ type }) => type);
  expect(typesOf([CAROUSEL, post('a'), post('b')])).toEqual(['carousel', 'post', 'service', 'post']);
  expect(typesOf([CAROUSEL])).toEqual(['carousel']);
});
