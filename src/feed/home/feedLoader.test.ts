import { api } from '@/core/api/client';
import { readAgain } from '@/core/load/again';
import { takePostAway } from '@/moderation/takenAway';
import { blockRider } from '@/people/blocking';

import { notePost, notePostsGone } from '../changes';
import { withLike } from '../likes';
import { type FeedItem, type FeedPage, postsOf } from '../records';
import { notePublished, takeFeedDirty } from '../state';
import { feedLoader } from './feedLoader';
import { changePosts } from './list';

jest.mock('@/core/api/client', () => ({
  api: { get: jest.fn(), warmTabs() {} },
  apiRequest: async () => null,
  dropCache() {},
  outdateCache() {},
}));

const pageOf = (id: string): FeedPage => ({ items: [{ type: 'post', post: { id, userId: '2' } }] });

/** The requests are answered by hand, in any order. */
function open() {
  const answers: ((page: FeedPage) => void)[] = [];
  jest.mocked(api.get).mockImplementation(() => new Promise((resolve) => answers.push(resolve)));
  const feed = feedLoader();
  return { feed, answers, posts: () => postsOf(feed.state.get().list) };
}
const settled = () => new Promise(setImmediate);

test('a like outlives the page that was on its way, and an older page does not replace a newer one', async () => {
  const { feed, answers, posts } = open();
  for (const force of [false, true, true]) void feed.loadFirst(force);
  answers[1]!(pageOf('b'));
  await settled();
  feed.setList((list) => changePosts(list, (post) => withLike(post, true)));
  answers[0]!(pageOf('a'));
  await settled();
  expect(posts()).toMatchObject([{ id: 'b', liked: true }]);
  answers[2]!(pageOf('b'));
  await settled();
  expect(posts()).toMatchObject([{ id: 'b', liked: true, likes: 1 }]);
});

test('what is published while the feed is in sight shows at once, else when it is next seen', async () => {
  const { feed, answers } = open();
  const leave = feed.onFocus();
  answers[0]!(pageOf('a'));
  await settled();
  notePublished();
  expect(answers).toHaveLength(2);
  leave();
  notePublished();
  expect([answers.length, takeFeedDirty()]).toEqual([2, true]);
});

test('after a write whose end nobody knows the feed is read again, at once or when it is next seen', async () => {
  const { feed, answers } = open();
  const leave = feed.onFocus();
  answers[0]!(pageOf('a'));
  await settled();
  readAgain();
  expect(answers).toHaveLength(2);
  answers[1]!(pageOf('a'));
  await settled();
  leave();
  readAgain();
  expect(answers).toHaveLength(2);
  feed.onFocus()();
  expect(answers).toHaveLength(3);
});

test('a feed that has scrolled shows at once what is deleted, edited or blocked elsewhere', async () => {
  const { feed, answers, posts } = open();
  const leave = feed.start();
  void feed.loadFirst();
  answers[0]!({ items: ['a', 'b', 'c', 'd'].flatMap((id) => pageOf(id).items!) });
  await settled();
  feed.onScroll(5000);
  notePostsGone(({ id }) => id === 'a');
  await takePostAway('d', 'delete');
  notePost('b', (post) => ({ ...post, caption: 'Новая подпись' }));
  expect(posts()).toEqual([
    { id: 'b', userId: '2', caption: 'Новая подпись' },
    { id: 'c', userId: '2' },
  ]);
  await blockRider('2');
  expect(posts()).toEqual([]);
  leave();
});

test('an item that lacks its post does not take the feed down', async () => {
  const { feed, answers, posts } = open();
  const loading = feed.loadFirst();
  answers[0]!({ items: [{ type: 'post' } as FeedItem, ...pageOf('a').items!] });
  await loading;
  expect(posts()).toMatchObject([{ id: 'a' }]);
});
