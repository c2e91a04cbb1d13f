/*
 * Walks through the calendar: paging and filtering the list, moving by week and month, answering
 * invitations, and recovering when nothing loads. The tests change the server's world directly,
 * act on the page as a rider would, and compare what is shown with what the server holds.
 * Refusals, delays and an offline browser bring about the cases in which the two could part.
 */
import { type Page } from '@playwright/test';

import { type LocalServer } from '../server';
import { EVENT } from '../server/world/events';
import { at } from '../server/world/time';
import { handOf, HANDS } from './hand';
import { expect, test } from './walk';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const heading = (page: Page, name: string | RegExp) => page.getByRole('heading', { name, exact: true });
/**
 * Looks for the text inside the button, not for its exact name, so a card can be found by its
 * title or by something else written on it, such as a region.
 */
const card = (page: Page, title: string) => page.getByRole('button').filter({ hasText: title });
/**
 * Gives the row object held in the server's world, not a copy, so a test that writes to it changes
 * the world itself. The `!` relies on the id being there.
 */
const rowOf = (server: LocalServer, id: string) => server.world.events.rows.find((row) => row.id === id)!;

/** Only the rows in sight are drawn. */
async function scrollTo(page: Page, text: string, step = 500) {
  // The wheel acts on whatever is under the pointer, so it is put over the list first.
  await page.mouse.move(195, 500);
  // Turns the wheel and looks, again and again, until the text is in view; the 200 ms give new
  // rows time to be drawn. A negative step scrolls up.
  await expect(async () => {
    await page.mouse.wheel(0, step);
    await expect(page.getByText(text, { exact: true })).toBeInViewport({ timeout: 200 });
  }).toPass({ intervals: [50] });
}

test('the rider pages on, narrows the list to a region, and looks through its archive', async ({
  page,
  server,
}) => {
  // Sixteen copies of a past training, all in one region, make the archive long enough to need
  // «Показать ещё». They differ in id, title and start, and «Урок 16» has the offset furthest
  // back, -116. They must be in place before the page loads.
  const old = rowOf(server, EVENT.training.past);
  for (let i = 1; i <= 16; i++)
    server.world.events.rows.push({
      ...old,
      id: `old${i}`,
      title: `Урок ${i}`,
      city: 'Пермский край',
      startDate: at(-100 - i),
    });
  await page.goto('/calendar');
  await expect(card(page, 'Подъёмы и брёвна с Мариной')).toContainText('Допущен');
  await scrollTo(page, 'К истокам Юрмаша'); // on the second page

  await page.getByRole('tab', { name: 'Календарь' }).click();
  await expect(button(page, 'Все регионы')).toBeInViewport();
  await button(page, 'Все регионы').click();
  // Typed in lower case and with ё, yet it has to find «Пермский край», so the search must treat ё
  // as е.
  await page.getByPlaceholder('Регион…').fill('пёрм');
  await expect(button(page, /^Свердловская/)).toBeHidden();
  await button(page, /^Пермский край/).click();
  await expect(card(page, 'Лешачий кросс')).toBeVisible();
  await expect(card(page, 'Юрмашская кругосветка')).toBeHidden();
  await expect(card(page, 'Подъёмы и брёвна с Мариной'), 'plans know no region').toBeVisible();

  await button(page, 'Показать архив').click();
  await scrollTo(page, 'Показать ещё');
  await button(page, 'Показать ещё').click();
  await expect(card(page, 'Урок 16')).toContainText('Завершено');
  // The region filter is at the top, so the page goes back up, in larger steps.
  await scrollTo(page, 'Карта', -800);
  await button(page, 'Сбросить регион').click();
  await expect(card(page, 'Разведка за Байрамкулем')).toContainText('Вы ездили · 42,5 км');
  await card(page, 'Разведка за Байрамкулем').click();
  await expect(page).toHaveURL(`/event/${EVENT.friendly.past}`);
});

