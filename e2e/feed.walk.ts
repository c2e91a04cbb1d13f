/*
 * Walks through the feed and what opens from it: likes, videos, further pages, comments, the menu
 * of a post, its editing, and links to a post or a news item. The feed draws only the rows near
 * the window, so a test brings a card into being with scrollTo before it touches it. Staged
 * failures check that a lost like is taken back and that a comment not sent stays in its field.
 * The world's posts, comments and consents are read afterwards to see what the server really kept.
 */
import { type Locator, type Page } from '@playwright/test';

import { type LocalServer } from '../server';
import { POST } from '../server/world/posts';
import { now } from '../server/world/time';
import { holdUntil } from './hand';
import { expect, test } from './walk';

/**
 * Takes neither the last nor the visible match, so an action fails if the name occurs twice.
 * Callers narrow the search by passing a card or a sheet.
 */
const button = (within: Page | Locator, name: string) => within.getByRole('button', { name, exact: true });
const cardOf = (page: Page, text: string) => page.getByRole('article').filter({ hasText: text });
/** The topmost that says so. */
const dialogOf = (page: Page, text: string) => page.getByRole('dialog').filter({ hasText: text }).last();
const postOf = ({ world }: LocalServer, id: string) => world.posts.find((post) => post.id === id)!;
const asked = ({ seen }: LocalServer, path: string) => seen.filter((one) => one.path === path);

const FIRST = 'Разметили кольцо';
const VIDEO = 'Подъём, который я не мог взять';
const OWN = 'Первый выезд на новой резине';

/** Rows are drawn only near the window: the wheel turns until this one is. */
async function scrollTo(page: Page, target: Locator, step = 500) {
  // The wheel scrolls what lies under the pointer, so the pointer must be over the feed first.
  await page.mouse.move(195, 400);
  await expect(async () => {
    // The target is counted before each turn, so the wheel stops once the row is drawn instead of
    // running past it. A larger step crosses long stretches faster.
    if (!(await target.count())) await page.mouse.wheel(0, step);
    await expect(target).toBeAttached({ timeout: 150 });
  }).toPass({ intervals: [50] });
  await page.waitForTimeout(300); // the rows around it find their heights
  await target.evaluate((view) => view.scrollIntoView({ block: 'center' }));
  return target;
}

/**
 * Counts the videos on the page that are not paused; the tests expect one at most.
 */
const playing = (page: Page) =>
  page
    .locator('video')
    .evaluateAll((all) => all.filter((video) => !(video as HTMLVideoElement).paused).length);

test('the feed opens from its cache without a network; a like that is lost goes back', async ({
  page,
  server,
}) => {
  await page.goto('/');
  const first = cardOf(page, FIRST);
  await expect(first).toBeVisible();
  // Besides the feed, the app asks for the data of other tabs after it opens. Waiting for that
  // request lets the first load settle before the line is cut.
  await expect.poll(() => asked(server, '/events/calendar').length, 'the other tabs are warmed').toBe(1);

  const cut = server.trouble({ path: /^\/(feed|posts)/, cut: 'before' });
  await page.reload();
  await expect(page.getByText('ИЗ ВАШИХ КОМАНД')).toBeVisible();
  await button(first, 'Лайк').click();
  // The like must have been tried before the count is checked, or 24 would only show that nothing
  // had happened yet.
  await expect.poll(() => asked(server, '/posts/1/like').length).toBeGreaterThan(0);
  await expect(button(first, 'Лайк')).toHaveText(/24$/);
  cut();
  // A double click on the photo is another way to like. With the line restored the count goes from
  // 24 to 25 and stays there.
  await first.getByRole('img', { name: 'Фото' }).dblclick();
  await expect(button(first, 'Убрать лайк')).toHaveText(/25$/);
  await expect.poll(() => postOf(server, POST.photo).likedBy).toContain(1);
});

