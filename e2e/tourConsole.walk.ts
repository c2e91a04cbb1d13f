/*
 * Walks through the consoles from which a tour, a training and a friendly ride are run, mostly as
 * the organiser. The tests work on both ends: they press what is on the screen, and they prepare
 * or check rows in `server.world` directly. `server.trouble` delays or spoils the requests that
 * match it, until its returned function is called or its `times` are used up. Within a test the
 * order matters, because counts on the screen follow from the presses before them.
 */
import { type Page } from '@playwright/test';

import { EVENT } from '@server/world/events';

import { handOf } from './hand';
import { expect, test } from './walk';

const ID = EVENT.tour.ahead;
const CONSOLE = `/organizer/manage-tour?id=${ID}`;
/**
 * Anchored at both ends so that trouble meets the load of the event itself and not requests for
 * paths beneath it, such as its waitlist.
 */
const EVENT_PATH = new RegExp(`^/events/${ID}$`);

/**
 * Takes the last visible match, so a confirmation opened over a screen wins over a button of the
 * same name beneath. The locator is resolved anew at each use and can be made before the page is
 * loaded.
 */
const shown = (page: Page, role: 'button' | 'tab' | 'textbox', name: string | RegExp) =>
  page.getByRole(role, { name, exact: true }).filter({ visible: true }).last();
const see = (page: Page, text: string | RegExp) =>
  expect(page.getByText(text).filter({ visible: true }).first()).toBeVisible();

async function press(page: Page, ...names: (string | RegExp)[]) {
  for (const name of names) await shown(page, 'button', name).click();
}
async function openTab(page: Page, ...names: (string | RegExp)[]) {
  for (const name of names) await shown(page, 'tab', name).click();
}

test.use({ as: '+79000000002' });

test('nothing typed is lost to a load, a failed load or a save', async ({ page, server }) => {
  // Looked up at each call, so the checks do not depend on a save keeping the same row object.
  const stored = () => server.world.events.rows.find(({ id }) => id === ID)!;
  const title = shown(page, 'textbox', 'Название');
  // Leaves the console by a link within the app, so that `goBack` returns to it through the
  // history.
  const visitAChat = async () => {
    await openTab(page, /^Люди/);
    await press(page, 'Написать Пётр Семёнов');
    await expect(page).toHaveURL(/chat/);
  };
  await page.goto(CONSOLE);

  // Back from a chat the console loads again, and the organiser is quicker.
  await visitAChat();
  // Changed behind the page's back: once the new region is on the screen, the second load must
  // have arrived.
  stored().city = 'Пермский край';
  // The two seconds leave time to type the title before the answer comes. Waiting for the region
  // and only then reading the title shows that the late answer did not overwrite it.
  server.trouble({ method: 'GET', path: EVENT_PATH, delayMs: 2000, times: 1 });
  await page.goBack();
  await openTab(page, 'Тур', 'Основное');
  await title.fill('Тропа восьми');
  await see(page, /3 дня · Пермский край/);
  await expect(title).toHaveValue('Тропа восьми');

  await visitAChat();
  // Without `times` each load of the event fails until `mend()`, including any that the page
  // repeats by itself.
  const mend = server.trouble({ method: 'GET', path: EVENT_PATH, status: 404 });
  await page.goBack();
  await see(page, /Не удалось обновить/);
  mend();

  await openTab(page, 'Тур');
  // The minus is to be dropped: the row checked below holds a duration of 4.
  await shown(page, 'textbox', 'Дней').fill('-4');
  await shown(page, 'textbox', 'Лимит мест').fill('5');
  await press(page, 'Сохранить изменения');
  // A limit of 5 is refused because 11 are already in the tour; 13 is accepted and lets one in
  // from the queue.
  await see(page, /уже 11/);
  await shown(page, 'textbox', 'Лимит мест').fill('13');
  // A Wi-Fi sign-in page answers 200 with HTML. The status alone would look like a save, so the
  // body has to be recognised as no answer from the server.
  const signIn = server.trouble({ method: 'PUT', status: 200, body: '<html>Войдите в Wi-Fi</html>' });
  await press(page, 'Сохранить изменения');
  await see(page, /Нет связи/);
  signIn();
  // The save takes a second, and the title is changed again while it is under way. The server must
  // get the title as it was at the press, and the later one must stay in the field as unsaved.
  server.trouble({ method: 'PUT', delayMs: 1000, times: 1 });
  await press(page, 'Сохранить изменения');
  await title.fill('Тропа восьми братьев');
  await see(page, 'Сохранено · из листа ожидания: 1');
  expect(stored()).toMatchObject({ title: 'Тропа восьми', durationDays: 4 });

  // The unsaved title makes leaving a question. It is answered twice: first by staying, then by
  // saving on the way out.
  await press(page, 'Назад', 'Остаться', 'Назад', 'Сохранить и выйти');
  await expect(page).not.toHaveURL(/manage-tour/);
  expect(stored().title).toBe('Тропа восьми братьев');
});

