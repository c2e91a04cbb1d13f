/*
 * Walks an organiser through a race's console in the browser, from draft to standings, against a
 * local server whose data the tests hold as live objects. A test first bends that data before the
 * page loads, then presses the buttons, and checks the outcome on the screen or in the server's
 * rows. Steps within a test build on each other, so their order matters: a screen opened on top
 * has to be left with its back button before the console's rows can be pressed again. The last
 * walk refuses one read per screen and expects an offer to retry.
 */
import { type Page } from '@playwright/test';

import { memberCode } from '@/profile/ostraId';

import { type LocalServer } from '../server';
import { remove } from '../server/api/ask';
import { signIn } from '../server/world';
import { EVENT } from '../server/world/events';
import { minutesAgo } from '../server/world/time';
import { button } from './riding';
import { expect, test } from './walk';

const { today } = EVENT.race;
const consoleOf = (id: string) => `/organizer/manage-race?id=${id}`;
/**
 * Takes the last match, since the same words can stand on a screen below and on the one opened
 * over it, and two matches would fail a visibility check. With a plain string it also matches
 * inside longer text.
 */
const text = (page: Page, words: string | RegExp) => page.getByText(words).last();

/**
 * The answer is looked up inside the dialog because the row behind it can bear the same word, as
 * with «Закрыть», and exactly, so that a longer title such as «Опубликовать событие» is not taken
 * for the button «Опубликовать».
 */
async function confirm(page: Page, row: string | RegExp, answer: string) {
  await button(page, row).click();
  await page.getByRole('dialog').getByText(answer, { exact: true }).click();
}

/**
 * Goes straight to the API with another account's token, so the organiser's page does nothing
 * itself and has to learn of the call from the server. The reply is not looked at here; the tests
 * wait for the call to show on the screen.
 */
const callForHelp = ({ request }: Page, { origin, world }: LocalServer) =>
  request.post(`${origin}/api/events/${today}/sos`, {
    headers: { Authorization: `Bearer ${signIn(world, world.accounts[8]!)}` },
    data: { type: 'OTHER', startNumber: 301 },
  });

test.use({ as: '+79000000002' });

test('a race is published, gets a moderator, closes its list, is called off and deleted', async ({
  page,
  server,
}) => {
  // This is the server's own row and not a copy: changes to it alter what the console loads, and
  // what the buttons do can be read back from it below.
  const race = server.world.events.rows.find(({ id }) => id === EVENT.race.ahead)!;
  race.status = 'DRAFT';
  // With this entry gone the console asks for a moderator, which the steps below then supply.
  delete race.staff[4];
  await page.goto(consoleOf(race.id));
  await expect(text(page, /^Назначьте модератора/)).toBeVisible();
  await confirm(page, 'Опубликовать событие', 'Опубликовать');
  await expect(text(page, 'Событие ещё не опубликовано')).toBeHidden();

  await button(page, 'Добавить модератора').click();
  await page.getByPlaceholder('+7 (___) ___-__-__').pressSequentially('89000000004');
  await button(page, /^Добавить$/).click();
  await expect(text(page, '✓ Модератор добавлен')).toBeVisible();
  await button(page, 'Понятно').click();
  await expect(button(page, 'Убрать: Олег Сорокин')).toBeVisible();

  await confirm(page, 'Приостановить регистрацию', 'Приостановить');
  await expect(button(page, 'Возобновить регистрацию')).toBeEnabled();
  // A deadline one second in the past changes what the same button leads to: after the reload,
  // resuming registration is answered with «Закрыть», and the race ends up as REG_CLOSED instead
  // of open.
  race.registrationDeadline = new Date(Date.now() - 1000).toISOString();
  await page.reload();
  await confirm(page, 'Возобновить регистрацию', 'Закрыть');
  expect(race.status).toBe('REG_CLOSED');

  await confirm(page, /Событие будет отменено/, 'Отменить событие');
  await confirm(page, /Удалить событие/, 'Удалить');
  // The calendar is awaited first because the next check looks just once. That check compares by
  // identity, so it asks for this very row to be gone.
  await expect(page).toHaveURL(/\/calendar$/);
  expect(server.world.events.rows).not.toContain(race);
});