test('a video plays while it is in sight, and not under another tab', async ({ page, server }) => {
  await page.goto('/');
  const video = await scrollTo(page, cardOf(page, VIDEO));
  await expect.poll(() => playing(page)).toBe(1);
  await button(video, 'Включить звук').click();
  await expect(video.locator('video')).toHaveJSProperty('muted', false);
  await button(video, 'Подписаться на Максим Орлов').click();
  await expect.poll(() => server.world.feed.follows).toContainEqual({ from: 1, to: 15 });
  // The report of watched posts may come late, hence the long timeout. The whole list is compared,
  // so the post must be reported once and alone.
  await expect
    .poll(() => asked(server, '/feed/watched').map(({ body }) => body), { timeout: 20_000 })
    .toEqual([{ postIds: [POST.video] }]);

  await page.mouse.wheel(0, -60); // brings the dock back
  await page.getByRole('tab', { name: 'Календарь' }).click();
  await expect.poll(() => playing(page)).toBe(0);
  await page.getByRole('tab', { name: 'Лента' }).click();
  await expect.poll(() => playing(page)).toBe(1);
  // Pressing the tab that is already open leads back to the top, where the button for a new post
  // is.
  await page.getByRole('tab', { name: 'Лента' }).click();
  await expect(button(page, 'Создать пост или историю')).toBeInViewport();
});

test('further pages come until the end, also after the server has failed', async ({ page, server }) => {
  // Only requests for further pages carry this parameter, so the first page loads and the failure
  // appears at its end.
  const failing = server.trouble({ path: /before=/, status: 500 });
  await page.goto('/');
  const again = await scrollTo(page, button(page, 'Повторить загрузку ленты'), 1500);
  failing();
  await again.click();
  await scrollTo(page, page.getByText('Это все публикации'), 1500);
});

test('a new post waits behind its chip while the rider reads', async ({ page, server }) => {
  server.world.config.marketingPromptEnabled = true;
  await page.goto('/');
  await (await scrollTo(page, button(page, 'Не сейчас'))).click();
  // A refusal is recorded as well, as a consent that is not granted.
  await expect.poll(() => server.world.consents).toMatchObject([{ scope: 'MARKETING', granted: false }]);
  // A copy of a known post with its own id, text and time; being the newest, it belongs at the top
  // of the feed.
  server.world.posts.push({
    ...postOf(server, POST.photo),
    id: '99',
    caption: 'Только что с трассы',
    createdAt: now(),
  });

  await page.mouse.wheel(0, -60);
  await page.getByRole('tab', { name: 'Календарь' }).click();
  await page.getByRole('tab', { name: 'Лента' }).click();
  await expect(button(page, 'Показать свежие посты')).toBeVisible();
  // The chip alone may announce the post. Putting the card in at once would shift what the rider
  // is reading.
  await expect(cardOf(page, 'Только что с трассы')).toHaveCount(0);
  await button(page, 'Показать свежие посты').click();
  await expect(cardOf(page, 'Только что с трассы')).toBeInViewport();
});

test('the menu complains, blocks an author and deletes an own post', async ({ page, server }) => {
  await page.goto('/');
  // Opens the menu of a post and presses the given rows in turn, each in the dialog that the one
  // before it has opened. It ends only when no dialog is left, so the next call finds the feed
  // uncovered.
  const choose = async (post: string, ...rows: string[]) => {
    await button(await scrollTo(page, cardOf(page, post)), 'Действия с постом').click();
    for (const name of rows) await page.getByRole('dialog').getByRole('button', { name }).click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
  };
  await choose(FIRST, 'Пожаловаться', 'Спам или реклама');
  expect(server.world.reports).toMatchObject([{ kind: 'post', targetId: POST.photo }]);
  await choose(FIRST, 'Заблокировать автора', 'Заблокировать');
  await expect(cardOf(page, FIRST)).toHaveCount(0);

  // No path is given, so the next DELETE fails, whichever it is, and the one after it works.
  server.trouble({ method: 'DELETE', status: 500, times: 1 });
  await choose(OWN, 'Удалить пост', 'Удалить пост');
  await expect(page.getByText('Пост не удалён.')).toBeVisible();
  // Works only if the card is still in the feed, which shows that the failed deletion did not
  // remove it.
  await choose(OWN, 'Удалить пост', 'Удалить пост');
  await expect(cardOf(page, OWN)).toHaveCount(0);
});