test('what is typed beside the form outlasts another tab, a failed load and a slip of the finger', async ({
  page,
  server,
}) => {
  const requirement = shown(page, 'textbox', /^Опыт от года/);
  const note = shown(page, 'textbox', 'Заметка команды');
  // Fails the request for the team alone, so the tab has to report it and offer a retry of its
  // own.
  const mendTeam = server.trouble({ path: /admins$/, status: 400 });
  await page.goto(`${CONSOLE}&tab=team`);
  await see(page, 'Не удалось загрузить команду');
  mendTeam();
  await press(page, 'Повторить');
  await see(page, 'На маршруте');

  await openTab(page, /^Люди/);
  await press(page, 'Сергей Морозов, открыть карточку');
  await note.fill('Везёт прицеп');
  // The acceptance goes through, but the load after it fails. The note typed in the card was not
  // part of either and has to survive both.
  const mend = server.trouble({ method: 'GET', path: EVENT_PATH, status: 404 });
  await press(page, 'Принять');
  await see(page, /Не удалось обновить/);
  mend();
  await page.keyboard.press('Escape');
  // Escape with an unsaved note asks first. Staying, going to the payment sheet and back, and
  // opening the card again must all leave the note in its field.
  await press(page, 'Остаться', 'Сумма и внесённое', 'Отмена', 'Сергей Морозов, открыть карточку');
  await expect(note).toHaveValue('Везёт прицеп');
  await press(page, 'Снять с тура…', /^Другая причина/);
  const reason = page.getByPlaceholder(/^Например: нужна справка/);
  await reason.fill('Перенёс на осень');
  // Refused once, with a reason from the server: the sheet shows that reason and keeps what was
  // typed.
  server.trouble({ path: /reject$/, status: 400, body: { error: 'Заявка занята' }, times: 1 });
  await press(page, 'Отклонить');
  await see(page, 'Заявка занята');
  await expect(reason).toHaveValue('Перенёс на осень');
  await press(page, 'Отмена');

  await openTab(page, 'Тур', 'Условия');
  // Typed into the line for a new requirement but not added to the list, which is why the question
  // on leaving mentions it apart from the announcement.
  await requirement.fill('Своя рация');
  await openTab(page, 'Обзор');
  await choose(page, 'Опубликовать анонс', 'server/media/seed/ford.jpg');
  await shown(page, 'textbox', 'Подпись к анонсу').fill('Одно место на тропу');
  await press(page, 'Назад');
  await see(page, 'Набранная строка не добавлена. Анонс не опубликован.');
  await press(page, 'Остаться');
  await openTab(page, 'Тур');
  await expect(requirement).toHaveValue('Своя рация');
  await openTab(page, 'Обзор');
  // Neither file nor caption is given again: the draft has outlasted the change of tabs.
  await press(page, 'Опубликовать');
  await see(page, 'Анонс опубликован');
  await page.goto('/');
  await see(page, 'Одно место на тропу');
});

test('bookings or a queue that could not be read are not shown as none', async ({ page, server }) => {
  // Two separate failures, lifted one after the other, so each list is seen to report its own
  // error while the other is in order.
  const waitlist = server.trouble({ path: /waitlist$/, status: 400 });
  const bookings = { path: /^\/registrations\/event/, status: 400, body: { error: 'Заявки недоступны' } };
  const mend = server.trouble(bookings);
  await page.goto(`${CONSOLE}&tab=people`);
  await see(page, 'Заявки недоступны');
  mend();
  await press(page, 'Повторить', 'Лист ожидания');
  await see(page, 'Лист ожидания не загрузился');
  waitlist();
  await press(page, 'Повторить');
  await see(page, 'Николай Тарасов');
});

