/*
 * Checks what publishing posts and stories sends to the server and what it tells the screen, with
 * the phone's media tools and the network replaced. Publications come from the real
 * newPublication, and their steps run through sendPost and sendStory down to the mocked upload,
 * which notes each request in mock.sent. Tests steer a run through the shared mock object: a path
 * that fails, a change of user, or something that happens in mid-compression. beforeEach puts most
 * of that state back, so a test has to set what it needs before it starts a run.
 */
import { AppState, type AppStateStatus } from 'react-native';

import { type UploadRequest } from '@/platform/network/upload';

import { faultOf, MB } from './draftFile';
import { findFrames, type Frame, nearestFrame } from './post/covers';
import { metaOf, POST_LIMITS, type PostDraftAsset, untouchedPost } from './post/draft';
import { newPostFiles } from './post/postFiles';
import { sendPost } from './post/sendPost';
import { progressLines } from './progressLines';
import { newPublication } from './publication';
import { newStoryMedium, STORY_LIMITS, type StorySelection } from './story/selection';
import { sendStory } from './story/sendStory';

// The phone's compressor and trimmer, and the network below the uploads.
const mock = {
  sent: [] as { path: string; fields: Record<string, any>; token: string | null }[],
  failing: '',
  signedIn: 'me',
  /** What happens while a video is being compressed. */
  meanwhile: () => {},
  // Replaced by the resolver of the latest trim; calling it with null is how a test cancels the
  // trimming.
  trimmed: (_: { uri: string; duration: number } | null) => {},
  /** The pickers that are open. */
  pickers: [] as ((files: object[]) => void)[],
};
// Jest lifts these calls above the imports. Their factories may therefore use an outer variable
// only if its name begins with mock, and have to read it inside a function that is called later,
// when it has its value.
jest.mock('@/core/api/token', () => ({
  getToken: async () => mock.signedIn,
  onTokenChange() {},
  onOwnerChange() {},
}));
jest.mock('@/core/api/readFresh', () => ({ readFresh: async () => ({}) }));
jest.mock('@/media/pick', () => ({ pickMedia: () => new Promise((resolve) => mock.pickers.push(resolve)) }));
jest.mock('@/platform/media/mediaFiles', () => ({ fileSizeOf: async () => 1 }));
jest.mock('@/platform/media/videoFiles', () => ({
  videoFiles: {
    canCompress: () => true,
    canTrim: () => true,
    // Reports half, lets the test step in through meanwhile, and then delivers a file all the
    // same. A run that was cancelled or sent to the background meanwhile has to turn that result
    // down by itself.
    compress: (uri: string, _: number, onProgress: (fraction: number) => void) => ({
      stop() {},
      result: new Promise((resolve) =>
        setTimeout(() => {
          onProgress(0.5);
          mock.meanwhile();
          resolve(`small-${uri}`);
        }),
      ),
    }),
    // The video called short has no frames from 5 s on, which is how a search without a known
    // length finds its end.
    frame: async (uri: string, ms: number) =>
      uri === 'short' && ms >= 5000 ? Promise.reject(new Error()) : `${uri}@${ms}`,
    // Tests call mock.trimmed straight after starting a trim, without awaiting anything. The code
    // under test has to reach trim before its first await, or the answer would go to an older
    // resolver and the test would hang.
    trim: () => new Promise((resolve) => (mock.trimmed = resolve)),
  },
}));
// The module's other exports stay real, and so does the code between a composer and this call,
// with its retries and error texts.
jest.mock('@/platform/network/upload', () => ({
  ...jest.requireActual('@/platform/network/upload'),
  async upload({ url, body, token }: UploadRequest) {
    const path = /\/(posts|stories).*/.exec(url)![0];
    // push returns the new length, so ids count from 1 in the order of the requests. None is 0,
    // which sendOnce would take for a file that was not saved.
    const id = mock.sent.push({
      path,
      fields: typeof body === 'string' ? JSON.parse(body) : Object.fromEntries(body),
      token,
    });
    // The whole path is compared: failing '/stories' lets '/stories/overlay' through. A good reply
    // carries both ids, so it serves either kind of request.
    return path === mock.failing
      ? { status: 500, text: '{"error":"Диск полон"}' }
      : { status: 200, text: JSON.stringify({ uploadId: id, overlayId: id }) };
  },
}));

