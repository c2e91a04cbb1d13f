/*
 * Drives one long test in which pages signed in under different numbers take turns: what one
 * publishes, the next waits to see. The steps cannot be reordered or run alone, since each leaves
 * its pages on the screen where a later one goes on. `outingsBefore` and `result` carry readings
 * from earlier steps to later checks. The helpers at the top look at visible elements and take the
 * last match, so a sheet or screen added later in the document wins over one still mounted beneath
 * it.
 */
import { type Page } from '@playwright/test';

import { at, dayIn } from '../server/world/time';
import { courseGpxOf } from '../src/geo/gpx';
import { planeAround } from '../src/geo/place';
import { playRide } from '../src/platform/location/playRide';
import { answerStart, finishRide, startRide } from './riding';
import { expect, test } from './walk';

// One race from its first word to the last comment on it, on four phones. Nothing is put into the server or read out
// of it: whatever a screen shows here, another screen has written.

const STORY_MS = 8 * 60_000;
const TITLE = 'Спринт у пруда';
const CAPTION = 'Первая победа в сезоне';
const ARCH = { lat: 55.17, lng: 59.67 };

/** A ring of 1.26 km through the arch, a point a second. */
const LAP = Array.from({ length: 160 }, (_, second) => {
  // Runs from 0 to just short of a full turn: second 160 would be the arch again, so laps laid end
  // to end do not repeat a point.
  const turn = (second / 160) * 2 * Math.PI;
  // The arch lies on the ring, not at its centre: second 0 gives x = 0, y = 0, and second 40, a
  // quarter turn, gives x = 200, y = 200. A radius of 200 m makes 1257 m in 160 s, about 7.9 m/s,
  // which the stated speed of 8 rounds.
  return { ...planeAround(ARCH).from({ x: 200 * Math.sin(turn), y: 200 - 200 * Math.cos(turn) }), speed: 8 };
});

/**
 * `exact` counts for plain strings only; a regular expression has to bring its own anchors.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true }).last();
/**
 * A plain string matches any part of a text here, whatever its case, so words that may occur
 * inside others need an anchored expression.
 */
const text = (page: Page, words: string | RegExp) => page.getByText(words).filter({ visible: true }).last();
const sees = (page: Page, words: string | RegExp) => expect(text(page, words)).toBeVisible();
const openTab = (page: Page, name: string | RegExp) => page.getByRole('tab', { name }).click();
const sheetGone = (page: Page) => expect(page.getByRole('dialog')).toHaveCount(0);

/**
 * Each click waits for its button to appear, so one list of names may lead through several
 * screens.
 */
async function press(page: Page, ...names: (string | RegExp)[]) {
  for (const name of names) await button(page, name).click();
}

/**
 * The search stays inside the dialog because the button beneath may bear the same name, as with
 * "Опубликовать" for the start list. Waiting for the sheet to go keeps the next press from meeting
 * it while it closes.
 */
async function answer(page: Page, name: string) {
  await page.getByRole('dialog').getByRole('button', { name, exact: true }).click();
  await sheetGone(page);
}

async function giveFile(page: Page, name: string, file: Parameters<Page['setInputFiles']>[1]) {
  // The wait is set up before the press and awaited after it. Awaited first, it would hold up the
  // very press that opens the chooser; set up later, it could miss the event.
  const chooser = page.waitForEvent('filechooser');
  await press(page, name);
  await (await chooser).setFiles(file);
}

/** From the calendar's top downwards: only the rows in sight are drawn, and their order depends on the day. */
async function openRace(page: Page) {
  const card = button(page, new RegExp(TITLE));
  // A failed attempt starts over from the tab. One attempt scrolls at most 8 × 300 = 2400 px, and
  // the short check of 500 ms at its end hands a miss back to `toPass` quickly.
  await expect(async () => {
    await openTab(page, 'Календарь');
    // Wheel events go to whatever lies under the pointer, so it has to rest over the list before
    // the scrolling.
    await page.mouse.move(195, 500);
    await page.waitForTimeout(500);
    for (let i = 0; i < 8 && !(await card.isVisible()); i++) {
      await page.mouse.wheel(0, 300);
      await page.waitForTimeout(200);
    }
    await expect(card).toBeVisible({ timeout: 500 });
  }).toPass({ timeout: 60_000 });
  await card.click();
}

