/*
 * Walks a rider's season: the list of rides, imports from GPX files, recordings waiting on the
 * phone, the film and the fly-over. Tracks come from `pointsFrom` and reach the app in two ways:
 * as a file given to its picker by `pick`, or written straight into its storage by `keepOnPhone`.
 * Failures are set on the server, and results are checked both on the screen and in the server's
 * world. Waits for a picker or a download are begun before the tap that causes it.
 */
import { type Page } from '@playwright/test';

import { RIDE } from '../server/world/rides/season';
import { at } from '../server/world/time';
import { gpxOf } from '../src/geo/gpx';
import { handOf } from './hand';
import { button } from './riding';
import { expect, test } from './walk';

/** Six kilometres to the north. */
const pointsFrom = (start: string) =>
  Array.from({ length: 60 }, (_, i) => ({
    lat: 55.1 + i / 1000,
    lng: 59.8,
    ele: 400,
    t: new Date(Date.parse(start) + i * 15_000).toISOString(),
  }));

/** Recordings in the files of the app's queues. */
const keepOnPhone = (page: Page, tracks: ({ id: string; folder: string } & Record<string, unknown>)[]) =>
  page.evaluate(async (all) => {
    // Opening without a version takes the database as it stands. The app must have made it
    // already, so a page is visited first: on a fresh browser this would create an empty database,
    // and the transaction would fail for want of `files`.
    const opening = indexedDB.open('ostra-documents');
    await new Promise((opened) => (opening.onsuccess = opened));
    const writing = opening.result.transaction('files', 'readwrite');
    // The folder goes into the key and stays out of the stored JSON: `{ id: 'waits', folder:
    // 'pending' }` is put at `tracks/pending/waits.json`.
    for (const { folder, ...track } of all) {
      writing.objectStore('files').put(JSON.stringify(track), `tracks/${folder}/${track.id}.json`);
    }
    // A reload straight after must find the records, so the whole transaction is awaited, not just
    // the puts.
    await new Promise((written) => (writing.oncomplete = written));
  }, tracks);

async function pick(page: Page, name: string, files: Parameters<Page['setInputFiles']>[1]) {
  // Left without `await` on purpose: the event comes from the click below, and awaiting it here
  // would hang.
  const chooser = page.waitForEvent('filechooser');
  await button(page, name).click();
  await (await chooser).setFiles(files);
}

const gpxFile = (text: string) => ({ name: 'ride.gpx', mimeType: 'text/xml', buffer: Buffer.from(text) });
/**
 * A ride's row is known by its distance and duration, or by the words that it has no track.
 */
const rows = (page: Page) => page.getByRole('button', { name: / км · \d+[чм]|без трека/ });

test('the season: more rows, a month, a badge, and loads that fail', async ({ page, server }) => {
  // Given no `times`, the failure lasts until the returned function is called, so repeated
  // attempts by the app can't use it up.
  let mended = server.trouble({ path: '/profile/activity', status: 500 });
  await page.goto('/activity');
  await expect(page.getByText('Не удалось загрузить активность')).toBeVisible();
  mended();
  await button(page, 'Повторить загрузку').click();
  await button(page, 'Всё время').click();
  await expect(page.getByText(/^Все выезды · \d+/)).toBeVisible();
  await expect(rows(page)).toHaveCount(10);
  await button(page, /^Показать ещё/).click();
  await expect(button(page, /Первый выезд в лес/)).toBeVisible();

  await button(page, /: 1 выезд$/).click();
  await expect(rows(page)).toHaveCount(1);
  const empty = /: 0 выездов$/;
  await expect(button(page, empty)).toHaveCount(0); // a screen reader passes over them
  // The label is found even on an element hidden from the accessibility tree, where the search by
  // role above finds none.
  await page.getByLabel(empty).last().click();
  await expect(page.getByText('Выездов не было')).toBeVisible();
  await button(page, 'Сбросить фильтр по дате').click();
  await expect(rows(page)).toHaveCount(10);

  // A failure after a good load is told in a message, while the journal and its ten rows stay.
  mended = server.trouble({ path: '/profile/activity', status: 500 });
  await button(page, /^Сезон /).click();
  await expect(page.getByText(/^Сервер не ответил/)).toBeVisible();
  await expect(page.getByText('Журнал · 12 месяцев')).toBeVisible();
  await expect(rows(page)).toHaveCount(10);
  mended();

  await button(page, 'Значок Первый след').click();
  await expect(page.getByText(/^Получен \d/)).toBeVisible();
});