/**
 * The listener of the run that subscribed last. It is set once run has been called, so a test may
 * use it from meanwhile.
 */
let appGoes: (state: AppStateStatus) => void;
beforeEach(() => {
  Object.assign(mock, { sent: [], pickers: [], failing: '', signedIn: 'me', meanwhile: () => {} });
  jest
    .spyOn(AppState, 'addEventListener')
    .mockImplementation((_, listener) => ((appGoes = listener), { remove() {} }));
});

const video = (uri: string, mb: number): PostDraftAsset => ({
  key: 0,
  uri,
  isVideo: true,
  fileSize: mb * MB,
});
/**
 * Waits for one timer, by which time the promise callbacks already queued have run.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));
afterAll(settled); // after a failure the screens read again
/**
 * Requests without a media file, such as the one that publishes the post, drop out through the
 * empty list.
 */
const filesSent = () => mock.sent.flatMap(({ fields }) => fields.media?.uri ?? []);

describe('a post', () => {
  test('tells which video it compresses, and leaves the light ones alone', async () => {
    const { state, run } = newPublication('post');
    const lines = new Set<string>();
    state.subscribe(() => progressLines(state.get()).forEach((line) => lines.add(line)));
    await run(3, (attempt) =>
      sendPost([video('a', 20), video('b', 15), video('c', 16)], { visibility: 'ALL' }, attempt),
    );
    // The 15 MB video goes uncompressed but still counts in the labels, so c is number 3 of 3.
    // Once one file has arrived, the total is 1 / (3 + 1), because publishing counts as a file:
    // 25%, with file 2 of 3 shown as next.
    expect(filesSent()).toEqual(['small-a', 'b', 'small-c']);
    expect([...lines]).toEqual(
      expect.arrayContaining(['Сжатие видео 1 из 3…', 'Сжатие видео 3 из 3 · 50%', 'Загрузка 2 из 3 · 25%']),
    );
  });

  test('in the background compresses only what the server would refuse', async () => {
    mock.meanwhile = () => appGoes('background');
    const assets = [video('a', 100), video('b', 100), video('c', 300)];
    expect(
      await newPublication('post').run(3, (attempt) => sendPost(assets, { visibility: 'ALL' }, attempt)),
    ).toBe('published');
    // The app leaves while a is being compressed. Both videos of 100 MB then go as they are, while
    // the one of 300 MB is over the limit and is compressed even there.
    expect(filesSent()).toEqual(['a', 'b', 'small-c']);
  });

  test('holds twenty files; a trim finds its video though others have gone, and a new cover is sent anew', async () => {
    const files = newPostFiles();
    const assets = () => files.state.get().assets;
    await files.addAssets(
      Array.from({ length: 25 }, (_, i) => ({
        type: 'video',
        uri: `v${i}`,
        fileSize: 1,
        duration: i ? 1000 : 301_000,
      })),
    );
    // v0 lasts 301 s and is refused, so the twenty places go to v1 to v20.
    expect([assets().length, assets().at(-1)!.uri]).toEqual([20, 'v20']);
    for (const asset of assets()) Object.assign(asset, { uploadId: 7, prepped: true });

    // This is v2. Removing v1 moves it to index 0 before the trim ends, so the result must be
    // matched to the asset and not to its old index.
    const trimming = files.openTrim(assets()[1]!);
    files.remove(assets()[0]!);
    mock.trimmed({ uri: 'cut', duration: 4400 });
    await trimming;
    files.setCover(assets()[1]!, { thumbUri: 'cover', thumbTime: 2.5 });
    // A trim makes a new file, which has to be prepared and sent again. A new cover travels in the
    // same request as its video, so uploadId is cleared, but the compressed file still serves and
    // prepped stays. v4 keeps its upload.
    expect(assets().slice(0, 3)).toMatchObject([
      { uri: 'cut', durationSec: 4, thumbUri: 'cut@500', uploadId: null, prepped: false },
      { uri: 'v3', thumbUri: 'cover', uploadId: null, prepped: true },
      { uri: 'v4', uploadId: 7 },
    ]);
  });

  // Team 12 is among the user's teams and makes the post a club post; 99 is not, so the post falls
  // back to ALL. toEqual passes over undefined keys, so the blank caption and the empty eventId
  // may be missing or undefined.
  test.each([
    [
      { clubTeamId: '12', rideId: '5', eventId: '' },
      { visibility: 'CLUB', clubTeamId: '12', clubTeamIds: ['12'], rideId: '5' },
    ],
    [{ clubTeamId: '99' }, { visibility: 'ALL' }],
  ])('that was opened with %j is sent with %j', (params, meta) => {
    const teams = [
      { id: '11', name: 'Таганай' },
      { id: '12', name: 'Кордон' },
    ];
    expect(metaOf({ ...untouchedPost(params, teams), caption: '  ' }, params)).toEqual(meta);
  });

  // With a known length the times are the middles of eight equal parts: 10 s gives parts of 1.25
  // s, the first at 0.625, rounded to 0.63. At 20 s the frames 17.5 and 22.5 are equally near and
  // the earlier wins. Without a length the steps are 1.5 s, until 5 s fails.
  test.each([
    ['long', 10, 2.5, [0.63, 1.88, 3.13, 4.38, 5.63, 6.88, 8.13, 9.38], 1.88],
    ['long', 40, 20, [2.5, 7.5, 12.5, 17.5, 22.5, 27.5, 32.5, 37.5], 17.5],
    ['short', null, 9, [0.5, 2, 3.5], 3.5],
  ])('offers the covers of a %s video of %s s', async (uri, seconds, earlier, times, nearest) => {
    const frames = await new Promise<Frame[]>((resolve) =>
      findFrames(uri, seconds, (found, isAll) => isAll && resolve(found)),
    );
    expect(frames.map(({ sec }) => sec)).toEqual(times);
    expect(nearestFrame(frames, earlier).sec).toBe(nearest);
  });
});

