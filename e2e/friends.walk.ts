/*
 * Walks a signed-in rider through the friends, event riders and clubs screens in a real browser,
 * against a local server. Tests make requests slow, failing or cut with `server.trouble`, or edit
 * `server.world` directly, then act through the small locator helpers and wait for visible words.
 * Some results are also read back from the server's world, so a page that merely looks right does
 * not pass. Steps within a test build on one another: late counts and headings depend on earlier
 * clicks.
 */
import { type Locator, type Page } from '@playwright/test';

import { EVENT } from '../server/world/events';
import { areFriends } from '../server/world/friends';
import { handOf, holdUntil } from './hand';
import { expect, test } from './walk';

/**
 * Playwright ignores `exact` when the name is a regular expression, so a pattern needs its own ^
 * or $ where the edges matter.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
/**
 * Invisible copies of the words are dropped, so they neither make a strict locator ambiguous nor
 * stop toBeHidden from passing.
 */
const text = (page: Page, words: string | RegExp) =>
  page.getByText(words, { exact: true }).filter({ visible: true });
/**
 * When several buttons in dialogs share a name, the last in document order is taken.
 */
const inSheet = (page: Page, name: string | RegExp) =>
  page.getByRole('dialog').getByRole('button', { name, exact: true }).last();
const search = (page: Page) => page.getByLabel('Поиск друзей и райдеров');

async function openFriends(page: Page) {
  await page.goto('/community');
  await page.getByRole('tab', { name: /^Друзья/ }).click();
}

test('find a rider, befriend, write to them', async ({ page, pageOf, server }) => {
  test.slow();
  await openFriends(page);
  // The delay is used up by one search. Waiting for the request of «вера» before typing again
  // makes sure it falls on that one, so its answer arrives after the newer text is in the field.
  server.trouble({ path: '/users/search', delayMs: 1500, times: 1 });
  await search(page).fill('вера');
  await page.waitForRequest(/users\/search/);
  await search(page).fill('глеб sherco');
  // Two quick clicks must make one request; the other rider's tab shows «заявок: 1» below.
  await button(page, 'Добавить Глеб Костин в друзья').dblclick();
  await expect(text(page, 'отправлено')).toBeVisible();
  await page.waitForTimeout(1500); // the answer to the first text has come by now
  // The late answer must not replace the results of the newer search.
  await expect(text(page, 'Вера Громова')).toBeHidden();

  const gleb = await pageOf('+79000000023');
  await gleb.goto('/community');
  await gleb.getByRole('tab', { name: 'Друзья, заявок: 1' }).click();
  await button(gleb, 'Принять Артём Кедров в друзья').click();
  await expect(gleb.getByRole('tab', { name: 'Друзья', exact: true })).toBeVisible();
  await button(gleb, 'Написать: Артём Кедров').click();
  await expect(gleb).toHaveURL(/\/chat\/\d+$/);
  await gleb.getByPlaceholder(/^Сообщение/).fill('В субботу едем?');
  await button(gleb, /^Отправить/).click();

  // Reads the friendship from the server's world, where the first page's rider is 1 and the
  // second's is 23.
  await expect.poll(() => areFriends(server.world, 1, 23)).toBe(true);
  await page.reload();
  await button(page, 'Написать: Глеб Костин').click();
  await expect(text(page, /В субботу едем\?/)).toBeVisible();
});

test('a number is searched only when whole, and stays when its request fails', async ({ page, server }) => {
  server.trouble({ path: '/friends/blocked', delayMs: 2500, times: 1 }); // the page lands before the lists have come
  await page.goto('/friends');
  // boundingBox gives null while the field is not visible, so the poll asks again until its top
  // edge lies within the first 250 pixels.
  await expect.poll(async () => (await search(page).boundingBox())?.y).toBeLessThan(250);
  // Ten digits, one short of a whole number. The «1» pressed below makes eleven, and 8 900 000 00
  // 31 is shown as +7 (900) 000-00-31.
  await search(page).pressSequentially('8 900 000 00 3');
  await expect(text(page, 'Наберите номер целиком')).toBeVisible();
  // Set before the last digit, because that key press starts the search. The offer to send a
  // request must survive the 500.
  server.trouble({ path: '/users/search', status: 500, times: 1 });
  await search(page).press('1');
  await expect(text(page, 'Отправить заявку на +7 (900) 000-00-31')).toBeVisible();
  server.trouble({ path: '/friends/request', status: 400, body: { error: 'Слишком часто' }, times: 1 });
  await button(page, 'Отправить заявку по номеру').click();
  await expect(text(page, /^Слишком часто/)).toBeVisible();
  // A sign-in page answered with status 200 is not the server's reply, so it has to be reported as
  // a lost connection, not as success.
  server.trouble({
    path: '/friends/request',
    status: 200,
    body: '<!doctype html><h1>Вход в сеть</h1>',
    times: 1,
  });
  await button(page, 'Отправить заявку по номеру').click();
  await expect(text(page, /^Нет связи/)).toBeVisible();
  await search(page).press('Enter');
  await expect(text(page, 'Добавлен в друзья')).toBeVisible(); // she had asked already
  await expect(button(page, 'Написать: Ольга Стрелец')).toBeVisible();

  await button(page, 'Отклонить заявку').click();
  await expect(text(page, /^ЗАЯВКИ В ДРУЗЬЯ/)).toBeHidden();
  await button(page, 'Отменить').click();
  await inSheet(page, 'Отменить заявку').click();
  await expect(text(page, 'ОТПРАВЛЕННЫЕ')).toBeHidden();

  // Put straight into the server's world, so the page has to notice it without any action by the
  // user.
  server.world.friendships.push({ id: 900, from: 5, to: 1, status: 'PENDING' });
  await expect(text(page, 'ЗАЯВКИ В ДРУЗЬЯ · 1')).toBeVisible({ timeout: 12_000 });
});