test('a call for help is felt under another screen, taken and closed', async ({ page, server }) => {
  await page.addInitScript(() => {
    navigator.vibrate = () => Boolean((document.title = 'buzz'));
  });
  await page.goto(consoleOf(today));
  // Closes the call that is there from the start, so that the count of 1 further down can come
  // from the new call alone.
  await confirm(page, /^Закрыть$/, 'Закрыть');
  await expect(text(page, /^SOS · /)).toBeHidden();
  await expect(page).not.toHaveTitle('buzz'); // that call had been taken

  await button(page, /^Результаты$/).click();
  await callForHelp(page, server);
  // The results screen now covers the console, yet the call has to be noticed. The wait is long
  // because nothing on the page prompts it to look.
  await expect(page).toHaveTitle('buzz', { timeout: 15_000 });
  await button(page, 'Назад').click();
  await expect(text(page, 'SOS · 1 активн.')).toBeVisible();
  await expect(text(page, 'Райдер №301 · Вера Громова')).toBeVisible();
  await expect(text(page, 'Сообщил: Игорь Лапин')).toBeVisible();
  await button(page, 'Принял').click();
  await expect(text(page, 'Принял: Марина Белова')).toBeVisible();
  // The call is still listed with the name of who took it, but no longer counts: the number is of
  // calls that nobody has taken.
  await expect(text(page, 'SOS · 0 активн.')).toBeVisible();
});

