import { type Page } from '@playwright/test';

import { type LocalServer } from '../server';
import { expect, test } from './walk';

const said = (page: Page) => page.getByTestId('said');
const published = ({ world }: LocalServer) => world.posts.filter(({ uploads }) => uploads.length > 0);
const press = (page: Page, name: string) => page.getByRole('button', { name }).click();

test.beforeEach(({ page }) => page.goto('/catalogue?section=uploads'));

test('files arrive as they were, and the post is published', async ({ page, server }) => {
  await press(page, 'Опубликовать');
  await expect(said(page)).toHaveText('Опубликовано');
  expect(server.world.uploads).toHaveLength(3);
  expect(server.world.uploads[0]).toMatchObject({ name: 'media.jpg', type: 'image/jpeg', size: 524_288 });
  const uploads = expect.arrayContaining([1, 2, 3]); // side by side, any may arrive first
  expect(published(server)).toMatchObject([{ caption: 'Утро на карьере', uploads }]);
  await page.goto('/');
  await expect(page.getByRole('article').filter({ hasText: 'Утро на карьере' })).toContainText('1/3');
});

test('a cancelled upload publishes nothing, and another try sends only the rest', async ({
  page,
  server,
}) => {
  const slow = server.trouble({ path: '/posts/uploads', delayMs: 60_000, times: 1 });
  await press(page, 'Опубликовать');
  await expect.poll(() => server.world.uploads.length).toBe(2);
  await press(page, 'Отменить');
  await expect(said(page)).toHaveText('Загрузка отменена');
  expect(published(server)).toHaveLength(0);
  slow();
  await press(page, 'Опубликовать');
  await expect(said(page)).toHaveText('Опубликовано');
  expect(server.seen.filter(({ path }) => path === '/posts/uploads')).toHaveLength(4);
});

test('an upload that hangs is sent anew by itself', async ({ page, server }) => {
  await page.clock.install();
  let hung = 0;
  // The first request never reaches the server: the connection hangs without breaking.
  await page.route('**/posts/uploads', (route) => (hung++ === 0 ? undefined : route.continue()));
  await press(page, 'Опубликовать');
  await expect.poll(() => server.world.uploads.length).toBe(2);
  await page.clock.runFor(45_000);
  await expect(said(page)).toHaveText('Опубликовано');
  expect(hung).toBe(4);
});

test('a refused file says why, and which one it is', async ({ page, server }) => {
  const body = { error: 'Лимит — 20 файлов в день' };
  server.trouble({ path: '/posts/uploads', status: 413, body });
  await press(page, 'Опубликовать');
  await expect(said(page)).toHaveText('Файл 1 из 3: Лимит — 20 файлов в день');
  expect(server.seen.filter(({ path }) => path === '/posts/uploads')).toHaveLength(3);
});
