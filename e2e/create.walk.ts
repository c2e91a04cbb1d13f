/*
 * Drives a browser through the forms that create and edit races, tours, trainings and friendly
 * rides, then checks the outcome on the screen and in the rows of the server's world. The helpers
 * fill in the day and the place alike for each creating form, and findInCalendar looks for the
 * result as a rider would. Failures are staged with server.trouble, which returns a function that
 * ends them, so a test acts once during the trouble and again after it. Where a test reloads over
 * unfinished work, it first waits until the app has written that work to IndexedDB.
 */
import { type Page } from '@playwright/test';

import { EVENT } from '@server/world/events';

import { expect, test } from './walk';

/**
 * The last visible match wins: when a sheet repeats the name of a button on the screen below, the
 * one later in the document is pressed. A string must match the whole name, while for a regular
 * expression exact has no effect.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true }).last();

test.use({ as: '+79000000002' });

/**
 * Goes one month on before choosing, so the 15th lies ahead on whatever day the test runs: on 20
 * March it picks 15 April, where the 15th of the open month would be past. The calendar has to
 * open on the current month for this.
 */
async function pickDay(page: Page, field: string) {
  await button(page, field).click();
  await button(page, 'Следующий месяц').click();
  // Only the number is fixed, with the space to end it; the rest of the button's name changes with
  // the month of the run.
  await button(page, /^15 /).click();
}

/** The region follows from the point. */
async function pickPlace(page: Page, row: string | RegExp) {
  await button(page, row).click();
  // A search that finds nothing comes first, to show that the same field can still be used after
  // it.
  await page.getByLabel('Место или координаты').fill('Где-то в лесу');
  await button(page, 'Найти').click();
  await expect(page.getByText('Не нашли — попробуйте иначе')).toBeVisible();
  // The commas are decimal signs here and the space parts the two numbers, so this is read as
  // 55.17 and 59.67.
  await page.getByLabel('Место или координаты').fill('55,17 59,67');
  await button(page, 'Найти').click();
  await button(page, 'Подтвердить место').click();
  // Nobody typed the region, so its name proves that the point was looked up. Callers go on to
  // publish only after this answer.
  await expect(page.getByText(/Челябинская область/).first()).toBeVisible();
}

/** All that would outlive the app's end by now. */
const written = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<string>((resolve) => {
        // Without a version number the database opens in whichever version the app gave it. The
        // app must have created it by then: a missing one would be opened empty, the transaction
        // would throw, and the promise would never settle.
        const opening = indexedDB.open('ostra-documents');
        opening.onsuccess = () => {
          const files = opening.result.transaction('files').objectStore('files').getAll();
          // All contents are joined into one string, so a caller can look for a fragment without
          // knowing which entry holds it.
          files.onsuccess = () => resolve(files.result.map(({ content }) => content).join());
        };
      }),
  );

async function findInCalendar(page: Page, title: string | RegExp) {
  await page.goto('/calendar');
  // How far down it stands depends on the day of the month.
  await expect(async () => {
    // The wheel turns in finally, which passes a failed look on, so toPass tries again 400 pixels
    // further down. The pointer is moved over the page first because the wheel scrolls whatever
    // lies under it. Being attached is enough; the row need not be inside the window.
    await expect(page.getByText(title).first())
      .toBeAttached({ timeout: 2000 })
      .finally(() => page.mouse.move(195, 500).then(() => page.mouse.wheel(0, 400)));
  }).toPass({ timeout: 30_000 });
}