test('a file becomes a ride, and the ride goes to its event', async ({ page, server }) => {
  await page.goto('/activity');
  await pick(page, 'Загрузить поездку из файла', gpxFile('привет'));
  await page.getByText('Без пульса', { exact: true }).click();
  await expect(page.getByText(/^В файле нет трека/)).toBeVisible();

  await pick(page, 'Загрузить поездку из файла', gpxFile(gpxOf('Вечер', pointsFrom(at(-9, 19)))));
  // The 60 points have 59 steps between them, each a thousandth of a degree of latitude or about
  // 111 metres: 59 × 111 m ≈ 6.6 km.
  await expect(page.getByText('60 точек · 6.6 км')).toBeVisible();
  await page.waitForTimeout(600);
  await button(page, 'Открыть поездку').click();
  await button(page, 'Привязать').click();
  await expect(page).toHaveURL(/\/outing\?rideId=import-/);
  // An array is matched with its length, so this also proves that the import made just one ride.
  expect(server.world.rides).toMatchObject([{ eventId: '207' }]);
});

test('a link starts an import, once; an older server sends its awards as medals', async ({
  page,
  server,
}) => {
  const achievements = [
    { key: 'first_ride', label: 'Первый выезд', earned: true, value: 1, goal: 1 },
    { key: 'km_500', label: '500 км', earned: false, value: 320, goal: 500 },
    { key: 'new_one', label: 'Ночной заезд', earned: false, value: 0, goal: 1 },
  ];
  server.trouble({ path: /achievements$/, status: 200, body: { achievements, earnedCount: 1, total: 3 } });
  let pickers = 0;
  // Counts over the whole walk, so a second picker opened after the import would show in the last
  // check of `pickers`.
  page.on('filechooser', () => pickers++);
  const chooser = page.waitForEvent('filechooser');
  await page.goto('/activity?import=1');
  // A browser opens a picker only just after a tap.
  await expect.poll(() => page.mouse.click(1, 1).then(() => pickers), { intervals: [300] }).toBe(1);
  await (await chooser).setFiles(gpxFile(gpxOf('Утро', pointsFrom(at(-3, 6)))));
  await page.getByText('Без пульса', { exact: true }).click();
  await button(page, 'Позже').click();
  // The pattern ends right after the path: `?import=1` must be gone from the address once the
  // import is over.
  await expect(page).toHaveURL(/\/activity$/);
  await expect(button(page, /6\.6 км/)).toBeVisible();
  expect(pickers).toBe(1);

  await expect(page.getByText('получено')).toHaveCount(1);
  await expect(page.getByText('320 / 500')).toBeVisible();
  await expect(page.getByText('Проедьте 500 км с записью трека')).toBeVisible();
});

test.describe('for a rider without rides', () => {
  test.use({ as: '+79000000040' });

  test('a waiting ride goes out and earns a badge; a refused one stays on the phone', async ({
    page,
    server,
  }) => {
    // The connection is cut for sent rides alone; the rest of the page goes on loading.
    const mended = server.trouble({ method: 'POST', path: '/rides', cut: 'before' });
    await page.goto('/activity');
    await expect(page.getByText(/^Первый значок/)).toBeVisible();
    // One recording has a full track and can be accepted later; the other has a single point, and
    // the server refuses it again below.
    await keepOnPhone(page, [
      { id: 'waits', folder: 'pending', points: pointsFrom(at(0, 0)) },
      { id: 'was refused', folder: 'failed', lastStatus: 200, points: pointsFrom(at(-1)).slice(0, 1) },
    ]);
    // The files were written past the app, so it is started again with them in place.
    await page.reload();

    await expect(page.getByText('1 поездка ждёт отправки')).toBeVisible();
    await button(page, 'Отправить поездки сейчас').click();
    await expect(page.getByText(/^Пока не получилось/)).toBeVisible();
    // The app must have asked for new awards while the ride still can't get through. Asked after
    // the mending, it could already learn of the badge, and the notice might come before the
    // reload at the end.
    await expect.poll(() => server.seen.some(({ path }) => path.endsWith('/achievements/new'))).toBe(true);
    mended();
    await button(page, 'Отправить поездки сейчас').click();
    await expect(page.getByText('Поездка отправлена.')).toBeVisible();
    await expect(button(page, /Поездка.*6\.6 км/)).toBeVisible();

    // The next one goes out by itself when the network returns, and is in the list at once.
    await keepOnPhone(page, [{ id: 'goes', folder: 'pending', points: pointsFrom(at(0, 2)) }]);
    // The browser was never offline; the event alone tells the app that the network is back.
    await page.evaluate(() => dispatchEvent(new Event('online')));
    await expect(rows(page)).toHaveCount(2);

    await button(page, 'Записи, которые сервер не принял').click();
    await button(page, /^Отправить ещё раз/).click();
    // A second refusal keeps the recording on the phone, so its list can be opened again to save
    // it as a file and then to delete it.
    await expect(page.getByText(/^Сервер снова не принял запись/)).toBeVisible();
    await button(page, 'Записи, которые сервер не принял').click();
    const download = page.waitForEvent('download');
    await button(page, /^Сохранить файлом GPX/).click();
    // The space in the id `was refused` becomes an underscore in the file's name.
    expect((await download).suggestedFilename()).toBe('track-was_refused.gpx');
    await button(page, 'Записи, которые сервер не принял').click();
    await button(page, /^Удалить с телефона/).click();
    await button(page, /^Удалить$/).click();
    await expect(page.getByText('1 запись не принята сервером')).toBeHidden();

    await page.reload();
    await expect(page.getByText('Новое достижение')).toBeVisible();
    await button(page, 'Понятно').click();
    // Closing the notice has to reach the server too; the request may land after the tap, hence
    // the poll.
    await expect.poll(() => server.world.awards.get(40)?.get('rides-steel')?.seen).toBe(true);
  });
});

