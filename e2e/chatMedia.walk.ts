/*
 * Walks photos, voice messages and round videos through the chat, from choosing or recording to
 * playing them on the other rider's phone. The browser is started with simulated devices, so
 * recording needs no hardware and no permission prompt. Besides the screen, the tests check the
 * uploads stored on the server and, by way of openWatched, whether the page has let go of its
 * microphone and camera. That wrapper has to be in place before the page loads, so openWatched
 * does the opening itself.
 */
import { type Page } from '@playwright/test';

import { BROWSER_ARGS, findBrowser } from '../scripts/browser';
import { type LocalServer } from '../server';
import { CHAT } from '../server/world/chats';
import { addMessage } from '../server/world/chats/rows';
import { handOf } from './hand';
import { expect, test } from './walk';

const MARINA = '+79000000002';
const PATH = `/chat/${CHAT.direct}`;
const FAKE_DEVICES = ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'];

// Set for the whole file, since launch options belong to the browser's worker and cannot change
// from test to test. The shared arguments are kept and the fake devices added.
test.use({ launchOptions: { executablePath: findBrowser(), args: [...BROWSER_ARGS, ...FAKE_DEVICES] } });

test.slow(); // recordings take their real time

/**
 * Takes the last match, so a repeated name, such as that of a player in the history, gives the
 * lowest one in the page.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last();
/**
 * Reads the server's last message at the moment of the call, so it has to be polled while a
 * recording is still on its way.
 */
const newest = ({ world }: LocalServer) =>
  world.chats.rows.find(({ id }) => id === CHAT.direct)!.messages.at(-1)!;
/**
 * Accepts the given second or a later one: 2 gives ^0:0[2-9]$. A check that comes late still
 * passes, as long as the recording is under ten seconds.
 */
const recorded = (page: Page, seconds: number) =>
  expect(page.getByRole('timer')).toHaveText(new RegExp(`^0:0[${seconds}-9]$`));

/** Opens the chat, and returns the question how many microphones and cameras the page holds. */
async function openWatched(page: Page) {
  // An init script runs before the page's own code, and again after a reload, when the list starts
  // empty. Tracks are never taken out of it; a stopped one is no longer 'live' and so drops out of
  // the count.
  await page.addInitScript(`{
    const open = navigator.mediaDevices.getUserMedia.bind(navigator.mediaDevices);
    window.tracks = [];
    navigator.mediaDevices.getUserMedia = async (wish) => {
      const stream = await open(wish);
      tracks.push(...stream.getTracks());
      return stream;
    };
  }`);
  await page.goto(PATH);
  return () => page.evaluate(`tracks.filter(({ readyState }) => readyState === 'live').length`);
}

test('a photo reaches the other rider; after a cut upload it is sent again, once', async ({
  page,
  pageOf,
  server,
}) => {
  const marina = await pageOf(MARINA);
  await Promise.all([page.goto(PATH), marina.goto(PATH)]);
  await button(page, 'Прикрепить фото, видео или файл').click();
  const chooser = page.waitForEvent('filechooser');
  await button(page, /^Фото или видео/).click();
  await (await chooser).setFiles('server/media/seed/meadow.jpg');
  await expect(button(page, 'Убрать вложение meadow.jpg')).toBeVisible();

  // Aborts one upload only, so the retry below goes through.
  await page.route('**/media', (route) => route.abort(), { times: 1 });
  await button(page, 'Отправить').click();
  await page.getByText('Не отправлено · нажмите, чтобы повторить').click();
  await button(page, 'Повторить').click();

  const photo = marina.locator('img[src*="/uploads/"]');
  await expect(photo).toBeInViewport();
  // The element alone proves little; a natural width above zero means that the picture was really
  // loaded and decoded.
  await expect.poll(() => photo.evaluate((img: HTMLImageElement) => img.naturalWidth)).toBeGreaterThan(0);
  // An array must match in length too, so a second upload of the photo would fail here.
  expect(server.world.uploads).toMatchObject([{ name: 'meadow.jpg', type: 'image/jpeg' }]);
});

