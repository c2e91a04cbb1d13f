import { act, fireEvent, screen } from '@testing-library/react-native';

import { CHAT } from '@server/world/chats';

import { kill, launch, moveTo, onThePhone, pass, show, signInAs } from './app';
import { CACHE, cached, phone } from './phone';
import { type Step, walk } from './steps';

const server = onThePhone();
const seed = (name: string) => `${server().origin}/cdn/seed/${name}`;

test('a download leaves a whole file under a harmless name, or nothing', async () => {
  const { downloadFile, downloadOnce } = require('@/media/files') as typeof import('@/media/files');
  await expect(downloadFile(seed('gone.mp4'), 'gone.mp4')).rejects.toMatchObject({ status: 404 });
  await expect(downloadOnce(seed('gone.mp4'), 'story.mp4')).rejects.toMatchObject({ status: 404 });
  expect([...phone.files.keys()]).toEqual([]);

  const { uri } = await downloadFile(seed('regulation.pdf'), '../Регламент #1.pdf');
  expect(decodeURIComponent(uri.replace(CACHE, ''))).toMatch(/^copies\/[\d-]+\/\.\._Регламент #1\.pdf$/);
  expect(phone.files.get(uri)!.toString('latin1', 0, 4)).toBe('%PDF');

  const kept = await downloadOnce(seed('clip.mp4'), 'story.mp4');
  expect(await downloadOnce(seed('gone.mp4'), 'story.mp4')).toBe(kept);
  expect([...phone.files.keys()]).toEqual([uri, kept]);
});

test('copies and trimmed videos older than a week are gone after a start', async () => {
  const ago = (days: number) => Date.now() - days * 86_400_000;
  const [old, fresh] = [8, 6].map((days) => [
    cached(`copies/${ago(days)}-1/track.gpx`),
    cached(`trimmed-${ago(days)}.mp4`),
    cached(`download-${ago(days)}-1.part`),
  ]);
  const kept = [...fresh!, cached('story-1.mp4')];
  signInAs(server(), 1);
  await launch('/');
  await pass(3000);
  const left = [...phone.files.keys()];
  expect(left).toEqual(expect.arrayContaining(kept));
  expect(left.filter((uri) => old!.includes(uri))).toEqual([]);
});

test('so is what was picked, filmed, recorded or compressed, but for what waits in a draft of any rider', async () => {
  const weekOld = Date.now() - 8 * 86_400_000;
  const made = (name: string, writtenAt?: number) => {
    const uri = cached(name);
    if (writtenAt) phone.writtenAt.set(uri, writtenAt);
    return uri;
  };
  const uuid = '0b7a1f7e-3a52-4d5c-9b1e-6f1d2c3b4a5';
  const names = [
    'ImagePicker/a.jpeg',
    'DocumentPicker/a.pdf',
    'Camera/a.mp4',
    'Audio/recording-a.m4a',
    'ImageManipulator/a.jpg',
    `${uuid}0.mp4`,
    `shared-${uuid}1`,
  ];
  const old = names.map((name) => made(name, weekOld));
  const fresh = ['ImagePicker/b.jpeg', `${uuid}2.mp4`, `shared-${uuid}3`].map((name) => made(name));
  const foreign = made('http-cache/a.0', weekOld);

  signInAs(server(), 1);
  await launch(`/chat/${CHAT.direct}`);
  const takes = (uri: string) => ({
    canceled: false,
    assets: [{ uri, type: 'image', mimeType: 'image/jpeg' }],
  });
  const waiting = made('ImagePicker/waiting.jpeg');
  jest
    .spyOn(phone.modules.ExponentImagePicker as any, 'launchImageLibraryAsync')
    .mockResolvedValueOnce(takes(waiting));
  await walk(
    { press: 'Прикрепить фото, видео или файл' },
    { press: /^Фото или видео/ },
    { see: /^Убрать вложение/ },
  );
  await kill();
  phone.writtenAt.set(waiting, weekOld);

  signInAs(server(), 2);
  await launch('/');
  await pass(3000);
  expect([...phone.files.keys()]).toEqual(expect.arrayContaining([...fresh, foreign, waiting]));
  expect(old.filter((uri) => phone.files.has(uri))).toEqual([]);
});

const LEFT = 'Здесь то, что вы не успели опубликовать';

test.each<[string, string, Step[], RegExp, () => number]>([
  [
    'post',
    '/create',
    [{ type: 'Брод', into: /^Что за заезд/ }],
    /finalize$/,
    () => server().world.posts.length,
  ],
  [
    'story',
    '/create?tab=story',
    [{ type: 'Брод', into: /^Подпись/ }],
    /^\/stories$/,
    () => server().world.stories.length,
  ],
])('a %s outlives the app, and is not published twice', async (_, url, words, post, made) => {
  const before = made();
  signInAs(server(), 1);
  await launch(url);
  await walk({ press: 'Галерея' }, ...words);
  await kill();

  await launch(url);
  await walk({ see: LEFT }, () => screen.getByDisplayValue('Брод'));
  const isSent = () => server().seen.some(({ method, path }) => method === 'POST' && post.test(path));
  const mend = [
    server().trouble({ method: 'POST', path: post, cut: 'after' }),
    server().trouble({ path: Object.assign(/from then on/, { test: isSent }), cut: 'before' }),
  ];
  await walk({ press: 'Опубликовать' });
  expect(made()).toBe(before + 1);
  await kill();
  mend.forEach((end) => end());

  await launch(url);
  await walk({ see: LEFT }, { press: 'Опубликовать' }, { press: 'Не добавлять' }, { wait: 2000 });
  expect(made()).toBe(before + 1);
  await kill();
  await launch(url);
  await walk({ wait: 2000 });
  expect(screen.queryByText(LEFT)).toBeNull();
});

test.each<[string, string, () => number]>([
  ['post', '/create', () => server().world.posts.length],
  ['story', '/create?tab=story', () => server().world.stories.length],
])('a %s that did not arrive is no second one of what looked like it before', async (_, url, made) => {
  const before = made();
  signInAs(server(), 1);
  await launch(url);
  await walk({ press: 'Галерея' }, { press: 'Опубликовать' }, { wait: 2000 });
  await kill();

  await launch(url);
  const mend = server().trouble({ method: 'POST', path: /finalize$|^\/stories$/, cut: 'before' });
  await walk({ press: 'Галерея' }, { press: 'Опубликовать' }, { wait: 3000 });
  expect(made()).toBe(before + 1);
  await kill();
  mend();

  await launch(url);
  await walk({ see: LEFT }, { press: 'Опубликовать' }, { wait: 3000 });
  expect(made()).toBe(before + 2);
});

test('a composer whose window Android closes gives up nothing, and tells of a file that is gone', async () => {
  signInAs(server(), 1);
  await launch('/create');
  await walk({ press: 'Галерея' }, { type: 'Брод', into: /^Что за заезд/ });
  await moveTo('background');
  await act(async () => screen.unmount());
  for (const uri of phone.files.keys()) if (uri.startsWith(CACHE)) phone.files.delete(uri);
  await show('/create');
  await walk({ see: `${LEFT}. Сохранились не все файлы` }, () => screen.getByDisplayValue('Брод'));
});

test('a composer that is left gives up what it held', async () => {
  signInAs(server(), 1);
  await launch('/create');
  await walk(
    { press: 'Галерея' },
    { press: 'История' },
    { press: 'Публикация' },
    { see: 'Добавьте фото или видео' },
  );
  await kill();
  await launch('/create');
  await walk({ wait: 2000 }, { see: 'Добавьте фото или видео' });
});

test.each<[string, string, RegExp, string, string]>([
  ['post', '/create', /^Что за заезд/, 'Событие', 'Публикация'],
  ['story', '/create?tab=story', /^Подпись/, 'Публикация', 'История'],
])('a %s that waits goes on waiting when its rider leaves it again', async (_, url, into, other, own) => {
  signInAs(server(), 1);
  await launch(url);
  await walk({ press: 'Галерея' }, { type: 'Брод', into });
  await kill();

  await launch(url);
  await walk({ see: LEFT }, { type: 'Глубокий брод', into }, { press: other }, { press: own }, { see: LEFT });
  await walk(() => fireEvent.press(screen.getAllByLabelText('Закрыть')[0]!), { wait: 1000 });
  expect(screen.queryByText(/пропадёт/)).toBeNull();
  await walk(() => require('expo-router').router.push(url), { see: LEFT });
  screen.getByDisplayValue('Глубокий брод');
  await walk({ press: other }, { press: 'Очистить' }, { press: own }, { wait: 1000 });
  expect(screen.queryByDisplayValue('Глубокий брод')).toBeNull();
});

test.each<[string, string, RegExp, () => unknown[]]>([
  ['post', '/create', /^Что за заезд/, () => server().world.posts.map(({ caption }) => caption)],
  ['story', '/create?tab=story', /^Подпись/, () => server().world.stories.map(({ caption }) => caption)],
])('a %s that had arrived is asked about though it was corrected since', async (_, url, into, captions) => {
  signInAs(server(), 1);
  await launch(url);
  const isSent = () => server().seen.some(({ path }) => /finalize$|^\/stories$/.test(path));
  const mend = [
    server().trouble({ method: 'POST', path: /finalize$|^\/stories$/, cut: 'after' }),
    server().trouble({ path: Object.assign(/from then on/, { test: isSent }), cut: 'before' }),
  ];
  await walk({ press: 'Галерея' }, { type: 'Брод', into }, { press: 'Опубликовать' });
  await kill();
  mend.forEach((end) => end());

  await launch(url);
  await walk({ see: LEFT }, { type: 'Глубокий брод', into }, { press: 'Опубликовать' });
  await walk({ see: /без последних исправлений/ });
  expect(captions().slice(-1)).toEqual(['Брод']);
  await walk({ press: 'Добавить ещё одну' }, { wait: 2000 });
  expect(captions().slice(-2)).toEqual(['Брод', 'Глубокий брод']);
});

test('a photo that a chat was taking when Android ended the app waits in that chat; one for a document does not', async () => {
  const picker = phone.modules.ExponentImagePicker as any;
  const camera = jest.spyOn(picker, 'launchCameraAsync').mockReturnValue(new Promise(() => {}));
  const taken = {
    canceled: false,
    assets: [{ uri: cached('taken.jpg'), type: 'image', mimeType: 'image/jpeg' }],
  };
  const pending = jest.spyOn(picker, 'getPendingResultAsync').mockResolvedValue(taken);
  signInAs(server(), 1);
  await launch(`/chat/${CHAT.direct}`);
  await walk({ press: 'Прикрепить фото, видео или файл' }, { press: 'Камера' }, { press: 'Снять фото' });
  expect(camera).toHaveBeenCalled();
  await kill();
  await launch('/');
  await walk({ see: /^Снимок ждёт в чате/ }, { wait: 2000 });
  await kill();
  await launch(`/chat/${CHAT.direct}`);
  await walk({ see: /^Убрать вложение/ }, { wait: 2000 });
  expect(screen.getAllByLabelText(/^Убрать вложение/)).toHaveLength(1);
  for (const mocked of [camera, pending]) mocked.mockRestore();
});

test('a video is silent under another screen, beside a picture that can be zoomed', async () => {
  const { VideoPlayer } = require('@/media/VideoPlayer') as typeof import('@/media/VideoPlayer');
  const { ZoomPic } = require('@/media/ZoomPic') as typeof import('@/media/ZoomPic');
  const { VideoView } = require('expo-video') as typeof import('expo-video');
  const { router } = require('expo-router') as typeof import('expo-router');
  const Viewer = () => (
    <>
      <VideoPlayer uri={seed('clip.mp4')} muted />
      <ZoomPic uri={seed('clip.jpg')} width={390} height={400} />
    </>
  );
  signInAs(server(), 1);
  await launch('/viewer', { './viewer.tsx': Viewer });
  const { player } = screen.UNSAFE_getByType(VideoView).props;
  expect(player).toMatchObject({ playing: true, muted: true, audioMixingMode: 'mixWithOthers' });

  await act(async () => router.push('/labs'));
  await pass(500);
  expect(player.playing).toBe(false);
  await act(async () => router.back());
  await pass(500);
  expect(player.playing).toBe(true);
});
