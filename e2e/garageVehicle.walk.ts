/*
 * Walks through the screens of a single vehicle: its history, service plan, hour counters,
 * requests to a mechanic, sale, transfer and deletion. Actions go through the page, while `bodies`
 * reads what the server received, which catches doubled, missing or badly parsed requests that the
 * page would not show. Failures are injected between steps to prove that typed input survives and
 * that a lost answer does not lose or undo a saved change. Many checks wait for a sheet to close
 * first, because the next button lies under it.
 */
import { type Page } from '@playwright/test';

import { type LocalServer } from '../server';
import { playRide } from '../src/platform/location/playRide';
import { answerStart, button, finishRide, startRide } from './riding';
import { expect, test } from './walk';

/**
 * A string name matches any part of the label here, so the last match is taken, which favours a
 * sheet over the page under it.
 */
const field = (page: Page, name: string | RegExp) => page.getByRole('textbox', { name }).last();
/**
 * Returns the assertion's promise, so a call without `await` would check nothing in time.
 */
const said = (page: Page, text: string | RegExp) => expect(page.getByText(text).last()).toBeVisible();
const sheetsGone = (page: Page) => expect(page.getByRole('dialog')).toHaveCount(0);

// Applies to clicks, fills and other actions; `expect` keeps its own timeout.
test.use({ actionTimeout: 20_000 });

/**
 * Keeps the order in which the server saw the requests, so comparing with a whole list also checks
 * their number and order.
 */
const bodies = (server: LocalServer, method: string, path: RegExp) =>
  server.seen.filter((seen) => seen.method === method && path.test(seen.path)).map(({ body }) => body);

async function manage(page: Page, row: string) {
  await button(page, 'Управление техникой').click();
  await button(page, row).click();
}

/**
 * `hours` is the new reading of the counter, not the length of the ride. The ride is finished once
 * the distance shows at least 0.3: «0.2» does not match the pattern, «0.3» and «1» do.
 */
async function rideUntil(page: Page, hours: string) {
  await startRide(page);
  await answerStart(page);
  await expect(button(page, /^Дистанция: (0\.[3-9]|[1-9])/)).toBeVisible({ timeout: 30_000 });
  await finishRide(page);
  await page.getByLabel('Моточасы на счётчике').fill(hours);
  await button(page, 'Записать моточасы и закрыть').click();
  await button(page, 'Позже').click(); // notifications
}

