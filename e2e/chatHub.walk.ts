/*
 * Walks what surrounds a conversation: the list of chats with its counts and row actions, polls
 * and rides, invitations and member control, the chat's icon, pictures and deletion. Actions are
 * made on the screen, and the outcome is checked there, on a second rider's page or in the
 * server's world. Many actions open a sheet and then ask again in it, so inSheet is used with
 * anchored names to tell the action from its confirmation. Time in the list test is driven by a
 * page clock, which must be installed before the page is opened.
 */
import { type Page } from '@playwright/test';

import { type LocalServer } from '../server';
import { CHAT } from '../server/world/chats';
import { addMessage } from '../server/world/chats/rows';
import { handOf, holdUntil } from './hand';
import { expect, test } from './walk';

const MARINA = '+79000000002';
const NEWCOMER = '+79000000040';

/**
 * Matches that are not visible are dropped, since a click on a locator with several matches would
 * fail.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true });
/**
 * Without exact, a string matches any part of the name. Hence the anchors: /^Сбросить ссылку/
 * opens the question, /^Сбросить$/ confirms it.
 */
const inSheet = (page: Page, name: string | RegExp) => page.getByRole('dialog').getByRole('button', { name });
const rowOf = ({ world }: LocalServer, id: string) => world.chats.rows.find((chat) => chat.id === id)!;

test('the list counts what is unread, and its rows are muted, archived and left', async ({
  page,
  server,
}) => {
  // Installed before the page loads, so that its timers run on this clock and fastForward can
  // bring on the next poll without real waiting.
  await page.clock.install();
  await page.goto('/community');
  await expect(page.getByRole('tab', { name: 'Общение, непрочитанных: 8' })).toBeVisible(); // two are friend requests
  await button(page, 'Чат: Марина Белова, непрочитанных: 2').click();
  await expect(page.getByText('Сбор в 10:30').last()).toBeVisible();
  // Polled because the server learns of the reading by a request of its own. Going back before
  // that could leave the old count. Seat 1 is the page's own rider, as the muting below shows.
  await expect.poll(() => rowOf(server, CHAT.direct).seats[1]?.readSeq).toBe(12);
  await button(page, 'Назад').click();
  // The two messages just read are gone from the total: 8 − 2 = 6.
  await expect(page.getByRole('tab', { name: 'Общение, непрочитанных: 6' })).toBeVisible();

  // A swiped row stays open while a poll moves the rows around it.
  const marina = button(page, 'Чат: Марина Белова');
  const hand = await handOf(page, 'mouse');
  await hand.down(marina);
  await hand.drag(-170);
  await hand.up();
  // A message in another chat gives the next poll a reason to reorder the list while this row is
  // swiped open.
  addMessage(server.world.chats, rowOf(server, CHAT.mechanic), 4, { text: 'Вилка готова' });
  await page.clock.fastForward(15_000);
  await expect(page.getByText('Вилка готова')).toBeVisible();
  // Climbs two parents up from the row's button to the element that also holds its swipe actions,
  // so the muting is looked for in this row.
  await marina.locator('../..').getByRole('button', { name: 'Без звука' }).click();
  await expect.poll(() => rowOf(server, CHAT.direct).seats[1]?.muted).toBe(true);
  await button(page, /^Отменить: снова включить/).click();
  await expect.poll(() => rowOf(server, CHAT.direct).seats[1]?.muted).toBe(false);

  // The archiving fails once, and the row must still be in the list afterwards.
  server.trouble({ path: /archive$/, status: 500, body: {}, times: 1 });
  await holdUntil(marina, inSheet(page, /^В архив/));
  await inSheet(page, /^В архив/).click();
  await expect(page.getByText('Не удалось убрать в архив')).toBeVisible();
  await expect(marina).toBeVisible();

  // The one archived chat is not Marina's, whose archiving has just failed. That is why her row is
  // hidden while the archive is open.
  await button(page, 'Архив · 1').click();
  await expect(marina).toBeHidden();
  await holdUntil(button(page, /^Чат: /), inSheet(page, 'Вернуть из архива'));
  await inSheet(page, 'Вернуть из архива').click();
  // Once its last chat is returned, the archive's button goes away and the ordinary list is shown
  // again.
  await expect(button(page, /^Архив/)).toBeHidden();
  await expect(marina).toBeVisible();

  await holdUntil(button(page, /^Чат клуба/), inSheet(page, /^Выйти из чата/));
  await inSheet(page, /^Выйти из чата/).click();
  await inSheet(page, /^Выйти$/).click();
  await expect(button(page, /^Чат клуба/)).toBeHidden();

  // Only the list's request is cut, and the clock then brings on the next poll. The rows already
  // loaded have to stay under the notice.
  server.trouble({ path: '/chats', cut: 'before' });
  await page.clock.fastForward(15_000);
  await expect(page.getByText('Нет связи — показан последний загруженный список')).toBeVisible({
    timeout: 15_000,
  });
  await expect(marina).toBeVisible();
});