test('a race is checked, warned of as a duplicate, and published once over a broken line', async ({
  page,
  server,
}) => {
  const mendRoles = server.trouble({ path: /^\/roles\/my/, status: 500 });
  await page.goto('/create?tab=outing');
  await expect(button(page, /^Выезд\. /)).toBeVisible();
  mendRoles(); // till then a verified organiser is not told to become one
  await button(page, 'Повторить').click();
  await button(page, /^Соревнование\. /).click();
  // The form is still empty, so this press must bring up the demand for a name and leave the form
  // open to be filled.
  await button(page, 'Черновик').click();
  await expect(page.getByText('Без наименования соревнование не опубликовать')).toBeVisible();
  await page.getByLabel('Наименование соревнования *').fill('Зимний кубок');
  await pickPlace(page, 'Указать место проведения на карте');
  await pickDay(page, 'Дата начала');
  await page.getByText('Золото', { exact: true }).click();
  await page.getByLabel('Цена тарифа «Основной тариф»').fill('4 000');

  // 19:00 UTC on 14 January is midnight of the 15th at UTC+5, the offset of Yekaterinburg. The
  // warning must therefore name Wednesday the 15th, not the 14th.
  const duplicates = [
    { id: '240', title: 'Кубок зимы', startDate: '2031-01-14T19:00:00Z', origin: 'IMPORT' },
  ];
  // Only the first POST is refused. Once the rider says that this is another race, the next one
  // gets through.
  server.trouble({ method: 'POST', path: /^\/events$/, status: 409, body: { duplicates }, times: 1 });
  // Creating the event works while publishing it does not, which leaves a half-made event for the
  // later presses to finish.
  const mend = server.trouble({ path: /publish$/, cut: 'before' });
  // The first press brings up a summary of the classes, and the second one, below, sends the race.
  await button(page, 'Опубликовать').click();
  await expect(page.getByText(/Золото: 1 круг/)).toBeVisible();
  await button(page, 'Опубликовать').click();
  await expect(page.getByText('ср, 15 янв · анонс без организатора')).toBeVisible();
  await button(page, 'Это другое соревнование').click();
  await expect(page.getByText(/^Создание не закончено/)).toBeVisible();

  mend();
  await button(page, 'Опубликовать').click();
  await expect(page.getByText('Проверьте классы')).toBeVisible();
  await button(page, 'Опубликовать').click();
  await button(page, 'Позже').click();
  await expect(page).not.toHaveURL(/create/);
  // An array given to toMatchObject must agree in length too, so a second race made by the
  // repeated presses would fail here. The timezone was typed nowhere and comes from the point, and
  // the price typed with a space is kept as the number 4000.
  expect(server.world.events.rows.filter(({ title }) => title === 'Зимний кубок')).toMatchObject([
    { status: 'PUBLISHED', timezone: 'Asia/Yekaterinburg', priceTiers: [{ price: 4000 }] },
  ]);
  await findInCalendar(page, 'Зимний кубок');
});

test('a tour reaches the calendar with the day that was typed last', async ({ page, server }) => {
  await page.goto('/organizer/create-tour');
  await page.getByLabel('Наименование тура *').fill('Пять перевалов');
  await pickPlace(page, /на карте/);
  await pickDay(page, 'Дата начала');
  await page.getByLabel('День 2: название').fill('Днёвка');
  // The press follows straight on the typing, so the title of day 2 must already be in the form's
  // data when publishing reads it. The second click of the pair must do no harm.
  await button(page, 'Опубликовать').dblclick();
  await expect(page.getByText('«Пять перевалов» — тур опубликован')).toBeVisible();
  expect(server.world.events.rows.at(-1)!.dailyProgram?.[1]?.title).toBe('Днёвка');
  await findInCalendar(page, 'Пять перевалов');
});

