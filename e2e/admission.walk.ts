/*
 * Follows a moderator through the entries of one race: checking papers, admitting, refusing,
 * changing class and number, and handing out the sticker. It is one long test in which each step
 * builds on the state left by the last, so the order matters. The page is checked along the way
 * and the stored entry at the end.
 */
import { type Page } from '@playwright/test';

import { EVENT } from '../server/world/events';
import { button } from './riding';
import { expect, test } from './walk';

/**
 * Buttons with the same label can occur on several entries, so they are looked for inside one
 * card.
 */
const card = (page: Page, name: string) => page.getByRole('group', { name });

test.use({ as: '+79000000004' });

test('a moderator checks the papers, admits, numbers and refuses', async ({ page, server }) => {
  // Searches anew at each call, so the last check sees the entry as it then stands.
  const entryOf = (userId: number) =>
    server.world.events.registrations.find(
      (one) => one.eventId === EVENT.race.ahead && one.userId === userId,
    );
  await page.goto(`/event/${EVENT.race.ahead}`);
  await button(page, 'Ожидают, 3').click();
  const ilya = card(page, 'Илья Пахомов');

  // The event cannot be read any more: it is still a paid one.
  const mend = server.trouble({ path: `/events/${EVENT.race.ahead}`, status: 500 });
  await ilya.getByRole('button', { name: 'Принять: Страховка' }).click();
  await expect(ilya.getByText('Принят', { exact: true })).toBeVisible();
  await ilya.getByRole('button', { name: 'Принять: Чек оплаты' }).click();
  await expect(ilya.getByText('Оплачено', { exact: true })).toBeVisible();
  // The trouble was set with no `times`, so it lasts until this call.
  mend();
  // Two clicks must make one request, and the number waiting drops from 3 to 2.
  await ilya.getByRole('button', { name: 'Допустить' }).dblclick();
  await expect(button(page, 'Ожидают, 2')).toBeVisible();
  expect(server.seen.filter(({ path }) => path.endsWith('/admit'))).toHaveLength(1);

  await card(page, 'Степан Крылов').getByRole('button', { name: 'Отклонить', exact: true }).click();
  await button(page, 'Не хватает документов').click();
  await button(page, 'Отклонены, 1').click();
  await expect(page.getByText('Причина отказа: Не хватает документов')).toBeVisible();

  await button(page, /^Все, /).click();
  // Capitals and an incomplete surname: the search must ignore case and accept a part.
  await page.getByPlaceholder('Имя или номер…').fill('ПАХОМ');
  await button(page, 'Действия с заявкой: номер, класс').click();
  await button(page, /^Сменить класс/).click();
  await button(page, /^«Золото»/).click();
  // The change of class brings a new number, and the pattern takes 100 to 199.
  await expect(page.getByText(/^Класс «Золото», номер 1\d\d$/)).toBeVisible();
  await button(page, /^Стартовый номер/).click();
  // The leading zero is dropped: the sticker button reads 177, and the entry holds it as a number.
  await page.getByPlaceholder('Номер', { exact: true }).fill('0177');
  await button(page, 'Сохранить').click();

  await button(page, 'Выдать наклейку №177').click();
  await page.getByPlaceholder(/^Куда наклеена/).fill('На вилке');
  // Refuses one attempt. The note is not typed again before the second press, so the form must
  // have kept it.
  server.trouble({ path: /sticker$/, status: 400, body: { error: 'Попробуйте ещё' }, times: 1 });
  await button(page, /^Выдать$/).click();
  await expect(page.getByText('Попробуйте ещё.')).toBeVisible();
  await button(page, /^Выдать$/).click();
  await expect(page.getByText('Наклейка №177 выдана')).toBeVisible();
  expect(entryOf(25)).toMatchObject({ status: 'ADMITTED', startNumber: 177, stickerNote: 'На вилке' });
});
