/*
 * Checks how messages, edits and forwards behave when uploads or requests fail, stall or overlap.
 * The HTTP client and the upload are mocks, while the chat, its draft and its thread are real, so
 * each test drives the public functions and then reads the stores, the calls made and the toasts.
 * Every test starts with a fresh chat that is open and holds one message, `HELLO`.
 */
import { api } from '@/core/api/client';
import { ApiError, noConnection } from '@/core/api/error';
import { setToastListener } from '@/ui/sheets/toasts';

import { forwardMany } from '../actions/forwarding';
import { edit, react, saveEdit } from '../actions/messageActions';
import { uploadChatMedia } from '../attachments/upload';
import { EMPTY_DRAFT, withEditing, withoutEditing } from '../composer/draft';
import { type ChatAttachmentDraft, type ChatMessage } from '../records';
import { newChat } from './chat';
import { retry, send, sendRecording } from './sending';

jest.mock('@/core/api/client', () => ({ api: { handOver: jest.fn(), post: jest.fn(), patch: jest.fn() } }));
// `write` is given the same mocks as `api`, so one `post` or `patch` answers for both ways of
// calling the server.
jest.mock('@/core/api/write', () => ({ write: jest.requireMock('@/core/api/client').api }));
jest.mock('../attachments/upload');
jest.mock('@/ui/cues');
const { handOver, post, patch } = jest.mocked(api);
const upload = jest.mocked(uploadChatMedia);

const HELLO: ChatMessage = {
  id: 'm1',
  seq: 1,
  userId: 1,
  mine: true,
  createdAt: '',
  text: 'Привет',
  reactions: [],
};
/**
 * The `lid` also serves as address and name, and there is no `token`, so `send` has to upload it.
 */
const photo = (lid: string): ChatAttachmentDraft => ({
  lid,
  kind: 'image',
  uri: lid,
  name: lid,
  mime: 'image/jpeg',
});

let toasts: string[];
let chat: ReturnType<typeof newChat>;
// Registered once for all tests; the callback reads the variable on each call, so it finds the
// array that `beforeEach` has put there.
setToastListener(({ text }) => toasts.push(text));
beforeEach(() => {
  // `mockReset` also removes implementations and unused one-time answers, which is why the upload
  // gets its usual one again right after.
  for (const mock of [handOver, post, patch, upload]) mock.mockReset();
  upload.mockImplementation(async (_chat, { lid }) => ({
    id: lid,
    kind: 'image',
    url: '',
    token: `t-${lid}`,
  }));
  toasts = [];
  // With `screens` at 0 a refused message would not return to the composer, and failures would be
  // announced by another toast.
  chat = Object.assign(newChat('7'), { screens: 1 });
  chat.tell({ type: 'firstPage', reply: { messages: [HELLO] } });
});

// The first reason matches `QUIET_FAILURE` and stays without a toast; the second does not, and is
// shown word for word.
test.each([
  ['Обрыв соединения при загрузке', []],
  ['Сервер не принял файл', ['Сервер не принял файл']],
])('when the second of three files fails with "%s", a retry goes on from there', async (reason, told) => {
  // The one-time answers are used up in order: the first file succeeds, the second fails, and
  // later calls fall back to the usual implementation.
  upload.mockImplementationOnce(upload.getMockImplementation()!).mockRejectedValueOnce(new Error(reason));
  chat.draft.set({ ...EMPTY_DRAFT, assets: ['a', 'b', 'c'].map(photo) });
  await send(chat);
  const { clientMsgId, failed } = chat.thread.get().pending[0]!;
  // Nothing has been posted, and the failed file has left no progress behind.
  expect([failed, toasts, chat.progress.get(), handOver.mock.calls]).toEqual([true, told, {}, []]);

  await retry(chat, clientMsgId);
  // `a` kept its token from the first attempt, so only `b` is uploaded twice, and `c` for the
  // first time.
  expect(upload.mock.calls.map(([, { lid }]) => lid)).toEqual(['a', 'b', 'b', 'c']);
  expect(handOver.mock.calls[0]![1]).toMatchObject({ clientMsgId, media: ['t-a', 't-b', 't-c'] });
});

test('a refused message goes back whole and keeps its id, or waits in the list while a new one is being made', async () => {
  // An error with a status means that the server has refused, so `takeBack` handles it.
  handOver.mockRejectedValue(new ApiError('Ошибка сервера', 500));
  chat.draft.set({ ...EMPTY_DRAFT, text: 'Старое', replyTo: { id: 'm1' }, assets: [photo('a')] });
  await send(chat);
  // The attachment comes back with its token, so the next attempt needs no upload.
  expect(chat.draft.get()).toMatchObject({
    text: 'Старое',
    replyTo: { id: 'm1' },
    assets: [{ token: 't-a' }],
  });
  expect([chat.thread.get().pending, toasts]).toEqual([[], ['Сообщение не отправлено. Попробуйте позже.']]);

  // The draft is sent unchanged and so reuses its id. The photo put into the composer meanwhile
  // leaves no room for taking the text back, which therefore stays in the list as failed.
  const sending = send(chat);
  chat.draft.set({ ...EMPTY_DRAFT, assets: [photo('b')] });
  await sending;
  expect(chat.draft.get()).toMatchObject({ text: '', assets: [{ lid: 'b' }] });
  expect(chat.thread.get().pending).toMatchObject([{ text: 'Старое', failed: true }]);

  await send(chat);
  const [first, again, another] = handOver.mock.calls.map(([, body]) => (body as ChatMessage).clientMsgId);
  // Calls one and two are the same message; the photo is a different one and must have an id of
  // its own.
  expect([again === first, another === first]).toEqual([true, false]);
});

