/*
 * Walks through the life of clubs in a browser: founding, admission, the shop, handing over and
 * dissolving, the gate, the feed and the account, the catalogue and the owner's settings. The
 * walks press what a rider would press, then check the screen and often the `server.world` objects
 * behind it. `pageOf` opens a second signed-in person, so one side can answer what the other has
 * sent, and `server.trouble` makes chosen requests fail or lag. Within a walk, steps build on the
 * state left by earlier ones and can't be reordered freely.
 */
import { type Page } from '@playwright/test';

import { CLUB } from '../server/world/clubs';
import { holdUntil } from './hand';
import { expect, test } from './walk';

const OWNER = '+79000000002';
const NEWCOMER = '+79000000012';
const PHOTO = 'server/media/seed/clubs/2.jpg';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
/**
 * Hidden copies of the same words are dropped, since an expectation on a single element fails when
 * several match.
 */
const text = (page: Page, words: string | RegExp) =>
  page.getByText(words, { exact: true }).filter({ visible: true });
const field = (page: Page, placeholder: string | RegExp) =>
  page.getByPlaceholder(placeholder, { exact: true });
const inSheet = (page: Page, name: string) =>
  page.getByRole('dialog').getByRole('button', { name, exact: true }).last();

async function choosePhoto(page: Page, name: string | RegExp) {
  // Waits for the chooser from before the click; a wait begun afterwards could miss the event.
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), button(page, name).click()]);
  await chooser.setFiles(PHOTO);
}

test('a club is founded, admits a member, sells them a shirt and is handed over', async ({
  page,
  pageOf,
  server,
}) => {
  test.slow();
  await page.goto('/clubs');
  await button(page, 'Создать: Клуб базы или трассы').click();
  await button(page, 'Создать: клуб базы или трассы').click();
  await expect(text(page, 'Название. Укажите название')).toBeVisible();
  await page.getByLabel('Название *').fill(' Лесная ');
  await page.getByLabel('Регион', { exact: true }).fill('челя');
  await button(page, 'Регион: Челябинская область').click();
  await button(page, 'Создать: клуб базы или трассы').dblclick();
  await expect(text(page, 'Заявку на подключение отправили')).toBeVisible();
  await button(page, 'Понятно').click();
  // The name is found only if the spaces typed around it are gone. The array below has to match in
  // length too, so a second club from the double click would fail the check.
  const founded = server.world.clubs.filter(({ name }) => name === 'Лесная');
  expect(founded).toMatchObject([{ region: 'Челябинская область', visibility: 'request' }]);
  const club = founded[0]!;

  const member = await pageOf(NEWCOMER);
  await member.goto(`/t/${club.id}`);
  await button(member, 'Подать заявку').click();
  await button(member, 'Понятно').click();
  await expect(text(member, 'Заявка отправлена — ожидает подтверждения')).toBeVisible();

  await page.goto(`/team/manage?id=${club.id}`);
  await button(page, 'Люди, 1').click();
  await button(page, 'Принять Дарья Мельникова').click();
  await button(page, 'Дарья Мельникова, Участник').click();
  await button(page, /^Казначей: /).click();
  await expect(button(page, 'Дарья Мельникова, Казначей')).toBeVisible();

  await button(page, 'Мерч').click();
  await button(page, 'Добавить товар').click();
  await field(page, /^Название, напр\./).fill('Футболка клуба');
  await field(page, 'Цена, ₽ (необязательно)').fill('1 500');
  await field(page, /^Размеры через запятую/).fill('S; M');
  await choosePhoto(page, 'Добавить фото товара');
  await expect(button(page, 'Убрать фото')).toBeVisible();
  // Fails the picture's upload once. The form must keep its contents, because nothing is filled in
  // again before the second press.
  server.trouble({
    path: `/teams/${club.id}/merch-image`,
    status: 400,
    body: { error: 'Фото не читается' },
    times: 1,
  });
  await button(page, 'Добавить в каталог').click();
  await expect(text(page, 'Фото не читается.')).toBeVisible();
  await button(page, 'Добавить в каталог').click();
  // `\s` also matches a no-break space between the thousands.
  await expect(text(page, /^Футболка · 1\s500 ₽ · S; M$/)).toBeVisible();

  await member.reload();
  await expect(text(member, 'вы казначей')).toBeVisible();
  await button(member, 'Клубный мерч').click();
  await button(member, 'Заказать: Футболка клуба').click();
  await button(member, 'Размер M').click();
  // One press takes the amount from 1 to 2, as the order shows below.
  await button(member, 'Больше').click();
  await button(member, 'Отправить заявку').click();
  await expect(text(member, /^Заявка отправлена\. Организатор свяжется/)).toBeVisible();
  await expect(text(member, 'Заявка отправлена — организатор свяжется · M · 2 шт.')).toBeVisible();

  await page.reload();
  await button(page, 'Мерч, 1').click();
  await button(page, /^Дарья Мельникова — Футболка клуба/).click();
  await button(page, 'Выдано').click();
  await button(page, 'Люди').click();
  expect(server.world.clubLife.orders.at(-1)?.status).toBe('DONE');
  await button(page, 'Дарья Мельникова, Казначей').click();
  // The owner only offers; the member has to accept below, and until then the offer counts as 1 in
  // the name of the member's clubs tab.
  await button(page, 'Передать права организатора').click();
  await button(page, 'Предложить').click();
  await expect(text(page, 'Предложение отправлено. Ждём подтверждения.')).toBeVisible();
  await expect(text(page, 'Ждём подтверждения от Дарья Мельникова')).toBeVisible();

  await member.goto('/community');
  await member.getByRole('tab', { name: 'Клубы, заявок: 1' }).click();
  await button(member, 'Принять владение Лесная').click();
  await expect(text(member, '2 участника · организатор')).toBeVisible();
  await expect(member.getByRole('tab', { name: 'Клубы', exact: true })).toBeVisible();
  // `club` is the world's own object, so it shows the outcome of the steps above: founder 1 is
  // left as ADMIN, and 12, lately treasurer, is OWNER.
  expect(club.members).toEqual({ 1: 'ADMIN', 12: 'OWNER' });

  await member.goto(`/team/manage?id=${club.id}`);
  await holdUntil(button(member, 'Держите, чтобы распустить'), text(member, 'Популярные клубы и команды'));
  await expect(member).toHaveURL('/teams');
  // The former owner looks last, to see that dissolving has removed the club for others as well.
  await page.goto(`/team/${club.id}`);
  await expect(text(page, 'Сообщество не найдено')).toBeVisible();
});

