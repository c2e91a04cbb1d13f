import { act, screen } from '@testing-library/react-native';

import { launch, onThePhone, pass, signInAs } from './app';
import { CACHE, cached, phone } from './phone';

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