test('a comment and an answer to an answer are written in the sheet, and show on the card', async ({
  page,
  server,
}) => {
  await page.goto('/');
  await button(cardOf(page, FIRST), 'Комментарии').click();
  const sheet = page.getByRole('dialog');
  const field = sheet.getByRole('textbox');
  await button(sheet, 'Показать ответы (3)').click();
  await button(sheet, 'Ответить Алёна Соколова').click();
  await expect(field).toBeFocused();
  await field.pressSequentially('и печенье');
  // The double click must send one answer: the heading counts 8, and a second sending would make
  // it 9.
  await button(sheet, 'Отправить комментарий').dblclick();
  await expect(sheet.getByRole('heading', { name: 'Комментарии · 8' })).toBeVisible();
  await expect(sheet.getByText('@Алёна и печенье')).toBeVisible();

  // A 200 with a page of HTML is what a Wi-Fi login page may answer in the server's place. The
  // status alone must not pass for success, or the comment would be lost.
  server.trouble({
    method: 'POST',
    path: '/posts/1/comments',
    status: 200,
    body: '<h1>Wi-Fi</h1>',
    times: 1,
  });
  await field.fill('Буду к девяти');
  await button(sheet, 'Добавить 🤘').click();
  await button(sheet, 'Отправить комментарий').click();
  await expect(page.getByText('Комментарий не отправлен.')).toBeVisible();
  // Nothing is typed again: the failed sending has left the text and its emoji in the field.
  await button(sheet, 'Отправить комментарий').click();
  await expect(field).toHaveValue('');
  await expect(sheet.getByText('Буду к девяти🤘')).toBeInViewport();

  const remove = button(dialogOf(page, 'Скопировать текст'), 'Удалить');
  await holdUntil(sheet.getByText('@Алёна и печенье'), remove);
  await remove.click();
  await button(dialogOf(page, 'Удалить комментарий?'), 'Удалить').click();
  // One dialog remains, the sheet of comments; the menu and the question above it have both
  // closed.
  await expect(page.getByRole('dialog')).toHaveCount(1);
  await page.keyboard.press('Escape');
  // The heading stood at 8, one comment was added and one deleted, so the card must say 8 again
  // without a reload.
  await expect(cardOf(page, FIRST)).toContainText(/Все комментарии \(8\).*Буду к девяти🤘/);
});

test('a long caption that is unfolded does not stop the post’s own video', async ({ page, server }) => {
  // Sixty repeats of 29 characters make about 1740, so the unfolded caption makes the card far
  // taller than before.
  postOf(server, POST.video).caption = `${VIDEO}. ${'Сначала болото, потом корни. '.repeat(60)}`;
  await page.goto('/');
  const card = await scrollTo(page, cardOf(page, VIDEO));
  await card.getByRole('button', { name: 'Включить звук' }).scrollIntoViewIfNeeded();
  await expect.poll(() => playing(page)).toBe(1);
  await button(card, 'ещё').click();
  // A wrong pause would need a moment to happen. After the wait the count is read once, since a
  // poll could pass before the video stopped.
  await page.waitForTimeout(1000);
  expect(await playing(page)).toBe(1);
  await page.mouse.wheel(0, 900);
  await expect.poll(() => playing(page)).toBe(0);
});