test('a poll is made once, voted in by two, and closed; a ride is answered', async ({
  page,
  pageOf,
  server,
}) => {
  const marina = await pageOf(MARINA);
  await Promise.all([page, marina].map((phone) => phone.goto(`/chat/${CHAT.direct}`)));
  await button(page, /^Прикрепить/).click();
  await inSheet(page, /^Голосование/).click();
  await page.getByLabel('Вопрос').fill('Во сколько?');
  await page.getByLabel('Вариант 1').fill('В девять');
  // Just one option is filled in so far, so the form must refuse before anything is sent.
  await button(page, 'Отправить в чат').click();
  await expect(page.getByText('Нужно хотя бы два разных варианта')).toBeVisible();
  await page.getByLabel('Вариант 2').fill('В десять');
  // The server takes the post, but its answer is lost, so the form reports a failure although the
  // poll exists.
  const mend = server.trouble({ method: 'POST', path: /messages$/, cut: 'after' });
  await button(page, 'Отправить в чат').click();
  await expect(page.getByText('Не удалось создать голосование')).toBeVisible();
  mend();
  // A public Wi-Fi's own page is no answer either: the form keeps what was typed.
  await page.route('**/messages', (route) => route.fulfill({ contentType: 'text/html', body: '<html>' }), {
    times: 1,
  });
  // The wait for the response starts together with the click, so a quick answer is not missed.
  // This reply never comes from the server.
  await Promise.all([page.waitForResponse('**/messages'), button(page, 'Отправить в чат').click()]);
  // The third press: the first was stored without an answer, the second never reached the server.
  // This one has to find the stored poll instead of making another, as the count of one below
  // proves.
  await button(page, 'Отправить в чат').click();

  await marina.getByRole('radio', { name: 'В десять' }).click();
  await expect(marina.getByRole('radio', { name: 'В десять, 1 голос, 100%' })).toBeChecked();
  // Marina did not make the poll, so closing is not offered to her; its maker uses the same button
  // further down.
  await expect(button(marina, 'Закрыть голосование')).toBeHidden();
  await page.getByRole('radio', { name: 'В девять', exact: true }).click();
  // With a vote for each of the two options, the 100% seen before becomes 1 of 2, or 50%.
  await expect(marina.getByRole('radio', { name: 'В девять, 1 голос, 50%' })).toBeVisible();
  expect(rowOf(server, CHAT.direct).messages.filter(({ poll }) => poll)).toHaveLength(1);
  await button(page, 'Кто как голосовал').click();
  await expect(page.getByText(/В десять: 1 голос \(50%\)\s+Марина Белова/)).toBeVisible();
  await inSheet(page, 'Понятно').click();
  await button(page, 'Закрыть голосование').click();
  await page.getByRole('dialog').getByText('Закрыть', { exact: true }).click();
  await expect(marina.getByRole('radio', { name: /^В девять/ })).toBeDisabled();

  await page.goto(`/chat/${CHAT.club}`);
  await button(page, 'Участвую').click();
  await expect(page.getByText('Участвуют 3 · Возможно 1')).toBeVisible();
  // A second press takes the answer back, so the count falls from 3 to 2.
  await button(page, 'Участвую').click();
  await expect(page.getByText('Участвуют 2 · Возможно 1')).toBeVisible();
});

