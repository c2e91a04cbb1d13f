import { type Locator, type Page } from '@playwright/test';

import { expect, test } from './walk';
import { type LocalServer } from '../server';
import { POST } from '../server/world/posts';
import { now } from '../server/world/time';

const button = (within: Page | Locator, name: string) => within.getByRole('button', { name, exact: true });
const cardOf = (page: Page, text: string) => page.getByRole('article').filter({ hasText: text });
const postOf = ({ world }: LocalServer, id: string) => world.posts.find((post) => post.id === id)!;
const asked = ({ seen }: LocalServer, path: string) => seen.filter((one) => one.path === path);

const FIRST = 'Разметили кольцо';
const VIDEO = 'Подъём, который я не мог взять';
const OWN = 'Первый выезд на новой резине';

/** Rows are drawn only near the window: the wheel turns until this one is. */
async function scrollTo(page: Page, target: Locator, step = 500) {
  await page.mouse.move(195, 400);
  await expect(async () => {
    if (!(await target.count())) await page.mouse.wheel(0, step);
    await expect(target).toBeAttached({ timeout: 150 });
  }).toPass({ intervals: [50] });
  await page.waitForTimeout(300); // the rows around it find their heights
  await target.evaluate((view) => view.scrollIntoView({ block: 'center' }));
  return target;
}

const playing = (page: Page) =>
  page
    .locator('video')
    .evaluateAll((all) => all.filter((video) => !(video as HTMLVideoElement).paused).length);

test('the feed opens from its cache without a network; a like that is lost goes back', async ({
  page,
  server,
}) => {
  await page.goto('/');
  const first = cardOf(page, FIRST);
  await expect(first).toBeVisible();
  await expect.poll(() => asked(server, '/events/calendar').length, 'the other tabs are warmed').toBe(1);

  const cut = server.trouble({ path: /^\/(feed|posts)/, cut: 'before' });
  await page.reload();
  await expect(page.getByText('ИЗ ВАШИХ КОМАНД')).toBeVisible();
  await button(first, 'Лайк').click();
  await expect.poll(() => asked(server, '/posts/1/like').length).toBeGreaterThan(0);
  await expect(button(first, 'Лайк')).toHaveText(/24$/);
  cut();
  await first.getByRole('img', { name: 'Фото' }).dblclick();
  await expect(button(first, 'Убрать лайк')).toHaveText(/25$/);
  await expect.poll(() => postOf(server, POST.photo).likedBy).toContain(1);
});

test('a video plays while it is in sight, and not under another tab', async ({ page, server }) => {
  await page.goto('/');
  const video = await scrollTo(page, cardOf(page, VIDEO));
  await expect.poll(() => playing(page)).toBe(1);
  await button(video, 'Включить звук').click();
  await expect(video.locator('video')).toHaveJSProperty('muted', false);
  await button(video, 'Подписаться на Максим Орлов').click();
  await expect.poll(() => server.world.feed.follows).toContainEqual({ from: 1, to: 15 });
  await expect
    .poll(() => asked(server, '/feed/watched').map(({ body }) => body), { timeout: 20_000 })
    .toEqual([{ postIds: [POST.video] }]);

  await page.mouse.wheel(0, -60); // brings the dock back
  await page.getByRole('tab', { name: 'Календарь' }).click();
  await expect.poll(() => playing(page)).toBe(0);
  await page.getByRole('tab', { name: 'Лента' }).click();
  await expect.poll(() => playing(page)).toBe(1);
  await page.getByRole('tab', { name: 'Лента' }).click();
  await expect(button(page, 'Создать пост или историю')).toBeInViewport();
});

test('further pages come until the end, also after the server has failed', async ({ page, server }) => {
  const failing = server.trouble({ path: /before=/, status: 500 });
  await page.goto('/');
  const again = await scrollTo(page, button(page, 'Повторить загрузку ленты'), 1500);
  failing();
  await again.click();
  await scrollTo(page, page.getByText('Это все публикации'), 1500);
});

test('a new post waits behind its chip while the rider reads', async ({ page, server }) => {
  server.world.config.marketingPromptEnabled = true;
  await page.goto('/');
  await (await scrollTo(page, button(page, 'Не сейчас'))).click();
  await expect.poll(() => server.world.consents).toMatchObject([{ scope: 'MARKETING', granted: false }]);
  server.world.posts.push({
    ...postOf(server, POST.photo),
    id: '99',
    caption: 'Только что с трассы',
    createdAt: now(),
  });

  await page.mouse.wheel(0, -60);
  await page.getByRole('tab', { name: 'Календарь' }).click();
  await page.getByRole('tab', { name: 'Лента' }).click();
  await expect(button(page, 'Показать свежие посты')).toBeVisible();
  await expect(cardOf(page, 'Только что с трассы')).toHaveCount(0);
  await button(page, 'Показать свежие посты').click();
  await expect(cardOf(page, 'Только что с трассы')).toBeInViewport();
});

test('the menu complains, blocks an author and deletes an own post', async ({ page, server }) => {
  await page.goto('/');
  const choose = async (post: string, ...rows: string[]) => {
    await button(await scrollTo(page, cardOf(page, post)), 'Действия с постом').click();
    for (const name of rows) await page.getByRole('dialog').getByRole('button', { name }).click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
  };
  await choose(FIRST, 'Пожаловаться', 'Спам или реклама');
  expect(server.world.reports).toMatchObject([{ kind: 'post', targetId: POST.photo }]);
  await choose(FIRST, 'Заблокировать автора', 'Заблокировать');
  await expect(cardOf(page, FIRST)).toHaveCount(0);

  server.trouble({ method: 'DELETE', status: 500, times: 1 });
  await choose(OWN, 'Удалить пост', 'Удалить пост');
  await expect(page.getByText('Пост не удалён.')).toBeVisible();
  await choose(OWN, 'Удалить пост', 'Удалить пост');
  await expect(cardOf(page, OWN)).toHaveCount(0);
});
