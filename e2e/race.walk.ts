/*
 * Follows a race from its announcement to the standings, as rider and as organiser. The event page
 * exists in two generations with different wording, so a table of differences runs one set of
 * tests over both; the tests after it stand alone. Much of the state is written straight into the
 * server's world, which saves long preparation, and the pages must then pick it up by opening,
 * reloading or refreshing. Requests seen by the server prove what was sent, in which order and how
 * often.
 */
import { type Page, type Route } from '@playwright/test';

import { type LocalServer } from '@server/index';
import { POINT } from '@server/world/course';
import { EVENT } from '@server/world/events';
import { detailsOf } from '@server/world/profile';
import { at } from '@server/world/time';
import { addAttempt, addMark, attemptsOf, qualification, raceDay } from '@server/world/timing/rows';

import { expect, test } from './walk';

const { ahead, today, past } = EVENT.race;
const ANNOUNCED = '240';

/**
 * Names match in part here, unlike an exact lookup, and hidden elements are left out. The last
 * visible match favours a window opened over the page.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name }).filter({ visible: true }).last();
const text = (page: Page, words: string | RegExp) => page.getByText(words).filter({ visible: true }).first();
const eventOf = ({ world }: LocalServer, id: string) => world.events.rows.find((row) => row.id === id)!;
/**
 * Gives undefined when the rider has no entry; the default rider is number 1.
 */
const entryOf = ({ world }: LocalServer, id: string, userId = 1) =>
  world.events.registrations.find((row) => row.eventId === id && row.userId === userId);
/**
 * Methods of the writing requests to a path, in order of arrival. Reads are left out because pages
 * may repeat them freely.
 */
const sent = ({ seen }: LocalServer, path: RegExp) =>
  seen.filter((one) => one.method !== 'GET' && path.test(one.path)).map(({ method }) => method);

/** Where the two pages ask for the same thing in different ways. */
const PAGES = [
  {
    name: 'first',
    raceV2: false,
    async register(page: Page) {
      await button(page, /Золото/).click();
      await button(page, 'Зарегистрироваться в класс').dblclick();
    },
    numbered: 'Стартовый номер: #',
    receiptSent: 'Чек на проверке у модератора',
  },
  {
    name: 'second',
    raceV2: true,
    async register(page: Page) {
      await page.getByRole('radio', { name: 'Золото' }).click();
      await button(page, 'Зарегистрироваться · Золото').dblclick();
    },
    numbered: 'Стартовый номер: ',
    receiptSent: 'Чек на проверке у организатора',
  },
];

