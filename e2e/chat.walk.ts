/*
 * Walks the chat screen in a browser against a local server whose world the tests can read and
 * change directly. Elements are found by accessible name, and a bubble's name holds its text and,
 * for the rider's own messages, the delivery state, so finding a bubble also checks that state.
 * Where two riders are needed, a second page comes from pageOf, and what one does is checked on
 * the other. Failures are staged with server.trouble before the step they should hit; the function
 * it returns ends them. Rows on the server are read after the screen has shown the outcome.
 */
import { type Page } from '@playwright/test';

import { type LocalServer } from '../server';
import { CHAT } from '../server/world/chats';
import { addMessage } from '../server/world/chats/rows';
import { handOf } from './hand';
import { expect, test } from './walk';

const MARINA = '+79000000002';

/**
 * A string has to match the whole name, so 'Удалить' does not hit 'Удалить выбранное'. For a
 * regular expression exact has no effect, so such callers anchor with ^ or $ themselves.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
/**
 * In the direct chat the same message has two names: 'Выезжаю в девять' for its reader and 'Вы:
 * Выезжаю в девять. Прочитано' for its writer. Patterns such as /^Вы: Выезжаю/ leave out the tail,
 * which changes with delivery.
 */
const bubble = (page: Page, name: string | RegExp) => page.getByRole('group', { name, exact: true });
const field = (page: Page) => page.getByLabel('Текст сообщения');
/**
 * Hands back the server's own row, not a copy, so it can be passed to addMessage as well as read.
 * An id without a row would fail at the caller's first property access.
 */
const rowOf = ({ world }: LocalServer, id: string) => world.chats.rows.find((chat) => chat.id === id)!;
/**
 * Keeps the order in which the requests were seen. The pattern is anchored at the end, so a path
 * that goes on after "messages" is not counted.
 */
const posts = ({ seen }: LocalServer) =>
  seen.filter(({ method, path }) => method === 'POST' && /messages$/.test(path));

/**
 * fill replaces whatever the field holds, a draft included. It returns after the click without
 * waiting for delivery, so a caller that needs the message stored has to wait for its bubble.
 */
async function write(page: Page, text: string) {
  await field(page).fill(text);
  await button(page, 'Отправить').click();
}

/**
 * Opens the menu by a long press: the mouse stays down until the menu's close button exists.
 * Released earlier, it would be an ordinary click. The press lands near the top left corner of the
 * bubble instead of Playwright's default, the centre.
 */
async function choose(page: Page, message: string | RegExp, action: string) {
  await bubble(page, message).hover({ position: { x: 6, y: 12 } });
  await page.mouse.down();
  await button(page, 'Закрыть меню').waitFor();
  await page.mouse.up();
  await page.getByRole('dialog').getByRole('button', { name: action, exact: true }).click();
}

test('two riders write, answer, react, edit and delete, and each sees what the other did', async ({
  page,
  pageOf,
}) => {
  test.slow(); // each step waits for the other phone's tick
  const marina = await pageOf(MARINA);
  // Both phones have the chat open before anything is typed, since the typing sign is looked for
  // on the other one.
  await Promise.all([page, marina].map((phone) => phone.goto(`/chat/${CHAT.direct}`)));

  // Filled without sending, unlike write, so that there is a time in which the other phone can
  // show the typing sign.
  await field(page).fill('Выезжаю в девять');
  await expect(marina.getByText('печатает…')).toBeVisible();
  await button(page, 'Отправить').click();
  await expect(field(page)).toHaveValue('');
  await expect(bubble(marina, 'Выезжаю в девять')).toBeInViewport();
  // The read state has to travel back from the other phone, so this covers the return path too.
  await expect(bubble(page, 'Вы: Выезжаю в девять. Прочитано')).toBeInViewport();

  const hand = await handOf(marina, 'mouse');
  await hand.down(bubble(marina, 'Выезжаю в девять'));
  // The sideways drag starts a reply. The cancel button is awaited below before the text is
  // written, otherwise the message could go out as a plain one.
  await hand.drag(-90);
  await hand.up();
  await expect(button(marina, 'Отменить ответ')).toBeVisible();
  await write(marina, 'Успеешь?');
  await choose(marina, 'Выезжаю в девять', 'Реакция 🤘');
  // The answer's bubble also carries the quoted text, which is why it contains words that were
  // never typed into it.
  await expect(bubble(page, 'Успеешь?')).toContainText('Выезжаю в девять');
  await expect(button(page, 'Реакция 🤘, 1')).toBeVisible();

  await choose(page, /^Вы: Выезжаю/, 'Изменить');
  // Waiting for the old text first matters: if it came after the fill below, it would overwrite
  // the new one.
  await expect(field(page)).toHaveValue('Выезжаю в девять');
  await field(page).fill('Выезжаю в восемь');
  await button(page, 'Сохранить изменения').click();
  await expect(bubble(marina, 'Выезжаю в восемь')).toContainText('изменено');

  // The pattern stops before the time of day, so it still finds the message after the edit from
  // 'девять' to 'восемь'.
  await choose(page, /^Вы: Выезжаю/, 'Удалить у обоих');
  // The original is gone, but the answer stays, and its quote now says that the message was
  // deleted.
  await expect(bubble(marina, /^Вы: Успеешь/)).toContainText('Сообщение удалено');
});

