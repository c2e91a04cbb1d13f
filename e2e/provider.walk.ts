/*
 * Walks through a provider's card in a real browser while a local server answers, so each step
 * checks both what the rider sees and what the server kept. Asking for contacts is what unlocks a
 * review, so the order of the steps matters. An unclaimed card, one without contacts and an
 * unknown one follow other paths.
 */
import { type Page } from '@playwright/test';

import { PROVIDER } from '../server/world/providers';
import { expect, test } from './walk';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });

test('who has asked for the contacts may write a review, and change it', async ({ page, server }) => {
  await page.goto(`/provider/${PROVIDER.guide}`);
  // Three reviews averaging 4.7 mean 14 stars (14 / 3 = 4.67). The two stars given below make 16 /
  // 4 = 4.0.
  await expect(page.getByText('4.7 · 3 отз.')).toBeVisible();
  await expect(button(page, 'Оставить отзыв')).toBeHidden();
  await button(page, 'Связаться').click();
  // Set on the context because the link opens a new page, which a route on this page would not
  // cover.
  await page.context().route('https://t.me/**', (route) => route.fulfill({ body: '' }));
  const opened = page.context().waitForEvent('page');
  await button(page, 'Telegram').click();
  await expect(await opened).toHaveURL('https://t.me/galeev_example');

  await page.reload();
  await button(page, 'Оставить отзыв').click();
  await button(page, 'Опубликовать отзыв').click();
  await expect(page.getByText('Поставьте оценку — от одной до пяти звёзд')).toBeVisible();
  await page.getByRole('radio', { name: 'Оценка 2 из 5' }).click();
  const comment = page.getByPlaceholder('Как прошёл выезд / услуга?');
  await comment.fill(' Заблудились ');
  // Only the first attempt fails. The count of 4 after the second shows that the failed one left
  // nothing behind.
  server.trouble({ path: `/providers/${PROVIDER.guide}/reviews`, status: 500, times: 1 });
  await button(page, 'Опубликовать отзыв').click();
  await expect(page.getByText(/^Сервер не ответил/)).toBeVisible();
  await button(page, 'Опубликовать отзыв').click();
  await expect(page.getByText('4.0 · 4 отз.')).toBeVisible();

  await button(page, 'Изменить').click();
  await comment.fill('передумал');
  await page.keyboard.press('Escape');
  await button(page, 'Выйти').click();
  await button(page, 'Изменить').click();
  // The abandoned draft is gone, and the saved text has lost its outer spaces.
  await expect(comment).toHaveValue('Заблудились');
});

test('a card that nobody has confirmed hides its contacts, and can be claimed', async ({ page, server }) => {
  await page.goto(`/provider/${PROVIDER.unclaimed}`);
  await button(page, 'Связаться').click();
  await page.getByText('Это мой бизнес').click();
  await button(page, 'Подтвердить бизнес').click();
  await expect(page.getByText(/^Заявка отправлена\. Проверим/)).toBeVisible();
  await expect(page.getByText('Заявка на подтверждение бизнеса на проверке')).toBeVisible();

  await button(page, 'Связаться').click();
  await expect(page.getByText('Открыть сайт')).toBeVisible();
  await expect(page.getByText('Это мой бизнес')).toBeHidden();
  // Opening the contacts of an unclaimed card must not count as contacting it.
  expect(server.world.providers.contacted.size).toBe(0);
});

test('a card without contacts says so, and can be complained of; a missing one leads back', async ({
  page,
}) => {
  await page.goto(`/provider/${PROVIDER.silent}`);
  await button(page, 'Связаться').click();
  await expect(page.getByText('Провайдер пока не указал контакты')).toBeVisible();
  await button(page, 'Пожаловаться').click();
  await page.getByText('Спам или реклама').click();
  await expect(page.getByText('Жалоба отправлена. Модератор посмотрит.')).toBeVisible();

  await page.goto('/provider/none');
  await expect(page.getByText('Провайдер не найден')).toBeVisible();
  // The previous address was another card, so a plain step back in history would not end at the
  // root.
  await button(page, 'Назад').click();
  await expect(page).toHaveURL(/\/$/);
});