test('a guest joins by the link and is removed; a member is banned; a reset link is dead', async ({
  pageOf,
  server,
}) => {
  const [marina, guest] = await Promise.all([pageOf(MARINA), pageOf(NEWCOMER)]);
  // Read from the world, because the search and the member's button below need the newcomer's
  // name.
  const { name } = server.world.accounts.find(({ phone }) => phone === NEWCOMER)!;
  await marina.goto(`/chat-info/${CHAT.event}`);
  await button(marina, 'Ссылка-приглашение').click();
  // Takes the leading run of characters without spaces, which drops any words after the link.
  const link = /^\S+/.exec(await marina.getByText(/\/c\/\w+/).innerText())![0];

  await guest.goto(link);
  await expect(guest.getByText('Вас позвал(а) Марина Белова')).toBeVisible();
  await button(guest, 'Войти в чат').dblclick();
  await expect(guest.getByLabel('Текст сообщения')).toBeVisible();
  // Two quick presses must make one join request, so the requests seen are counted, not just the
  // screen.
  expect(server.seen.filter(({ path }) => path.endsWith('/join'))).toHaveLength(1);

  // The sheet with the link is still open from above, so there is no need to open it again.
  await inSheet(marina, /^Сбросить ссылку/).click();
  await inSheet(marina, /^Сбросить$/).click();
  await expect(marina.getByText('Ссылка сброшена — новая готова')).toBeVisible();
  // The old link must fail even for someone who joined by it.
  await guest.goto(link);
  await expect(guest.getByText('Ссылка не работает')).toBeVisible();

  await marina.reload();
  // Typed letter by letter, so the search also meets the unfinished words; the first eight
  // characters are enough to find the guest.
  await marina.getByLabel('Поиск по участникам').pressSequentially(name.slice(0, 8));
  await button(marina, `${name}, гость`).click();
  await inSheet(marina, /^Убрать из чата/).click();
  await inSheet(marina, /^Убрать$/).click();
  // The search text is still in the field, so removing its one match leaves the list empty.
  await expect(marina.getByText('Никого не нашлось. Поиск идёт по имени.')).toBeVisible();

  await marina.getByLabel('Поиск по участникам').fill('артём');
  await button(marina, 'Артём Кедров').click();
  await inSheet(marina, /^Отстранить от чата/).click();
  await inSheet(marina, /^Отстранить$/).click();
  await button(marina, 'Артём Кедров, отстранён').click();
  await inSheet(marina, 'Вернуть в чат').click();
  // The search for 'артём' still applies: the 1 counts its matches, not the whole chat, where
  // Marina is as well.
  await expect(marina.getByText('Участники · 1')).toBeVisible();
});

test.describe('whoever runs a chat', () => {
  // Makes the page fixture itself Marina's, so these tests need no second phone.
  test.use({ as: MARINA });

  test('invites a friend, chooses who writes, and sets an icon, whose refusal is told as one', async ({
    page,
    server,
  }) => {
    await page.goto(`/chat-info/${CHAT.event}`);
    await button(page, 'Пригласить друзей').click();
    await page.getByRole('checkbox').first().click();
    await button(page, 'Позвать (1)').click();
    await expect(page.getByText('Позвали: 1. Им пришло уведомление.')).toBeVisible();

    await button(page, 'Кто пишет: все участники').click();
    await inSheet(page, /^Только организаторы/).click();
    await expect(page.getByText(/^Объявления организатора · /)).toBeVisible();

    server.trouble({ path: /icon$/, status: 400, body: { error: 'Картинка слишком мала' }, times: 1 });
    // The same steps run twice: first refused, then accepted. Each turn starts from 'Значок чата:
    // нет', which shows that the refusal left no icon behind. The server's 'Картинка' is expected
    // with a small letter inside the longer sentence.
    for (const told of ['Не удалось загрузить значок: картинка слишком мала.', 'Значок чата обновлён']) {
      await button(page, 'Значок чата: нет').click();
      // The wait starts before the click that opens the chooser and is awaited after it; awaiting
      // it here would block the click.
      const chooser = page.waitForEvent('filechooser');
      await inSheet(page, 'Выбрать фото').click();
      await (await chooser).setFiles('server/media/seed/ford.jpg');
      await expect(page.getByText(told)).toBeVisible();
    }
    await button(page, 'Значок чата: поставлен').click();
    await inSheet(page, 'Убрать значок').click();
    await expect(button(page, 'Значок чата: нет')).toBeVisible();
  });
});

test('the pictures of a direct chat are paged and saved, and a deleted chat is not gone back to', async ({
  page,
}) => {
  // Starts from the community page instead of the chat's address, so there is a real history to go
  // back through at the end.
  await page.goto('/community');
  await button(page, /^Чат: Марина Белова/).click();
  await button(page, 'Открыть фото').last().click();
  await expect(page.getByText('2 из 3')).toBeVisible();
  // The wheel acts under the pointer, so it is first moved over the picture; the sideways turn
  // then goes from 2 to 1.
  await page.mouse.move(200, 400);
  await page.mouse.wheel(-390, 0);
  await expect(page.getByText('1 из 3')).toBeVisible();
  const download = page.waitForEvent('download');
  await button(page, 'Сохранить в галерею').click();
  expect((await download).suggestedFilename()).toBe('ford.jpg');
  await expect(page.getByText('Фото сохранено в галерею')).toBeVisible();
  await button(page, 'Закрыть просмотр').click();

  await button(page, /^О чате/).click();
  await button(page, 'Ссылки').click();
  await expect(page.getByRole('link', { name: 'Ссылка trails.example' }).last()).toBeVisible();
  await button(page, 'удалить').click();
  await inSheet(page, /^Удалить$/).click();
  await expect(page).toHaveURL('/chats');
  await expect(button(page, /^Чат клуба/)).toBeVisible();
  await expect(button(page, /^Чат: Марина Белова/)).toBeHidden();
  // One step back must land on the community page and skip the deleted chat and its information.
  await button(page, 'Назад').click();
  await expect(page).toHaveURL('/community');
});