test('without a network a message waits, and arrives once; a refused one goes back into the field', async ({
  page,
  server,
}) => {
  const path = `/chats/${CHAT.event}/messages`;
  // Filters the server's messages anew on each call, so a message stored twice gives a length of
  // 2.
  const stored = (text: string) => rowOf(server, CHAT.event).messages.filter((one) => one.text === text);
  await page.goto(`/chat/${CHAT.event}`);
  await field(page).waitFor();

  // No path or method is given, so the cut is not confined to posting, unlike the troubles staged
  // further down.
  const reconnect = server.trouble({ cut: 'before' });
  await write(page, 'Застрял у брода');
  await expect(page.getByText('Не отправлено · нажмите, чтобы повторить')).toBeVisible();
  reconnect();
  await bubble(page, 'Вы: Застрял у брода. Не отправлено').click();
  // The double click tries to send the same message twice; the server must still hold one copy.
  await button(page, 'Повторить').dblclick();
  await expect(bubble(page, 'Вы: Застрял у брода. Отправлено')).toBeVisible();
  // This expect does not retry. It may read the server at once because the bubble already says
  // that the message was sent.
  expect(stored('Застрял у брода')).toHaveLength(1);

  // Only the answer is lost: the next tick settles it.
  const mend = server.trouble({ method: 'POST', path, cut: 'after' });
  await write(page, 'Выбрался');
  await expect(bubble(page, 'Вы: Выбрался. Отправлено')).toBeVisible();
  // The message exists locally and comes again from the server with the tick; both must end up as
  // one bubble. The loose pattern would also catch a second one in another state.
  await expect(bubble(page, /Выбрался/)).toHaveCount(1);
  mend();

  // Unlike a cut connection, a refusal leaves no unsent bubble to retry: the server's own words
  // are shown and the text returns to the field. With times: 1 the next request is answered
  // normally.
  server.trouble({ method: 'POST', path, status: 429, body: { error: 'Слишком часто' }, times: 1 });
  await write(page, 'Ещё раз');
  await expect(page.getByText('Слишком часто')).toBeVisible();
  await expect(field(page)).toHaveValue('Ещё раз');

  // 2001 letters are one more than the 2000 the notice names. The text must stay in the field
  // whole, not cut to the limit.
  await write(page, 'я'.repeat(2001));
  await expect(
    page.getByText('Сообщение длиннее 2000 знаков — сократите или разбейте на два.'),
  ).toBeVisible();
  await expect(field(page)).toHaveValue('я'.repeat(2001));

  server.trouble({ method: 'DELETE', status: 500 });
  await choose(page, /^Вы: Выбрался/, 'Удалить у всех');
  await expect(page.getByText(/Не удалось удалить сообщение/)).toBeVisible();
  // The failed deletion must leave the bubble in place, still marked as sent.
  await expect(bubble(page, 'Вы: Выбрался. Отправлено')).toBeVisible();
});

test('what is written but not sent waits for the rider: behind an edit, in the chat, and after a reload', async ({
  page,
  server,
}) => {
  await page.goto(`/chat/${CHAT.event}`);
  await write(page, 'Выезд в девять');
  await bubble(page, 'Вы: Выезд в девять. Отправлено').waitFor();
  // Confined to posts in this chat, so lists and history go on loading while the message stays
  // unsent.
  const reconnect = server.trouble({ method: 'POST', path: `/chats/${CHAT.event}/messages`, cut: 'before' });
  await write(page, 'Застрял у брода');
  await bubble(page, 'Вы: Застрял у брода. Не отправлено').waitFor();
  // The draft is typed before the edit begins. The edit takes over the same field, and cancelling
  // it has to bring the draft back.
  await field(page).fill('Захватите');
  await choose(page, /^Вы: Выезд/, 'Изменить');
  await expect(field(page)).toHaveValue('Выезд в девять');
  await button(page, 'Отменить редактирование').click();
  await expect(field(page)).toHaveValue('Захватите');
  await field(page).fill('Захватите трос');

  // Run twice: after leaving the chat and coming back, and after a reload.
  const isThere = async () => {
    await expect(bubble(page, 'Вы: Застрял у брода. Не отправлено')).toBeVisible();
    await expect(field(page)).toHaveValue('Захватите трос');
  };
  await button(page, 'Назад').click();
  await button(page, /^Чат события: Подъёмы/).click();
  await isThere();
  // Staged before the reload, so the history cannot load. The unsent bubble and the draft must
  // then come from what the phone itself has kept.
  const mend = server.trouble({ method: 'GET', path: `/chats/${CHAT.event}/messages`, status: 502 });
  await page.reload();
  await isThere();
  await expect(page.getByText('Не удалось загрузить переписку')).toBeVisible();
  mend();
  // The history arrives after the trouble ends, with no press or reload in between.
  await expect(bubble(page, 'Вы: Выезд в девять. Отправлено')).toBeVisible();

  reconnect();
  await bubble(page, /^Вы: Застрял/).click();
  await button(page, 'Повторить').click();
  await expect(bubble(page, 'Вы: Застрял у брода. Отправлено')).toBeVisible();
  // Nothing is filled here: what is sent is the draft that outlived the reload and the retry.
  await button(page, 'Отправить').click();
  await expect(bubble(page, 'Вы: Захватите трос. Отправлено')).toBeVisible();
  // A fresh load shows the sent draft once, and the field no longer restores it.
  await page.reload();
  await expect(bubble(page, /трос/)).toHaveCount(1);
  await expect(field(page)).toHaveValue('');
});