test('messages go one at a time, in the order of writing, and a text does not wait for a photo', async () => {
  const ends: (() => void)[] = [];
  // Each request stays open until its entry in `ends` is called, which makes the order of sending
  // visible.
  handOver.mockImplementation(() => new Promise((resolve) => ends.push(() => resolve({}))));
  let arrive = () => {};
  upload.mockReturnValue(new Promise((resolve) => (arrive = () => resolve({ token: 't' } as any))));
  const sent = () => handOver.mock.calls.map(([, body]) => (body as ChatMessage).text);
  const settled = () => new Promise(setImmediate);

  chat.draft.set({ ...EMPTY_DRAFT, text: 'Вид', assets: [photo('a')] });
  void send(chat);
  for (const text of ['Едем', 'Не едем!']) {
    chat.draft.set({ ...EMPTY_DRAFT, text });
    void send(chat);
  }
  await settled();
  // The photo is still uploading and has not joined the queue, while the second text waits for the
  // first one's answer.
  expect(sent()).toEqual(['Едем']);
  arrive();
  await settled();
  // Each answer lets the next message go. The photo arrived after both texts were queued, so it is
  // last.
  for (let i = 0; i < 2; i++) {
    ends[i]!();
    await settled();
  }
  expect(sent()).toEqual(['Едем', 'Не едем!', 'Вид']);
});

test('a voice message takes the reply with it, and leaves the typed text', async () => {
  chat.draft.set({ ...EMPTY_DRAFT, text: 'Черновик', replyTo: { id: 'm1' } });
  await sendRecording(chat, 'voice', { uri: 'file:///v', durationS: 3 });
  expect(handOver.mock.calls[0]![1]).toMatchObject({ text: '', replyToId: 'm1' });
  expect(chat.draft.get()).toMatchObject({ text: 'Черновик', replyTo: null });
});

test('an edit and two reactions without a network leave the message as it was', async () => {
  for (const request of [post, patch]) request.mockRejectedValue(noConnection());
  chat.draft.set({ ...withEditing(EMPTY_DRAFT, HELLO), text: 'Пока' });
  // All three start without waiting for one another, so their changes lie on top of each other
  // when the failures come back.
  const taps = [saveEdit(chat), react(chat, HELLO, '👍'), react(chat, HELLO, '🔥')];
  expect(chat.thread.get().messages).toMatchObject([
    { text: 'Пока', edited: true, reactions: [{ emoji: '🔥' }] },
  ]);
  await Promise.all(taps);
  // Each failure must undo its own change only; the original wording and the empty reactions have
  // to be left.
  expect(chat.thread.get().messages).toEqual([{ ...HELLO, reactions: [] }]);
  expect(chat.draft.get()).toMatchObject({ text: 'Пока', editing: HELLO });
});

test('a new wording that was not saved waits for the next edit, and what is being written waits behind that', async () => {
  patch.mockRejectedValue(noConnection());
  chat.draft.set({ ...withEditing(EMPTY_DRAFT, HELLO), text: 'Пока' });
  const saving = saveEdit(chat);
  // The composer is now busy with other words, so the failed wording cannot return to it when the
  // save is rejected.
  chat.draft.set((draft) => ({ ...draft, text: 'Другое' }));
  await saving;
  expect(chat.draft.get()).toMatchObject({ text: 'Другое', editing: null });
  // Opening the edit again brings up the unsaved wording instead of the stored text, and sets
  // «Другое» aside until the editing ends.
  edit(chat, HELLO);
  expect(chat.draft.get()).toMatchObject({ text: 'Пока', editing: HELLO });
  chat.draft.set(withoutEditing);
  expect(chat.draft.get()).toMatchObject({ text: 'Другое', editing: null });
});

const SENT = { sent: ['8'] };
// A refusal concerns one message, so the third still goes: 2 of 3. A lost connection ends the run:
// the count stays at 1, although a third good answer is ready. In the last row the server answers,
// but names no chat as reached.
test.each([
  [[SENT, SENT, SENT], 'Переслано сообщений: 3'],
  [[SENT, new ApiError('Карточку нельзя', 400), SENT], 'Переслано 2 из 3: Карточку нельзя'],
  [[SENT, noConnection(), SENT], 'Переслано 1 из 3: нет связи'],
  [[{ failed: [{ error: 'Чат закрыт' }] }, {}, {}], 'Не переслано: Чат закрыт'],
])('forwarding three messages, answered %j, says "%s"', async (answers, toast) => {
  for (const answer of answers) {
    post.mockImplementationOnce(() =>
      answer instanceof Error ? Promise.reject(answer) : Promise.resolve(answer),
    );
  }
  await forwardMany(chat, [HELLO, HELLO, HELLO], ['8']);
  expect(toasts).toEqual([toast]);
});
