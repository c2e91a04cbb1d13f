/*
 * Opens the catalogue's maps by name and checks following, relief, pins, trails and the other
 * layers. Each test calls open; before it judges or touches the map it waits in styled for the
 * scale's label, the sign that the style is there. Waits for a response are set up before the
 * action that causes it, or a quick answer would be missed.
 */
import { type Page } from '@playwright/test';

import { expect, test } from './walk';

test.describe.configure({ timeout: 120_000 }); // without a graphics card a map takes its time

const open = async (page: Page, map: string) => {
  await page.goto('/catalogue?section=map');
  await page.getByRole('button', { name: map, exact: true }).click();
};
/**
 * Matches a whole label such as '500 м' or '1.5 км'.
 */
const scale = (page: Page) => page.getByText(/^[\d.]+ к?м$/);
const styled = (page: Page) => expect(scale(page)).toBeVisible({ timeout: 60_000 });

test('the map follows the rider, lets him look around, and comes back', async ({ page }) => {
  await open(page, 'Слежение');
  await styled(page);
  const rider = page.locator('[data-pin=pos-me]');
  // Sideways distance of the pin from x = 195, with 20 added to reach from the box's left edge to
  // the pin's middle: a box at 180 gives 5.
  const offCentre = async () => Math.abs((await rider.boundingBox())!.x + 20 - 195);
  await expect.poll(offCentre).toBeLessThan(15);

  await page.mouse.move(200, 300);
  await page.mouse.down();
  await page.mouse.move(320, 300, { steps: 6 }); // eastwards, where the rider goes: he does not come back by himself
  await page.waitForTimeout(1500); // the map stays under a finger that rests, while the rider rides on
  // The drag alone moves the pin by 120 pixels. Had the map gone on following, the distance would
  // have shrunk again.
  expect(await offCentre()).toBeGreaterThan(60);
  await page.mouse.up();
  await page.waitForTimeout(2000);
  expect(await offCentre()).toBeGreaterThan(60);
  await expect.poll(offCentre, { timeout: 15_000 }).toBeLessThan(15);
});

test('over the relief the map follows the rider too', async ({ page }) => {
  await open(page, 'Слежение');
  await styled(page);
  const relief = page.waitForResponse(/terrain\.pmtiles/, { timeout: 60_000 });
  await page.getByRole('button', { name: 'Объёмный рельеф' }).click();
  await relief;
  await page.waitForTimeout(5000); // some positions of the rider, each with its move
  const { x, y } = (await page.locator('[data-pin=pos-me]').boundingBox())!;
  // Both directions count here: a box at 205, 404 is 30 off each way, about 42 in all, and passes.
  expect(Math.hypot(x + 20 - 195, y + 20 - 394)).toBeLessThan(60);
});

test('a pin and a trail tell what they are, and a press beside them closes it', async ({ page }) => {
  await open(page, 'Трек');
  await styled(page);
  await page.getByRole('button', { name: 'КП 1, брод' }).click();
  await expect(page.getByText('👤 Игорь Лапин')).toBeVisible();
  await page.mouse.click(60, 200);
  await expect(page.getByText('👤 Игорь Лапин')).toBeHidden();

  await open(page, 'Тропы');
  await styled(page);
  await page.getByRole('button', { name: 'Вдоль ручья' }).click();
  await expect(page.getByText('Вдоль ручья')).toBeVisible();
});

test('a style that does not come is fetched another way', async ({ page }) => {
  const copy = page.waitForResponse(/fallback\/maptiles\/style-dark\.json/);
  // The digit before the slash makes the difference: the usual address gets a 503, while
  // 'fallback/maptiles' does not match and goes through.
  await page.route(/\d\/maptiles\/style-dark\.json/, (route) => route.fulfill({ status: 503 }));
  await open(page, 'Трек');
  expect((await copy).ok()).toBe(true);
  await styled(page);
});

test('relief and satellite pictures come under the track', async ({ page }) => {
  await open(page, 'Трек');
  await styled(page);
  const asked = (file: RegExp) => page.waitForResponse(file, { timeout: 60_000 });
  for (const [button, file] of [
    ['Объёмный рельеф', /style-dark-3d\.json/],
    ['Спутниковый снимок', /satellite5\.pmtiles/],
  ] as const) {
    const answer = asked(file);
    await page.getByRole('button', { name: button }).click();
    // ok() also accepts a 206, the usual answer when only a part of a file is asked for.
    expect((await answer).ok()).toBe(true);
  }
  await expect(page.getByText('© Copernicus Sentinel-2 © OpenStreetMap')).toBeVisible();
});