test('a film gets a photo and a cut clip, is rendered, shared and watched', async ({ page, server }) => {
  test.slow(); // a map without a graphics card
  const { films } = server.world;
  await page.goto(`/outing?rideId=${RIDE.full}`);
  await pick(page, 'Добавить фото и видео в фильм', [
    'server/media/seed/wood.jpg',
    'server/media/seed/clip.mp4',
  ]);
  await expect(page.getByText(/^5 из 10 · коснитесь/)).toBeVisible();
  await button(page, 'Убрать из фильма').click();
  await expect(page.getByText(/^4 из 10 · коснитесь/)).toBeVisible();

  await button(page, 'Видео 2').click();
  await expect(page.getByText('3.0 с · 1.0–4.0 из 6 с')).toBeVisible();
  // Hovering brings the handle into view before the finger takes hold of it.
  await page.getByLabel('Конец фрагмента').hover();
  const hand = await handOf(page, 'finger');
  await hand.down(page.getByLabel('Конец фрагмента'));
  await hand.drag(-150);
  await hand.up();
  // The drag to the left moves the end from 4.0 to 3.0 and leaves the start at 1.0, so the length
  // falls from 3.0 to 2.0 seconds.
  await expect(page.getByText('2.0 с · 1.0–3.0 из 6 с')).toBeVisible();
  await page.getByLabel('Подпись в фильме').fill(' Тот самый брод ');
  // Refused once: the sheet must stay open with its changes, so that the second tap on the same
  // button saves them.
  server.trouble({ method: 'PATCH', status: 400, times: 1 });
  await button(page, 'Готово').click();
  await expect(page.getByText('Не удалось сохранить вставку: не удалось перерезать клип.')).toBeVisible();
  await button(page, 'Готово').click();
  await expect(page.getByText('Вставка в фильм')).toBeHidden();
  // The range 1.0–3.0 is stored as a start and a length, and the caption without the spaces around
  // it.
  expect(films.items[1]).toMatchObject({ clipStart: 1, clipDur: 2, caption: 'Тот самый брод' });

  await button(page, 'Создать фильм о поездке').click();
  await button(page, /^Создать фильм$/).click();
  await expect(page.getByText(/^Позиция в очереди: 1/)).toBeVisible();
  // Dates the order far back, so that the film doesn't have to wait out its time in the queue.
  films.orders.at(-1)!.orderedAt = 0;
  await expect(button(page, 'Смотреть фильм')).toBeVisible({ timeout: 30_000 });

  await button(page, 'Поделиться').click();
  const download = page.waitForEvent('download');
  await button(page, /^Фильм о поездке/).click();
  expect((await download).suggestedFilename()).toBe('fly-movie.mp4');
  await button(page, 'Смотреть фильм').click();
  await expect(page.locator('video')).toHaveAttribute('src', /clip\.mp4/);
});

test('the fly-over is handed its track, and only its own page can close it', async ({ page }) => {
  await page.goto(`/fly?rideId=${RIDE.full}`);
  const scene = page.frameLocator('iframe');
  await expect(scene.getByRole('heading')).toHaveText('По гребню до обеда');
  // The message has the right form but is sent by the outer page to itself, not by the frame, so
  // the flight must go on.
  await page.evaluate(() => postMessage('{"type":"close"}'));
  await expect(scene.getByText(/^Высота \d+ м/)).toBeVisible();
  await expect(page).toHaveURL(/\/fly/);
  await scene.getByText('Закрыть').click();
  await expect(page).not.toHaveURL(/\/fly/);

  // The pattern ends in a slash: it stops the frame's own document, while `/fly?rideId=…` still
  // loads and can tell of the failure.
  await page.route('**/fly/', (route) => route.abort());
  await page.goto(`/fly?rideId=${RIDE.full}`);
  await expect(page.getByText('Не удалось открыть 3D-полёт. Проверьте интернет.')).toBeVisible();
});