test('today’s race goes from its draft to its standings', async ({ page, server }) => {
  test.slow();
  const race = server.world.events.rows.find(({ id }) => id === today)!;
  // The race is a draft again although its start lies 59 minutes back, so one walk can publish it
  // and go on to results without waiting for a start.
  Object.assign(race, { status: 'DRAFT', startDate: minutesAgo(59) });
  // Without this the list would already exist, and there would be nothing to create in the steps
  // below. Lists of other events stay.
  remove(server.world.timing.startLists, ({ eventId }) => eventId === today);
  await page.goto(consoleOf(today));
  await confirm(page, /^Опубликовать событие/, 'Опубликовать');
  await expect(button(page, /^Опубликовать событие/)).toBeHidden();

  await button(page, 'Соорганизатор').click();
  await button(page, 'Ostra ID').click();
  // The placeholder shows capitals and the code is typed in small letters, so the rider is found
  // only if case makes no difference.
  await page.getByPlaceholder('OV-XXXXXX').fill(memberCode(server.world.accounts[3]!.ostraId).toLowerCase());
  await button(page, /^Добавить$/).click();
  await button(page, 'Понятно').click();
  await expect(button(page, 'Убрать: Олег Сорокин')).toBeVisible();
  await confirm(page, 'Приостановить регистрацию', 'Приостановить');
  await expect(button(page, 'Возобновить регистрацию')).toBeEnabled();

  // The count is part of the name looked for, so the click also waits until the row shows its 30
  // admitted riders.
  await button(page, /^Стартовая ведомость.*допущено 30/).click();
  await button(page, 'Создать ведомость').click();
  await button(page, 'Сформировать ведомость').click();
  await confirm(page, 'Опубликовать', 'Опубликовать');
  await expect(text(page, 'Опубликована')).toBeVisible();
  await button(page, 'Назад').click();

  await callForHelp(page, server);
  await expect(text(page, 'SOS · 1 активн.')).toBeVisible({ timeout: 15_000 });
  await button(page, 'Принял').click();
  await expect(text(page, 'SOS · 0 активн.')).toBeVisible();

  await button(page, /^Соответствие эталону/).click();
  await button(page, /Вера Громова.* 2 срезки/).click();
  await confirm(page, 'Применить штраф', 'Применить');
  await expect(text(page, /штраф применён$/)).toBeVisible();
  // Read after the message above has appeared, when the penalty has been stored; the newest one is
  // last. One penalty settles one shortcut, which is why the rider's row goes from two to one
  // below.
  expect(server.world.timing.penalties.at(-1)).toMatchObject({ type: 'GPS', registrationId: `${today}-5` });
  await button(page, 'Назад').click();
  await expect(button(page, /Вера Громова.* 1 срезка/)).toBeVisible();
  await button(page, 'Назад').click();

  await button(page, /^Результаты дня.*дня 1/).click();
  await page.getByPlaceholder('Фамилия…').fill('Морозов');
  await button(page, /Сергей Морозов/).click();
  await button(page, /начислить штраф$/).click();
  await page.getByRole('textbox', { name: 'Минуты' }).fill('5');
  await button(page, 'Начислить').click();
  await expect(text(page, '+5:00')).toBeVisible();
  await page.getByRole('button', { name: 'Принять' }).first().click();
  await page.getByRole('dialog').getByRole('button', { name: 'Принять' }).click();
  await expect(text(page, /^Проезд №\d+ принят$/)).toBeVisible();
  await expect(text(page, '+5:00')).toBeVisible(); // the table stays as it was searched and opened
  // Empties the server's rejects while the page still lists one. Removing a mark that is already
  // gone must still make the section disappear, not leave it stuck.
  remove(server.world.timing.rejects, () => true); // on another organiser's phone
  await page.getByText('Убрать', { exact: true }).click();
  await expect(text(page, /^Непринятые отметки/)).toBeHidden();
  await button(page, 'Назад').click();

  await confirm(page, /Снять маршалов с квалификации/, 'Снять');
  await expect(text(page, /^Снято маршалов: [1-9]/)).toBeVisible();

  // What cannot be read at the next load is still set up.
  const mend = server.trouble({ path: /\/(routes|qualification)/, status: 403 });
  await confirm(page, /Завершить событие/, 'Завершить');
  await expect(text(page, 'Событие завершено')).toBeVisible();
  await expect(button(page, /Завершить событие/)).toBeHidden();
  // These rows had been loaded before the refusals began and must keep their state. The checks
  // have to come before mend(), or a later successful load could satisfy them as well.
  await expect(page.getByText('Все 3 класса покрыты треками')).toHaveCount(2);
  await expect(text(page, 'Трек загружен, кол-во кругов настроено')).toBeVisible();
  mend();

  await button(page, /Итоговый зачёт/).click();
  await expect(text(page, /^Итог = время дня 1/)).toBeAttached();
  await expect(text(page, '29:57')).toBeVisible(); // with the five minutes
});

test('what cannot be read is not shown as nothing', async ({ page, server }) => {
  // Each entry holds the screen, the request to refuse, a text that appears once that request
  // succeeds, and, where the request is made from a sheet, the button that opens it.
  const screens: [string, RegExp, RegExp, string?][] = [
    [`race-overall?id=${today}`, /overall$/, /· неполный/],
    [`race-results?id=${today}`, /mark-rejects$/, /^Непринятые отметки маршалов · /],
    [`conformance?eventId=${today}`, /conformance/, /^Принять все/],
    [`qualification?eventId=${today}&tab=penalties`, /penalties$/, /^Назначить всем \(/],
    [`manage-race?id=${today}`, /announcement$/, /^Опубликовать анонс$/, 'Анонс в ленту'],
  ];
  for (const [screen, path, shown, opener] of screens) {
    const mend = server.trouble({ path, status: 403 });
    await page.goto(`/organizer/${screen}`);
    if (opener) await button(page, opener).click();
    await expect(button(page, 'Повторить')).toBeVisible();
    // The refusal is in force before the page loads and must be lifted before the retry, or the
    // second attempt would fail like the first.
    mend();
    await button(page, 'Повторить').click();
    await expect(text(page, shown)).toBeAttached();
  }
});