test('a friend is called to a ride, removed by a slide, blocked from the menu', async ({ page, server }) => {
  const ride = server.world.events.rows.find(({ id }) => id === EVENT.friendly.ahead)!;
  ride.invites = { 1: 'GOING' };
  await openFriends(page);
  // The same friend is called to the same ride twice: the first pass invites her, the second finds
  // her already listed.
  for (const outcome of [/^Позвали Наталья на «/, /^Наталья уже в списке «/]) {
    await button(page, 'Позвать на выезд: Наталья Зимина').click();
    await inSheet(page, /^Медвежья петля/).click();
    await expect(text(page, outcome)).toBeVisible();
    await expect(page.getByRole('dialog')).toBeHidden();
  }

  const hand = await handOf(page, 'finger');
  const row = button(page, 'Игорь Лапин, открыть паспорт');
  await row.evaluate((view) => view.scrollIntoView({ block: 'center' }));
  await hand.down(row);
  await hand.drag(-150);
  await hand.up();
  // The «Убрать» button lies outside the row's own button, so the path climbs three parents to
  // reach their common container. A change in nesting breaks this step.
  await row.locator('xpath=../../..').getByRole('button', { name: 'Убрать' }).click();
  await inSheet(page, 'Убрать').click();
  await expect(text(page, 'ДРУЗЬЯ · 9')).toBeVisible();

  await holdUntil(button(page, 'Пётр Семёнов, открыть паспорт'), inSheet(page, /^Заблокировать/));
  await inSheet(page, /^Заблокировать/).click();
  await expect(text(page, 'Заблокировать Пётр?')).toBeVisible();
  await inSheet(page, 'Заблокировать').click();
  // Blocking also ends the friendship, so 9 becomes 8.
  await expect(text(page, 'ДРУЗЬЯ · 8')).toBeVisible();
  await button(page, 'Разблокировать').click();
  await expect(text(page, 'ЗАБЛОКИРОВАННЫЕ')).toBeHidden();
  expect(server.world.blocks).toEqual([]);
});

test('the riders of an event are asked all at once, and a hidden suggestion stays away', async ({
  page,
  server,
}) => {
  await page.goto(`/teams?coriders=${EVENT.race.past}`);
  await inSheet(page, /^Добавить всех: /).click();
  await expect(text(page, /^Заявки отправлены: [1-9]/)).toBeVisible();
  await expect(inSheet(page, /^Добавить всех: /)).toBeHidden();

  // Without `times` the failure lasts, so the suggestion must stay hidden although the server
  // refuses to store that.
  server.trouble({ path: /dismiss$/, status: 500 });
  // The full label is kept so that this very suggestion can be looked for later.
  const hidden = (await inSheet(page, /^Скрыть /).getAttribute('aria-label'))!;
  await inSheet(page, hidden).click();
  await inSheet(page, /^Телефонная книга/).click();
  await expect(text(page, /^Скоро\. Поиск по телефонной книге/)).toBeVisible();
  // The wait is set up before the click, so a quick answer is not missed. The check below then
  // runs after a fresh list has come.
  await Promise.all([page.waitForResponse(/suggestions$/), button(page, /^Найти райдеров/).click()]);
  await expect(text(page, 'ВЫ МОЖЕТЕ ЗНАТЬ')).toBeVisible();
  await expect(inSheet(page, hidden)).toBeHidden();
  await inSheet(page, /открыть паспорт$/).click();
  await expect(page).toHaveURL(/\/passport\/\d+$/);
});

test('going back in a dead spot leaves the friends and the clubs on the screen', async ({ page, server }) => {
  test.slow();
  // Cuts all requests, goes back and expects `left` to outlast the failures. The count is taken
  // before going back, so at least four new requests must be seen; three more seconds give a late
  // failure time to clear the screen.
  const backWithoutNetwork = async (left: Locator) => {
    const mend = server.trouble({ cut: 'before' });
    const asked = server.seen.length;
    await page.goBack();
    await expect.poll(() => server.seen.length).toBeGreaterThan(asked + 3); // more than the first try
    await page.waitForTimeout(3000);
    await expect(left).toBeVisible();
    mend();
  };
  await openFriends(page);
  const friends = text(page, /^ДРУЗЬЯ · \d+$/);
  // The lookahead skips buttons that begin with «Написать» or «Найти», so the click opens the
  // passport, not a chat.
  await page
    .getByRole('button', { name: /^(?!Написать|Найти).*Марина Белова/ })
    .first()
    .click();
  await expect(page).toHaveURL(/passport/);
  await backWithoutNetwork(friends);

  await page.goto('/clubs');
  const clubs = text(page, /^Другие регионы · \d+$|^Все сообщества · \d+$/);
  await expect(clubs).toBeVisible();
  await page
    .getByRole('button', { name: /^(Эндуро клуб|Команда) / })
    .first()
    .click();
  await expect(page).toHaveURL(/\/team\//);
  await backWithoutNetwork(clubs);
});