for (const { name, raceV2, register, numbered, receiptSent } of PAGES) {
  test.describe(`the ${name} generation`, () => {
    test.beforeEach(({ server }) => {
      // Must happen before a page is opened, since the flag decides which generation is served.
      for (const id of [ahead, today, past, ANNOUNCED]) eventOf(server, id).raceV2 = raceV2;
    });

    test('a rider registers once, pays, changes class, and finds their start', async ({
      page,
      pageOf,
      server,
    }) => {
      // Triples the time allowed for the test.
      test.slow(); // two phones
      // Makes the browser look as if it had not yet been asked about notifications. It runs before
      // the page's own scripts, on the reload too, so it has to be set before the first
      // navigation.
      await page.addInitScript(() => Object.defineProperty(Notification, 'permission', { value: 'default' }));
      await page.goto(`/event/${ahead}`);
      // A slow answer keeps the work begun by the first press unfinished while the second press of
      // the double click lands.
      server.trouble({ path: '/profile/consents', delayMs: 400, times: 1 });
      await register(page);
      await button(page, 'Принимаю').click();
      await expect(text(page, 'На каком мотоцикле выступаете?')).toBeVisible();
      await button(page, /Yamaha/).click();
      await expect(text(page, `${numbered}107`)).toBeVisible();
      // Two presses, one registration.
      expect(sent(server, /^\/registrations$/)).toEqual(['POST']);
      expect(entryOf(server, ahead)).toMatchObject({ motorcycleId: expect.any(String), status: 'PENDING' });
      await button(page, 'Понятно').click();
      await button(page, 'Позже').click();

      // `\s` also accepts the non-breaking space that may separate the thousands.
      await button(page, /^Оплатить 3\s500 ₽/).click();
      await button(page, 'Загрузить чек').click();
      const chooser = page.waitForEvent('filechooser');
      await button(page, 'Файл PDF').click();
      await (await chooser).setFiles('server/media/seed/regulation.pdf');
      await expect(text(page, receiptSent)).toBeVisible();

      await button(page, 'Изменить класс').click();
      await button(page, /Серебро.*свободно/).click();
      // A new class brings a new number, 107 in the first and 207 in the second; the sign before
      // it is optional because the two generations differ.
      await expect(text(page, /Новый стартовый номер: #?207/)).toBeVisible();
      await button(page, 'Понятно').click();

      // Admission is written directly, without passing through an organiser's screen, so that the
      // rider can stand in the start list.
      entryOf(server, ahead)!.status = 'ADMITTED';
      const organiser = await pageOf('+79000000002');
      await organiser.goto(`/organizer/start-list?id=${ahead}`);
      await button(organiser, 'Создать ведомость').click();
      await button(organiser, /По линиям/).click();
      await button(organiser, 'Серебро: выше').click();
      await button(organiser, 'Сформировать ведомость').click();
      await button(organiser, 'Опубликовать').click();
      // The page and its confirmation have a button of the same name, hence the search inside the
      // dialog.
      await organiser.getByRole('dialog').getByRole('button', { name: 'Опубликовать' }).click();
      await expect(text(organiser, 'Опубликована')).toBeVisible();

      await page.reload();
      await expect(text(page, /^6-й/)).toBeVisible();
      // A published list fixes the classes; once it is deleted, the button comes back at the end
      // of the test.
      await expect(button(page, 'Изменить класс')).toBeHidden();
      server.trouble({ path: `/events/${ahead}/start-list`, status: 403, times: 1 });
      await button(page, /Ведомость/).click();
      await button(page, 'Повторить загрузку').click();
      await expect(text(page, /^По линиям · \d+ участник/)).toBeVisible();

      await button(organiser, 'Удалить').click();
      await organiser.getByRole('dialog').getByRole('button', { name: 'Удалить' }).click();
      await expect(text(organiser, 'Ведомость не создана')).toBeVisible();
      await button(page, 'Назад').click();
      await expect(button(page, 'Изменить класс')).toBeVisible();
    });

    test.describe('a rider of today’s race', () => {
      test.use({ as: '+79000000005' });

      test('follows the marks, and afterwards finds their shortcut', async ({ page, server }) => {
        const { world } = server;
        // Installed before the page loads so that its timers run on the controlled clock.
        await page.clock.install();
        await page.goto(`/event/${today}`);
        await expect(text(page, 'LIVE · ЛИДЕРБОРД')).toBeVisible();
        const [attempt] = attemptsOf(world, raceDay(today, 1), entryOf(server, today, 8)!.id);
        // Old marks are cleared first so that the time depends only on the two added below.
        attempt!.marks.length = 0;
        // Seconds after the start. The second finish mark counts: 3599 = 59 × 60 + 59, shown as
        // 59:59.
        for (const seconds of [600, 3599]) {
          const passed = new Date(Date.parse(attempt!.startTime) + seconds * 1000).toISOString();
          addMark(world, attempt!, POINT.day1.finish, passed);
        }
        // Sets off the page's periodic refresh without really waiting ten seconds.
        await page.clock.fastForward(10_000);
        await expect(text(page, '59:59')).toBeVisible();

        await page.getByText('День 2').click();
        await expect(text(page, '59:59')).toBeHidden();
        await page.getByText('День 1').click();
        await button(page, 'Все результаты').click();
        await button(page, /Алёна Соколова/).click();
        await expect(text(page, /Круг 2/)).toBeVisible();

        // Changed on the server while another page is open; going back must show the results
        // instead of the live board.
        eventOf(server, today).status = 'FINISHED';
        await page.goBack();
        await expect(text(page, 'ИТОГИ ГОНКИ')).toBeVisible();
        await button(page, /^Ваш трек соответствует/).click();
        await expect(button(page, /^Срезка .* показать на карте/)).toBeVisible();
      });
    });

    test('after the race its engine hours go to the garage, also over a broken line', async ({
      page,
      server,
    }) => {
      server.trouble({ path: '/garage', status: 403, times: 1 });
      await page.goto(`/event/${past}`);
      await expect(text(page, 'Не удалось загрузить гараж')).toBeVisible();
      await button(page, 'Повторить').click();
      await button(page, /Yamaha.* ч/).click();
      await button(page, 'Зафиксировать моточасы').click();
      // Typed with a decimal comma, stored as the number 301.5.
      await page.getByPlaceholder('напр. 124').fill('301,5');
      server.trouble({ path: `/events/${past}/race/log-moto-hours`, status: 500, times: 1 });
      await button(page, 'Записать в гараж').click();
      await expect(page.getByRole('alert')).toBeVisible();
      await button(page, 'Записать в гараж').click();
      await expect(text(page, 'Записано в гараж · 301.5 ч')).toBeVisible();
      expect(server.world.garage.readings.at(-1)).toMatchObject({ hours: 301.5 });
    });

    test('an announced race is remembered in the order of the presses, and claimed', async ({
      page,
      server,
    }) => {
      const watch = `/events/${ANNOUNCED}/watch`;
      await page.goto(`/event/${ANNOUNCED}`);
      server.trouble({ path: watch, status: 500, times: 1 });
      await button(page, 'Напомнить о гонке').click();
      await expect(page.getByRole('alert')).toBeVisible();

      // The second request to switch on takes 1.5 seconds, and the rider switches off in the
      // meantime.
      server.trouble({ path: watch, delayMs: 1500, times: 1 });
      await button(page, 'Напомнить о гонке').click();
      await button(page, 'Напоминание включено').click();
      // The failed attempt, the slow one, then the removal. If the removal overtook the slow
      // request, the rider would end up among the watchers, which the next check excludes.
      await expect.poll(() => sent(server, /watch$/)).toEqual(['POST', 'POST', 'DELETE']);
      await expect.poll(() => eventOf(server, ANNOUNCED).watchers).toEqual([]);

      await button(page, 'Это моё соревнование').click();
      await button(page, 'Отправить заявку').click();
      await expect(text(page, 'Телефон или почта нужны')).toBeVisible();
      await page.getByLabel('Контакт для связи *').fill(' org@example.org ');
      await button(page, 'Отправить заявку').click();
      await expect(text(page, 'Заявка на подтверждение отправлена')).toBeVisible();
    });
  });
}

test('a registration whose answer was lost on its way shows by itself', async ({ page, server }) => {
  // The server receives and stores the registration, but the browser sees a broken connection.
  const loseAnswer = (route: Route) => route.fetch().then(() => route.abort());
  await page.route('**/api/registrations', loseAnswer, { times: 1 });
  await page.goto(`/event/${ahead}`);
  await page.getByRole('radio', { name: 'Золото' }).click();
  await button(page, 'Зарегистрироваться · Золото').click();
  await button(page, 'Принимаю').click();
  await button(page, 'Пропустить').click();
  await expect(text(page, 'Нет соединения с сервером')).toBeVisible();
  // Appears without a reload or another press: after the error the page finds out for itself that
  // the entry exists.
  await expect(text(page, 'МОЯ РЕГИСТРАЦИЯ')).toBeVisible();
  expect(entryOf(server, ahead)).toBeTruthy();
});

test.describe('a rejected rider', () => {
  test.use({ as: '+79000000012' });

  test('applies again at a woman’s fee, and is led to the missing document', async ({ page, server }) => {
    Object.assign(entryOf(server, ahead, 12)!, {
      status: 'REJECTED',
      rejectReason: 'Нет страховки',
      paidAmount: 0,
    });
    detailsOf(server.world, 12).gender = 'F';
    await page.goto(`/event/${ahead}`);
    await expect(text(page, 'Нет страховки')).toBeVisible();
    await button(page, 'Подать заявку заново').click();
    await button(page, 'Принимаю').click();
    await button(page, 'Пропустить').click();
    await expect(text(page, 'Заявка подана заново')).toBeVisible();
    // Half of the 3 500 ₽ asked in the walk above.
    expect(entryOf(server, ahead, 12)).toMatchObject({ paymentAmount: 1750 });
    await button(page, 'Загрузить документы').click();
    await expect(page).toHaveURL(/documents\?focus=INSURANCE/);
  });
});

test.describe('the organiser', () => {
  test.use({ as: '+79000000002' });

  test('is offered no new start list while the published one cannot be read', async ({ page, server }) => {
    server.trouble({ path: `/events/${today}/start-list`, status: 403, times: 1 });
    await page.goto(`/organizer/start-list?id=${today}`);
    await expect(button(page, 'Повторить загрузку')).toBeVisible();
    // With the list unread, offering to create one would suggest that none exists.
    await expect(button(page, 'Создать ведомость')).toBeHidden();
    await button(page, 'Повторить загрузку').click();
    await expect(text(page, 'Опубликована')).toBeVisible();

    // A qualification attempt without marks counts as a rider still on the track, which brings up
    // the warning.
    attemptsOf(server.world, qualification(today), entryOf(server, today, 8)!.id)[0]!.marks.length = 0;
    await button(page, 'Настройки').click();
    await button(page, 'Сформировать ведомость').click();
    await expect(text(page, /На трассе \d+ уч\./)).toBeVisible();
    await button(page, 'Подождать').click();
    await button(page, 'Удалить').click();
    await page.getByRole('dialog').getByRole('button', { name: 'Удалить' }).click();
    await expect(text(page, 'Ведомость не создана')).toBeVisible();
    // Choosing to wait sent nothing: deletion is the only write.
    expect(sent(server, /start-list/)).toEqual(['DELETE']);
  });

  test('accepts one refused mark, removes the other, and reads the standings', async ({ page, server }) => {
    const marks = () =>
      attemptsOf(server.world, raceDay(today, 1), entryOf(server, today, 11)!.id)[0]!.marks.length;
    const before = marks();
    await page.goto(`/organizer/race-results?id=${today}&day=1`);
    await page.getByRole('button', { name: 'Принять' }).first().click();
    await page.getByRole('dialog').getByRole('button', { name: 'Принять' }).click();
    await expect(text(page, /Проезд №\d+ принят/)).toBeVisible();
    // Accepting turns the refused passage into exactly one more mark of this attempt.
    expect(marks()).toBe(before + 1);
    await button(page, 'Убрать').click();
    await expect(text(page, /Непринятые отметки/)).toBeHidden();

    // Gives one rider a second day before the standings are opened.
    const second = addAttempt(server.world, raceDay(today, 2), entryOf(server, today, 10)!.id, at(1, 9));
    addMark(server.world, second, POINT.day2.finish, at(1, 10));
    await page.goto(`/organizer/race-overall?id=${today}`);
    await expect(text(page, '1:21:34')).toBeVisible();
    await expect(text(page, /· неполный/)).toBeVisible();
  });
});
