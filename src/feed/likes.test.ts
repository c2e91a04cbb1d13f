import { api } from '@/core/api/client';
import { persistToken } from '@/core/api/token';
import { type Account } from '@server/world/accounts';
import { tokenFor } from '@server/world/auth';

import { toggleLike } from './likes';

jest.mock('@/core/api/client', () => ({ api: { post: jest.fn(), delete: jest.fn() } }));
jest.mock('@/core/api/write', () => ({ write: jest.requireMock('@/core/api/client').api }));

beforeEach(jest.resetAllMocks);

test.each([
  [false, 5, [true], true, 6],
  [false, 5, [false], false, 5],
  [true, 0, [true], false, 0],
  [false, 5, [false, false], false, 5],
  [false, 5, [true, false], true, 6],
  [false, 5, [false, true], false, 5],
])(
  'liked %s with %i, quick taps that arrive %j leave %s with %i',
  async (liked, likes, arrivals, ...left) => {
    let row = { liked, likes };
    const taps: Promise<void>[] = [];
    for (const arrives of arrivals) {
      const send = jest.mocked(row.liked ? api.delete : api.post);
      send.mockImplementationOnce(async () => {
        if (!arrives) throw new Error();
      });
      const was = row.liked;
      taps.push(toggleLike('/posts/1/like', row, (change) => (row = change(row))));
      expect(row.liked).toBe(!was);
      await Promise.resolve(); // the request leaves
    }
    await Promise.all(taps);
    expect([row.liked, row.likes]).toEqual(left);
  },
);

test('a like that is taken back while it travels stays taken back, also on the server', async () => {
  let server = false;
  const slow = (value: boolean, ms: number) => () =>
    new Promise((r) =>
      setTimeout(() => {
        server = value;
        r(null);
      }, ms),
    );
  jest.mocked(api.post).mockImplementation(slow(true, 150) as never);
  jest.mocked(api.delete).mockImplementation(slow(false, 10) as never);
  let row = { liked: false, likes: 5 };
  const update = (change: (now: typeof row) => typeof row) => (row = change(row));
  const first = toggleLike('/p', row, update);
  await new Promise((r) => setTimeout(r, 20));
  await Promise.all([first, toggleLike('/p', row, update)]);
  expect([row.liked, row.likes, server]).toEqual([false, 5, false]);
});

test('a like whose answer is lost can be taken back while it travels', async () => {
  let server = false;
  jest.mocked(api.post).mockImplementation(async () => {
    server = true;
    await new Promise((r) => setTimeout(r, 30));
    throw new Error('no answer');
  });
  jest.mocked(api.delete).mockImplementation(async () => void (server = false) as never);
  let row = { liked: false, likes: 5 };
  const update = (change: (now: typeof row) => typeof row) => (row = change(row));
  const first = toggleLike('/p', row, update);
  await new Promise((r) => setTimeout(r, 10));
  await Promise.all([first, toggleLike('/p', row, update)]);
  expect([row.liked, row.likes, server]).toEqual([false, 5, false]);
});

test('of a like whose answer is lost the list shows what the server holds, unless the heart is tapped again', async () => {
  jest.mocked(api.post).mockRejectedValue(new Error('no answer'));
  let row = { liked: false, likes: 5 };
  const update = (change: (now: typeof row) => typeof row) => (row = change(row));
  await toggleLike('/p', row, update, async () => ({ liked: true, likes: 9 }));
  expect(row).toEqual({ liked: true, likes: 6 });

  row = { liked: false, likes: 5 };
  let look = () => {};
  let arrive = () => {};
  const none = { liked: false, likes: 5 };
  const first = toggleLike('/p', row, update, () => new Promise((r) => (look = () => r(none))));
  await new Promise((r) => setTimeout(r, 5));
  jest.mocked(api.post).mockImplementation(() => new Promise((r) => (arrive = () => r(null))));
  const second = toggleLike('/p', row, update);
  look();
  await first;
  expect(row.liked).toBe(true);
  arrive();
  await second;
});

test('a tap that waits for the one before it is dropped when somebody else signs in', async () => {
  let answer = () => {};
  jest.mocked(api.post).mockImplementation(() => new Promise((r) => (answer = () => r(null))));
  let row = { liked: false, likes: 5 };
  const update = (change: (now: typeof row) => typeof row) => (row = change(row));
  const taps = [toggleLike('/p', row, update)];
  await new Promise(setImmediate);
  taps.push(toggleLike('/p', row, update));
  await persistToken(tokenFor({ id: 2 } as Account));
  answer();
  await Promise.all(taps);
  expect(api.delete).not.toHaveBeenCalled();
});