test('two publications of one kind take turns; the one that waits is cancelled at once, a story waits for no post', async () => {
  const begun: string[] = [];
  const ends = new Map<string, () => void>();
  // The first word is the tag, so the three posts share one queue and the story has its own.
  const publish = (name: string, publication = newPublication(name.split(' ')[0]!)) => {
    const end = publication.run(1, () => {
      begun.push(name);
      return new Promise<void>((resolve) => ends.set(name, resolve));
    });
    return { end, cancel: publication.cancel };
  };
  const [first, given, last, story] = ['post 1', 'post 2', 'post 3', 'story'].map((name) => publish(name));
  await settled();
  expect(begun).toEqual(['post 1', 'story']);
  given!.cancel();
  // Settles while post 1 still holds the queue. When the turn of post 2 comes, its steps are not
  // run, which is why begun goes on with post 3.
  expect(await given!.end).toBe('cancelled');
  ends.get('post 1')!();
  expect(await first!.end).toBe('published');
  await settled();
  expect(begun).toEqual(['post 1', 'story', 'post 3']);
  // post 1 is in the map too; resolving its promise a second time does nothing.
  for (const end of ends.values()) end();
  expect(await Promise.all([last!.end, story!.end])).toEqual(['published', 'published']);
});

test('both composers wait for the one picker that is open, and are free again when it brings nothing', async () => {
  const [post, story] = [newPostFiles(), newStoryMedium()];
  const waiting = () => [post.state.get().adding, story.state.get().processing];
  const picks = [post.pickLibrary(), post.pickLibrary(), story.pickFromLibrary(), story.pickFromLibrary()];
  // Four presses open two pickers, one for each composer: a second press while one is open adds
  // none.
  expect([mock.pickers.length, ...waiting()]).toEqual([2, true, true]);
  for (const close of mock.pickers) close([]);
  await Promise.all(picks);
  expect(waiting()).toEqual([false, false]);
});