test('the pinned bar leads far into the history, and the way back counts what has come meanwhile', async ({
  page,
  server,
}) => {
  await page.goto(`/chat/${CHAT.club}`);
  await expect(bubble(page, /: Меня запиши!$/)).toBeInViewport();
  await button(page, /^Закреплённое сообщение/).click();
  await expect(bubble(page, /: Правило клуба/)).toBeInViewport();

  // Added straight to the server while the reader is far up in the history. The two must be
  // counted on the button, and the list must not jump, so the pinned message is checked again.
  for (const text of ['Раз', 'Два']) addMessage(server.world.chats, rowOf(server, CHAT.club), 9, { text });
  await expect(button(page, 'К последнему сообщению, новых: 2')).toBeVisible();
  await expect(bubble(page, /: Правило клуба/)).toBeInViewport();
  await button(page, /^К последнему/).click();
  await expect(bubble(page, /: Два$/)).toBeInViewport();
  await expect(button(page, /^К последнему/)).toBeHidden();

  // A short way: the list glides, and then follows new messages again.
  await bubble(page, /: Два$/).hover();
  await page.mouse.wheel(0, -900);
  await button(page, 'К последнему сообщению').click();
  await expect(bubble(page, /: Два$/)).toBeInViewport();
  // Now the reader is at the end, so the new message comes into view without a press, in contrast
  // to the two above.
  addMessage(server.world.chats, rowOf(server, CHAT.club), 9, { text: 'Три' });
  await expect(bubble(page, /: Три$/)).toBeInViewport();
});

test('scrolling up brings the history page by page', async ({ page }) => {
  await page.goto(`/chat/${CHAT.club}`);
  // The wheel scrolls whatever lies under the pointer, so the pointer is put over the list first.
  await bubble(page, /: Меня запиши!$/).hover();
  // One turn of the wheel cannot pass the pages not loaded yet. Each try scrolls up by 1500 and
  // looks for 200 ms, then the next follows 100 ms later, until the oldest message sought is in
  // view.
  await expect(async () => {
    await page.mouse.wheel(0, -1500);
    await expect(bubble(page, /: Правило клуба/)).toBeInViewport({ timeout: 200 });
  }).toPass({ intervals: [100] });
});

test('selected messages are forwarded in their order, and deleted after a question', async ({
  page,
  server,
}) => {
  await page.goto(`/chat/${CHAT.event}`);
  await write(page, 'Первое');
  await bubble(page, 'Вы: Первое. Отправлено').waitFor();
  await field(page).fill('Черновик');
  await choose(page, /^Вы: Первое/, 'Выбрать');
  // Chosen second although it stands earlier in the chat; the order expected below is that of the
  // chat, not of the choosing.
  await page.getByRole('checkbox', { name: /Кайо/ }).click();
  await expect(page.getByText('Выбрано: 2')).toBeVisible();
  // With both messages chosen deletion is barred; further down, with 'Первое' alone, the same
  // button can be pressed.
  await expect(button(page, 'Удалить выбранное')).toBeDisabled();

  await button(page, 'Переслать выбранное').click();
  await expect(button(page, 'Максим Орлов')).toHaveCount(0); // his request is not answered
  await button(page, 'Марина Белова').click();
  // The double click must not forward twice: the exact list of two texts below would show a
  // repeat.
  await button(page, 'Переслать (1)').dblclick();
  await expect(page.getByText('Переслано сообщений: 2')).toBeVisible();
  const forwarded = rowOf(server, CHAT.direct).messages.filter(({ forwardedFrom }) => forwardedFrom);
  expect(forwarded.map(({ text }) => text)).toEqual(['А на «Кайо» справлюсь?', 'Первое']);
  await expect(field(page)).toHaveValue('Черновик');

  await choose(page, /^Вы: Первое/, 'Выбрать');
  await button(page, 'Удалить выбранное').click();
  await expect(page.getByText('Они пропадут у всех участников чата. Отменить нельзя.')).toBeVisible();
  await button(page, 'Удалить').click();
  await expect(bubble(page, /^Вы: сообщение удалено/)).toBeVisible();
});

