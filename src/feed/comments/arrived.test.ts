import { act, renderHook, waitFor } from '@testing-library/react-native';

import { serveApp } from '@server/forTests';
import { type LocalServer } from '@server/index';
import { signIn } from '@server/world';

jest.mock('expo-router', () => ({ router: { replace: jest.fn(), push: jest.fn() } }));
let server: LocalServer;
beforeAll(async () => {
  server = await serveApp();
  await require('@/core/api/token').persistToken(signIn(server.world, server.world.accounts[0]!));
});
afterAll(() => server.close());

test.each([
  ['before', 'Едем'],
  ['after', ''],
] as const)(
  'a comment whose request is cut %s the server acts leaves "%s" in the field',
  async (cut, left) => {
    const { useComments } = require('./useComments');
    const { result } = renderHook(() => useComments('/news/1/comments'));
    await waitFor(() => expect(result.current.loading).toBe(false));
    const before = result.current.comments.length;
    server.trouble({ method: 'POST', path: /comments$/, cut, times: 1 });
    act(() => result.current.setText('Едем'));
    await act(async () => result.current.send());
    await waitFor(() => expect(result.current.sending).toBe(false));
    expect(result.current.text).toBe(left);
    const { comments } = await require('@/core/api/client').api.get('/news/1/comments');
    expect(comments).toHaveLength(before + (cut === 'after' ? 1 : 0));
    act(() => result.current.setText(''));
  },
);

test('another rider’s same words in the news are not taken for the comment that was lost', async () => {
  const { useComments } = require('./useComments');
  const { result } = renderHook(() => useComments('/news/1/comments'));
  await waitFor(() => expect(result.current.loading).toBe(false));
  const { newsComments } = server.world.feed;
  server.trouble({
    method: 'POST',
    path: /comments$/,
    cut: 'before',
    times: 1,
    when: () => newsComments.push({ ...newsComments[0]!, id: 'theirs', text: 'Огонь!' }) > 0,
  });
  act(() => result.current.setText('Огонь!'));
  await act(async () => result.current.send());
  expect(result.current.text).toBe('Огонь!');
  act(() => result.current.setText(''));
  newsComments.pop();
});

test('a comment whose answer is lost is found, though it was written before the others had come', async () => {
  const { useCommentThread } = require('./useCommentThread');
  server.trouble({ method: 'GET', path: /posts.1.comments$/, delayMs: 1500, times: 1 });
  const { result } = renderHook(() => useCommentThread('1'));
  act(() => result.current.setText('Еду'));
  server.trouble({ method: 'POST', path: /comments$/, cut: 'after', times: 1 });
  await act(() => result.current.send());
  expect(result.current.text).toBe('');
});

test('a comment that was sent stands at the end while the list cannot be read again', async () => {
  const { useComments } = require('./useComments');
  const { result } = renderHook(() => useComments('/news/1/comments'));
  await waitFor(() => expect(result.current.loading).toBe(false));
  const mend = server.trouble({ method: 'GET', path: /comments$/, status: 502 });
  act(() => result.current.setText('Еду'));
  await act(async () => result.current.send());
  await waitFor(() => expect(result.current.sending).toBe(false));
  expect(result.current.comments.at(-1)).toMatchObject({ user_name: 'Вы', text: 'Еду' });
  mend();

  // The same words again, which do not arrive: the first ones are not taken for them.
  server.trouble({ method: 'POST', path: /comments$/, cut: 'before', times: 1 });
  act(() => result.current.setText('Еду'));
  await act(async () => result.current.send());
  await waitFor(() => expect(result.current.sending).toBe(false));
  expect(result.current.text).toBe('Еду');
  act(() => result.current.setText(''));

  await act(() => result.current.reload());
  const texts = result.current.comments.map(({ text }: { text: string }) => text);
  expect(texts.filter((text: string) => text === 'Еду')).toHaveLength(1);
  expect(result.current.comments.at(-1)).toMatchObject({ canDelete: true });
});

test('a comment that waits for the list never leaves in the name of the next rider', async () => {
  const { useCommentThread } = require('./useCommentThread');
  const { persistToken } = require('@/core/api/token');
  server.trouble({ method: 'GET', path: /posts.1.comments$/, delayMs: 300 });
  const { result } = renderHook(() => useCommentThread('1'));
  act(() => result.current.setText('Еду'));
  const before = server.world.feed.comments.length;
  const sending = result.current.send();
  await persistToken(signIn(server.world, server.world.accounts[1]!));
  await act(() => sending);
  expect(server.world.feed.comments).toHaveLength(before);
});

test('of an earlier version of the app only the text was kept: it is in the field, and goes once it is sent', async () => {
  const { useComments } = require('./useComments');
  require('@/core/state/unsent').unsent('/news/1/comments', '').set('Буду');
  const { result } = renderHook(() => useComments('/news/1/comments'));
  expect(result.current.text).toBe('Буду');
  await act(async () => result.current.send());
  expect(result.current.text).toBe('');
  expect(server.world.feed.newsComments.at(-1)).toMatchObject({ newsId: '1', text: 'Буду' });
});