test('of three hundred comments only those in sight are drawn, and one’s own comes into view', async ({
  page,
  server,
}) => {
  const { comments } = server.world.feed;
  const model = comments.find(({ postId }) => postId === '1')!;
  // Copies of a real comment with ids of their own; a null parentId makes each stand by itself and
  // not as an answer.
  for (let i = 0; i < 300; i++)
    comments.push({ ...model, id: `${5000 + i}`, parentId: null, text: `Слово ${i}` });
  await page.goto('/posts/1');
  const answers = page.getByRole('button', { name: /^Ответить / });
  await expect(answers.first()).toBeVisible();
  // Each drawn comment has one such button, so fewer than 40 of them means that the rest of the
  // three hundred are not in the document.
  expect(await answers.count()).toBeLessThan(40);
  await page.getByPlaceholder('Написать комментарий…').fill('Буду к девяти');
  await button(page, 'Отправить комментарий').click();
  await expect(page.getByText('Буду к девяти')).toBeInViewport();
});

test('an own post is edited from the feed, and the feed shows it', async ({ page, server }) => {
  await page.goto('/');
  await button(await scrollTo(page, cardOf(page, OWN)), 'Действия с постом').click();
  await button(page, 'Редактировать').click();
  const link = page.getByRole('textbox', { name: 'Ссылка на видео' });
  await page.getByRole('textbox', { name: 'Подпись' }).fill('Резина держит');
  // What stands before the @ is only user data, so the host of this link is not YouTube. The form
  // has to judge by the host and not by how the text begins.
  await link.fill('https://youtube.com:x@evil.example/');
  await button(page, 'Сохранить').click();
  await expect(page.getByText(/^Ссылка на видео\. Поддерживаются/)).toBeVisible();
  await link.fill('https://youtu.be/abc');
  await page.getByRole('radio', { name: 'Клуб' }).click();
  // The rider's club is ticked without a press, so the choice of «Клуб» can be saved as it stands.
  await expect(page.getByRole('checkbox', { name: 'Таганай Эндуро' })).toBeChecked();
  await button(page, 'Сохранить').click();
  await expect(page.getByText('Видно участникам: Таганай Эндуро')).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  expect(postOf(server, POST.own)).toMatchObject({
    clubTeamIds: ['11'],
    externalUrl: 'https://youtu.be/abc',
  });
  // Opening, editing and saving the post must together count as one view.
  expect(asked(server, '/posts/4/view')).toHaveLength(1);

  await button(page, 'Назад').click();
  // The feed was loaded before the edit and is not reloaded here, so the change must have been
  // carried over to its card.
  await expect(cardOf(page, 'Резина держит')).toContainText('только клуб');
});

test('a short link leads to a post and on to its news item, where no comment is lost', async ({
  page,
  server,
}) => {
  await page.goto(`/p/${POST.news}`);
  await button(page, 'Читать новость полностью').click();
  await expect(page.getByText('В зачёт пойдут четыре лучших результата.')).toBeVisible();

  const field = page.getByRole('textbox', { name: 'Комментарий', exact: true });
  server.trouble({ method: 'POST', path: '/news/1/comments', status: 500, times: 1 });
  await field.fill('Едем все');
  await field.press('Enter');
  await expect(page.getByText('Сервер не ответил.')).toBeVisible();
  // The text must outlast the failure, for the next press of Enter sends it without typing.
  await expect(field).toHaveValue('Едем все');
  await field.press('Enter');
  await holdUntil(page.getByText('Едем все'), button(page, 'Удалить комментарий'));
  await button(page, 'Удалить комментарий').click();
  await expect(page.getByText('Едем все')).toHaveCount(0);
  // One comment sent and the same one deleted: the world must be left with a single comment, as
  // the screen no longer shows the new one.
  expect(server.world.feed.newsComments).toHaveLength(1);
});

test('a post that is gone says so and leads home', async ({ page }) => {
  await page.goto('/posts/999');
  // The dialog is the only way on from a link to a post that does not exist, and its button must
  // lead to the feed though no screen came before it.
  await button(dialogOf(page, 'Пост не открылся'), 'Назад').click();
  await expect(cardOf(page, FIRST)).toBeVisible();
});