test('riders are admitted, pay, get a discount, and come in from the queue', async ({ page, server }) => {
  await page.goto(CONSOLE);
  await press(page, '2 новые заявки. Разобрать');
  // The second click comes before the first request is answered; the count of requests below must
  // still be one.
  await shown(page, 'button', 'Принять Азат Хасанов').dblclick();
  await see(page, 'Азат Хасанов в туре');
  expect(server.seen.filter(({ path }) => path.endsWith('/admit'))).toHaveLength(1);

  await press(page, /^Чеки/, 'Сергей Морозов, открыть карточку', 'Принять');
  await expect(page.getByText('Участник прислал чек')).toBeHidden();
  await press(page, 'Изменить доп. услуги и скидку', 'В процентах');
  await page.getByRole('checkbox', { name: /^Доставка техники/ }).click();
  await shown(page, 'textbox', 'Скидка участнику').fill('120');
  await see(page, 'Процент — от 1 до 100');
  await shown(page, 'textbox', 'Скидка участнику').fill('10');
  // `\s` also matches the no-break space that may part the thousands. With 1 250 left out of 29
  // 250, the booking has 28 000 paid in; entering the whole sum closes the rest.
  await see(page, /К доплате: 1\s250/);
  await press(page, 'Сохранить');
  await see(page, /из 29\s250/);
  await press(page, 'Сумма и внесённое', 'Вся сумма', 'Сохранить');
  await press(page, /^Участники: /);
  await see(page, /Оплачено 29\s250/);

  await press(page, /^Не оплатили/, 'Напомнить об оплате · 3');
  // One refusal only: the first sending fails and keeps the text, the second reaches all three.
  server.trouble({ path: /notify$/, status: 400, times: 1 });
  await page.getByPlaceholder(/^Например: сбор/).fill('Ждём оплату до пятницы');
  // Closes the sheet with the text in it; opened again, it must still have the words.
  await page.keyboard.press('Escape');
  await press(page, 'Напомнить об оплате · 3');
  await press(page, 'Отправить');
  await see(page, /Попробуйте ещё раз/);
  await expect(page.getByPlaceholder(/^Например: сбор/)).toHaveValue('Ждём оплату до пятницы');
  await press(page, 'Отправить');
  await see(page, 'Отправлено: 3');

  await press(page, /^Лист ожидания/, 'Пригласить Глеб Костин сейчас');
  await see(page, 'Ждут решения · 2');
  // The seat that a refusal frees goes to the first in the queue.
  await press(page, 'Отклонить Роман Белых', 'Нет мест');
  await expect(shown(page, 'button', 'Принять Николай Тарасов')).toBeVisible();

  await press(page, /^Без документов/, 'Юлия Фёдорова, открыть карточку', 'Проверить документы');
  await page.getByPlaceholder(/^Имя или номер/).fill('Фёдорова');
  await press(page, 'Принять: Страховка');
  // Unanchored, this would also match inside "Принять" on the buttons for the other papers.
  await see(page, /^Принят$/);
});

test('prices are changed, bookings repriced, and the tour repeated, published, cancelled and deleted', async ({
  page,
  server,
}) => {
  await page.setViewportSize({ width: 390, height: 1300 });
  await page.goto(`${CONSOLE}&tab=tour`);
  await openTab(page, 'Цены и услуги');
  await shown(page, 'textbox', 'Базовая цена, ₽').fill('30 000 ₽');
  const hand = await handOf(page, 'mouse');
  // `shown` takes the last handle in sight, so the bottom service is the one carried upwards; the
  // order of the stored ids is checked after the save.
  await shown(page, 'button', 'Переместить').hover();
  await hand.down(shown(page, 'button', 'Переместить'));
  // The press is held still for a moment before it moves, so that it can count as a hold and not
  // as a scroll.
  await page.waitForTimeout(300);
  await hand.drag(0, -152);
  await hand.up();
  await press(page, /^Одноместный номер, /, 'Удалить услугу', 'Удалить');

  await openTab(page, 'Витрина');
  // The upload lasts a second, and variant 1 is deleted meanwhile. The photo must end up with the
  // variant it was chosen for, though that one has moved up a place in the list.
  server.trouble({ path: /tour-photo$/, delayMs: 1000 });
  const chooser = page.waitForEvent('filechooser');
  await press(page, 'Заменить фото: Фото номера');
  await (await chooser).setFiles('server/media/seed/ford.jpg');
  await press(page, 'Удалить вариант 1');
  await expect(page.locator('img[src*="uploads/"]')).toBeAttached();

  await press(page, 'Сохранить изменения');
  await see(page, 'исключена из тура');
  // Ten of the bookings take the new prices; the one left out is still counted as having old
  // prices when the tab is opened again.
  await press(page, 'Пересчитать (10)');
  await see(page, 'Заявки пересчитаны: 10');
  const { extraServices, tourInfo } = server.world.events.rows.find(({ id }) => id === ID)!;
  expect(extraServices?.map(({ id }) => id)).toEqual(['delivery', 'rent']);
  expect(tourInfo?.stay?.options).toMatchObject([
    { title: 'Одноместный номер', photo: expect.stringContaining('uploads/') },
  ]);
  await openTab(page, 'Цены и услуги');
  await see(page, 'Заявок со старыми ценами тура или доп. услуг: 1');

  await openTab(page, 'Условия');
  // From here on the page is at the copy, with none of its 12 seats taken, so the cancelling and
  // deleting below are done to it.
  await press(page, 'Повторить на другие даты', 'Создать копию', 'Опубликовать событие', 'Опубликовать');
  await see(page, '0 из 12 мест');
  await openTab(page, 'Тур', 'Условия');
  await press(page, 'Отменить тур');
  // The confirmation's button has the same name as the one that opens it. Seeing its text first
  // makes sure that the second press meets the confirmation.
  await see(page, 'Участники увидят, что тур отменён.');
  await press(page, 'Отменить тур');
  await see(page, /^Отменён$/);
  await press(page, 'Удалить тур', 'Удалить');
  await expect(page).not.toHaveURL(/manage-tour/);
});

