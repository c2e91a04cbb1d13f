/*
 * Runs single uploads, posts and stories against a network that exists only as a list of open
 * requests. The app's code puts a request on the list, the test finds it there after `settle`, and
 * then reports progress, answers it or lets it fail. Fake timers drive the watchdog and the
 * retries, so minutes of silence pass at once. The places for simultaneous uploads belong to the
 * imported module and outlive a test: one that leaves uploads open takes places from the next.
 */
import { NoReply, type UploadRequest } from '@/platform/network/upload';
import { uploadPostStaged } from '@/publish/post/upload';
import { uploadStoryOverlay, uploadStoryX } from '@/publish/story/upload';

import { sendFiles, sendUnlessStalled, type UploadError } from '.';
import { readingRound } from '../load/again';

type Reply = { status: number; text: string };
/**
 * A request as the app made it, with the two ends that a test can give it. Only the first end
 * counts, since both settle the same promise.
 */
type Sent = UploadRequest & { answer(status: number, reply?: unknown): void; fail(error: Error): void };

// The requests under way. Each ends when the test answers it, or when the app gives it up.
const mockSent: Sent[] = [];
// Only `upload` is replaced. `NoReply` has to stay the real class, because `sendFiles` tells the
// reasons apart with instanceof and would take a copy for a lost connection.
jest.mock('@/platform/network/upload', () => {
  const real = jest.requireActual<typeof import('@/platform/network/upload')>('@/platform/network/upload');
  const upload = (request: UploadRequest) =>
    new Promise<Reply>((resolve, fail) => {
      // A string goes out as it is, so that a test can also answer with something that is no JSON.
      const answer = (status: number, reply: unknown = '') =>
        resolve({ status, text: typeof reply === 'string' ? reply : JSON.stringify(reply) });
      request.signal.addEventListener('abort', () => fail(new real.NoReply('stopped')));
      mockSent.push({ ...request, answer, fail });
    });
  return { ...real, upload };
});
jest.mock('@/core/api/token', () => ({
  getToken: async () => 'mine',
  onTokenChange() {},
  onOwnerChange() {},
}));

/**
 * Lets pending promises and timers that are due run without moving the clock, so no watchdog tick
 * is used up.
 */
const settle = () => jest.advanceTimersByTimeAsync(0);
/**
 * Makes a failure an ordinary value. The catch is attached at once, as the upload may fail during
 * a later `settle`, before the test awaits it. A success passes through unchanged.
 */
const ended = (work: Promise<unknown>) => work.catch((error: UploadError) => error) as Promise<UploadError>;
/**
 * With an uploadId the photo counts as already on the server and is not sent again.
 */
const photo = (uploadId?: string) => ({ uri: 'file:///photo.jpg', uploadId });
const video = { uri: 'file:///a.mp4', isVideo: true, thumbUri: 'file:///a.jpg', thumbTime: 1.5 };

beforeEach(() => {
  jest.useFakeTimers();
  // Emptied in place, because the mock keeps pushing into this same array.
  mockSent.length = 0;
});
afterEach(() => jest.useRealTimers());

