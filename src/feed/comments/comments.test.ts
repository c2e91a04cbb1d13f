import { act, renderHook } from '@testing-library/react-native';

import { api } from '@/core/api/client';
import { openConfirm, showToast } from '@/ui/sheets';

import { type PostComment } from '../records';
import { takeFeedDirty } from '../state';
import { buildThreads, linesOf, previewOf } from './threads';
import { useCommentThread } from './useCommentThread';

jest.mock('@/core/api/client', () => ({
  api: { get: jest.fn(), peek: jest.fn(), post: jest.fn(), delete: jest.fn() },
}));
jest.mock('@/core/api/write', () => ({ write: jest.requireMock('@/core/api/client').api }));
jest.mock('@/ui/sheets', () => ({ openConfirm: jest.fn(), showToast: jest.fn() }));
const server = jest.mocked(api);

/** "a b>a" is a comment and an answer to it. */
const listOf = (text: string): PostComment[] =>
  text.split(' ').map((one) => ({ id: one[0]!, parentId: one[2], userId: '2', userName: 'Марина Белова' }));
const idsOf = (comments: { id: string }[]) => comments.map(({ id }) => id).join('');

test.each([
  ['a b>a c d', 'a:b c: d:', 'cd'],
  ['a b>a c>x', 'a:b c:', 'a'],
  ['c>b a b>a d>c', 'a:cbd', 'a'],
  ['a>b b>a c>c', 'a: b: c:', ''],
])('%s are the threads %s, with the preview "%s"', (comments, threads, preview) => {
  const built = buildThreads(listOf(comments));
  expect(built.map(({ root, replies }) => `${root.id}:${idsOf(replies)}`).join(' ')).toBe(threads);
  expect(idsOf(previewOf(listOf(comments)))).toBe(preview);
});

test('a long thread shows its root and a line that unfolds the answers', () => {
  const threads = buildThreads(listOf('a b>a c>a d>a e f>e'));
  const keysOf = (isOpen: boolean) => {
    const unfolded = new Map([
      ['a', isOpen],
      ['e', true],
    ] as const);
    return linesOf(threads, unfolded).map(({ key }) => key);
  };
  expect(keysOf(false)).toEqual(['a', 'answers to a', 'e', 'f']);
  expect(keysOf(true)).toEqual(['a', 'b', 'c', 'd', 'answers to a', 'e', 'f']);
});

const offline = () => Promise.reject(new Error());

async function open(comments: string | null) {
  jest.resetAllMocks();
  takeFeedDirty();
  server.get.mockImplementation(offline);
  if (comments) server.get.mockResolvedValueOnce({ comments: listOf(comments) });
  const counts: number[] = [];
  const { result, unmount } = renderHook(() =>
    useCommentThread('7', { onCount: (count) => counts.push(count) }),
  );
  await act(async () => {});
  return { thread: result, counts, close: unmount };
}

test('an answer that is lost keeps its text and its target, also for who comes back, and goes once when it is sent twice', async () => {
  const before = await open('a b>a');
  act(() => {
    before.thread.current.setText('@Игорь согласен ');
    before.thread.current.startReply(before.thread.current.comments[1]!);
  });
  server.post.mockImplementationOnce(offline);
  await act(before.thread.current.send);
  before.close();
  const { thread, counts } = await open('a b>a');
  expect(thread.current).toMatchObject({ text: '@Марина согласен ', replyTo: { id: 'b' } });

  server.get.mockResolvedValue({ comments: listOf('a b>a') });
  server.post.mockClear().mockResolvedValue({ id: 'c', comment: listOf('c>b')[0] });
  await act(async () => {
    const both = Promise.all([thread.current.send(), thread.current.send()]);
    thread.current.setText((text) => `${text} И ещё`);
    expect(await both).toEqual(['c', undefined]);
  });
  expect(server.post.mock.calls).toEqual([
    ['/posts/7/comments', { text: '@Марина согласен', parentId: 'b' }],
  ]);
  expect([idsOf(thread.current.comments), thread.current.text, thread.current.replyTo]).toEqual([
    'abc',
    'И ещё',
    null,
  ]);
  expect(counts).toEqual([3]);
});

test('who closes the comments while one is on its way and comes back sees it arrive', async () => {
  const before = await open('a b');
  let answer = (_: unknown) => {};
  server.post.mockReturnValue(new Promise((resolve) => (answer = resolve)));
  act(() => before.thread.current.setText('Да'));
  act(() => void before.thread.current.send());
  before.close();
  const { thread, counts } = await open('a b');
  expect(thread.current).toMatchObject({ sending: true, text: 'Да' });
  await act(async () => answer({ id: 'c', comment: listOf('c')[0] }));
  expect([idsOf(thread.current.comments), thread.current.text, counts]).toEqual(['abc', '', [3]]);
});

test.each([
  ['a b', { id: 'c' }, [3]],
  [null, { id: 'c', comment: listOf('c')[0] }, []],
])(
  'with the list %p, a comment counts as sent though the list cannot be read again',
  async (list, reply, told) => {
    const { thread, counts } = await open(list);
    server.post.mockResolvedValue(reply);
    act(() => thread.current.setText('Да'));
    await act(async () => expect(await thread.current.send()).toBe('c'));
    expect(showToast).not.toHaveBeenCalled();
    expect([thread.current.text, counts, takeFeedDirty()]).toEqual(['', told, true]);
  },
);

test('a comment is deleted with all that answers it', async () => {
  const { thread, counts } = await open('a b>a c>b d');
  act(() => thread.current.startReply(thread.current.comments[2]!));
  thread.current.remove(thread.current.comments[0]!);
  const [question] = jest.mocked(openConfirm).mock.calls[0]!;
  expect(question.body).toBe('Вместе с ним уйдут ответы: 2.');
  await act(async () => question.onConfirm!());
  expect([idsOf(thread.current.comments), thread.current.replyTo, counts]).toEqual(['d', null, [1]]);
});

test('a list that was asked for before a comment was deleted does not bring it back', async () => {
  const { thread } = await open('a b');
  let answer = (_: unknown) => {};
  server.get.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  server.get.mockResolvedValue({ comments: listOf('a') });
  act(() => void thread.current.reload());
  thread.current.remove(thread.current.comments[1]!);
  await act(async () => jest.mocked(openConfirm).mock.calls[0]![0].onConfirm!());
  await act(async () => answer({ comments: listOf('a b') }));
  expect([idsOf(thread.current.comments), thread.current.loading]).toEqual(['a', false]);
});