test('the group is roomed and staffed, and a guide sees it without the money', async ({
  page,
  pageOf,
  server,
}) => {
  await page.goto(`${CONSOLE}&tab=tour`);
  await openTab(page, 'Расселение');
  // With each save held for 700 ms, the presses overtake the answers. The count of 6 is right only
  // if no late answer undoes a newer change.
  const mend = server.trouble({ method: 'PUT', delayMs: 700 });
  await press(
    page,
    'Выселить Антон Рябов',
    'Поселить Юлия Фёдорова',
    /^Номер 2 · 1/,
    'Расселить остальных по порядку',
  );
  await see(page, 'Расселено: 6');
  mend();
  await page.getByRole('switch', { name: 'Показать расселение участникам' }).click();
  await see(page, /уведомлено: 11/);
  server.trouble({ method: 'PUT', status: 400, times: 1 });
  await press(page, 'Выселить Юлия Фёдорова');
  await see(page, /Попробуйте ещё раз/);
  // The rider was taken out of the room on the screen before the refusal or not at all; either way
  // the button must be there afterwards.
  await expect(shown(page, 'button', 'Выселить Юлия Фёдорова')).toBeVisible();

  await openTab(page, /^Люди/);
  await press(page, 'Кирилл Зуев, открыть карточку', 'Сделать гидом или техпомощью');
  await page.getByRole('radio', { name: 'Замыкающий' }).click();
  await page.getByRole('checkbox', { name: 'Ещё и техпомощь' }).click();
  await press(page, 'Назначить: замыкающий гид + техпомощь');
  await see(page, 'Кирилл Зуев теперь замыкающий гид и техпомощь');

  const guide = await pageOf('+79000000011');
  await guide.goto(`/organizer/tour-crew?id=${ID}`);
  await see(guide, '9 в туре · вы в команде');
  await press(guide, 'Дарья Мельникова, открыть карточку');
  await shown(guide, 'textbox', 'Заметка команды').fill('Приедет к ужину');
  await press(guide, 'Сохранить заметку');
  await see(guide, 'Заметка сохранена');
  // Counts hidden elements too, so a sum may not even be present in the guide's page out of sight.
  await expect(guide.getByText('₽')).toHaveCount(0);
  await guide.keyboard.press('Escape');
  await openTab(guide, 'Расселение');
  // Proves the note was stored for the team: it is read in another tab, away from the card where
  // it was typed.
  await see(guide, /Приедет к ужину/);
  await expect(guide.getByRole('button', { name: /^Выселить/ })).toHaveCount(0);

  await press(page, 'Действия: Кирилл Зуев', 'Убрать из команды', 'Убрать');
  await expect(shown(page, 'button', 'Замыкающий')).toBeVisible();
  // The guide's page was opened while he was in the team; the reload asks for his rights anew.
  await guide.reload();
  await see(guide, 'Вы больше не в команде этого тура');
});

/**
 * The chooser is awaited only after the press, but listened for before it, since the event may
 * come at once.
 */
async function choose(page: Page, button: string, file: Parameters<Page['setInputFiles']>[1]) {
  const chooser = page.waitForEvent('filechooser');
  await press(page, button);
  await (await chooser).setFiles(file);
}