describe('one upload', () => {
  // Only null, undefined and the empty string are left out: 0 and false travel as text. An
  // unreadable reply with a good status still counts as success, with an empty object.
  test('sends its parts in order, without the empty ones', async () => {
    const file = { uri: 'file:///a.jpg', name: 'a.jpg', type: 'image/jpeg' };
    const reply = sendFiles('/x', { day: 0, note: '', lat: null, round: false, photo: [file, file] });
    await settle();
    expect(mockSent[0]).toMatchObject({ token: 'mine', timeoutMs: 900_000 });
    expect(mockSent[0]!.url).toMatch(/\/x$/);
    expect(mockSent[0]!.body).toEqual([
      ['day', '0'],
      ['round', 'false'],
      ['photo', file],
      ['photo', file],
    ]);
    mockSent[0]!.answer(200, 'no JSON');
    expect(await reply).toEqual({});
  });

  // The text of the reply goes before the general one with the code. For 401 the message stays,
  // but the error carries no status.
  test.each([
    [413, '', 'Сбой загрузки (код 413)', 413],
    [400, { error: 'Файл больше 20 МБ' }, 'Файл больше 20 МБ', 400],
    [401, { error: 'Войдите в приложение' }, 'Войдите в приложение', undefined],
  ])('that is refused with %s says why', async (status, reply, message, known) => {
    const failure = ended(sendFiles('/x', {}));
    await settle();
    mockSent[0]!.answer(status, reply);
    expect(await failure).toMatchObject({ message, aborted: false });
    expect((await failure).status).toBe(known);
  });

  test.each([
    ['lost', 'Обрыв соединения при загрузке', false],
    ['late', 'Загрузка не уложилась в отведённое время', false],
    ['stopped', 'Загрузка отменена', true],
  ] as const)(
    'without a reply (%s) says why, and has the screen read again',
    async (why, message, aborted) => {
      // Noted beforehand, so that the test counts only the round that this failure adds.
      const round = readingRound();
      const failure = ended(sendFiles('/x', {}));
      await settle();
      mockSent[0]!.fail(new NoReply(why));
      expect(await failure).toMatchObject({ message, aborted });
      await settle();
      expect(readingRound()).toBe(round + 1);
    },
  );
});

