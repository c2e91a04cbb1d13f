import { expect, type Page } from '@playwright/test';

import { holdUntil } from './hand';

/** The one on top: screens below stay in the page. */
export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).last();

const asked = (page: Page) => button(page, 'Понятно, продолжить');
export const finished = (page: Page) => page.getByText(/^(Финиш · \d|Нет сети — поездка сохранена)/);

export const startRide = (page: Page, name = 'Начать запись поездки') =>
  holdUntil(button(page, name), asked(page));

export const finishRide = (page: Page, answer = finished(page)) =>
  holdUntil(button(page, 'Завершить запись'), answer);

/** A browser's first start is asked about the background, and told that it has none. */
export async function answerStart(page: Page, { consents = false } = {}) {
  await asked(page).click();
  if (consents) await button(page, 'Разрешить и начать').click();
  await button(page, 'Писать с экраном').click();
  await page.getByRole('dialog').waitFor({ state: 'hidden' });
}

/** Until the phone's documents hold such a file, of at least so many characters. */
export async function untilStored(page: Page, path: RegExp, length = 1) {
  const files = () =>
    page.evaluate(async () => {
      const opening = indexedDB.open('ostra-documents');
      await new Promise((opened) => (opening.onsuccess = opened));
      const store = opening.result.transaction('files').objectStore('files');
      const [paths, stored] = [store.getAllKeys(), store.getAll()];
      await new Promise((listed) => (stored.onsuccess = listed));
      return paths.result.map((path, i) => ({ path: String(path), length: stored.result[i].content.length }));
    });
  const isThere = async () => (await files()).some((file) => path.test(file.path) && !(file.length < length));
  await expect.poll(isThere, { timeout: 60_000 }).toBe(true);
}
