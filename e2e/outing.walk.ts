/*
 * Follows a recorded ride through its outing page: renaming, export, profile, publishing, engine
 * hours, events, the coach, splitting and deletion. Most tests open a ride of the prepared season
 * directly, while the first records its own with a played location. The page is driven by labels,
 * then server.world is read to see what was really stored. A trouble limited by times fails once
 * and lets the retry through; one without it lasts until the function it returned is called.
 */
import { type Page } from '@playwright/test';
import { readFile } from 'node:fs/promises';

import { EVENT } from '../server/world/events';
import { allRides } from '../server/world/rides';
import { ridden } from '../server/world/rides/ridden';
import { RIDE } from '../server/world/rides/season';
import { at } from '../server/world/time';
import { gpxOf } from '../src/geo/gpx';
import { playRide } from '../src/platform/location/playRide';
import { handOf } from './hand';
import { answerStart, button, finishRide, startRide } from './riding';
import { expect, test } from './walk';

test.slow(); // a map without a graphics card

const open = (page: Page, rideId: string) => page.goto(`/outing?rideId=${rideId}`);
const heading = (page: Page, name: string) => page.getByRole('heading', { name }).first();

/**
 * The action's button is in the menu, so the menu is opened anew for each action.
 */
async function act(page: Page, name: string) {
  await button(page, 'Действия с поездкой').click();
  await button(page, name).click();
}

/**
 * The wait for the download is created before start is called, and path() resolves when the file
 * is complete, so the bytes are never read half written.
 */
async function downloaded(page: Page, start: () => Promise<unknown>) {
  const [file] = await Promise.all([page.waitForEvent('download'), start()]);
  return { name: file.suggestedFilename(), bytes: await readFile(await file.path()) };
}

test('from the summary of a ride to its outing, a name, a file and the bin', async ({ page, server }) => {
  // Playwright runs an init script before the page's own scripts, so this has to come before goto
  // for the app to find the played ride from the beginning. The function is sent as text and gets
  // its settings as the second argument.
  await page.addInitScript(playRide, { ride: 'forest', speed: 12 });
  await page.goto('/');
  await startRide(page);
  await answerStart(page);
  // Waits until there is something worth saving: 0.3 and 1.2 match, 0.2 does not.
  await expect(button(page, /^Дистанция: (0\.[3-9]|[1-9])/)).toBeVisible({ timeout: 30_000 });
  await finishRide(page);
  await button(page, 'Поделиться').click();

  const card = await downloaded(page, () => button(page, 'Карточка для историй').click());
  // A PNG begins with one byte outside ASCII followed by the letters PNG. Bytes 1 to 3 are read,
  // as the end index 4 is excluded.
  expect([card.name, card.bytes.toString('latin1', 1, 4)]).toEqual(['share-card.png', 'PNG']);
  await expect(heading(page, 'Личная поездка')).toBeVisible();

  await act(page, 'Переименовать');
  // The outer spaces must be gone from the heading, and the ampersand has to appear as &amp; in
  // the GPX, or the XML would be broken.
  await page.getByPlaceholder(/^Напр\. Утро/).fill(' Лес & броды ');
  server.trouble({ path: /^\/rides\//, status: 500, times: 1 });
  await button(page, 'Сохранить').click();
  await expect(page.getByText(/^Не удалось переименовать/)).toBeVisible();
  // Nothing is typed again, so the refused name must still be in the field.
  await button(page, 'Сохранить').click();
  await expect(heading(page, 'Лес & броды')).toBeVisible();

  const gpx = await downloaded(page, () => act(page, 'Файл GPX'));
  expect(gpx.name).toMatch(/^ride-[\w-]+\.gpx$/);
  expect(gpx.bytes.toString()).toContain('<name>Лес &amp; броды</name>');

  await act(page, 'Удалить поездку');
  await page.getByRole('button', { name: 'Удалить', exact: true }).click();
  await expect(page).not.toHaveURL(/outing/);
  expect(server.world.rides).toEqual([]);
});

test('the profile under the finger, a kilometre of the score, and the panel', async ({ page }) => {
  await open(page, RIDE.full);
  const chart = page.getByRole('img', { name: 'График высот' });
  const box = () => chart.locator('svg').getAttribute('viewBox');
  // Matches a reading such as 2.41 км · 512 м, the distance and the height under the finger.
  const readout = page.getByText(/^\d+\.\d\d км · \d+ м$/);
  // Touches are aimed at coordinates of the viewport, so the chart has to be inside it before its
  // box is measured.
  await chart.evaluate((view) => view.scrollIntoView({ block: 'center' }));

  const finger = await handOf(page, 'finger');
  await finger.down(chart);
  await finger.drag(-200);
  // A pull of 200 to the left must stop at the start of the ride and not run below zero.
  await expect(readout).toHaveText(/^0\.00 км/);
  await finger.drag(400);
  await expect(readout).toHaveText(/^1\d\./);
  await finger.up();

  const { x, y, width } = (await chart.boundingBox())!;
  // Two fingers at once are sent through the Chromium protocol, because Playwright's own
  // touchscreen offers a tap only.
  const protocol = await page.context().newCDPSession(page);
  // The fingers stand at equal distances from the middle of the chart: apart = 20 puts them 40
  // pixels from each other, apart = 140 puts them 280. The ids 0 and 1 tell the browser which
  // finger moved.
  const fingers = (apart: number) =>
    [-apart, apart].map((by, id) => ({ id, x: x + width / 2 + by, y: y + 40 }));
  await protocol.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: fingers(20) });
  // The spread is made in twelve small steps, 30 to 140, so the page sees a gesture and not one
  // jump.
  for (let apart = 30; apart <= 140; apart += 10) {
    await protocol.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: fingers(apart) });
  }
  // An empty list of points means that both fingers are lifted.
  await protocol.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  await expect(readout).toHaveText(/^[78]\./);
  // 0 0 308 84 is the viewBox of the whole ride. Any other value shows that the spread has
  // narrowed the view, and the button below must restore exactly this one.
  await expect.poll(box).not.toBe('0 0 308 84');
  await page.getByText('весь трек', { exact: true }).click();
  await expect.poll(box).toBe('0 0 308 84');

  await button(page, /^3-й километр/).click();
  // The third kilometre runs from 2.00 to 3.00, so its middle reads about 2.5.
  await expect(readout).toHaveText(/^2\.[45]/);
  await chart.dblclick();
  await expect(page.getByText('коснитесь километра')).toBeAttached();

  // The panel is pulled down by its heading. The chart has to be hidden by it and to come back
  // when the hint is pressed.
  await finger.down(heading(page, 'По гребню до обеда'));
  await finger.drag(0, 90);
  await finger.up();
  await expect(chart).toBeHidden();
  await page.getByText(/^Вверх — детали/).click();
  await expect(chart).toBeVisible();
});