test('the gate opens once for a whole hold, and is gone for one who has left', async ({ page, server }) => {
  const GATE = 'Открыть шлагбаум: Главные ворота';
  const { openings } = server.world.clubLife;
  await page.goto('/teams');
  await button(page, GATE).click();
  await expect(text(page, 'Держите кнопку — шлагбаум откроется')).toBeVisible();
  // Half a second is longer than a tap but still too short to open; the empty `openings` below
  // covers both tries and the failed hold.
  await button(page, GATE).click({ delay: 500 });
  // The login page of a public network answers 200 with HTML, so the status alone proves nothing;
  // the walk expects it to be reported as no connection. It happens once, and the next hold gets
  // through.
  server.trouble({ path: /\/open$/, status: 200, body: '<!doctype html><h1>Вход в сеть</h1>', times: 1 });
  await holdUntil(button(page, GATE), text(page, /^Не удалось открыть шлагбаум: нет связи/));
  expect(openings).toEqual([]);

  await button(page, /^Эндуро клуб Таганай Эндуро/).click();
  await expect(button(page, 'Клубный мерч')).toBeVisible();
  await holdUntil(button(page, GATE), text(page, 'Открыто — проезжайте'));
  // Exactly one entry: a hold that goes on until the words appear must not open the gate twice.
  expect(openings).toEqual([{ uid: 'taganay-main', userId: 1 }]);

  await button(page, /^Весь состав/).click();
  await button(page, 'Выйти из состава').click();
  await inSheet(page, 'Выйти').click();
  await expect(text(page, 'Чат — для участников')).toBeVisible();
  await expect(button(page, GATE)).toBeHidden();
});