test.describe('a rider with an empty garage', () => {
  test.use({ as: '+79000000040' });

  test('adds a vehicle, rides a work due, clears it, asks for service and hands the vehicle on', async ({
    page,
    pageOf,
    server,
  }) => {
    test.slow();
    server.world.events.registrations = []; // on an event's day the ride would be the event's
    await page.addInitScript(playRide, { ride: 'forest', speed: 20 });
    await page.goto('/garage');
    await button(page, /^Добавить технику/).click();
    await button(page, 'KTM').click();
    await field(page, 'Модель').fill('300 EXC');
    await field(page, 'Моточасы при покупке').fill('12,5');
    await page.getByRole('button', { name: 'Добавить', exact: true }).click();
    await button(page, /^KTM 300 EXC, /).click();
    await said(page, 'История пока пуста');

    await page.getByRole('tab', { name: 'График работ' }).click();
    // The double click must connect the plan once; the list of bodies below has a single entry.
    await button(page, 'Двухтактный · ваш').dblclick();
    await said(page, /^11 работ из руководства/);
    await button(page, 'Понятно').click();
    expect(bodies(server, 'POST', /service-plan$/)).toEqual([{ plan: '2T' }]);
    await expect(page.getByLabel(/: просрочено$/)).toHaveCount(0);
    await button(page, 'Назад').click();

    // The counter goes from 12.5 to 23, and these 10.5 hours make exactly one work overdue, where
    // none was before.
    await rideUntil(page, '23');
    await button(page, /^KTM 300 EXC, 23,0/).click();
    await said(page, /^Последнее показание: /);
    await page.getByRole('tab', { name: 'График работ' }).click();
    await expect(page.getByLabel(/: просрочено$/)).toHaveCount(1);

    await button(page, /^Чистка воздушного фильтра\. Интервал/).click();
    // Opening the form from a work must tick that work alone: a second ticked box would make this
    // locator ambiguous and fail.
    await expect(page.getByRole('checkbox', { checked: true })).toHaveAccessibleName(
      'Чистка воздушного фильтра',
    );
    await field(page, 'Запчасти').fill('1 200');
    await button(page, 'Сохранить').dblclick();
    await expect(page.getByLabel(/: выполнено$/)).toHaveCount(1);
    await expect(page.getByLabel(/: просрочено$/)).toHaveCount(0);
    // The «1 200» typed with a space arrives as the number 1200, and the hours come from the last
    // reading, as nobody typed them here.
    expect(bodies(server, 'POST', /\/service$/)).toMatchObject([{ partsCost: 1200, motoHoursAtService: 23 }]);

    await button(page, 'Обратиться в сервис').click();
    // Sent empty on purpose: both complaints must show at once. A comment and a recipient are then
    // enough, with no work ticked.
    await button(page, 'Отправить заявку').click();
    await said(page, 'Отметьте работы или напишите комментарий');
    await said(page, 'Выберите, кому отправить');
    await field(page, 'Комментарий').fill('Течёт сальник вилки');
    await page.getByRole('radio', { name: /Олег Сорокин/ }).click();
    await button(page, 'Отправить заявку').click();
    await sheetsGone(page);
    await said(page, 'Заявка отправлена: Олег Сорокин');
    // After a reload the order has to come from the server, not from what the page remembered.
    await page.reload();
    await expect(button(page, /^Заказ-наряд № 43\. Ожидается ответ/)).toBeVisible();

    await manage(page, 'Передать владение');
    // Typed key by key, as a person would, so the field formats it on the way: 89000000008 is sent
    // as +7 (900) 000-00-08.
    await field(page, 'Телефон нового владельца').pressSequentially('89000000008');
    await field(page, 'Цена продажи (необязательно)').fill('150 000');
    await button(page, 'Отправить запрос').click();
    await said(page, 'Алёна Соколова получит уведомление о передаче техники');
    expect(bodies(server, 'POST', /\/transfer$/)).toEqual([
      { phone: '+7 (900) 000-00-08', ostraId: null, salePrice: 150_000 },
    ]);

    const buyer = await pageOf('+79000000008');
    await buyer.goto('/garage');
    await button(buyer, 'Принять технику').click();
    await buyer.getByRole('button', { name: 'Принять', exact: true }).click();
    // The new owner gets the reading of 23 hours and the service history along with the vehicle.
    await button(buyer, /^KTM 300 EXC, 23,0/).click();
    await expect(button(buyer, /^Техническое обслуживание\. Чистка воздушного фильтра\./)).toBeVisible();
  });
});

test('an own entry is edited and deleted; a mechanic’s stays locked, also by a link', async ({
  page,
  server,
}) => {
  await page.goto('/garage/101');
  await button(page, /^Расходные материалы\. Передние колодки/).click();
  await button(page, 'Изменить').click();
  await field(page, 'Описание').fill('Передние колодки\nСинтетика');
  // Closing a changed form asks first, and «Остаться» must keep the text for the save below.
  await page.keyboard.press('Escape');
  await button(page, 'Остаться').click();
  // Cut before the server handles the request, so the change is not stored and the form has to
  // stay open for another try.
  const networkIsBack = server.trouble({ method: 'PUT', cut: 'before' });
  await button(page, 'Сохранить').click();
  await said(page, /^Нет связи/);
  networkIsBack();
  await button(page, 'Сохранить').click();
  await sheetsGone(page);

  await button(page, 'Назад').click();
  await said(page, 'Синтетика');
  await button(page, 'Удалить запись').click();
  // The confirming button has the same name as the one that opened the dialog, so the search is
  // limited to the dialog.
  await page.getByRole('dialog').getByRole('button', { name: 'Удалить запись' }).click();
  await said(page, 'Запись удалена');
  await expect(button(page, 'Управление техникой')).toBeVisible();
  await expect(page.getByRole('button', { name: /Передние колодки/ })).toHaveCount(0);

  const locked = server.world.garage.entries.find(({ executor }) => executor === 'MECHANIC')!;
  await page.goto(`/garage/101?edit=${locked.id}`);
  // Waits until the vehicle is shown; otherwise the check for no sheets could pass before the page
  // had a chance to open one.
  await said(page, /^Последнее показание/);
  await sheetsGone(page);
  await page.goto(`/garage/record/${locked.id}?moto=101`);
  await said(page, 'Запись внёс механик по вашей заявке, поэтому изменить или удалить её нельзя.');
  await expect(button(page, 'Изменить')).toHaveCount(0);
});

