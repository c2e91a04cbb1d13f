/*
 * Drives the files section of the catalogue in a browser and checks what comes of each action.
 * Picked files, pictures made and failed shares report into the element with the test id made,
 * while the video and the zoomed picture are checked on the screen itself. File choosers and
 * downloads are browser events, so each wait for one begins before the button that causes it is
 * pressed.
 */
import { type Page } from '@playwright/test';
import { readFile } from 'node:fs/promises';

import { expect, test } from './walk';

const CLIP = 'server/media/seed/clip.mp4';
const made = (page: Page) => page.getByTestId('made');
const press = (page: Page, name: string) => page.getByRole('button', { name }).click();

/**
 * The wait starts before the press and is awaited after it, since a chooser that opens before
 * anyone listens would be missed. A string is turned into UTF-8 bytes.
 */
async function choose(page: Page, button: string, name: string, mimeType: string, content: string | Buffer) {
  const chooser = page.waitForEvent('filechooser');
  await press(page, button);
  await (await chooser).setFiles({ name, mimeType, buffer: Buffer.from(content) });
}

test.beforeEach(({ page }) => page.goto('/catalogue?section=files'));

test('picked files are read, shrunk and measured as on the phone', async ({ page }) => {
  // The longer side is brought down to 2048 and the other follows: 4000 × 0.512 = 2048 and 3000 ×
  // 0.512 = 1536.
  const huge = '<svg xmlns="http://www.w3.org/2000/svg" width="3000" height="4000"><circle r="900"/></svg>';
  await choose(page, 'Галерея', 'huge.svg', 'image/svg+xml', huge);
  await expect(made(page)).toHaveText('1536 × 2048');
  // The pattern accepts 6000 to 6999 ms, so the length is checked to the second and not to the
  // millisecond.
  await choose(page, 'Галерея', 'clip.mp4', 'video/mp4', await readFile(CLIP));
  await expect(made(page)).toHaveText(/^6\d{3} мс$/);
  await choose(page, 'Документ', 'Трек.gpx', 'application/gpx+xml', '\ufeff<gpx>Брод</gpx>');
  await expect(made(page)).toHaveText('Трек.gpx: <gpx>Брод</gpx>');
});

test('a frame, a crop and a view become pictures', async ({ page }) => {
  for (const [button, size] of [
    ['Кадр', '540 × 960'],
    ['Квадрат', '400 × 400'],
    ['Снимок', /^1080 × \d+$/],
  ] as const) {
    await press(page, button);
    await expect(made(page)).toHaveText(size);
  }
});

test('sharing is a download, and an error page is never taken for the file', async ({ page }) => {
  for (const [button, name, content] of [
    ['Скачать', 'Брод_ день 1.mp4', await readFile(CLIP)],
    ['Экспорт', 'Трек.gpx', Buffer.from('<gpx />')],
  ] as const) {
    const [download] = await Promise.all([page.waitForEvent('download'), press(page, button)]);
    expect(download.suggestedFilename()).toBe(name);
    // The bytes are compared as well as the name, because a saved error page could carry the right
    // name.
    expect(content.equals(await readFile(await download.path()))).toBe(true);
  }
  await press(page, 'Нет файла');
  await expect(made(page)).toContainText('этого уже нет');
  await page.context().setOffline(true);
  // The same button succeeded a moment ago, so the new text comes from the lost network.
  await press(page, 'Скачать');
  await expect(made(page)).toContainText('нет связи');
});

test('a paused video loads and waits, then plays to its end', async ({ page }) => {
  await expect(page.getByText('Готово')).toBeVisible();
  await expect(page.locator('video')).toHaveJSProperty('paused', true);
  await press(page, 'Играть');
  await expect(page.getByText('1 из 6 с')).toBeVisible();
  await press(page, 'К концу');
  await expect(page.getByText('Конец', { exact: true })).toBeVisible();
});

test('a double tap enlarges a picture, and another one brings it back', async ({ page }) => {
  const picture = page.getByTestId('zoom');
  const width = async () => Math.round((await picture.locator('img').first().boundingBox())!.width);
  await expect.poll(width).toBe(358);
  await picture.dblclick();
  // 358 × 2.5 = 895. The width is polled because a bounding box is a single reading that does not
  // wait for the picture to settle.
  await expect.poll(width).toBe(895);
  await expect(page.getByText('ZoomPic, увеличено')).toBeVisible();
  await picture.dblclick();
  await expect.poll(width).toBe(358);
});
