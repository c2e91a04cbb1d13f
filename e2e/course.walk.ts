/*
 * Walks an organiser through a race: tracks, checkpoints and marshals, qualification, penalties,
 * the audit of marks, the live map and shortcuts. The helpers wrap repeated gestures, such as
 * importing a file, placing a point or saving a sheet; the walks string them together and check
 * the screen and, in several cases, `server.world`. Laying out the course uses the event `ahead`,
 * while walks that need riders, marks or a stored track use `today`. Some steps write to the world
 * directly, to stage what the browser does not cause by itself.
 */
import { type Page } from '@playwright/test';
import { readFile } from 'node:fs/promises';

import { checkpointsOf, qualificationPointsOf } from '../server/world/course';
import { EVENT } from '../server/world/events';
import { addPenalty, attemptsOf, qualification } from '../server/world/timing/rows';
import { trail } from '../server/world/valley';
import { gpxOf } from '../src/geo/gpx';
import { expect, test } from './walk';

const { today, ahead } = EVENT.race;
const { points } = trail('Чёртов трамплин');

test.use({ as: '+79000000002' });

/**
 * The last match is taken because an open sheet may repeat the name of a button on the page
 * beneath it.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last();
const card = (page: Page, name: string | RegExp) => page.getByRole('group', { name });
const pressOn = (page: Page, group: string | RegExp, name: string) =>
  card(page, group).getByRole('button', { name, exact: true }).first().click();
const sees = (page: Page, text: string | RegExp) => expect(page.getByText(text).last()).toBeVisible();
const sheetGone = (page: Page) => expect(page.getByRole('dialog')).toHaveCount(0);

async function importTrack(page: Page, group: string, text = gpxOf('Трамплин', points)) {
  // The wait for the chooser starts before the press and is awaited after it, so the event can't
  // slip by.
  const chooser = page.waitForEvent('filechooser');
  await pressOn(page, group, 'Импорт файла');
  await (
    await chooser
  ).setFiles({ name: 'Трамплин.gpx', mimeType: 'application/gpx+xml', buffer: Buffer.from(text) });
}

async function save(page: Page) {
  await button(page, 'Сохранить').click();
  await sheetGone(page);
}

async function placeOnMap(page: Page) {
  await button(page, 'Указать на карте').click();
  // The map may not be ready for the first click, so click and check are repeated together. The
  // short timeouts keep one vain try from using up the test's time.
  await expect(async () => {
    await page
      .locator('canvas')
      .last()
      .click({ position: { x: 150, y: 260 }, timeout: 2000 });
    await expect(page.getByLabel('Выбранная точка')).toBeVisible({ timeout: 1000 });
  }).toPass();
  await button(page, 'Готово').click();
  await expect(page.getByLabel('Широта')).not.toHaveValue('');
}

test('an organiser imports a track, lays the course on it and posts a marshal', async ({ page, server }) => {
  await page.goto(`/organizer/tracks?eventId=${ahead}`);
  await importTrack(page, 'Бронза', 'не трек');
  await sees(page, 'В файле нет трека');
  // The refused text and this 401 must both leave the class ready for another import.
  server.trouble({ path: `/events/${ahead}/tracks/import`, status: 401, times: 1 });
  await importTrack(page, 'Бронза');
  await sees(page, 'Нет связи');
  await importTrack(page, 'Бронза');
  await sees(page, /^Формат GPX, 40 точек, \d+\.\d км$/);
  await pressOn(page, 'Золото', 'Как у класса');
  await button(page, 'Бронза').click();
  await sees(page, 'Класс поедет по трассе «Бронза».');
  const download = page.waitForEvent('download');
  await pressOn(page, 'Золото', 'Сохранить GPX');
  expect((await download).suggestedFilename()).toBe('track_GOLD_day1.gpx');
  // Forty points, as many as were imported for bronze: gold really has that track to give out.
  expect((await readFile(await (await download).path(), 'utf8')).match(/<trkpt/g)).toHaveLength(40);

  await page.goto(`/organizer/checkpoints?eventId=${ahead}`);
  // The double click must not leave a second sheet behind, as `save` waits until no dialog is
  // left.
  await card(page, 'СТАРТ').getByRole('button', { name: 'Настроить' }).dblclick();
  // A decimal comma is accepted, and the card shows five decimals with a point: 55,0354 becomes
  // 55.03540.
  await page.getByLabel('Широта').fill('55,0354');
  await page.getByLabel('Долгота').fill('59,72425');
  await save(page);
  await expect(card(page, 'СТАРТ')).toContainText('55.03540, 59.72425');

  await button(page, 'Добавить контрольную точку').click();
  await page.getByLabel('Дополнительное название').fill(' Брод ');
  await button(page, 'Серебро').click();
  await placeOnMap(page);
  await sees(page, 'Итоговое название: КП-1 Брод');
  await save(page);
  await expect(card(page, 'КП-1 Брод')).toContainText(/Бронза.*Золото/);

  await pressOn(page, 'ФИНИШ', 'Настроить');
  await button(page, 'Скопировать координаты старта').click();
  server.trouble({ path: /\/update$/, status: 503, times: 1 });
  await button(page, 'Сохранить').click();
  await sees(page, 'Сервер не ответил');
  await save(page); // what was filled in is still there
  await expect(card(page, 'ФИНИШ')).toContainText('55.03540, 59.72425');

  await pressOn(page, 'СТАРТ', 'Назначить маршала');
  await button(page, 'Назначить').click();
  await sees(page, 'Такого пользователя нет');
  // Typed with the domestic 8 in front of the number; rider 3 must be found all the same.
  await page.getByLabel('Телефон', { exact: true }).fill('89000000003');
  await button(page, 'Назначить').click();
  await sheetGone(page);
  await pressOn(page, 'ФИНИШ', 'Назначить маршала');
  await button(page, /Тимур Ахметов/).click();
  await expect(page.getByLabel('Финиш: готово')).toBeVisible();

  const laid = checkpointsOf(server.world.course, ahead, 1);
  expect(laid.map(({ name, marshalId }) => `${name} ${marshalId}`)).toEqual([
    'START 3',
    'КП-1 Брод null',
    'FINISH 3',
  ]);
  // The click fell on some pixel of the map, yet the stored point equals one of the trail's own,
  // so it was drawn to the track.
  expect(points).toContainEqual(expect.objectContaining({ lat: laid[1]!.lat, lng: laid[1]!.lng }));
});

test('a track that is kept as a file is shown, and its area stored for a day without a network', async ({
  page,
}) => {
  await page.goto(`/organizer/tracks?eventId=${today}`);
  await expect(card(page, 'Золото')).not.toContainText('Сохранить GPX');
  await pressOn(page, 'Золото', 'Показать на карте');
  await sees(page, '54 точки');
  await button(page, 'Скачать офлайн-карту').click();
  // This press waits until the button appears, which tells that the area has been stored.
  await button(page, 'Удалить офлайн-карту').click();
  await button(page, 'Удалить').click();
  await expect(button(page, 'Скачать офлайн-карту')).toBeVisible();
});

test('a qualification gets its track, its laps and its points in order', async ({ page, server }) => {
  await page.goto(`/organizer/qualification?eventId=${ahead}`);
  await page.getByLabel('Количество кругов').fill('0');
  await button(page, 'Сохранить').click();
  await sees(page, 'Введите число кругов');
  await page.getByLabel('Количество кругов').fill('3');
  await button(page, 'Сохранить').click();
  await sees(page, 'Сохранено');
  await importTrack(page, 'Все классы');
  await button(page, 'Показать на карте').click();
  await sees(page, '3 кр.');

  await page.goto(`/organizer/qualification?eventId=${ahead}&tab=cps`);
  for (const name of ['Брод', 'Мост']) {
    await button(page, 'Добавить промежуточный КП').click();
    await page.getByLabel('Дополнительное название').fill(name);
    await button(page, 'Сохранить').click();
    // The first save is refused for want of coordinates, and the sheet stays open to take them.
    await sees(page, 'Укажите координаты');
    await placeOnMap(page);
    await save(page);
  }
  await pressOn(page, 'Мост', 'Свернуть');
  // The points were made as Брод, then Мост. A list of patterns checks number and order, so this
  // holds only after Мост has moved up.
  await expect(page.getByRole('group', { name: /Брод|Мост/ })).toHaveText([/Мост/, /Брод/]);
  await pressOn(page, 'Мост', 'Назначить маршала');
  await button(page, 'Назначить').click();
  await sees(page, 'Введите полный номер телефона');
  await button(page, 'По Ostra ID').click();
  // Small letters must find the account too. Index 2 is account 3, which the last check expects as
  // the marshal.
  await page.getByRole('textbox', { name: 'Ostra ID' }).fill(server.world.accounts[2]!.ostraId.toLowerCase());
  await button(page, 'Назначить').click();
  await sheetGone(page);
  expect(qualificationPointsOf(server.world.course, ahead)).toMatchObject([
    { name: 'Мост', marshalId: 3 },
    { name: 'Брод', marshalId: null },
  ]);
});

test('a missed checkpoint costs its penalty once, also when the answer is lost', async ({ page, server }) => {
  await page.goto(`/organizer/qualification?eventId=${today}&tab=penalties`);
  await page.getByLabel('Штраф всем (мин)').fill('5');
  server.trouble({ method: 'POST', path: /penalties$/, status: 504, times: 1 });
  await button(page, 'Назначить всем (1)').click();
  await sees(page, 'Сервер не ответил');
  // The gateway gave up, but the server behind it has taken the penalty.
  const { id, registrationId, marks } = attemptsOf(server.world, qualification(today), `${today}-14`)[0]!;
  // Written for the same checkpoint and lap, but with 60 seconds and no reason, which lets the
  // check below tell it from the one sent by the second press.
  addPenalty(server.world, {
    ...qualification(today),
    registrationId,
    type: 'MISSED_CP',
    penaltySec: 60,
    reason: null,
    attemptId: id,
    checkpointId: marks[0]!.checkpointId,
    lapNumber: 1,
  });
  await button(page, 'Назначить всем (1)').click();
  await sees(page, 'СОХРАНЁН');
  // One entry must remain: 5 minutes of 60 seconds give 300, and the second press has replaced the
  // 60 rather than added to them.
  expect(server.world.timing.penalties.filter(({ type }) => type === 'MISSED_CP')).toMatchObject([
    { penaltySec: 300, reason: 'Пропущен Брёвна (Круг 1)' },
  ]);

  await button(page, 'Добавить').click();
  await button(page, /Вера Громова/).click();
  await page.getByLabel('Штрафное время (минуты)').fill('2');
  await button(page, 'Добавить штраф').click();
  await sees(page, '+120с');
  await sheetGone(page);
  await button(page, 'Удалить').click();
  await sees(page, 'Вера Громова · 120с');
  // The same name now means the button in the question just opened, because `button` takes the
  // last match.
  await button(page, 'Удалить').click();
  await sees(page, 'Ручные штрафы (1)');

  // Gives another rider a missed checkpoint, so that after the reload there are two fields for
  // minutes, one to save and one left unsaved.
  attemptsOf(server.world, qualification(today), `${today}-15`)[0]!.marks[0]!.missed = true;
  await page.reload();
  const minutes = page.getByLabel('Штрафное время (мин)');
  await minutes.nth(0).fill('7');
  await minutes.nth(1).fill('4');
  // Without this wait the checks could pass before the fresh results arrive, which is when typed
  // text might be lost.
  const reloaded = page.waitForResponse(/qualification\/results/);
  await page.getByRole('button', { name: 'Сохранить' }).first().click();
  await reloaded;
  await expect(minutes.nth(0)).toHaveValue('7');
  await expect(minutes.nth(1)).toHaveValue('4'); // typed, and not saved yet
});

test('the audit adds a pass that the marshal missed, and moves a late mark', async ({ page }) => {
  await page.goto(`/organizer/marks-audit?id=${today}`);
  await sees(page, 'расхождения у 3 из');
  await pressOn(page, 'Антон Рябов', 'Добавить');
  await sees(page, 'Добавить проезд №');
  await button(page, 'Добавить').click();
  // Each correction takes one rider off the count: 3, then 2, then 1.
  await sees(page, 'расхождения у 2 из');
  await pressOn(page, 'Пётр Семёнов', 'По GPS');
  await button(page, 'Перенести').click();
  await sees(page, 'расхождения у 1 из');
  await page.getByRole('checkbox').click();
  await expect(card(page, 'Пётр Семёнов')).toContainText('Отметки совпадают с GPS');
});

test('the live map keeps its riders while the server is out of reach', async ({ page, server }) => {
  await page.goto(`/organizer/live-map?eventId=${today}`);
  await sees(page, /^[1-9]\d* в эфире$/);
  // With no `times` the trouble lasts until the returned function is called.
  const mend = server.trouble({ path: `/events/${today}/live/positions`, status: 503 });
  await expect(page.getByText('Ошибка сервера')).toBeVisible({ timeout: 10_000 });
  // Attached rather than visible, since a rider may stand outside the part of the map in view.
  await expect(page.getByLabel(/^Алёна/)).toBeAttached();
  mend();
  await expect(page.getByText('Ошибка сервера')).toBeHidden({ timeout: 10_000 });
});

test('shortcuts are decided one by one on the map, and the rest at once', async ({ page, server }) => {
  await page.goto(`/organizer/conformance?eventId=${today}`);
  await button(page, /Вера Громова/).click();
  await page
    .getByRole('button', { name: /^\d+ мин$/ })
    .first()
    .click();
  // 1,5 minutes, again with a comma, are stored as 90 seconds.
  await page.getByPlaceholder('минуты').fill('1,5');
  await button(page, 'Применить штраф').click();
  await sees(page, 'штраф применён');
  await sheetGone(page);
  await button(page, 'Отклонить').click();
  await sees(page, 'Срезка отклонена');

  await button(page, 'Назад').click();
  await button(page, /^Принять все/).click();
  await button(page, 'Применить').click();
  await sees(page, 'Обработано срезок: 1 · пропущено 1: у участников нет полного трека, решайте вручную');
  // The dismissed shortcut leaves no penalty, so there are two: the 90 seconds entered by hand for
  // 5 and the one from the joint decision for 13.
  expect(server.world.timing.penalties.filter(({ type }) => type === 'GPS')).toMatchObject([
    { registrationId: `${today}-5`, penaltySec: 90 },
    { registrationId: `${today}-13` },
  ]);

  await button(page, 'День 2').click();
  await sees(page, 'Нет данных анализа');
  await button(page, 'Порог 200 м').click();
  // The space between thousands is dropped: "1 500" becomes 1500, within the 50–5000 that the
  // field names.
  await page.getByPlaceholder('метры (50–5000)').fill('1 500');
  await button(page, 'Сохранить').click();
  await expect(button(page, 'Порог 1500 м')).toBeVisible();
});
