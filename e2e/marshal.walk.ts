/*
 * Plays a marshal on race day: he starts lines, notes finishes under a good, slow or cut network,
 * and settles marks that the server refuses. Numbers go in digit by digit through fix, and the
 * results are read twice, from the scanner's journal and from the attempts in the server's world.
 * Several tests rest on the same facts of that world: the finish journal begins at 14, number 202
 * is taken, and 101 is refused or questioned because of a missed checkpoint.
 */
import { type Page } from '@playwright/test';

import { POINT } from '../server/world/course';
import { EVENT } from '../server/world/events';
import { attemptsOf, raceDay } from '../server/world/timing/rows';
import { expect, test } from './walk';

const RACE = EVENT.race.today;

test.use({ as: '+79000000003' });

/**
 * The last match is taken, because a dialog's button comes after one of the same name on the page
 * beneath. With a pattern, exact has no effect, so patterns carry their own anchors.
 */
const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).last().click();

async function fix(page: Page, number: number) {
  for (const digit of String(number)) await press(page, digit);
  // The number closes the pattern, so the press waits until all digits are in: for 202, a button
  // that still says #20 does not match.
  await press(page, new RegExp(`^(ФИНИШ|ЗАФИКСИРОВАТЬ).* #${number}$`));
}

test('a marshal starts a line, notes finishes without a network, reloads, and every time arrives', async ({
  page,
  server,
  pageOf,
}) => {
  test.slow(); // three phones, and two waits for the scanner's own next attempt
  // Looks the attempts up afresh at each call; the result is undefined while the rider has none.
  const marksOf = (userId: number) =>
    attemptsOf(server.world, raceDay(RACE, 1), `${RACE}-${userId}`)[0]?.marks;
  await page.goto(`/marshal/checkpoints?id=${RACE}`);
  await page.getByRole('button', { name: /^Старт гонки День 1/ }).click();
  await expect(page.getByText('Линия 6 из 6')).toBeVisible();
  // A double press must start the line once; the journal's count below would show a second start.
  await page.getByRole('button', { name: 'СТАРТОВАТЬ ЛИНИЮ 6' }).dblclick();
  await expect(page.getByText('Все участники ведомости стартовали')).toBeVisible();
  await expect(page.getByText('Журнал · 30')).toBeVisible();

  await press(page, 'Назад');
  await page.getByRole('button', { name: /^Финиш гонки День 1/ }).click();
  await expect(page.getByText('Журнал · 14')).toBeVisible();
  // With no path given, every request to the server is cut until mend is called.
  const mend = server.trouble({ cut: 'before' });
  for (const number of [202, 204, 101]) {
    await fix(page, number);
    await expect(page.getByText(`ФИНИШ #${number} · СОХРАНЕНО`)).toBeVisible();
  }
  // Taken before the reload and the sending, as the upper limit for the time of the marks.
  const lastPress = Date.now();

  // From here the three marks can come only from what the phone has stored.
  await page.reload();
  await press(page, 'Отправить сохранённые отметки');
  await expect(page.getByText('Не отправлено: 3. Отправим автоматически')).toBeVisible();
  mend();
  // By itself, and with it the scanner learns again where it stands.
  await expect(page.getByText('Отправлено: 2')).toBeVisible({ timeout: 15_000 });
  await expect(page.getByRole('heading', { name: 'ФИНИШ' })).toBeVisible({ timeout: 15_000 });
  await expect(page.getByText(/^Не принято: ФИНИШ #101/)).toBeVisible();
  // Two of the three were accepted, for riders 11 and 17; exactly three marks each also rules out
  // one that was sent twice.
  expect([11, 17].map((rider) => marksOf(rider)!.length)).toEqual([3, 3]);
  // The mark bears the time of the press, although it was sent much later.
  expect(Date.parse(marksOf(17)!.at(-1)!.at)).toBeLessThan(lastPress);
  await press(page, 'Скрыть');
  await expect(page.getByText(/^Не принято: ФИНИШ/)).toBeHidden();

  const organizer = await pageOf('+79000000002');
  await organizer.goto(`/organizer/marks-audit?id=${RACE}`);
  await expect(organizer.getByRole('group', { name: 'Кирилл Зуев' })).toContainText('отметок 1');

  const rider = await pageOf('+79000000011');
  await rider.goto(`/event/race-results/${RACE}`);
  await rider.getByPlaceholder('Фамилия…').fill('зуев');
  await rider.getByText('Кирилл Зуев').click();
  await expect(rider.getByText('Финиш', { exact: true })).toBeVisible();
});

test('a network that stalls keeps the marshal from no rider, and the keys stay where they are', async ({
  page,
  server,
}) => {
  await page.goto(`/marshal/${POINT.day1.finish}?eventId=${RACE}`);
  await expect(page.getByText('Журнал · 14')).toBeVisible();
  const placeOfKey = () => page.getByRole('button', { name: '5', exact: true }).boundingBox();
  const before = await placeOfKey();
  // Both finishes hang for eight seconds, which leaves time to type the next number while they are
  // under way.
  server.trouble({ method: 'POST', delayMs: 8000, times: 2 });
  for (const number of [202, 204]) await fix(page, number);
  await press(page, '1');
  await expect(page.getByText('ФИНИШ #202 · ФИНИШ #204')).toBeVisible();
  // The line about marks being sent must not push the keys: a finger already on its way would hit
  // the wrong one.
  expect(await placeOfKey()).toEqual(before);
  await expect(page.getByText('Журнал · 16')).toBeVisible({ timeout: 15_000 });
  // The 1 typed during the wait has outlived both answers: 14 and 2 make 16, and the keypad was
  // not cleared.
  await expect(page.getByRole('button', { name: 'ФИНИШ #1', exact: true })).toBeEnabled();
});

test('what a closed scanner has left on the phone goes when the app next starts', async ({
  page,
  server,
}) => {
  await page.goto(`/marshal/${POINT.day1.finish}?eventId=${RACE}`);
  await expect(page.getByText('Журнал · 14')).toBeVisible();
  // Only sending is cut, so pages still load.
  const mend = server.trouble({ method: 'POST', cut: 'before' });
  for (const number of [101, 202]) {
    await fix(page, number);
    await expect(page.getByText(`ФИНИШ #${number} · СОХРАНЕНО`)).toBeVisible();
  }
  await page.goto('/profile');
  // Mended after the scanner is left and before the reload, so it is the app's start, with no
  // scanner open, that sends the two marks.
  mend();
  await page.reload();
  await expect(page.getByText(/^Сервер не принял 1 отметку/)).toBeVisible();
  await expect.poll(() => attemptsOf(server.world, raceDay(RACE, 1), `${RACE}-11`)[0]!.marks.length).toBe(3);
});

test('the time is that of the finger’s coming down; a second tap answers no question', async ({
  page,
  server,
}) => {
  await page.goto(`/marshal/${POINT.day1.finish}?eventId=${RACE}`);
  await expect(page.getByText('Журнал · 14')).toBeVisible();
  for (const digit of '202') await press(page, digit);
  const before = Date.now();
  // Holds the button for 2500 ms. A time taken on release would be at least that far from before,
  // so staying under 2000 shows that it was taken on the way down.
  await page.getByRole('button', { name: 'ФИНИШ #202' }).click({ delay: 2500 });
  await expect(page.getByText('Журнал · 15')).toBeVisible();
  const marks = attemptsOf(server.world, raceDay(RACE, 1), `${RACE}-11`)[0]!.marks;
  expect(Date.parse(marks.at(-1)!.at) - before).toBeLessThan(2000);

  for (const digit of '101') await press(page, digit);
  // Measured while the button is free. The taps go to a point on the screen, since a click on the
  // button itself would wait for the question to move out of its way.
  const box = (await page.getByRole('button', { name: 'ФИНИШ #101' }).boundingBox())!;
  const tap = () => page.mouse.click(box.x + box.width / 2, box.y + box.height / 2);
  await tap();
  await expect(page.getByText('Подтвердите фиксацию')).toBeVisible();
  // A hasty hand taps on in the same place; the question may be neither answered nor closed by
  // that.
  for (let taps = 0; taps < 3; taps++) await tap();
  await expect(page.getByText('Подтвердите фиксацию')).toBeVisible();
  await press(page, /^Не фиксировать/);
  await expect(page.getByText('Подтвердите фиксацию')).toBeHidden();
  // Still 15: turning the question down has added nothing.
  await expect(page.getByText('Журнал · 15')).toBeVisible();
});

test('a start line that was opened without a network finds out what it is', async ({ page, server }) => {
  const mend = server.trouble({ path: /checkpoints/, cut: 'before' });
  await page.goto(`/marshal/${POINT.day2.start}?eventId=${RACE}`);
  // Without the list of checkpoints the scanner knows only that this is some checkpoint, and says
  // so in its heading.
  await expect(page.getByRole('heading', { name: 'КП', exact: true })).toBeVisible({ timeout: 15_000 });
  mend();
  // Nothing is reloaded after mend: the start button has to appear through the scanner's own next
  // attempt.
  await page.getByRole('button', { name: 'Старт', exact: true }).click({ timeout: 15_000 });
  await page.getByRole('button', { name: /^Серебро/ }).click();
  await expect(page.getByText(/^Стартовать 10 участников \(Серебро\)/)).toBeVisible();
  await press(page, 'Старт');
  await expect(page.getByText('МАСС-СТАРТ · Серебро')).toBeVisible();
  await expect(page.getByText('Журнал · 10')).toBeVisible();
});

test('a pass in the wrong scanner moves to the right one, and one with a missed checkpoint is forced', async ({
  page,
}) => {
  // The race is on, but this is the scanner of the qualification's finish.
  await page.goto(`/marshal/qualification-cp?checkpointId=${POINT.qualification.finish}&eventId=${RACE}`);
  await fix(page, 202);
  await press(page, 'Перенести и открыть');
  await expect(page.getByText('Отметка #202 перенесена в гонку')).toBeVisible();
  // The scanner itself has changed over, so 101 below is noted in the race.
  await expect(page.getByText('ГОНКА · ДЕНЬ 1')).toBeVisible();
  await fix(page, 101);
  await press(page, 'Зафиксировать (штраф)');
  await expect(page.getByText('! ШТРАФ').first()).toBeVisible();
});

test('who has missed a checkpoint is decided on from his mark, once the marshal has time: the way back leaves it waiting', async ({
  page,
  server,
}) => {
  await page.goto(`/marshal/${POINT.day1.finish}?eventId=${RACE}`);
  await expect(page.getByText('Журнал · 14')).toBeVisible();
  // The refusal comes half a second late, so that it finds the marshal already typing the next
  // number.
  server.trouble({ method: 'POST', delayMs: 500, times: 1 });
  await fix(page, 101);
  // Taken once the finish is pressed, to compare with the mark that is forced through later.
  const pressedAt = Date.now();
  await press(page, '2');
  const mark = page.getByRole('button', { name: /^Не принято: ФИНИШ #101.*Проехал мимо\? Нажмите и решите/ });
  await mark.click();
  await expect(page.getByText('Подтвердите фиксацию')).toBeVisible();
  // Going back is not a decision: the mark stays refused and can be opened again.
  await page.keyboard.press('Escape');
  await expect(page.getByText('Подтвердите фиксацию')).toBeHidden();
  await page.waitForTimeout(2000);
  await mark.click();
  await press(page, 'Зафиксировать (штраф)');
  await expect(page.getByText(/^КРУГ 1 из \d · #101 \[ШТРАФ\]$/)).toBeVisible();
  await expect(mark).toBeHidden();
  await expect(page.getByRole('button', { name: 'ФИНИШ #2', exact: true })).toBeEnabled();
  const marks = attemptsOf(server.world, raceDay(RACE, 1), `${RACE}-9`)[0]!.marks;
  // The penalty is decided more than two seconds later, yet the mark keeps the time of the first
  // press.
  expect(Date.parse(marks.at(-1)!.at)).toBeLessThanOrEqual(pressedAt);
});

test('who stands at one post and rides himself gets from its scanner to his posts, and on to the event’s page', async ({
  page,
  server,
}) => {
  // Leaves marshal 3 the finish of day one as his only post. This must be done before the page
  // opens, as the event's address then leads straight to that scanner.
  for (const point of [...server.world.course.checkpoints, ...server.world.course.qualificationPoints])
    if (point.marshalId === 3 && point.id !== POINT.day1.finish) point.marshalId = null;
  await page.goto(`/event/${RACE}`);
  await expect(page.getByRole('heading', { name: 'ФИНИШ' })).toBeVisible();
  await press(page, 'Назад');
  await press(page, /^Страница события/);
  // Without stay=1 the event's address would lead him to the scanner again; the reload below shows
  // that the parameter holds him on the page.
  await expect(page).toHaveURL(new RegExp(`/event/${RACE}\\?stay=1$`));
  await expect(page.getByText('ИДЁТ ГОНКА')).toBeVisible();
  await page.reload();
  await expect(page.getByText('ИДЁТ ГОНКА')).toBeVisible();
});
