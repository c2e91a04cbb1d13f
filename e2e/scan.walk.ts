/*
 * Walks the QR scanner in a browser whose camera is made of a canvas. `fitCamera` puts the canvas
 * stream behind `getUserMedia` and keeps its state in the global `lens`, which the tests read and
 * `holdUp` changes. Its script affects just the documents loaded later, so it has to be called
 * before `goto`. `holdUp` comes after `goto`, because a new document gets a new `lens`.
 */
import { type Page } from '@playwright/test';

import { qrSymbol } from '@/ui/qr/symbol';

import { expect, test } from './walk';

type Lens = {
  allowed: boolean;
  torch: boolean;
  /**
   * While unset, the camera sees a plain grey field.
   */
  code?: ReturnType<typeof qrSymbol>;
  /**
   * Kept so that a test can tell whether the scanner has let go of the camera.
   */
  tracks: MediaStreamTrack[];
};
declare const lens: Lens;

/** A camera with a lamp, which sees whatever `holdUp` shows it. */
const fitCamera = (page: Page, allowed: boolean) =>
  page.addInitScript((allowed) => {
    Object.assign(globalThis, { lens: { allowed, torch: false, tracks: [] } });
    const canvas = Object.assign(document.createElement('canvas'), { width: 640, height: 480 });
    const context = canvas.getContext('2d')!;
    setInterval(() => {
      // Without the reset the background would be filled under the last symbol's turn and scale,
      // and leave parts of the old picture.
      context.resetTransform();
      context.fillStyle = '#ddd';
      context.fillRect(0, 0, 640, 480);
      if (!lens.code) return;
      // The symbol is fitted to 280 pixels whatever its size: a side of 28 units gets 10 pixels a
      // unit. The 8 degrees make it slightly askew, as in a hand.
      context.setTransform(
        new DOMMatrix()
          .translate(200, 80)
          .rotate(8)
          .scale(280 / lens.code.side),
      );
      context.fillStyle = '#222';
      context.fill(new Path2D(lens.code.path));
    }, 50);
    navigator.mediaDevices.getUserMedia = async () => {
      if (!lens.allowed) throw new DOMException('refused', 'NotAllowedError');
      const stream = canvas.captureStream();
      // A canvas track has no lamp, so the two methods that tell of one and switch it are laid
      // over the real track.
      const track = Object.assign(stream.getVideoTracks()[0]!, {
        getCapabilities: () => ({ torch: true }),
        applyConstraints: async ({ advanced }: { advanced: Partial<Lens>[] }) =>
          void (lens.torch = advanced[0]!.torch ?? lens.torch),
      });
      lens.tracks.push(track);
      return stream;
    };
  }, allowed);

const holdUp = (page: Page, text: string) => page.evaluate((code) => void (lens.code = code), qrSymbol(text));

test('a foreign code is refused, and the app’s own takes the scanner’s place', async ({ page, server }) => {
  await fitCamera(page, true);
  await page.goto('/scan');
  await expect(page.getByText('Наведите на QR-код из паспорта друга или клуба')).toBeVisible();

  await page.getByRole('button', { name: 'Включить фонарик' }).click();
  await expect(page.getByRole('button', { name: 'Выключить фонарик' })).toBeVisible();
  expect(await page.evaluate(() => lens.torch)).toBe(true);

  await holdUp(page, 'Шиномонтаж у Олега');
  await expect(page.getByText('Это не код OSTRA.VELUND')).toBeVisible();

  // An equal length at the end means that the passport has replaced the scanner's entry; a pushed
  // one would add 1.
  const entries = await page.evaluate(() => history.length);
  await holdUp(page, `${server.origin}/en/passport/8?add=1`);
  await expect(page).toHaveURL(/\/passport\/8\?add=1$/);
  await expect(page.getByText('Сканировать код')).toHaveCount(0);
  expect(await page.evaluate(() => history.length)).toBe(entries);
  await expect
    .poll(() => page.evaluate(() => lens.tracks.some((one) => one.readyState === 'live')))
    .toBe(false);
});

test('without the camera the scanner says so, and can be left', async ({ page }) => {
  await fitCamera(page, false);
  await page.goto('/scan');
  await expect(page.getByText('Нужен доступ к камере')).toBeVisible();
  await expect(page.getByRole('button', { name: /фонарик/ })).toHaveCount(0);
  await page.getByRole('button', { name: 'Закрыть сканер' }).click();
  await expect(page).toHaveURL('/');
});