test('a link gets its preview, unless the rider has closed it', async ({ page, server }) => {
  await page.goto(`/chat/${CHAT.event}`);
  await field(page).fill('Читайте https://trails.example/a');
  // The preview is closed before sending, so the choice has to go out with the message.
  await button(page, 'Отправить без превью ссылки').click();
  await button(page, 'Отправить').click();
  await write(page, 'И ещё https://trails.example/a');
  await expect(page.getByRole('link', { name: /^Ссылка: Броды/ })).toHaveCount(1);
  // Closing the preview sends an explicit false; the untouched message carries no value at all.
  // The one link card above therefore belongs to the second message.
  expect(posts(server).map(({ body }) => body.linkPreview)).toEqual([false, undefined]);
});

test('whoever runs the chat pins and bars, and the barred rider loses the composer', async ({
  page,
  pageOf,
}) => {
  const marina = await pageOf(MARINA);
  await Promise.all([page, marina].map((phone) => phone.goto(`/chat/${CHAT.event}`)));
  await write(page, 'Продам гараж');
  await choose(marina, /: Продам гараж$/, 'Отстранить от чата');
  await expect(marina.getByText('Артём Кедров больше не может писать в этот чат')).toBeVisible();
  await choose(marina, /^Вы: Всем привет/, 'Закрепить');
  await expect(page.getByText('Организатор отстранил вас от чата — писать нельзя')).toBeVisible();
  await expect(button(page, /^Закреплённое сообщение: Всем привет/)).toBeVisible();
  // The same menu now offers the way back, and the composer returns on the other phone without a
  // reload.
  await choose(marina, /: Продам гараж$/, 'Вернуть в чат');
  await expect(field(page)).toBeVisible();
});

test('a stranger’s request is answered by writing; a chat that fails to load comes by itself; a foreign one never', async ({
  page,
  server,
}) => {
  // Staged before the page opens, so the first load fails. After mend the chat must appear without
  // any action.
  const mend = server.trouble({ path: /\/messages/, status: 500 });
  await page.goto(`/chat/${CHAT.incoming}`);
  await expect(page.getByText('Не удалось загрузить переписку')).toBeVisible();
  mend();
  await expect(page.getByText(/^Максим Орлов не у вас в друзьях/)).toBeVisible();
  // Nobody presses 'Принять': writing alone answers the request, and the button goes away.
  await write(page, 'Проедет');
  await expect(button(page, 'Принять')).toBeHidden();

  await page.goto('/chat/404');
  await expect(page.getByText('Этот чат недоступен')).toBeVisible();
});

test('a search from the chat’s information leads to the message, however old', async ({ page }) => {
  await page.goto(`/chat/${CHAT.club}`);
  await button(page, 'О чате: участники, медиа и настройки').click();
  await page.getByRole('button', { name: /^поиск$/i }).click();
  await page.getByLabel('Что искать').fill('вертолёт');
  await expect(page.getByText('Ничего не нашлось.')).toBeVisible();
  // The spaces do not count: ' п ' is three characters but one letter, below the minimum of two.
  await page.getByLabel('Что искать').fill(' п ');
  await expect(page.getByText('Введите хотя бы две буквы.')).toBeVisible();
  // A word of the club's rule, which lies so far back that another test scrolls page by page to
  // reach it.
  await page.getByLabel('Что искать').fill('поодиночке');
  await button(page, /^Перейти к сообщению: Правило клуба/).click();
  await expect(bubble(page, /: Правило клуба/)).toBeInViewport();
});

test('a rider without a name gives one in the profile, and comes back to write', async ({ page, server }) => {
  // Changed in the server's world before the first load, so the chat opens with the way to the
  // profile instead of the composer.
  server.world.accounts[0]!.name = '';
  await page.goto(`/chat/${CHAT.event}`);
  await button(page, 'Указать имя в профиле').click();
  await page.getByPlaceholder('Имя и фамилия').fill('Артём Кедров');
  await page.keyboard.press('Enter');
  await button(page, 'Принимаю').click(); // the consent, which the first personal data need
  // One step back has to lead to the chat itself, where the composer is now shown.
  await button(page, 'Назад').click();
  await expect(field(page)).toBeVisible();
});