// The same test runs once for each kind in HANDS, with the gesture made by the matching hand.
for (const kind of HANDS)
  test(`a ${kind} swipes from month to month, and a tap picks a day`, async ({ page }) => {
    const month = (ahead: number) => {
      // Without a day the date is the first of the month, so a 31st cannot skip a short month. The
      // constructor carries over the year: in December, `ahead` of 1 gives January of the next.
      const day = new Date(new Date().getFullYear(), new Date().getMonth() + ahead);
      return `${day.toLocaleString('ru', { month: 'long' })} ${day.getFullYear()}`.toUpperCase();
    };
    const hand = await handOf(page, kind);
    const swipe = async (dx: number) => {
      // Starts on the 15th, a day that each month has. In the call below, a drag to the left (-50)
      // brings the next month.
      await hand.down(button(page, /^15 /));
      await hand.drag(dx);
      await hand.up();
    };
    await page.goto('/calendar');
    await button(page, 'Вперёд').click();
    await expect(page.getByText('Показана одна неделя.')).toBeVisible();
    await button(page, 'Все даты').click();
    await button(page, 'Развернуть на месяц').click();
    await expect(heading(page, month(0))).toBeVisible();
    await swipe(-50);
    await expect(heading(page, month(1))).toBeVisible();

    // Which day has events depends on when the test runs, so the first one is taken; for the same
    // reason the card that follows may carry one of three texts.
    await button(page, /^\d+ .*есть события/)
      .first()
      .click();
    await expect(heading(page, /^[А-Я]{2}, \d+ /)).toBeVisible();
    await expect(
      card(page, 'Челябинская область').or(card(page, '₽')).or(card(page, 'Анонс')).first(),
    ).toBeVisible();
    // Goes far enough ahead to reach a 15th with no events.
    for (let i = 0; i < 7; i++) await button(page, 'Вперёд').click();
    await button(page, /^15 /).click();
    await expect(page.getByText('На эту дату событий нет')).toBeVisible();
    await button(page, 'Все даты').click();
    await expect(heading(page, 'ЗАПЛАНИРОВАННЫЕ')).toBeVisible();
  });

test('an answer counts only when the server has taken it', async ({ page, server }) => {
  const ride = rowOf(server, EVENT.friendly.ahead);
  await page.goto('/calendar');
  await expect(page.getByText('Приглашение от Денис Волков')).toBeVisible();

  // The ride ends on the server after the page has loaded, so the page still offers the answer.
  // With /events/mine failing as well, the refusal itself has to tell the rider.
  ride.status = 'FINISHED';
  server.trouble({ path: '/events/mine', status: 500 });
  await button(page, 'Участвую').click();
  await expect(page.getByText('Ответы больше не принимаются')).toBeVisible();
  await expect(page.getByText('Участие подтверждено')).toBeHidden();
  ride.status = 'PUBLISHED';

  // Offline, the earlier refusal must go from the screen and the card must still wait for an
  // answer, not show one that was never taken.
  await page.context().setOffline(true);
  await button(page, 'Возможно').click();
  await expect(page.getByText('Ответы больше не принимаются')).toBeHidden();
  await expect(card(page, ride.title!)).toContainText('Ждёт ответа');
  await page.context().setOffline(false);

  await button(page, 'Возможно').click();
  // The click returns before the server has stored the answer, so the value is polled.
  await expect.poll(() => ride.invites[1]).toBe('MAYBE');
  await expect(button(page, 'Возможно')).toHaveAttribute('aria-pressed', 'true');
  // A change from MAYBE to GOING, pressed twice in a row, has to settle on GOING.
  await button(page, 'Участвую').dblclick();
  await expect(page.getByText('Участие подтверждено')).toBeVisible();
  await expect(heading(page, 'ПРИГЛАШЕНИЯ')).toBeHidden();
  await expect(card(page, ride.title!)).toContainText('Вы едете');
  expect(ride.invites[1]).toBe('GOING');
});

test('a second answer, given while the first is on its way, is neither sent nor shown as given', async ({
  page,
  server,
}) => {
  // Both rides await an answer, and the 2 s delay on the first keeps its request under way while
  // the second is pressed.
  const [first, second] = [rowOf(server, EVENT.friendly.today), rowOf(server, EVENT.friendly.ahead)];
  first.invites[1] = 'PENDING';
  server.trouble({ path: `/events/${first.id}/rsvp`, delayMs: 2000 });
  // Tall enough for both invitations to be drawn at once, with no scrolling between the two
  // presses.
  await page.setViewportSize({ width: 390, height: 1400 });
  await page.goto('/calendar');
  await button(page, 'Не участвую').first().click();
  await button(page, 'Участвую').click();
  await expect(page.getByText('Участие отклонено')).toBeVisible();
  await expect(page.getByText('Участие подтверждено')).toBeHidden();
  // Waiting for the notice to go leaves time for a late second answer to show itself before the
  // server's state is read.
  await expect(page.getByText('Участие отклонено')).toBeHidden();
  expect([first.invites[1], second.invites[1]]).toEqual(['DECLINED', 'PENDING']);
});

test('with nothing loaded the calendar says so, and loads at the retry', async ({ page, server }) => {
  // The pattern takes in each path that begins with /events, so the lists fail together.
  const mend = server.trouble({ path: /^\/events/, status: 503 });
  await page.goto('/calendar');
  await expect(page.getByText('Не удалось загрузить')).toBeVisible();
  mend();
  // Emptied in place, so the server keeps the same array. The retry then has to end in an empty
  // calendar that offers to create an outing, and not in the error.
  server.world.events.rows.length = 0;
  await button(page, 'Повторить загрузку').click();
  await expect(heading(page, 'ВСЕ СОБЫТИЯ')).toBeVisible();
  await button(page, 'Создать выезд').click();
  await expect(page).toHaveURL('/create?tab=outing');
});