describe('a story', () => {
  const publish = (story: StorySelection, publication = newPublication('story')) =>
    publication.run(1, (attempt) => sendStory(story, ' ', attempt));

  test('goes as it is when the app leaves for the background in mid-compression', async () => {
    mock.meanwhile = () => appGoes('background');
    expect(await publish(video('a', 40))).toBe('published');
    expect(filesSent()).toEqual(['a']);
  });

  test('is published by whoever has made it, though somebody else signs in during the compression', async () => {
    // The user changes after the run has begun and before its two requests, the overlay and the
    // story. Both must carry the token of the one who started it.
    mock.meanwhile = () => (mock.signedIn = 'somebody else');
    expect(await publish({ ...video('a', 40), overlayUri: 'layers.png' })).toBe('published');
    expect(mock.sent.map(({ token }) => token)).toEqual(['me', 'me']);
  });

  // With nothing held before, the clip is shown while it is trimmed, and a cancel leaves
  // undefined. Once cut is held, it stays in view while second is trimmed and remains if that is
  // cancelled.
  test('holds a filmed clip from the first moment on, until its trim is cancelled, and the one before while that is replaced', async () => {
    const { state, processAsset } = newStoryMedium();
    const film = (uri: string) => processAsset({ type: 'video', uri, fileSize: null, duration: 30_000 });
    const held = () => [state.get().selection?.uri, state.get().processing];
    const cancelled = film('cancelled');
    expect(held()).toEqual(['cancelled', true]);
    mock.trimmed(null);
    await cancelled;
    expect(held()).toEqual([undefined, false]);
    const first = film('first');
    expect(held()).toEqual(['first', true]);
    mock.trimmed({ uri: 'cut', duration: 9000 });
    await first;
    expect(held()).toEqual(['cut', false]);
    const second = film('second');
    expect(held()).toEqual(['cut', true]);
    mock.trimmed(null);
    await second;
    expect(held()).toEqual(['cut', false]);
  });

  test('that is cancelled before its transfer sends nothing and says nothing', async () => {
    const publication = newPublication('story');
    // By now the steps have begun, so cancelling no longer ends the run at once. The steps have to
    // notice it after the compression, before the first request.
    mock.meanwhile = publication.cancel;
    expect(await publish({ ...video('a', 40), overlayUri: 'layers.png' }, publication)).toBe('cancelled');
    expect([mock.sent, publication.state.get().error]).toEqual([[], null]);
  });

  test('that is cancelled says nothing of a step that fails afterwards', async () => {
    const publication = newPublication('story');
    mock.failing = '/stories/overlay';
    const end = publish({ ...video('a', 1), prepped: true, overlayUri: 'layers.png' }, publication);
    // run sets up its stop function before its first await, so a cancel right after the call
    // already counts. It then looks at the cancellation before the error, and the server's text is
    // not shown.
    publication.cancel();
    expect([await end, publication.state.get().error]).toEqual(['cancelled', null]);
  });

  test('is tried again from the step that has failed', async () => {
    const publication = newPublication('story');
    const story = { ...video('a', 40), overlayUri: 'layers.png' };
    mock.failing = '/stories';
    await publish(story, publication);
    expect(publication.state.get()).toMatchObject({ busy: false, error: 'Диск полон' });
    mock.failing = '';
    await publish(story, publication);
    // The overlay arrived in the first run and is not sent again. Its id was 1 as the first
    // request, and it comes back as text from the form. A second compression would show as
    // small-small-a.
    expect(mock.sent.map(({ path }) => path)).toEqual(['/stories/overlay', '/stories', '/stories']);
    expect(mock.sent[2]!.fields).toEqual({
      media: expect.objectContaining({ uri: 'small-a' }),
      mediaType: 'VIDEO',
      overlayId: '1',
    });
  });
});

// The rows sit on the edges: 300.4 s passes and 300.5 s does not; 50 MB passes and one byte more
// does not. A video of 260 MB passes only where it can be compressed, and an unknown size or
// length is no fault.
test.each([
  [POST_LIMITS, 'video', null, 300_400, false, null],
  [POST_LIMITS, 'video', null, 300_500, true, 'longVideo'],
  [POST_LIMITS, 'video', 260 * MB, null, true, null],
  [POST_LIMITS, 'video', 260 * MB, null, false, 'heavyVideo'],
  [STORY_LIMITS, 'image', 50 * MB, null, true, null],
  [STORY_LIMITS, 'image', 50 * MB + 1, null, true, 'heavyPhoto'],
  [STORY_LIMITS, 'video', 1, 60_500, true, 'longVideo'],
] as const)(
  'a picked file is held against the limits (%#)',
  (limits, type, fileSize, duration, canCompress, fault) => {
    expect(faultOf({ type, uri: 'a', fileSize, duration }, limits, canCompress)).toBe(fault);
  },
);