test('a training is edited, announced, paid for and finished', async ({ page, server }) => {
  const training = server.world.events.rows.find(({ id }) => id === EVENT.training.ahead)!;
  const [withReceipt, unpaid] = server.world.events.registrations.filter(
    ({ eventId }) => eventId === training.id,
  );
  // Set before the page loads: one booking has a receipt waiting and the other has nothing, so the
  // page starts with 4 of 6 paid and has one of each kind to settle.
  Object.assign(withReceipt!, { paymentStatus: 'UNPAID', paidAmount: 0, paymentDocStatus: 'PENDING' });
  Object.assign(unpaid!, { paymentStatus: 'UNPAID', paidAmount: 0 });
  training.status = 'ACTIVE';
  await page.goto(`/event/${training.id}`);
  await press(page, 'Редактировать тренировку');
  await shown(page, 'textbox', 'Название').fill('Брёвна');

  const gpx = (text: string) => ({ name: 'круг.gpx', mimeType: 'text/xml', buffer: Buffer.from(text) });
  await choose(page, 'Загрузить GPX-файл маршрута', gpx('<gpx/>'));
  await see(page, 'В файле нет точек трека');
  // Two points on one meridian, 0.1° of latitude apart. A degree is about 111 km, hence the 11,1
  // km expected.
  await choose(
    page,
    'Загрузить GPX-файл маршрута',
    gpx('<trkpt lat="55" lon="60"/><trkpt lat="55.1" lon="60"/>'),
  );
  await see(page, 'Маршрут загружен: 2 точки · 11,1 км');
  await choose(page, 'Прикрепить файл регламента', 'server/media/seed/regulation.pdf');
  await see(page, 'Регламент загружен');
  await choose(page, 'Опубликовать анонс', 'server/media/seed/ford.jpg');
  await shown(page, 'textbox', 'Подпись к анонсу').fill('Осталось четыре места');
  await press(page, 'Опубликовать');
  await see(page, 'Анонс опубликован');
  await see(page, 'Осталось четыре места');

  await see(page, 'Чеков на проверке: 1');
  // The booking with a receipt asks for an answer before it counts as paid; the next one is marked
  // by a single press. The tally goes from 5 to 6.
  await press(page, 'Отметить оплату', 'Оплачено');
  await see(page, '6 из 10 · оплатили 5');
  await press(page, 'Отметить оплату');
  await see(page, '6 из 10 · оплатили 6');
  await page.getByRole('switch', { name: 'Открытая тренировка' }).click();
  await shown(page, 'textbox', 'Телефон или Ostra ID приглашённого').fill('89000000030');
  await press(page, 'Пригласить');
  await see(page, 'Приглашение отправлено');

  await press(page, 'Завершить тренировку досрочно', 'Завершить');
  await see(page, 'Тренировка завершена');
  // The title typed at the start has waited through the uploads, payments and the early finish,
  // which were sent on their own, and is stored only now.
  await press(page, 'Сохранить изменения');
  await see(page, 'Изменения сохранены');
  expect(training).toMatchObject({
    title: 'Брёвна',
    isPrivate: true,
    totalSlots: 10,
    regulation: { kind: 'FILE' },
  });
});

test('a friendly ride opens at a second try, loses a guest, and is cancelled and deleted', async ({
  pageOf,
  server,
}) => {
  const ride = server.world.events.rows.find(({ id }) => id === EVENT.friendly.ahead)!;
  const page = await pageOf('+79000000006');
  // Matches an event with any number and lasts until `mend()`, so the console can offer nothing
  // but a retry.
  const mend = server.trouble({ path: /^\/events\/\d+$/, status: 404 });
  await page.goto(`/organizer/manage-friendly?id=${ride.id}`);
  await expect(shown(page, 'button', 'Повторить')).toBeVisible();
  mend();
  await press(page, 'Повторить');
  await see(page, 'Участвуют 4 · без ответа 1');
  await shown(page, 'textbox', 'Описание').fill('Мангал с меня');
  await press(page, 'Убрать участника: Игорь Лапин', 'Убрать');
  await see(page, 'Участвуют 3');
  // Deleting the route is a change like the typed description: going back asks, staying keeps
  // both, and one save stores them.
  await press(page, 'Удалить маршрут', 'Удалить', 'Назад', 'Остаться', 'Сохранить изменения');
  await see(page, 'Изменений нет');
  // The address must outlive the route, and the description must outlive the removal of the guest,
  // which was sent before the save.
  expect(ride).toMatchObject({ description: 'Мангал с меня', friendlyRoute: null, address: 'Черемшанка' });

  await press(page, 'Отменить выезд');
  await see(page, 'Участники получат уведомление об отмене.');
  await press(page, 'Отменить выезд');
  await see(page, 'Выезд отменён');
  await press(page, 'Удалить выезд', 'Удалить');
  await expect(page).not.toHaveURL(/manage-friendly/);
  // `toContain` compares by identity, so it is this very row that must have left the list.
  expect(server.world.events.rows).not.toContain(ride);
});
