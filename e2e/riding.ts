import { expect, type Page } from '@playwright/test';

/** The one on top: screens below stay in the page. */
export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).last();

/** Well beyond `ms`: a map that is drawn without a graphics card makes the frames slow. */
export async function hold(page: Page, name: string, ms: number, beyond = 1200) {
  const box = (await button(page, name).boundingBox())!;
  await page.mouse.move(box.x + box.width / 2, box.y + box.height / 2);
  await page.mouse.down();
  await page.waitForTimeout(ms + beyond);
  await page.mouse.up();
}

/** A browser's first start is asked about the background, and told that it has none. */
export async function answerStart(page: Page, { consents = false } = {}) {
  await button(page, 'Понятно, продолжить').click();
  if (consents) await button(page, 'Разрешить и начать').click();
  await button(page, 'Писать с экраном').click();
  await page.getByRole('dialog').waitFor({ state: 'hidden' });
}

/** Until the phone's documents hold such a file. */
export async function untilStored(page: Page, path: RegExp) {
  const paths = () =>
    page.evaluate(async () => {
      const opening = indexedDB.open('ostra-documents');
      await new Promise((opened) => (opening.onsuccess = opened));
      const listing = opening.result.transaction('files').objectStore('files').getAllKeys();
      await new Promise((listed) => (listing.onsuccess = listed));
      return listing.result;
    });
  await expect.poll(paths, { timeout: 60_000 }).toContainEqual(expect.stringMatching(path));
}
