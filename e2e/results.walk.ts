/*
 * Walks a race's results as a rider who reads them and as an organiser who corrects them. The
 * rider's walk breaks chosen requests to tell a failed load from a day that has no results yet.
 * The organiser's walk works on one rider found by surname, and each correction starts from the
 * state the one before left: penalty, finish time, disqualification, return.
 */
import { type Page } from '@playwright/test';

import { EVENT } from '../server/world/events';
import { handOf } from './hand';
import { expect, test } from './walk';

const RACE = EVENT.race.today;

/**
 * The last match is the one on top. «Вернуть» and «Удалить» can name both the button on the page
 * and the one that confirms it, so pressing the same name twice goes through both.
 */
const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).last().click();

test('a rider reads the start list, the laps of another, and turns to the second day', async ({
  page,
  server,
}) => {
  // The closing $ limits the failure to the event itself; addresses that continue after the id,
  // such as its results, still answer.
  const mend = server.trouble({ path: new RegExp(`/events/${RACE}$`), status: 500 });
  await page.goto(`/event/start-list/${RACE}?day=1&mine=302`);
  await expect(page.getByText('Не удалось загрузить')).toBeVisible(); // nobody knows the zone of its times
  mend();
  await press(page, 'Повторить загрузку');
  await expect(page.getByText('По линиям · 30 участников')).toBeVisible();
  await expect(page.getByText('Пётр Семёнов · вы')).toBeVisible();

  await page.goto(`/event/race-results/${RACE}`);
  await page.getByText('Сергей Морозов').click();
  await expect(page.getByText('пропущен', { exact: true })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Штраф', exact: true })).toBeHidden();

  const hand = await handOf(page, 'finger');
  await hand.down(page.getByText('Сергей Морозов')); // in view, wherever the list stands by now
  // A drag of 180 to the left with a slight drift of 5 downwards, as a finger makes it, turns from
  // day 1 to day 2.
  await hand.drag(-180, 5);
  await hand.up();
  await expect(page.getByText('Результатов пока нет')).toBeVisible();
  await press(page, 'День 1');
  await expect(page.getByText('Сергей Морозов')).toBeVisible();

  // Day 2 was merely empty above. Now its request fails, and the page must say so instead of
  // claiming that there are no results, while day 1 still loads.
  server.trouble({ path: /results\?day=2/, status: 500 });
  await page.reload();
  await expect(page.getByText('Сергей Морозов')).toBeVisible();
  await press(page, 'День 2');
  await expect(page.getByText('Не удалось загрузить')).toBeVisible();
});

test('an organiser penalises a missed checkpoint, corrects a time, and takes a rider out and back', async ({
  pageOf,
  server,
}) => {
  const page = await pageOf('+79000000002');
  await page.goto(`/organizer/race-results?id=${RACE}&day=1`);
  await page.getByPlaceholder('Фамилия…').fill('Морозов');
  await page.getByText('Сергей Морозов').click();
  await page.getByText('начислить штраф').click();
  await press(page, 'Начислить');
  await expect(page.getByText('Введите минуты штрафа')).toBeVisible();
  await page.getByRole('textbox', { name: 'Минуты' }).fill('5');
  // Fails the next POST and no more. The second press sends the same form without refilling it, so
  // the typed minutes must outlive the error.
  server.trouble({ method: 'POST', status: 500, times: 1 });
  await press(page, 'Начислить');
  await expect(page.getByText(/Сервер не ответил/)).toBeVisible();
  await press(page, 'Начислить');
  await expect(page.getByText('Пропуск КП 2 · КП-2 Седловина · круг 1')).toBeVisible();
  await expect(page.getByText('+5:00')).toBeVisible();
  await press(page, 'Убрать');
  await expect(page.getByText('Штрафное время не начислено')).toBeVisible();

  await press(page, 'Добавить проезд финиша');
  await page.getByPlaceholder('13:55:47').fill('25:70');
  await press(page, 'Добавить');
  await expect(page.getByText('Формат времени: 13:55:47')).toBeVisible();
  // Taking away the recorded finish puts the rider back on the course, which makes room for a
  // finish entered by hand.
  await press(page, /^Финиш \+/);
  await press(page, 'Удалить отметку');
  await press(page, 'Удалить');
  await expect(page.getByText('В пути')).toBeVisible();
  await press(page, 'Добавить проезд финиша');
  await page
    .getByPlaceholder('13:55:47')
    .fill(await page.evaluate(() => new Date().toTimeString().slice(0, 8)));
  await press(page, 'Добавить');
  await expect(page.getByText('финишировало 1 / 1')).toBeVisible();

  await press(page, 'DSQ');
  await press(page, 'Применить');
  await expect(page.getByText('Дисквал.')).toBeVisible();
  await press(page, 'Вернуть');
  await expect(page.getByText('вернуть в зачёт? Действие попадёт в протокол.')).toBeVisible();
  await press(page, 'Вернуть');
  await expect(page.getByText('финишировало 1 / 1')).toBeVisible();
});