test('a voice message is held, sent and heard; a slide throws one away, and frees the microphone', async ({
  page,
  pageOf,
  server,
}) => {
  const devices = await openWatched(page);
  const hand = await handOf(page, 'finger');

  await hand.down(button(page, 'Голосовое сообщение'));
  await recorded(page, 1);
  // Dragging sideways before letting go throws the recording away; the field returns and no track
  // stays live.
  await hand.drag(-140);
  await hand.up();
  await expect(page.getByLabel('Текст сообщения')).toBeVisible();
  await expect.poll(devices).toBe(0);

  await hand.down(button(page, 'Голосовое сообщение'));
  await recorded(page, 5); // long enough to be paused in its second half
  await hand.up();
  await expect.poll(() => newest(server).media).toMatchObject([{ kind: 'voice', name: 'voice.m4a' }]);
  // One upload after two recordings: the discarded one was never stored.
  expect([server.world.uploads.length, await devices()]).toEqual([1, 0]);

  const marina = await pageOf(MARINA);
  await marina.goto(PATH);
  const message = marina.getByRole('group', { name: 'вложение', exact: true }).last();
  await expect(message.getByRole('slider')).toBeInViewport();
  // A tap lands in the middle of the slider, so playing starts halfway and the value read after
  // the pause is well above zero.
  await message.getByRole('slider').tap();
  await button(marina, 'Пауза').click();
  expect(Number(await message.getByRole('slider').getAttribute('aria-valuenow'))).toBeGreaterThanOrEqual(8);
  await message.getByRole('button', { name: /Слушать$/ }).click();
  // Played to its end, the message goes back to the start.
  await expect(message.getByRole('slider')).toHaveAttribute('aria-valuenow', '0');
});

test('a round video is locked, flipped, sent and watched with sound', async ({ page, pageOf, server }) => {
  const devices = await openWatched(page);
  const hand = await handOf(page, 'finger');
  // A short tap does not record but turns the button to video. The reload that follows shows that
  // this choice is remembered.
  await button(page, 'Голосовое сообщение').tap();
  await expect(page.getByText('Удерживайте, чтобы записать видеосообщение')).toBeVisible();
  await page.reload();

  await hand.down(button(page, 'Видеосообщение'));
  await recorded(page, 0);
  // Dragging up locks the recording, so lifting the finger neither sends nor ends it.
  await hand.drag(0, -100);
  await hand.up();
  await expect(page.locator('video[src]')).toHaveCount(0);
  await button(page, 'Перевернуть камеру').tap();
  await expect(page.getByText('Готовлю камеру…')).toBeVisible();
  // The timer goes on after the camera is flipped, and the result is still a single message with
  // one upload.
  await recorded(page, 2);
  await button(page, 'Отправить запись').tap();
  await expect.poll(() => newest(server).media).toMatchObject([{ kind: 'video', round: true }]);
  expect([server.world.uploads.length, await devices()]).toEqual([1, 0]);

  const marina = await pageOf(MARINA);
  await marina.goto(PATH);
  const circle = marina.getByRole('button').filter({ has: marina.locator('video[src*="/uploads/"]') });
  await circle.click();
  await expect(circle).toHaveAccessibleName('Остановить видеосообщение');
  await expect(circle.locator('video')).toHaveJSProperty('muted', false);
  // The name returns when the video has ended, yet the check after it wants the player not paused:
  // it goes on running.
  await expect(circle).toHaveAccessibleName('Включить видеосообщение со звуком');
  await expect(circle.locator('video')).toHaveJSProperty('paused', false);
});

test('a locked recording is asked about before the chat is left, and then ends and is not sent', async ({
  page,
  server,
}) => {
  const devices = await openWatched(page);
  const hand = await handOf(page, 'mouse');
  await hand.down(button(page, 'Голосовое сообщение'));
  await recorded(page, 1);
  await hand.drag(0, -100);
  await hand.up();
  await expect(button(page, 'Удалить запись')).toBeVisible();
  await button(page, 'Назад').click();
  await button(page, 'Остаться').click();
  // Staying must leave the recording running, so the timer is expected to go further than before.
  await recorded(page, 2);
  await button(page, 'Назад').click();
  await button(page, 'Выйти').click();
  await expect.poll(devices).toBe(0);
  // Read after the devices are free; leaving must have sent nothing.
  expect(server.world.uploads).toEqual([]);
});

test('of many round videos only those in sight have a player', async ({ page, server }) => {
  const { chats } = server.world;
  const chat = chats.rows.find(({ id }) => id === CHAT.direct)!;
  // Borrows the media of a round message already in the chat, so the sixteen copies need no
  // recording or upload.
  const { media } = chat.messages.find((message) => message.media?.[0]?.round)!;
  for (let i = 0; i < 16; i++) addMessage(chats, chat, 2, { media });
  await page.goto(PATH);
  const players = page.locator('video[src]');
  await expect(players.last()).toBeInViewport();
  // count does not retry, so the page gets a second to settle before the players are counted.
  await page.waitForTimeout(1000);
  expect(await players.count()).toBeLessThan(5);
  await page.getByRole('button', { name: 'Включить видеосообщение со звуком' }).last().hover();
  await page.mouse.wheel(0, -1500);
  await expect(players.first()).toBeInViewport();
  await page.waitForTimeout(1000);
  // Looked at again after the pause, so a player that appears in passing and is then taken away
  // would be noticed.
  await expect(players.first()).toBeInViewport();
  expect(await players.count()).toBeLessThan(5);
});