async function openPassport(page: Page) {
  await openTab(page, 'Профиль');
  // The dock's tab opens on the season, under a tab of the same name.
  await expect(page.getByRole('tab', { name: 'Профиль' })).toHaveCount(2);
  // The inner tab comes first in the document. Before both are there, `first()` could pick the
  // dock's own tab, hence the count above.
  await page.getByRole('tab', { name: 'Профиль' }).first().click();
  await press(page, 'Паспорт райдера');
  // `parseInt` stops at the first character that is not a digit: "12 выезды" gives 12.
  return Number.parseInt(await button(page, /^\d+ выезды$/).innerText(), 10);
}

test.use({ as: '+79000000002', actionTimeout: 30_000 });

test('a race is made, entered, ridden, timed without a network, won and talked about', async ({
  page: organiser,
  pageOf,
}) => {
  // A race for today needs a today that lasts as long as the race.
  const toMidnight = Date.parse(at(1, 0)) - Date.now();
  // With 5 minutes left of the day, 300 000 ms is less than 480 000, so the test sleeps 301 000 ms
  // and starts a second past midnight. With three hours left it starts at once. The sleep is added
  // to the timeout below, or it would eat up the time meant for the race.
  const wait = toMidnight < STORY_MS ? toMidnight + 1000 : 0;
  test.setTimeout(wait + STORY_MS);
  await new Promise((resolve) => setTimeout(resolve, wait));

  const rider = await pageOf('+79000000001');
  const marshal = await pageOf('+79000000003');
  let outingsBefore = 0;
  let result = '';

  await test.step('the organiser creates a race for today and publishes it', async () => {
    await organiser.goto('/');
    await press(organiser, 'Создать пост или историю');
    await openTab(organiser, 'Событие');
    await press(organiser, /^Соревнование\. /);
    await organiser.getByLabel('Наименование соревнования *').fill(TITLE);
    await press(organiser, 'Указать место проведения на карте');
    await organiser.getByLabel('Место или координаты').fill(`${ARCH.lat}, ${ARCH.lng}`);
    await press(organiser, 'Найти', 'Подтвердить место', 'Дата начала');
    // `slice(8)` leaves the day of the month and `Number` drops its leading zero: "07" becomes 7.
    // The anchor and the space after the number keep 17 and 27 from matching.
    await press(organiser, new RegExp(`^${Number(dayIn(0).slice(8))} .+ \\d{4}$`));
    await organiser.getByText('Золото', { exact: true }).click();
    await organiser.getByRole('switch', { name: 'Участие без взноса' }).click();
    await press(organiser, 'Опубликовать');
    // The first press is answered by a request to look at the classes; the second one publishes.
    await sees(organiser, 'Проверьте классы');
    await press(organiser, 'Опубликовать', 'К настройке трасс');
    await sees(organiser, 'Сегодня — гоночный день');
  });

  await test.step('she lays its course and posts a marshal', async () => {
    // Start and finish have buttons of the same names, so the group named after the point tells
    // them apart.
    const pressAt = (point: string, name: string) =>
      organiser.getByRole('group', { name: point }).getByRole('button', { name, exact: true }).click();
    await press(organiser, /^GPS треки/);
    // The ring stops one step before its beginning; the arch added at the end closes the course.
    const buffer = Buffer.from(courseGpxOf(TITLE, [...LAP, ARCH]));
    await giveFile(organiser, 'Импорт файла', { name: 'круг.gpx', mimeType: 'application/gpx+xml', buffer });
    await sees(organiser, /^Формат GPX/);

    await press(organiser, 'Назад', /^Контрольные пункты/);
    await pressAt('СТАРТ', 'Настроить');
    await organiser.getByLabel('Широта').fill(String(ARCH.lat));
    await organiser.getByLabel('Долгота').fill(String(ARCH.lng));
    await answer(organiser, 'Сохранить');
    await pressAt('ФИНИШ', 'Настроить');
    await press(organiser, 'Скопировать координаты старта');
    await answer(organiser, 'Сохранить');
    await pressAt('СТАРТ', 'Назначить маршала');
    // Typed with a leading 8, while the marshal's page is signed in with +7: both forms have to
    // lead to the same person.
    await organiser.getByLabel('Телефон', { exact: true }).fill('89000000003');
    await answer(organiser, 'Назначить');
    await pressAt('ФИНИШ', 'Назначить маршала');
    await press(organiser, /Тимур Ахметов/);
    await expect(organiser.getByLabel('Финиш: готово')).toBeVisible();
    await press(organiser, 'Назад');
    await sees(organiser, 'Все КП установлены и обеспечены маршалами');
  });

  await test.step('a rider finds it in the calendar, registers, and is admitted', async () => {
    // He circles from the moment when a map asks where he is, so any 1.26 km of his track are the whole course.
    const points = Array.from({ length: 25 }, () => LAP).flat();
    // Init scripts run before the scripts of a page that is loaded afterwards, so both must be
    // added ahead of `goto`.
    await rider.addInitScript(playRide, { ride: 'sprint', speed: 6, points });
    await rider.addInitScript(() => Object.defineProperty(Notification, 'permission', { value: 'default' }));
    // A new badge is celebrated over whatever screen is open.
    const celebration = rider.getByRole('dialog', { name: 'Новые достижения' });
    await rider.addLocatorHandler(celebration, () => celebration.getByRole('button').click());

    await rider.goto('/');
    // The count of outings and the missing podium are the state before the race; the checks near
    // the end are measured against them.
    outingsBefore = await openPassport(rider);
    await expect(rider.getByText('На тумбе')).toHaveCount(0);
    await press(rider, 'Назад');
    await openRace(rider);
    await press(rider, /^ЗАРЕГИСТРИРОВАТЬСЯ/, /^Золото #401/, 'Принимаю', /Yamaha/);
    await sees(rider, 'Стартовый номер: #401');
    await press(rider, 'Понятно', 'Позже');
    await sees(rider, 'Доступна после допуска организатором');

    await press(organiser, /^Участники /, 'Допустить');
    await expect(button(organiser, 'Допущены, 1')).toBeVisible();
    await press(organiser, 'Назад');
  });

  await test.step('the start list goes out', async () => {
    await press(organiser, 'Стартовая ведомость', 'Создать ведомость', /По линиям/, 'Сформировать ведомость');
    await press(organiser, 'Опубликовать');
    await answer(organiser, 'Опубликовать');
    await sees(organiser, 'Опубликована');
    await press(organiser, 'Назад');

    await press(rider, 'Назад');
    await openRace(rider);
    await sees(rider, /^1-й на старте/);
    await press(rider, 'Ведомость');
    await sees(rider, 'Артём Кедров · вы');
    await press(rider, 'Назад');
  });

  await test.step('he rides it, and the marshal marks his finish without a network', async () => {
    await marshal.goto('/');
    await openRace(marshal);
    await press(marshal, /^Старт гонки/);
    await startRide(rider, 'Начать запись трека');
    await answerStart(rider, { consents: true });

    await press(marshal, 'СТАРТОВАТЬ ЛИНИЮ 1');
    await sees(marshal, 'Журнал · 1');
    await press(marshal, 'Назад', /^Финиш гонки/);
    // This post's log is seen empty first, so the entry counted after the reconnection is the
    // finish pressed below.
    await sees(marshal, 'Журнал · 0');
    await marshal.context().setOffline(true);

    const tile = button(rider, /^Дистанция: /);
    // Reads the first number in the tile's label. A label without one gives NaN, which is not
    // greater than anything, so the poll goes on.
    const km = async () => Number((await tile.getAttribute('aria-label'))?.match(/[\d.]+/)?.[0]);
    // 1.4 km is more than one lap of 1.26 km, so the track holds the whole course wherever on the
    // ring the recording began.
    await expect.poll(km, { timeout: 90_000 }).toBeGreaterThan(1.4);
    await press(marshal, '4', '0', '1', 'ФИНИШ #401');
    const saved = await text(marshal, /Время \d\d:\d\d:\d\d — отправим автоматически/).innerText();
    await finishRide(rider);
    await expect(button(rider, 'Открыть поездку')).toBeVisible({ timeout: 30_000 });

    await marshal.context().setOffline(false);
    await expect(text(marshal, 'Журнал · 1')).toBeVisible({ timeout: 30_000 });
    await sees(marshal, /\d\d:\d\d:\d\d/.exec(saved)![0]); // the time of the press, not of the delivery
    // The anchors let a duration such as 3:27 through and keep out clock times such as 14:03:27,
    // which stand on the same screen. The rider's screens must later show this very text.
    result = await text(marshal, /^\d+:\d\d$/).innerText();
  });

  await test.step('the organiser checks his track and finishes the race', async () => {
    await press(organiser, /^Соответствие эталону/, 'Проанализировать день 1');
    await sees(organiser, /Проверено: 1\s+С пропусками: 0/);
    await answer(organiser, 'Понятно');
    await press(organiser, 'Назад', /^Завершить событие/);
    await answer(organiser, 'Завершить');
    // Once the button is gone the finish has taken effect, and the rider can look for his result.
    await expect(button(organiser, /^Завершить событие/)).toBeHidden();
  });

  await test.step('he finds the result, the outing and his passport changed', async () => {
    await press(rider, 'Готово');
    await sees(rider, 'из 1 в классе Золото');
    await sees(rider, result);
    await sees(rider, 'Ваш трек соответствует маршруту на 100%');

    await press(rider, 'Открыть поездку');
    await sees(rider, 'Общее время');
    await sees(rider, result);
    await press(rider, 'Назад');
    await sees(rider, 'ИТОГИ ГОНКИ');
    await press(rider, 'Назад');

    expect(await openPassport(rider)).toBe(outingsBefore + 1);
    await sees(rider, /^подиум$/);
    await sees(rider, 'На тумбе');
    await openTab(rider, 'Выезды');
    await expect(button(rider, new RegExp(`^${TITLE} Гонка · Челябинская область`))).toBeVisible();
  });

  await test.step('he posts about it, and a friend comments', async () => {
    const post = `Пост · ${CAPTION}`;
    await openTab(rider, 'Публикации');
    await press(rider, 'Новый');
    await giveFile(rider, 'Галерея', 'server/media/seed/trail.jpg');
    await rider.getByLabel('Подпись').fill(CAPTION);
    await press(rider, 'Опубликовать');
    await expect(button(rider, post)).toBeVisible({ timeout: 30_000 });

    const friend = await pageOf('+79000000008');
    await friend.goto('/');
    // The feed may hold other posts with a comments button of the same name; the caption picks the
    // right one.
    const card = friend.getByRole('article').filter({ hasText: CAPTION });
    await card.getByRole('button', { name: 'Комментарии', exact: true }).click();
    await friend.getByRole('dialog').getByRole('textbox').fill('Поздравляю!');
    await press(friend, 'Отправить комментарий');
    await sees(friend, 'Комментарии · 1');

    // Opened only after the friend's comment is counted on her side, so the post loads with it.
    await press(rider, post);
    await sees(rider, 'Поздравляю!');
  });
});
