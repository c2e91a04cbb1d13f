/*
 * Sets a minimum version on the test server, follows the block to the store, and lifts it with a
 * later answer. comeBack fakes a return to the app, which makes it ask the server again.
 */
import { type Page } from '@playwright/test';

import { expect, test } from './walk';

const comeBack = (page: Page) => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
const blocked = (page: Page) => page.getByRole('heading', { name: 'Нужно обновление' });

test('a version that is too old is blocked, and let in again when the server allows it', async ({
  page,
  server,
}) => {
  const store = 'https://store.example/app';
  server.world.versionGate = {
    minVersion: '99',
    message: 'Обновите: старые треки не доходят.',
    android: store,
  };
  await page.goto('/calendar');
  await expect(blocked(page)).toBeVisible();
  await expect(page.getByText('Обновите: старые треки не доходят.')).toBeVisible();

  // The context's route also covers the popup, so the store opens without a real network.
  await page.context().route(store, (route) => route.fulfill({ body: 'the store' }));
  const opened = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'Обновить приложение' }).click();
  expect((await opened).url()).toBe(store);

  // Nothing closes it, and without an answer it stays.
  await page.keyboard.press('Escape');
  const down = server.trouble({ path: '/version-gate', status: 500 });
  await comeBack(page);
  // Two requests: one at the start, one on the return. Without this wait the next line could pass
  // before the failed answer is in.
  await expect.poll(() => server.seen.filter(({ path }) => path === '/version-gate').length).toBe(2);
  await expect(blocked(page)).toBeVisible();

  down();
  server.world.versionGate = { minVersion: '2.7.0' };
  await comeBack(page);
  await expect(blocked(page)).toBeHidden();
  await expect(page.getByRole('heading', { name: 'Календарь' })).toBeVisible();
});