test('a training reaches the calendar with its route', async ({ page, server }) => {
  await page.goto('/organizer/create-training');
  await pickDay(page, 'Дата');
  await pickPlace(page, 'Место проведения на карте');
  await button(page, 'Показать дополнительные поля').click();
  // The wait begins before the press and is awaited after it; otherwise the chooser could open
  // with nobody listening.
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Загрузить GPX-файл маршрута').click();
  // The two points lie 0.1 degree of latitude apart. A degree is about 111 km, which gives the
  // 11.1 km expected on the page and in the row.
  const buffer = Buffer.from('<trkpt lat="55" lon="60"/><trkpt lat="55.1" lon="60"/>');
  await (await chooser).setFiles({ name: 'круг.gpx', mimeType: 'text/xml', buffer });
  await expect(page.getByText('2 точки · 11,1 км')).toBeVisible();
  await button(page, 'Опубликовать').click();
  // The row is read only after the page has moved on to the event, when the publishing is known to
  // be over.
  await expect(page).toHaveURL(/\/event\//);
  expect(server.world.events.rows.at(-1)).toMatchObject({
    type: 'TRAINING',
    friendlyRoute: { distanceKm: 11.1 },
  });
  // No name was typed, so the training is found by one made of its kind and its day.
  await findInCalendar(page, /^Тренировка 15 /);
});

test('a friendly ride reaches the calendar, and names whom it could not invite', async ({ page, server }) => {
  await page.goto('/organizer/create-friendly');
  await expect(button(page, 'Создать выезд')).toBeDisabled();
  await pickDay(page, 'Дата');
  await pickPlace(page, 'Место сбора на карте');
  const mend = server.trouble({ path: /^\/friends$/, status: 500 });
  await button(page, 'Пригласить друзей или клуб').click();
  await expect(page.getByText('Не все друзья и клубы загрузились')).toBeVisible();
  // While the friends cannot be loaded, nobody knows whether there are none. The text for an empty
  // list must not stand in for the failure.
  await expect(page.getByText(/^Друзей в приложении нет/)).toHaveCount(0);
  mend();
  await button(page, 'Повторить').click();
  await page.getByLabel('Номер телефона или Ostra ID').fill('+79990000000');
  await button(page, 'Добавить по номеру или Ostra ID').click();
  await button(page, /^Пригласить: /).click();
  await page
    .getByRole('switch', { name: /^Пригласить клуб/ })
    .first()
    .click();
  // This number is typed but not added with its own button. Finishing must take it along all the
  // same, for the message below names two numbers that could not be invited.
  await page.getByLabel('Номер телефона или Ostra ID').fill('+79990000001');
  await button(page, 'Готово · приглашённых: 2 · клубов: 1').click();
  await button(page, 'Создать выезд').click();
  await expect(
    page.getByText(
      /^Не удалось пригласить: \+7 \(999\).*, \+7 \(999\).*\. Выезд создан\. .*отправлено: 1\. /,
    ),
  ).toBeVisible();
  await findInCalendar(page, /^Выезд 15 /);
});

test('what the end of the app has left unsent of a published ride is asked about in the next form', async ({
  page,
  server,
}) => {
  await page.goto('/organizer/create-friendly');
  await pickDay(page, 'Дата');
  await pickPlace(page, 'Место сбора на карте');
  await button(page, 'Показать дополнительные поля').click();
  await page.getByLabel('Строка под названием').fill('Тихий темп');
  await button(page, 'Пригласить друзей или клуб').click();
  await page.getByLabel('Номер телефона или Ostra ID').fill('+79000000005');
  await button(page, /^Готово/).click();
  // What follows the publishing never leaves the phone.
  await page.route(/invites$|events\/\d+$/, (route) =>
    route.request().method() === 'GET' ? route.continue() : undefined,
  );
  // For anything but a GET the route above neither continues nor answers, so the invitations and
  // the extra fields hang without an error while the ride itself gets published.
  await button(page, 'Создать выезд').click();
  // The reload must wait until the record of the publishing is stored, or the next form would have
  // nothing to ask about.
  await expect.poll(() => written(page)).toContain('"publish":true');
  const ride = () => server.world.events.rows.at(-1)!;
  expect([ride().type, ride().status]).toEqual(['FRIENDLY', 'PUBLISHED']);
  await page.reload();
  // The routes are lifted only after the reload has ended the requests that hung on them; what is
  // sent from here on reaches the server.
  await page.unrouteAll();
  await expect(
    page.getByText(/опубликован, но не отправлено: приглашения \(\+7 .*-05\), оформление/),
  ).toBeVisible();
  await button(page, 'Отправить').click();
  await expect(page.getByText(/Приглашений отправлено: 1/)).toBeVisible();
  // Both leftovers have arrived: the invitation, filed under the id of the user whose number ends
  // in 05, and the line under the title.
  expect(ride()).toMatchObject({ invites: { 5: 'PENDING' }, outingInfo: { tagline: 'Тихий темп' } });
  // A disabled button means a blank form. The published ride must not come back as an unfinished
  // one, or it could be created a second time.
  await expect(button(page, 'Создать выезд')).toBeDisabled();
});

test('a tour that was left in the middle is taken up again, and its half-made event is finished once', async ({
  page,
  server,
}) => {
  const toTour = () => button(page, /^Эндуро тур\. /).click();
  // A locator looks the field up anew at each use, so this one still serves after the reload and
  // on the page opened at the end.
  const title = page.getByLabel('Наименование тура *');
  await page.goto('/create?tab=outing');
  await toTour();
  await title.fill('Пять перевалов');
  await page.getByLabel('День 2: название').fill('Днёвка');
  // A look at the map chooses nothing.
  await button(page, /на карте/).click();
  await page.getByLabel('Место или координаты').fill('55,17 59,67');
  await button(page, 'Найти').click();
  await expect(page.getByText('55.170000, 59.670000')).toBeVisible();
  await button(page, 'Закрыть').click();
  // Waits for the map to go, so that the press of «Назад» falls on the form.
  await expect(button(page, 'Подтвердить место')).toHaveCount(0);
  await button(page, 'Назад').click();
  await toTour();
  await expect(page.getByText('Здесь то, что вы не успели сохранить')).toBeVisible();
  await expect(title).toHaveValue('Пять перевалов');
  // The typed text comes back, but the point that was only looked at and never confirmed must not.
  await expect(page.getByText('Точка выбрана')).toHaveCount(0);

  await pickPlace(page, /на карте/);
  await pickDay(page, 'Дата начала');
  const mend = server.trouble({ path: /publish$/, cut: 'before' });
  await button(page, 'Опубликовать').click();
  await expect(page.getByText(/^Создание не закончено/)).toBeVisible();
  // The stored form must already know of the event made on the server. After the reload that is
  // what lets the next press finish this event instead of making another.
  await expect.poll(() => written(page)).toContain('"event":{');
  mend();
  await page.reload();
  await expect(page.getByLabel('День 2: название')).toHaveValue('Днёвка');
  // The name changes after the event was created, so finishing has to send the new name and not
  // merely publish what is there.
  await title.fill('Шесть перевалов');
  await button(page, 'Опубликовать').click();
  await expect(page.getByText('«Шесть перевалов» — тур опубликован')).toBeVisible();
  // The filter would catch an event left under the old name as well, and the lengths must agree,
  // so one row proves that nothing was made twice. The empty objects ask only that days 1 and 3
  // exist.
  expect(server.world.events.rows.filter(({ title }) => title?.endsWith('перевалов'))).toMatchObject([
    { title: 'Шесть перевалов', status: 'PUBLISHED', dailyProgram: [{}, { title: 'Днёвка' }, {}] },
  ]);
  await page.goto('/organizer/create-tour');
  await expect(title).toHaveValue('');
});

test('a tap on the map chooses the place, and leaves the map as it is', async ({ page }) => {
  await page.goto('/organizer/create-friendly');
  await button(page, 'Место сбора на карте').click();
  await page.getByLabel('Место или координаты').fill('55.17, 59.67');
  await button(page, 'Найти').click();
  const searched = page.getByText('55.170000, 59.670000');
  await expect(searched).toBeVisible();
  // Unlike a locator, a handle stays bound to this very canvas. If the tap made the page build a
  // new map, the old canvas would be detached and the last check would fail.
  const map = (await page.locator('canvas.maplibregl-canvas').elementHandle())!;
  // The map may not take the first tap yet, so the tap is repeated until the coordinates from the
  // search give way to those of the tapped point.
  await expect(async () => {
    await map.click({ position: { x: 60, y: 300 } });
    await expect(searched).toBeHidden({ timeout: 1500 });
  }).toPass();
  expect(await map.evaluate((canvas) => canvas.isConnected)).toBe(true);
});

test('a draft keeps what was being typed when its card was folded, and shows in the calendar', async ({
  page,
  server,
}) => {
  await page.goto('/organizer/create-training');
  await pickDay(page, 'Дата');
  await pickPlace(page, 'Место проведения на карте');
  await button(page, 'Показать дополнительные поля').click();
  await page.getByRole('textbox', { name: 'Добавить услугу' }).fill('Прокат');
  await button(page, 'Добавить услугу').click();
  await button(page, 'Добавить чат или группу').click();
  await page.getByLabel('Ссылка на чат').fill('chat.example/enduro');
  const newService = page.getByRole('textbox', { name: 'Добавить услугу' });
  // The name is typed but its add button is not pressed; after folding and unfolding it must stand
  // among the services.
  await newService.fill('Фото');
  // The price has to be the last field touched. The dispatched click below moves no focus, so the
  // card folds while this field still holds it, and 3000 must survive that.
  await page.getByLabel('Цена услуги Прокат').fill('3000');
  // On a phone the field keeps its focus through the press.
  await button(page, 'Свернуть дополнительные поля').dispatchEvent('click');
  await expect(newService).toBeHidden();
  await button(page, 'Показать дополнительные поля').click();
  await expect(page.getByLabel('Название услуги').last()).toHaveValue('Фото');
  await button(page, 'Черновик').click();
  await expect(page).toHaveURL(/calendar/);
  await expect(page.getByText(/^Тренировка 15 /).first()).toBeAttached();
  // Nested arrays are compared by length as well: one service, with its price as a number, and one
  // link, kept just as it was typed.
  expect(server.world.events.rows.at(-1)).toMatchObject({
    status: 'DRAFT',
    extraServices: [{ price: 3000 }],
    chatLinks: [{ url: 'chat.example/enduro' }],
  });
});

test('a race whose form was left in the middle of its save is published, and takes no screen away', async ({
  page,
  server,
}) => {
  await page.goto('/create?tab=outing');
  await button(page, /^Соревнование\. /).click();
  await page.getByLabel('Наименование соревнования *').fill('Зимний кубок');
  await pickPlace(page, 'Указать место проведения на карте');
  await pickDay(page, 'Дата начала');
  await page.getByText('Золото', { exact: true }).click();
  let leave = () => {};
  // The executor runs at once, so leave is already the promise's resolve when this line ends; the
  // empty function above is never called.
  const left = new Promise<void>((resolve) => (leave = resolve));
  // Holds the publishing request until leave is called, which gives the test time to walk away
  // from the form in the middle of the save.
  await page.route('**/publish', (route) => left.then(() => route.continue()));
  await button(page, 'Опубликовать').click();
  await expect(page.getByText('Проверьте классы')).toBeVisible();
  await button(page, 'Опубликовать').click();
  await button(page, 'Назад').click();
  // The form must be gone before the request is let through, or the test would not show what a
  // late answer does to another screen.
  await expect(page.getByText('ОБЩИЕ СВЕДЕНИЯ')).toHaveCount(0);
  leave();
  await expect(page.getByText('Соревнование опубликовано')).toBeVisible();
  // The rider has moved on, so the success is told by a message alone. The offer to set up the
  // tracks would take the place of the screen now open.
  await expect(button(page, 'К настройке трасс')).toHaveCount(0);
  await expect(page).toHaveURL(/\/create\?/);
  expect(server.world.events.rows.at(-1)?.status).toBe('PUBLISHED');
});

test('a class with riders is removed when the race is saved, and not before', async ({ page, server }) => {
  const ridersIn = (name: string) =>
    server.world.events.registrations.filter(
      (one) => one.eventId === EVENT.race.ahead && one.class?.name === name,
    ).length;
  // Counted beforehand so that the test does not depend on the numbers in the world. With 3 in
  // bronze and 5 in silver, say, the end must be 0 and 8.
  const [bronze, silver] = [ridersIn('BRONZE'), ridersIn('SILVER')];
  await page.goto(`/organizer/edit-race?id=${EVENT.race.ahead}`);
  await expect(page.getByText('Изменений нет')).toBeVisible();
  await button(page, /^Убрать класс Бронза: заявок/).click();
  await button(page, /^Перевести в «Серебро»/).click();
  await expect(page.getByText(/«Бронза» будет убран при сохранении/)).toBeVisible();
  await button(page, 'Назад').click();
  await button(page, 'Остаться').click();
  // Choosing where the riders go is only a plan held by the form. Until it is saved, the
  // registrations on the server stay as they were.
  expect(ridersIn('BRONZE')).toBe(bronze);

  await button(page, 'Сохранить изменения').click();
  await expect(page.getByText('Изменения сохранены')).toBeVisible();
  expect([ridersIn('BRONZE'), ridersIn('SILVER')]).toEqual([0, bronze + silver]);
});

test('a class that somebody enters while it is being removed is asked about', async ({ page, server }) => {
  const { rows, registrations } = server.world.events;
  const race = rows.find(({ id }) => id === EVENT.race.ahead)!;
  // Put into the world before the page loads, so the form opens with a class that has no riders.
  race.classes!.push({ id: 'pro', name: 'PRO', numberFrom: 1, numberTo: 99, maxRiders: 5 });
  await page.goto(`/organizer/edit-race?id=${race.id}`);
  // With no entries the class goes without a question; compare the bronze one above, whose button
  // names its entries.
  await button(page, 'Убрать класс Профи').click();
  const entry = { id: 'late', eventId: race.id, userId: 40, classId: 'pro', class: { name: 'PRO' } };
  // The entry arrives after the class was marked for removal and before the save, so the form
  // knows nothing of it.
  registrations.push({ ...entry, status: 'ADMITTED' });
  await button(page, 'Сохранить изменения').click();
  await expect(page.getByText('Убрать класс «Профи»?')).toBeVisible();
  // Still four, the added one included: the save must stop and ask before it drops a class
  // somebody has entered.
  expect(race.classes).toHaveLength(4);
  await button(page, /^Отменить заявки участников/).click();
  await expect(page.getByText(/«Профи» будет убран при сохранении: заявок 1/)).toBeVisible();
  await button(page, 'Сохранить изменения').click();
  await expect(page.getByText('Изменения сохранены')).toBeVisible();
  expect([race.classes!.length, registrations.some(({ id }) => id === 'late')]).toEqual([3, false]);
});

test('the links of an announcement that were not saved stay in the form', async ({ page, server }) => {
  const announced = server.world.events.rows.find(({ origin }) => origin === 'IMPORT')!;
  // The row is prepared before the page reads it, with an organiser filed under the user id and
  // one class.
  Object.assign(announced, { staff: { 2: 'organizer' }, classes: [{ id: '1', name: 'GOLD' }] });
  await page.goto(`/organizer/edit-race?id=${announced.id}`);
  await page.getByLabel('Ссылка на регистрацию').fill('https://race.example/entry');
  // Only the request for the links fails, and only once. The rest of the save goes through, so the
  // message must name the links alone as unsaved.
  server.trouble({ path: /afisha$/, status: 500, times: 1 });
  await button(page, 'Сохранить изменения').click();
  await expect(page.getByText(/кроме ссылок на запись и схему/)).toBeVisible();
  // Nothing is typed again before this press: the form must still count the links as a change, or
  // there would be nothing to send.
  await button(page, 'Сохранить изменения').click();
  await expect.poll(() => announced.externalRegUrl).toBe('https://race.example/entry');
});