describe('a post', () => {
  const publish = (assets: { uri: string; uploadId?: string | number | null }[]) => {
    const progress = jest.fn();
    let abort!: () => void;
    const end = ended(
      uploadPostStaged({
        assets,
        meta: { caption: 'Грязь' },
        onProgress: progress,
        onTask: (task) => (abort = task.abort),
      }),
    );
    // `abort` gets its value only when the upload hands over its task, so it is looked up at the
    // call and not copied here.
    return { end, progress, abort: () => abort() };
  };

  // The first photo has its id already, so two of the three files travel. They are answered in
  // reverse, c before b, and the post must still name them in the order of its assets.
  test('sends what has not arrived, side by side, and is published with all its files', async () => {
    const { end, progress } = publish([photo('a'), video, photo()]);
    await settle();
    expect(mockSent.map(({ body }) => body)).toEqual([
      [
        ['media', { uri: video.uri, name: 'media.mp4', type: 'video/mp4' }],
        ['thumb', { uri: video.thumbUri, name: 'thumb.jpg', type: 'image/jpeg' }],
        ['thumbTime', '1.5'],
      ],
      [['media', { uri: 'file:///photo.jpg', name: 'media.jpg', type: 'image/jpeg' }]],
    ]);
    mockSent[1]!.onProgress!(1);
    // The total has four shares for three files, so it cannot be full before the post is
    // published. The first file counts 1, the photo whose bytes have all left 0.999, the video 0:
    // together 1.999 of 4.
    expect(progress).toHaveBeenLastCalledWith({ fileIndex: 1, fileCount: 3, total: 1.999 / 4 });
    mockSent[1]!.answer(200, { uploadId: 'c' });
    mockSent[0]!.answer(200, { uploadId: 'b' });
    await settle();
    expect(mockSent[2]!.url).toMatch(/\/posts\/finalize$/);
    expect(JSON.parse(mockSent[2]!.body as string)).toEqual({ uploads: ['a', 'b', 'c'], caption: 'Грязь' });
    mockSent[2]!.answer(200, { id: 7 });
    expect(await end).toEqual({ id: 7 });
    expect(progress).toHaveBeenLastCalledWith({ fileIndex: 2, fileCount: 3, fileProgress: 1, total: 1 });
  });

  // `settle` does not move the clock, so a repeated attempt has to follow without a pause. The
  // status of the last answer stays on the error, even the 200 that came without an id.
  test.each([
    ['a server fault is tried three times', 500, '', 3, 'Сбой загрузки (код 500)'],
    ['so is an answer without an id', 200, {}, 3, 'Сервер не сохранил файл'],
    ['a refusal without a text is not repeated', 413, '', 1, 'Сбой загрузки (код 413)'],
    ['a limit is not repeated', 500, { error: 'Лимит файлов исчерпан' }, 1, 'Лимит файлов исчерпан'],
  ])('%s', async (_, status, reply, attempts, message) => {
    const { end } = publish([photo()]);
    for (let attempt = 0; attempt < attempts; attempt++) {
      await settle();
      mockSent[attempt]!.answer(status, reply);
    }
    expect(await end).toMatchObject({ message, status, fileIndex: 0, aborted: false });
    expect(mockSent).toHaveLength(attempts);
  });

  // A tick is 15 seconds: at 0.4 the upload is given up after 3 × 15 = 45 s, at 1 after 20 × 15 =
  // 300 s. The millisecond before and the one after pin the limit down exactly. With several files
  // the message says which one failed, counted from 1, while fileIndex counts from 0.
  test.each([
    ['a file that hangs is sent anew after three silent ticks', 0.4, 3, 'Загрузка зависла'],
    ['a file that has left gets five minutes for its answer', 1, 20, 'Сервер не ответил на загрузку'],
  ])('%s', async (_, sent, ticks, message) => {
    const { end } = publish([photo('a'), photo(), photo('c')]);
    for (let attempt = 1; attempt <= 3; attempt++) {
      await settle();
      expect(mockSent).toHaveLength(attempt);
      mockSent[attempt - 1]!.onProgress!(sent);
      await jest.advanceTimersByTimeAsync(ticks * 15_000 - 1);
      expect(mockSent[attempt - 1]!.signal.aborted).toBe(false);
      await jest.advanceTimersByTimeAsync(1);
    }
    expect(await end).toMatchObject({ message: `Файл 2 из 3: ${message}`, fileIndex: 1, aborted: false });
    await jest.advanceTimersByTimeAsync(1); // what is shown is read again
    // A watchdog that was not cleared would still be counted here.
    expect(jest.getTimerCount()).toBe(0);
  });

  // 62,500 bytes a second have to carry 19 × 0.5 MB and 75 MB, about 1350 seconds. That is more
  // than the usual limit of a quarter of an hour, so the clip arrives only because
  // `sendUnlessStalled` allows a day. The 21 requests are twenty files and the publishing: none
  // was sent twice.
  test('of nineteen photos and a long clip arrives over half a megabit a second', async () => {
    const { end } = publish([...Array.from({ length: 19 }, () => photo()), { ...video, uploadId: null }]);
    const left = new Map<Sent, number>();
    const isPublishing = () => mockSent.at(-1)?.url.endsWith('finalize');
    for (let seconds = 0; seconds < 3600; seconds += 5) {
      await jest.advanceTimersByTimeAsync(5000);
      if (isPublishing()) break;
      // The phone's own limit for one host: the others wait without a word.
      const served = mockSent.filter((one) => !one.signal.aborted && left.get(one) !== 0).slice(0, 5);
      for (const request of served) {
        // Only the video has three parts: the clip, its thumbnail and the thumbnail's time.
        const bytes = request.body.length === 3 ? 75_000_000 : 500_000;
        const rest = Math.max(0, (left.get(request) ?? bytes) - (5 * 62_500) / served.length);
        left.set(request, rest);
        // Each report also resets the watchdog. A request beyond the five served gets none, and
        // would be given up after 45 s.
        request.onProgress!(1 - rest / bytes);
        if (seconds * 1000 > request.timeoutMs) request.fail(new NoReply('late'));
        if (!rest) request.answer(200, { uploadId: mockSent.indexOf(request) + 1 });
      }
    }
    expect([isPublishing(), mockSent.length]).toEqual([true, 21]);
    mockSent.at(-1)!.answer(200, { id: 7 });
    expect(await end).toEqual({ id: 7 });
  });

  test('cancelled while files travel, all of them stop and nothing is published', async () => {
    const { end, abort } = publish([photo(), photo()]);
    await settle();
    abort();
    expect(await end).toMatchObject({ message: 'Загрузка отменена', aborted: true });
    expect(mockSent.map(({ signal }) => signal.aborted)).toEqual([true, true]);
  });

  // Of five places one is kept for what goes next, so four of six photos leave and two wait. The
  // second post again sends four, 8 in all. A cancelled photo left in the row would be handed a
  // place that nobody gives back.
  test('cancelled while some files wait for their turn, those are not sent, and the next post has every place', async () => {
    for (const sent of [4, 8]) {
      const { end, abort } = publish(Array.from({ length: 6 }, () => photo()));
      await settle();
      abort();
      expect(await end).toMatchObject({ aborted: true });
      expect(mockSent).toHaveLength(sent);
    }
  });

  // The four photos leave one place, which `a` takes, and `b` waits in the row that goes first.
  // After `a` and `b` have ended two places are free, but one stays reserved, so just one of the
  // two waiting photos follows.
  test('lets a chat’s photo go at once, and the next one before its files that wait', async () => {
    const { abort } = publish(Array.from({ length: 6 }, () => photo()));
    await settle();
    const chat = ['a', 'b'].map((name) => ended(sendUnlessStalled(`/${name}`, {}, { goesNext: true })));
    await settle();
    const sent = () => mockSent.map(({ url }) => url.split('/').at(-1));
    const four = Array(4).fill('uploads');
    expect(sent()).toEqual([...four, 'a']);
    mockSent[0]!.answer(200, { uploadId: 1 });
    await settle();
    expect(sent()).toEqual([...four, 'a', 'b']);
    for (const photo of mockSent.slice(4)) photo.answer(200, {});
    await Promise.all(chat);
    await settle();
    expect(sent()).toEqual([...four, 'a', 'b', 'uploads']);
    // Ends the remaining uploads, so that their places are free for the next test.
    abort();
  });

  test('cancelled while a file is prepared, nothing more is sent', async () => {
    let prepared!: () => void;
    // Each call replaces `prepared`, so it ends the preparation that was begun last.
    const prepAsset = () => new Promise<void>((resolve) => (prepared = resolve));
    const end = ended(
      uploadPostStaged({
        assets: [photo('a'), photo()],
        prepAsset,
        onTask: (task) => setTimeout(task.abort, 5),
      }),
    );
    await settle();
    prepared();
    await jest.advanceTimersByTimeAsync(5);
    prepared();
    expect(await end).toMatchObject({ message: 'Загрузка отменена', aborted: true });
    expect(mockSent).toHaveLength(0);
  });
});