test('a member answers a ride, likes and discusses a post, and reads the account', async ({
  page,
  server,
}) => {
  await page.goto(`/team/${CLUB.venue}`);
  await button(page, 'Не участвую').last().click();
  await expect(button(page, 'Не участвую').last()).toHaveAttribute('aria-pressed', 'true');

  await button(page, 'Нравится').first().click();
  await expect(button(page, 'Нравится').first()).toContainText('7');
  await button(page, 'Комментарии').first().click();
  await field(page, 'Комментарий…').fill('Возьмите меня ');
  // Leaving the feed and coming back must keep the like and the unsent comment, which is sent
  // below without being typed again.
  await page.getByRole('tab', { name: /^Состав/ }).click();
  await page.getByRole('tab', { name: 'Лента' }).click();
  await expect(button(page, 'Нравится').first()).toContainText('7');
  await button(page, 'Комментарии').first().click();
  await button(page, 'Отправить комментарий').dblclick();
  await expect(text(page, 'Возьмите меня')).toHaveCount(1);
  await expect(field(page, 'Комментарий…')).toHaveValue('');

  await button(page, 'К оплате 3500 рублей').click();
  await expect(text(page, 'Питбайк для гостя, час')).toBeVisible();
  // One finance answer is held back by a second. The 1300 ms wait below outlasts it, so a late
  // answer for the year would by then have replaced the week's rows, and the last two checks would
  // notice.
  server.trouble({ path: '/me/finance', delayMs: 1000, times: 1 });
  await button(page, 'Год').click();
  await expect(text(page, 'Хранение техники')).toBeVisible();
  await button(page, 'Неделя').click();
  await page.waitForTimeout(1300); // the year's visits have come by now
  await expect(text(page, 'Мойка')).toBeVisible();
  await expect(text(page, 'Питбайк для гостя, час')).toBeHidden();
});

test('the catalogue joins an open community and asks a closed one', async ({ page, server }) => {
  await page.goto('/clubs');
  await button(page, 'Подать заявку в Челяба Хард').click();
  await expect(text(page, /^заявка\sотправлена$/)).toBeVisible();
  // Typed key by key, so the search meets each partial word, as from a real keyboard.
  await page.getByLabel('Поиск клуба или команды').pressSequentially('сатк');
  await expect(text(page, 'Результаты · 1')).toBeVisible();
  await button(page, 'Вступить в Саткинские бродяги').click();
  await expect(text(page, 'вы в составе')).toBeVisible();
  await button(page, 'Очистить поиск').click();
  await expect(text(page, 'Южный Урал · 1')).toBeVisible();
  expect(server.world.clubs.find(({ id }) => id === CLUB.crew)?.members[1]).toBe('MEMBER');
});

test.describe('the owner', () => {
  test.use({ as: OWNER });

  test('keeps what is being typed through every reload, and declines with a reason', async ({
    page,
    pageOf,
    server,
  }) => {
    const club = server.world.clubs[0]!;
    await page.goto(`/team/manage?id=${club.id}`);
    await field(page, 'Название').fill(' Таганай ');
    // Changed behind the page's back. The town can reach the form only when the page reads the
    // club anew, which the switch sets off, while the unsaved name has to stay.
    club.city = 'Ключегорск';
    await page.getByRole('switch', { name: 'Мерч' }).click();
    await expect(field(page, /^Населённый пункт/)).toHaveValue('Ключегорск');
    await expect(button(page, 'Мерч, 1')).toBeHidden();
    // The switch must return to its former state when the server refuses the change.
    server.trouble({ method: 'PATCH', status: 500, times: 1 });
    await page.getByRole('switch', { name: 'Аналитика' }).click();
    await expect(text(page, /^Сервер не ответил/)).toBeVisible();
    await expect(page.getByRole('switch', { name: 'Аналитика' })).toBeChecked();
    await choosePhoto(page, /^Изменить логотип/);
    await expect(text(page, /^Логотип обновлён/)).toBeVisible();

    await button(page, 'Люди, 1').click();
    await button(page, 'Отклонить заявку').click();
    await field(page, /^Например: сейчас/).fill('Мест нет');
    await inSheet(page, 'Отклонить').click();
    await expect(button(page, 'Люди')).toBeVisible();

    await button(page, 'Профиль').click();
    // The spaces show that this is still the unsaved text; saving trims it.
    await expect(field(page, 'Название')).toHaveValue(' Таганай ');
    await button(page, 'Сменить регион').click();
    await button(page, 'Сохранить').click();
    await expect(field(page, 'Название')).toHaveValue('Таганай');
    // Everything meets in the world's object: the saved name, the town set on the server, the
    // cleared region and the shop switched off.
    expect(club).toMatchObject({
      name: 'Таганай',
      city: 'Ключегорск',
      region: null,
      features: { merch: false },
    });

    const declined = await pageOf(NEWCOMER);
    await declined.goto(`/team/${club.id}`);
    await expect(text(declined, 'Заявку отклонили. Причина: Мест нет')).toBeVisible();
    await expect(button(declined, 'Подать заявку снова')).toBeVisible();
  });
});
