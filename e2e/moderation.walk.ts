/*
 * Plays the people around moderation: riders who complain or answer for a montage, and the
 * moderator who judges complaints and news. The default page belongs to the number given to
 * test.use, and pageOf opens a separate page for a rider. Results are checked on the screen and in
 * server.world, and the second often needs polling because a card may leave the screen before the
 * server has finished. Failures come from going offline or from server.trouble.
 */
import { type Locator, type Page } from '@playwright/test';

import { expect, test } from './walk';

/**
 * The name is matched exactly, and the last match is taken when several buttons share it. Passing
 * a card or a dialog as within narrows the search to it.
 */
const button = (within: Page | Locator, name: string) =>
  within.getByRole('button', { name, exact: true }).last();
const card = (page: Page, text: string) => page.getByRole('article').filter({ hasText: text });

test.use({ as: '+79000000005' });

test('a complaint about a story is judged after the second factor', async ({ page, pageOf, server }) => {
  const rider = await pageOf('+79000000001');
  await rider.goto('/stories/2');
  await button(rider, 'Пожаловаться').click();
  await rider.getByText('Модератор посмотрит историю').click();
  await rider.getByText('Непристойное').click();
  await expect(rider.getByText('Жалоба отправлена. Модератор посмотрит.')).toBeVisible();

  await page.goto('/admin/content-reports');
  const story = card(page, 'Трасса готова');
  // A removal takes two presses of the same word, one on the card and one in the dialog. It is a
  // function because the first attempt is interrupted by the code and has to be made again.
  const remove = async () => {
    await button(story, 'Удалить').click();
    await button(page.getByRole('dialog'), 'Удалить').click();
  };
  await expect(story).toContainText('«Непристойное»');
  await remove();
  const code = page.getByPlaceholder('000000');
  await expect(code).toBeFocused();
  await code.fill('111111');
  await expect(page.getByText('Неверный код')).toBeVisible();
  await expect(code).toBeFocused();
  // The space and the hyphen are typed on purpose: the field must still come to the six digits
  // 246810.
  await code.fill('24 68-10');
  await expect(page.getByText('Подтверждено')).toBeVisible();
  await expect(page).toHaveURL('/admin/content-reports');
  // Giving the code does not carry out the removal that asked for it. There are still five
  // stories, and the second remove brings them to four.
  expect(server.world.stories).toHaveLength(5);
  await remove();
  await expect(story).toHaveCount(0);
  await expect.poll(() => server.world.stories.length).toBe(4);
});

test.describe('with the second factor given', () => {
  // Infinity puts the end of the confirmation out of reach, so no code is asked for in this group.
  // void keeps the hook from returning the assigned value.
  test.beforeEach(({ server }) => void (server.world.moderation.secondFactor.until[5] = Infinity));

  test('a verdict that has not arrived leaves its card, and what is hidden can be brought back', async ({
    page,
    server,
  }) => {
    await page.goto('/admin/post-reports');
    const post = card(page, 'Сто сорок километров');
    await expect(post).toBeVisible();
    await page.context().setOffline(true);
    await button(post, 'Оставить').click();
    await expect(page.getByText(/^Нет связи/)).toBeVisible();
    // Offline the verdict cannot reach the server, so the card has to stay or the complaint would
    // seem settled.
    await expect(post).toBeVisible();
    await page.context().setOffline(false);

    for (const [path, text] of [
      ['/admin/post-reports', 'Сто сорок километров'],
      ['/admin/track-reports', 'Чёртов трамплин'],
    ] as const) {
      await page.goto(path);
      // Listening starts before the click. The response is awaited after the card has gone and
      // before the reload, which could otherwise cut off a request still on its way and bring the
      // card back unhidden.
      const hidden = page.waitForResponse(/\/(hide|resolve)$/);
      await button(card(page, text), 'Скрыть').click();
      await expect(card(page, text)).toHaveCount(0);
      await hidden;
      await page.reload();
      await expect(card(page, text)).toContainText('скрыт');
    }
    // The loop ended on the track reports, so this brings back the track, and hiddenTracks must be
    // empty again.
    await button(page, 'Вернуть').click();
    await expect(page.getByText('Жалоб нет')).toBeVisible();
    await expect.poll(() => server.world.moderation.hiddenTracks).toEqual([]);
  });

  test('news are collected, given a cover and approved into the feed', async ({ page, server }) => {
    await page.goto('/admin/news');
    await button(page, 'Собрать новые новости').click();
    const draft = card(page, 'В Сатке откроют');
    await button(draft, 'Взять исходное фото').click();
    await expect(draft).toContainText('фото источника');
    await button(draft, '+ ИИ-фото').click();
    await expect(draft).toContainText('+ ИИ-фото (1)');
    await button(draft, 'Одобрить').click();
    await expect(card(page, 'Зимняя серия')).toBeVisible();

    await button(page, 'Своя новость').click();
    await page.getByLabel('Заголовок *').fill(' Сезон открыт ');
    await button(page, 'Опубликовать').click();
    await expect(page.getByText('Новость уже в ленте (без обложки)')).toBeVisible();
    // The title was typed with spaces at both ends and is sent without them, with no cover in the
    // body.
    expect(server.seen.find(({ path }) => path === '/admin/news/create')!.body).toEqual({
      title: 'Сезон открыт',
    });
    await page.goto('/');
    await expect(card(page, 'В Сатке откроют')).toBeVisible();
  });
});

test('an author declines a montage, and a public Wi-Fi’s page is not taken for the answer', async ({
  pageOf,
  server,
}) => {
  const page = await pageOf('+79000000001');
  await page.goto('/montage-consent/1');
  // A status of 200 with HTML in the body looks like success by its code alone. It happens once,
  // so the refusal that follows reaches the real answer.
  server.trouble({ path: '/montage/1/consent', status: 200, body: '<h1>Вход в сеть</h1>', times: 1 });
  await button(page, 'Разрешить публикацию').click();
  await expect(page.getByText(/^Нет связи/)).toBeVisible();
  await button(page, 'Отказаться').click();
  await button(page.getByRole('dialog'), 'Отказаться').click();
  await expect(page.getByText(/^Вы отказались/)).toBeVisible();
  await button(page, 'Назад').click();
  await expect(page).toHaveURL('/');
});