test('a late refresh leaves typed hours alone, and a failed counter stops the rest', async ({
  page,
  server,
}) => {
  const vehicle = server.world.garage.vehicles.find(({ id }) => id === '102')!;
  // Three counters at 10 hours each, with the name doubling as the id, so the requests below are
  // easy to read.
  vehicle.counters = ['Первый', 'Второй', 'Третий'].map((name) => ({ id: name, name, hours: 10 }));
  await page.goto('/garage/102');
  await button(page, 'Добавить запись об обслуживании').click();
  // Holds back the next full load, so its answer comes while the hours are being typed. It brings
  // 2.25 for the third counter, which the page does not know yet.
  server.trouble({ path: /full=1/, delayMs: 4000, times: 1 });
  vehicle.counters[2]!.hours = 2.25;
  await button(page, 'Сохранить').click();
  await button(page, 'Записать показание').click();
  await field(page, 'Первый').fill('12,5');
  // The untouched field taking the new value shows that the late answer has arrived. The first
  // field was typed before that and must still hold 12.5.
  await expect(field(page, 'Третий')).toHaveValue('2.25', { timeout: 10_000 });
  await field(page, 'Второй').fill('11');
  // 12.5 + 11 + 2.25 = 25.75, shown rounded to one decimal.
  await said(page, '25.8 мч');

  // With the second counter gone from the server, the first reading is stored, the second is
  // refused and nothing is sent after it. The counter is put back below so that saving again can
  // succeed.
  const second = vehicle.counters.splice(1, 1);
  await button(page, 'Сохранить').click();
  await said(page, /^Этого уже нет/);
  expect(bodies(server, 'POST', /\/hours$/)).toEqual([
    { counterId: 'Первый', hours: 12.5 },
    { counterId: 'Второй', hours: 11 },
  ]);
  vehicle.counters.push(...second);
  await button(page, 'Сохранить').click();
  await sheetsGone(page);
  await said(page, /^Последнее показание/);
});

test('the plan is tuned: a work switched off, a refused switch put back, an own work, another programme', async ({
  page,
  server,
}) => {
  await page.goto('/garage/101?tab=to');
  await button(page, 'Настроить регламент').click();
  const fork = page.getByRole('switch', { name: /^Обслуживание вилки/ });
  // Refuses one change: the page must report it and turn the switch back on, since the server
  // still has the work enabled.
  server.trouble({ method: 'PATCH', status: 500, times: 1 });
  await fork.click();
  await said(page, /^Не удалось сохранить настройку/);
  await expect(fork).toBeChecked();
  await fork.click();
  await said(page, 'Работа убрана из графика');
  // Here the server makes the change but its answer is lost. The switch must end up on, as the
  // server has it, rather than fall back to off.
  const isBack = server.trouble({ method: 'PATCH', cut: 'after' });
  await fork.click();
  await expect(fork, 'the answer was lost, the switch was not').toBeChecked({ timeout: 20_000 });
  isBack();
  await fork.click();
  await expect(fork).not.toBeChecked();

  await button(page, 'Добавить свою работу').click();
  await field(page, 'Название').fill('Смазать мусс');
  // A one-off work has no interval to count from, so saving it without a due point is refused.
  await button(page, 'разово').click();
  await button(page, 'Сохранить').click();
  await said(page, 'Срок. Укажите интервал или ближайший срок');
  await field(page, /^Ближайший срок/).fill('2,5');
  await button(page, 'Сохранить').click();
  // The 2,5 typed as the nearest due point is shown as the hours left.
  await said(page, 'осталось 2,5 моточаса · разово');
  // The fork work was left switched off above, so the schedule must not list it.
  await expect(button(page, /^Обслуживание вилки/)).toHaveCount(0);

  await button(page, 'Настроить регламент').click();
  await button(page, 'Регламент 2T').click();
  await button(page, 'Подключить').click();
  await sheetsGone(page);
  await said(page, 'Регламент 2T собран от текущих моточасов');
  await expect(page.getByRole('heading', { name: 'Регламент 2T' })).toBeVisible();
});