// The missing duration is no work of `sendFiles`, which would send a 0 as text: the story's own
// code leaves it out.
test('a story carries its texts, and a video its drawing by the id that the server gave', async () => {
  const overlay = ended(uploadStoryOverlay({ fileUri: 'file:///o.png' }));
  await settle();
  mockSent[0]!.answer(200, {});
  expect((await overlay).message).toBe('Не удалось загрузить оформление');

  void uploadStoryX({
    fileUri: 'file:///s.mp4',
    mimeType: 'video/mp4',
    mediaType: 'VIDEO',
    durationSec: 0,
    overlayId: 4,
  });
  await settle();
  expect(mockSent[1]!.body).toEqual([
    ['media', { uri: 'file:///s.mp4', name: 'story.mp4', type: 'video/mp4' }],
    ['mediaType', 'VIDEO'],
    ['overlayId', '4'],
  ]);
});

// The page comes with status 200 and would pass for an empty reply, so its text has to be looked
// at. The post's only photo is already on the server, which makes the first request the publishing
// itself.
test.each([
  ['post', () => uploadPostStaged({ assets: [photo('a')] })],
  ['story', () => uploadStoryX({ fileUri: 'file:///s.jpg' })],
])('a public Wi-Fi’s page has published no %s', async (_, publish) => {
  const end = ended(publish());
  await settle();
  mockSent[0]!.answer(200, '<html>Wi-Fi</html>');
  expect(await end).toMatchObject({ message: 'Обрыв соединения при загрузке', aborted: false });
});