test('a ride goes to the community map beside a similar track, without its photo', async ({
  page,
  server,
}) => {
  await open(page, RIDE.plain);
  await act(page, 'На народную карту');
  const choosing = page.waitForEvent('filechooser');
  // The anchors keep out longer labels that merely contain this word.
  await button(page, /^Добавить$/).click();
  await (await choosing).setFiles('server/media/seed/ford.jpg');
  await expect(button(page, 'Убрать фото')).toBeVisible();
  await page.getByRole('switch', { name: 'Скрыть старт и финиш' }).click();

  // An HTML body under status 200 is no answer from the API, so the page must speak of a missing
  // connection and leave the form ready for another press.
  server.trouble({ method: 'POST', path: '/community-tracks', status: 200, body: '<html>', times: 1 });
  await button(page, 'Опубликовать на народной карте').click();
  await expect(page.getByText(/^Нет связи/)).toBeVisible();

  // This one has no limit, so the photo fails for good. The track must be published all the same
  // and the message must admit the loss.
  server.trouble({ path: /photos$/, status: 500 });
  await button(page, 'Опубликовать на народной карте').click();
  await expect(page.getByText(/^Совпадение с «Сто поворотов»/)).toBeVisible();
  await button(page, 'Опубликовать новый').click();
  await expect(page.getByText(/Спасибо за вклад в сообщество! Фото не загрузились\./)).toBeVisible();
  // at(-1) is the track added last. Its title, surface and difficulty were not entered in this
  // test, so they are what the form offered by itself.
  expect(server.world.trails.tracks.at(-1)).toMatchObject({
    title: 'Трек',
    surface: 'forest',
    difficulty: 2,
  });
  await button(page, 'Открыть трек на народной карте').click();
  await expect(page).toHaveURL(/\/track\//);
});

test('engine hours, an event, and a reload that fails', async ({ page, server }) => {
  await open(page, RIDE.plain);
  await button(page, 'Записать моточасы этой поездки').click();
  await page.getByLabel('Моточасы сейчас').fill('200,5');
  await button(page, 'Записать в гараж').click();
  await expect(page.getByText('Моточасы записаны в гараж.')).toBeVisible();
  // The decimal comma of 200,5 is stored as the number 200.5. Matching an array also checks its
  // length, so there is exactly one entry.
  expect(server.world.garage.hoursEntries).toMatchObject([{ rideId: RIDE.plain, hours: 200.5 }]);

  await button(page, 'Привязать поездку к событию').click();
  await expect(page.getByText('Моточасы не записаны')).toHaveCount(0);
  await expect(page.getByText('совпадает по времени')).toBeVisible();
  await button(page, 'Показать все мои события').click();
  await button(page, 'Привязать к «Кубок Таганая, 2-й этап»').click();
  await expect(page.getByText(/^Протокол события уже опубликован/)).toBeVisible();
  await button(page, 'Понятно').click();
  // Either wording will do. first() is needed because both may be on the page, and Playwright
  // refuses a locator that matches two elements.
  await expect(
    page
      .getByText('Стартовый номер')
      .or(page.getByText('номер', { exact: true }))
      .first(),
  ).toBeVisible();

  // The anchors limit the failure to the ride's own address. Longer paths under it still answer,
  // so the failure falls on loading the ride again.
  const mended = server.trouble({ path: new RegExp(`^/rides/${RIDE.plain}$`), status: 500 });
  await button(page, 'Отвязать поездку от события').click();
  await page.getByRole('button', { name: 'Отвязать', exact: true }).click();
  await expect(button(page, '← Назад')).toBeVisible();
  mended();
  await button(page, 'Повторить').click();
  // After the retry the ride is offered for linking again, which shows that the unlinking itself
  // had gone through.
  await expect(button(page, 'Привязать поездку к событию')).toBeVisible();
});

test('the coach, and a recording split in two', async ({ page, server }) => {
  await open(page, RIDE.full);
  await button(page, 'AI-разбор поездки').click();
  await button(page, 'Получить разбор от AI').click();
  const question = page.getByPlaceholder('Ваш вопрос по заезду…');
  await expect(button(page, 'Это усталость или техника?')).toBeVisible();
  server.trouble({ path: '/ai/track-chat', method: 'POST', status: 500, times: 1 });
  await button(page, 'Это усталость или техника?').click();
  // The question that failed is back in the field and is sent from there without typing.
  await expect(question).toHaveValue('Это усталость или техника?');
  await button(page, 'Отправить вопрос тренеру').click();
  // Being visible is not enough here, since an answer below the fold would count as visible; the
  // page has to scroll to it.
  await expect(page.getByText(/^Если темп падает/)).toBeInViewport();
  await button(page, 'Закрыть').click();

  await act(page, 'Разделить запись');
  await button(page, /^Часы$/).click();
  await expect(page.getByText('Запись разделена на две поездки')).toBeVisible();
  await expect(page.getByText(/^Собрано из/)).toHaveCount(0);
  // One ride is left in this list, the one from the watch, and the line about assembled sources
  // has gone from the page.
  expect(server.world.rides).toMatchObject([{ source: 'WATCH' }]);
});

test('of two rides at an event, the chosen one leaves it', async ({ page, server }) => {
  await page.goto(`/outing?eventId=${EVENT.friendly.past}`);
  await button(page, 'Действия с поездкой').click();
  await page.getByText('записана телефоном').click();
  // The press on a recording chooses which of the two rides is meant. With this choice, renaming
  // is not among the actions.
  await expect(button(page, 'Переименовать')).toHaveCount(0);
  await button(page, 'Отвязать от события').click();
  await page.getByRole('button', { name: 'Отвязать', exact: true }).click();
  await expect(page).not.toHaveURL(/outing/);
  // The imported ride stays at the event, so the unlinking touched the chosen one alone.
  expect(allRides(server.world).filter(({ eventId }) => eventId === EVENT.friendly.past)).toMatchObject([
    { source: 'IMPORT' },
  ]);
});

test("an event's page takes a ride from the journal and one from a file", async ({ page, server }) => {
  const mended = server.trouble({ path: /my-rides$/, status: 500 });
  await page.goto(`/event/${EVENT.training.past}`);
  await expect(page.getByText('Не удалось загрузить ваши поездки')).toBeVisible();
  // No retry button is pressed after this, although the next steps need the list of rides, so the
  // page has to ask for it again without one.
  mended();
  await expect(page.getByText(/^Подойдут файлы GPX/)).toBeVisible();
  await button(page, 'Привязать поездку из журнала').click();
  // The digit after the words tells a ride in the list from the button that opened the list.
  await button(page, /^Привязать поездку \d/).click();
  await expect(page.getByText('записано приложением')).toBeVisible();

  const evening = ridden({ trail: 'Разведка', legs: 1, kmh: 20 }, at(-16, 19));
  // Used twice, for a broken file and for a good one. The chooser is awaited from before the press
  // that opens it.
  async function upload(text: string) {
    await button(page, 'Загрузить трек файлом или по ссылке').click();
    const choosing = page.waitForEvent('filechooser');
    await button(page, 'Файл GPX, FIT, KML или TCX').click();
    await (await choosing).setFiles({ name: 'a.gpx', mimeType: 'text/xml', buffer: Buffer.from(text) });
  }
  server.trouble({ path: /import$/, status: 422, body: { error: 'Файл повреждён' }, times: 1 });
  await upload('<gpx');
  await button(page, 'Разрешить').click(); // the question about the pulse, asked once
  await expect(page.getByText('Файл повреждён.')).toBeVisible();
  // The failed attempt must close its dialog, or it would cover the buttons of the second upload.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await upload(gpxOf('Вечер', evening));
  await expect(page.getByText('✓ Трек добавлен')).toBeVisible();
  await button(page, 'Понятно').click();

  await page.getByText('из файла', { exact: true }).click();
  await expect(page.getByText(/импорт файла/)).toBeVisible();
});