test('a vehicle gets its mechanic, is offered for sale, edited and deleted', async ({ page, server }) => {
  await page.goto('/garage');
  await button(page, /^Учебный, /).click();
  await manage(page, 'Мой механик');
  await button(page, /^Олег Сорокин/).click();
  await said(page, 'Мой механик: Олег Сорокин');
  await button(page, 'Обратиться в сервис').click();
  // The mechanic chosen a moment ago is already selected in a new request.
  await expect(page.getByRole('radio', { name: /Мой механик/ })).toBeChecked();
  await page.keyboard.press('Escape');

  await manage(page, 'Сервисная книжка');
  await button(page, 'Скопировать ссылку').click();
  await said(page, 'Ссылка скопирована');
  await field(page, 'Цена продажи').fill('150 000');
  await button(page, 'Выставить на продажу').click();
  await sheetsGone(page);
  await manage(page, 'Снять с продажи');
  await sheetsGone(page);
  // Taking the vehicle off sale sends the same price again with the flag turned off.
  expect(bodies(server, 'POST', /\/sale$/)).toEqual([
    { isForSale: true, salePrice: 150_000, saleDescription: '' },
    { isForSale: false, salePrice: 150_000, saleDescription: '' },
  ]);

  await manage(page, 'Редактировать технику');
  await field(page, 'Год').fill('2024');
  await button(page, 'Сохранить').click();
  await said(page, 'Мотоцикл · 2024');

  // The exact name keeps this apart from «Удалить технику», which opens the question.
  const confirm = () => page.getByRole('button', { name: 'Удалить', exact: true }).click();
  server.trouble({ method: 'DELETE', status: 500, times: 1 });
  await manage(page, 'Удалить технику');
  await confirm();
  await said(page, /^Техника не удалена/);
  // Clicked without opening the menu again: after a refused deletion the management sheet is still
  // there and still works.
  await button(page, 'Редактировать технику').click();
  await expect(field(page, 'Год')).toBeVisible();
  await button(page, 'Удалить технику').click();
  await confirm();
  // Waits for another vehicle first, so the absence below is checked on a loaded list.
  await expect(button(page, /^Yamaha WR250F, /)).toBeVisible();
  await expect(button(page, /^Kayo K2 PRO, /)).toHaveCount(0);
});

test('a save without a network and a reload lose neither an entry nor the vehicle', async ({
  page,
  server,
}) => {
  const addRecord = () => button(page, 'Добавить запись об обслуживании').click();
  await page.goto('/garage');
  await button(page, /^Yamaha WR250F, /).click();
  await addRecord();
  await field(page, 'Описание').fill('Поменял звёзды');
  // Cuts all garage requests, not just the save, so going back and opening the vehicle again must
  // also work without the network.
  const networkIsBack = server.trouble({ path: /^\/garage/, cut: 'before' });
  await button(page, 'Сохранить').click();
  await said(page, /^Нет связи/);
  // The form closes without a question here, because the entry is kept and the page says so.
  await page.keyboard.press('Escape');
  await sheetsGone(page);
  await said(page, 'Не сохранено. Введённое останется в этой форме.');
  await button(page, 'Назад').click();
  await button(page, /^Yamaha WR250F, /).click();
  await expect(page.getByRole('heading', { name: 'Yamaha WR250F' })).toBeVisible();

  networkIsBack();
  await addRecord();
  await expect(field(page, 'Описание')).toHaveValue('Поменял звёзды');
  await field(page, 'Работа').fill('500');
  await page.waitForTimeout(500); // it is stored as it is typed
  await page.reload();
  await addRecord();
  await expect(field(page, 'Работа')).toHaveValue('500');
  // The entry reaches the server but the answer does not come back. The form must still close and
  // the entry appear in the history.
  server.trouble({ path: /\/service$/, cut: 'after' });
  await button(page, 'Сохранить').click();
  await sheetsGone(page);
  await said(page, 'Поменял звёзды');
  // A saved entry must clear the kept draft, or the next form would open with the old text.
  await addRecord();
  await expect(field(page, 'Описание')).toHaveValue('');
});

test('a vehicle that has not loaded is not edited in an empty form', async ({ page, server }) => {
  // Fails the full load of the vehicle for as long as it is on, so the edit form has nothing to
  // fill its fields from.
  const mended = server.trouble({ path: /full=1/, status: 500 });
  await page.goto('/garage/101');
  await manage(page, 'Редактировать технику');
  await said(page, /^Сервер не ответил/);
  mended();
  // Repeats the click until the full data has come and the form opens. The short timeouts replace
  // the file's 20 seconds, so a failed round ends soon.
  await expect(async () => {
    await button(page, 'Редактировать технику').click({ timeout: 1000 });
    await field(page, 'VIN / рамный номер').waitFor({ timeout: 3000 });
  }).toPass();
  // The stored number proves that the form was filled from the loaded vehicle.
  await expect(field(page, 'VIN / рамный номер')).toHaveValue('JYACG44Y5MA004217');
});
