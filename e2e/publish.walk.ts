/*
 * Takes posts and stories from the composer to the server, and on to a second rider's screen.
 * Files go up first and a closing request makes the post, so the tests hold, break or delay either
 * stage and then compare the page with the server's records. Gates built from promises fix the
 * order of events: a request waits until the test releases or fails it. The later tests cover the
 * story editor, comparing pixels between screen and upload, and the timing and gestures of the
 * story viewer.
 */
import { type Page } from '@playwright/test';

import { type LocalServer } from '../server';
import { handOf } from './hand';
import { expect, test } from './walk';

const FRIEND = '+79000000002';
const seed = (name: string) => `server/media/seed/${name}`;
/**
 * Windows open over one another and may share button names. The last match is the one latest in
 * the document, as with a confirmation whose button repeats the word that opened it.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last();
/**
 * Posts that carry uploaded files. Tests expect an empty list before anything is published, so
 * this relies on the starting world having no such posts.
 */
const published = ({ world }: LocalServer) => world.posts.filter(({ uploads }) => uploads.length > 0);

async function pick(page: Page, ...names: string[]) {
  // The wait starts before the click and is awaited after it; started later, it could miss the
  // chooser.
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Галерея').click();
  await (await chooser).setFiles(names.map(seed));
}

/** Waits until the window has slid in. */
const settled = (page: Page) => button(page, 'Отмена').click({ trial: true });

/**
 * Adds one text layer. `looks` is how often the style button is pressed, counted from the style a
 * new text starts with: 1 gives the pill, 2 neon and 3 the arc, as the layers checked in the story
 * test show.
 */
async function write(page: Page, text: string, looks: number, color: string) {
  await button(page, 'Текст').click();
  await page.getByPlaceholder('Ваш текст').fill(text);
  for (let i = 0; i < looks; i++) await page.getByRole('button', { name: /^Стиль текста/ }).click();
  await page.getByRole('radio', { name: color }).click();
  await button(page, 'Готово').click();
  // A drag that follows must land on the canvas, so the text window has to be gone first.
  await expect(page.getByPlaceholder('Ваш текст')).toHaveCount(0);
}

/** A picture's size, and its pixels at a size of 90 × 160. */
const pixelsOf = (page: Page, bytes: Uint8Array) =>
  page.evaluate(async (base64) => {
    // The bytes cross into the page as base64 text; here each decoded character becomes one byte
    // again.
    const picture = await createImageBitmap(
      new Blob([Uint8Array.from(atob(base64), (char) => char.charCodeAt(0))]),
    );
    // One fixed size lets pictures of different resolution be compared value by value: 90 × 160 ×
    // 4 = 57,600 numbers. Drawing stretches the picture to fit, so its true proportions are
    // returned separately.
    const pen = new OffscreenCanvas(90, 160).getContext('2d')!;
    pen.imageSmoothingQuality = 'high';
    pen.drawImage(picture, 0, 0, 90, 160);
    return {
      ratio: picture.width / picture.height,
      width: picture.width,
      rgba: [...pen.getImageData(0, 0, 90, 160).data],
    };
  }, Buffer.from(bytes).toString('base64'));

test('a post with a cropped photo and a video with its cover reaches another rider’s feed', async ({
  page,
  pageOf,
  server,
}) => {
  await page.goto('/');
  await button(page, 'Создать пост или историю').click();
  await pick(page, 'trail.jpg', 'clip.mp4');
  await button(page, 'Обрезать фото').click();
  await page.getByRole('radio', { name: '1:1', exact: true }).click();
  const hand = await handOf(page, 'finger');
  await hand.down(page.getByRole('img', { name: 'Кадр' }));
  await hand.drag(60, 60);
  await hand.up();
  await button(page, 'Готово').click();
  await button(page, 'Выбрать обложку').click();
  await button(page, 'Кадр 0:04').click();
  await button(page, 'Готово').click();
  await page.getByLabel('Подпись').fill(' Первый снег на хребте ');
  await page.getByLabel('Место').fill('Сыростан');
  // A double press must still make a single post; the array match below fails if there are two.
  await button(page, 'Опубликовать').dblclick();

  await expect(page).toHaveURL('/');
  await expect(page.getByRole('article').first()).toContainText('Первый снег на хребте');
  expect(published(server)).toMatchObject([
    { placeName: 'Сыростан', media: [{ kind: 'PHOTO' }, { kind: 'VIDEO', thumbUrl: expect.any(String) }] },
  ]);
  // Requests without a cover time drop out of the list, so this also proves that just one was
  // sent. The frame chosen at 0:04 must arrive as a time beginning with "4.".
  expect(server.seen.flatMap(({ body }) => body.thumbTime ?? [])).toEqual([expect.stringMatching(/^4\./)]);
  const photo = server.world.uploads.find(({ id }) => id === published(server)[0]!.uploads[0])!;
  const { ratio, width } = await pixelsOf(page, photo.bytes);
  expect(ratio).toBeCloseTo(1);
  // The helper gives no height, so it is worked out from width and ratio, then rounded to shed the
  // floating-point error. The stored size must be that of the cropped file.
  expect(published(server)[0]!.media[0]).toMatchObject({ width, height: Math.round(width / ratio) });

  const friend = await pageOf(FRIEND);
  await friend.goto('/');
  await expect(friend.getByRole('article').filter({ hasText: 'Первый снег на хребте' })).toContainText('1/2');
});

// Numbers stand for the first, second or third file to be sent, and 'finalize' for the request
// that turns uploaded files into a post.
for (const failing of [1, 2, 3, 'finalize'] as const) {
  test(`a post whose request «${failing}» fails is published once, with each file once`, async ({
    page,
    server,
  }) => {
    await page.goto('/posts/create');
    // A file's size tells it from the others: they travel side by side, in any order.
    await page.evaluate((failing) => {
      // The change lives in this document only, so it must follow the navigation and would be lost
      // on a reload.
      const { send } = XMLHttpRequest.prototype;
      const sizes: number[] = [];
      let failures = 0;
      XMLHttpRequest.prototype.send = function (body) {
        const size = body instanceof FormData ? (body.get('media') as File).size : 0;
        // Sizes are noted in the order first seen, and a repeated attempt adds nothing. With
        // `failing` at 2, the second distinct size is the file to break.
        if (size && !sizes.includes(size)) sizes.push(size);
        // The chosen file's first three sends are pointed at an address that gives no answer, and
        // the fourth goes through. For 'finalize', Number gives NaN, the lookup gives undefined
        // and no upload is touched.
        if (size && size === sizes[Number(failing) - 1] && failures++ < 3)
          this.open('POST', 'http://127.0.0.1:9/');
        send.call(this, body);
      };
    }, failing);
    if (failing === 'finalize') server.trouble({ path: '/posts/finalize', status: 503, times: 1 });
    await pick(page, 'trail.jpg', 'ford.jpg', 'wood.jpg');
    await button(page, 'Опубликовать').click();

    await expect(button(page, 'Повторить')).toBeInViewport();
    // With a broken file the other two are kept as uploaded; when only the closing request fails,
    // all three are.
    await expect(page.getByLabel('Загружено')).toHaveCount(failing === 'finalize' ? 3 : 2);
    expect(published(server)).toEqual([]);
    await button(page, 'Повторить').click();
    await expect(page).toHaveURL('/');
    // Exactly three uploads after the retry means that files which had already arrived were not
    // sent again. The distinct sizes below rule out one file stored twice in place of another.
    expect(server.world.uploads).toHaveLength(3);
    expect(new Set(server.world.uploads.map(({ size }) => size)).size).toBe(3);
    // Sorted because parallel uploads may receive their ids in any order.
    expect(published(server).map(({ uploads }) => [...uploads].sort())).toEqual([[1, 2, 3]]);
  });
}

test('a post meant for a club waits for the list of clubs, and does not go to everybody', async ({
  page,
  server,
}) => {
  // Without `times` the trouble lasts until the returned function is called.
  const mend = server.trouble({ path: '/teams/my', status: 500 });
  await page.goto('/posts/create?clubTeamId=11');
  await pick(page, 'trail.jpg');
  // While the clubs are unknown no audience is selected, so the post cannot quietly fall back to a
  // wider one.
  await expect(page.getByRole('radio', { checked: true })).toHaveCount(0);
  await button(page, 'Опубликовать').click();
  await expect(page.getByText(/^Ваши клубы ещё не загрузились/)).toBeVisible();
  expect(published(server)).toEqual([]);

  mend();
  // The first press after the mend only brings the list and selects the club; it takes a second
  // press to publish.
  await button(page, 'Опубликовать').click();
  await expect(page.getByRole('radio', { name: 'Клуб' })).toBeChecked();
  await button(page, 'Опубликовать').click();
  await expect(page).toHaveURL('/');
  expect(published(server)).toMatchObject([{ visibility: 'CLUB', clubTeamIds: ['11'] }]);
});

test('a late list of clubs does not overrule the rider, a late end closes nothing, and leaving a draft asks first', async ({
  page,
  server,
}) => {
  let release = () => {};
  // Each call makes a fresh gate and points `release` at it. The promise runs its callback at
  // once, so `release` is ready when `held` returns.
  const held = () => new Promise<void>((resolve) => (release = resolve));
  let waiting = held();
  // `waiting` is read when a request comes in, so one route serves both gates in turn.
  await page.route(/\/teams\/my|\/posts\/finalize/, (route) => waiting.then(() => route.continue()));
  await page.goto('/posts/create?clubTeamId=11');
  await page.getByRole('radio', { name: 'Друзья' }).click();
  release();
  // The club option becoming enabled is the sign that the late list has arrived; only then does
  // checking the rider's own choice prove anything.
  await expect(page.getByRole('radio', { name: 'Клуб' })).toBeEnabled();
  await expect(page.getByRole('radio', { name: 'Друзья' })).toBeChecked();

  // The first gate is already open, so the closing request would pass straight through without a
  // new one.
  waiting = held();
  await pick(page, 'trail.jpg');
  await button(page, 'Опубликовать').click();
  await expect(page.getByText('Загрузка · 50%')).toBeVisible();
  await page.getByRole('tab', { name: 'История' }).click();
  await page.getByLabel('Подпись').fill('Уже следующая');
  const answered = page.waitForResponse(/finalize/);
  release();
  await answered;
  // Nothing visible marks a window that did not close, so a wrong closing is given half a second
  // to show itself.
  await page.waitForTimeout(500);
  expect(published(server)).toMatchObject([{ visibility: 'FRIENDS' }]);
  await button(page, 'Закрыть').click();
  await button(page, 'Остаться').click();
  await expect(page.getByLabel('Подпись')).toHaveValue('Уже следующая');
});

test('a post that fails after its composer was left stands in the next one, and another waits for its end', async ({
  page,
  server,
}) => {
  let fail = () => {};
  const held = new Promise<void>((resolve) => (fail = resolve));
  // No `times` here: after `fail` any repeated attempt is aborted too, which is why the failure
  // message gets up to 20 seconds.
  await page.route(/\/posts\/finalize/, (route) => held.then(() => route.abort()));
  const leave = async () => {
    await page.getByRole('button', { name: 'Закрыть' }).first().click(); // the others remove a file
    await button(page, 'Выйти').click();
    await expect(page).toHaveURL('/');
  };
  await page.goto('/');
  await button(page, 'Создать пост или историю').click();
  await pick(page, 'trail.jpg');
  await page.getByLabel('Подпись').fill('Первый снег');
  await button(page, 'Опубликовать').click();
  await expect(page.getByText('Загрузка · 50%')).toBeVisible();
  await leave();

  await button(page, 'Создать пост или историю').click();
  // The first post is still under way, so its text must not appear in the new composer.
  await expect(page.getByLabel('Подпись')).toHaveValue('');
  await pick(page, 'ford.jpg');
  await button(page, 'Опубликовать').click();
  await expect(page.getByText('Ждёт, пока выйдет предыдущая…')).toBeVisible();
  // Cancelling takes the second post out of the queue and makes its button usable again.
  await button(page, 'Отменить').click();
  await expect(button(page, 'Опубликовать')).toBeEnabled();
  await leave();

  fail();
  await expect(page.getByText(/Всё собранное ждёт в «Создать»/)).toBeVisible({ timeout: 20_000 });
  await button(page, 'Создать пост или историю').click();
  // What comes back is the failed post with its caption and its single photo, not the second
  // draft, which was left on purpose.
  await expect(page.getByLabel('Подпись')).toHaveValue('Первый снег');
  await expect(page.getByText('1 из 20')).toBeVisible();
  expect(published(server)).toEqual([]);
});

test('a post that fails while its rider reads that it would wait does wait', async ({ page }) => {
  let fail = () => {};
  const held = new Promise<void>((resolve) => (fail = resolve));
  await page.route(/\/posts\/finalize/, (route) => held.then(() => route.abort()));
  await page.goto('/');
  await button(page, 'Создать пост или историю').click();
  await pick(page, 'trail.jpg');
  await page.getByLabel('Подпись').fill('Первый снег');
  await button(page, 'Опубликовать').click();
  await expect(page.getByText('Загрузка · 50%')).toBeVisible();
  await page.getByRole('button', { name: 'Закрыть' }).first().click(); // the others remove a file
  // The question must be on screen before the failure is let loose; otherwise this would be the
  // same case as in the test above.
  await expect(page.getByText(/всё собранное будет ждать здесь/)).toBeVisible();
  fail();
  await expect(page.getByText('Не удалось опубликовать')).toBeVisible();
  await button(page, 'Выйти').click();
  await expect(page).toHaveURL('/');
  await button(page, 'Создать пост или историю').click();
  await expect(page.getByLabel('Подпись')).toHaveValue('Первый снег');
  await expect(page.getByText('1 из 20')).toBeVisible();
});

test('of two stories without words the first fails and the second does not; then the first goes out unasked', async ({
  page,
  server,
}) => {
  let fail = () => {};
  const held = new Promise<void>((resolve) => (fail = resolve));
  // Just the first story request is caught and aborted; the second story's request reaches the
  // server.
  await page.route(/api\/stories$/, (route) => held.then(() => route.abort()), { times: 1 });
  const begin = async () => {
    await button(page, 'Создать пост или историю').click();
    await page.getByRole('tab', { name: 'История' }).click();
  };
  await page.goto('/');
  await begin();
  await pick(page, 'peaks.jpg');
  await button(page, 'Опубликовать').click();
  await expect(page.getByText(/^Загрузка/)).toBeVisible();
  await button(page, 'Закрыть').click();
  await button(page, 'Выйти').click();
  await begin();
  await pick(page, 'ford.jpg');
  await button(page, 'Опубликовать').click();
  await expect(page.getByText('Ждёт, пока выйдет предыдущая…')).toBeVisible();
  fail();
  await expect(page).toHaveURL('/');
  await begin();
  // The failed story is back although it has no words to show: its medium alone is enough to be
  // kept.
  await expect(button(page, 'Убрать медиа')).toBeVisible();
  await button(page, 'Опубликовать').click();
  await expect(page).toHaveURL('/');
  // One story per rider's photo: neither lost, neither sent twice.
  expect(server.world.stories.filter(({ ownerId }) => ownerId === 1)).toHaveLength(2);
});

test('a story with words, a sticker and a drawing arrives as the editor showed it, is watched and commented on', async ({
  page,
  pageOf,
  server,
}) => {
  await page.goto('/stories/create');
  await pick(page, 'peaks.jpg');
  await button(page, 'Оформить историю').click();
  // The drags aim at places on the screen, which are not final while the window still moves.
  await settled(page);
  const canvas = page.getByTestId('canvas');
  const hand = await handOf(page, 'finger');
  const drag = async (what: ReturnType<Page['locator']>, dx: number, dy: number) => {
    await hand.down(what);
    await hand.drag(dx, dy);
    await hand.up();
  };

  await write(page, 'Выше облаков', 3, 'Жёлтый');
  await drag(canvas.getByLabel('Выше облаков'), -20, -230);
  await write(page, 'Хребет', 2, 'Синий');
  await drag(canvas.getByLabel('Хребет'), 60, -110);
  await write(page, 'Лишнее', 0, 'Белый');
  // Dropping a layer this far down removes it.
  await drag(canvas.getByText('Лишнее'), 80, 380);
  await expect(canvas.getByText('Лишнее')).toHaveCount(0);
  await write(page, '1200 м', 1, 'Оранжевый');
  // Tapping a text opens it for editing in place, so it keeps its pill and its position among the
  // layers.
  await canvas.getByText('1200 м').tap();
  await page.getByPlaceholder('Ваш текст').fill('1178 м');
  await button(page, 'Готово').click();
  await drag(canvas.getByText('1178 м'), 0, 220);
  await button(page, 'Стикеры').click();
  await button(page, '🔥').click();
  await drag(canvas.getByText('🔥'), 100, 150);
  await button(page, 'Рисование').click();
  await drag(canvas, -120, 90);
  await drag(canvas, 120, -40);
  // Undo takes away the second stroke only; the selector counts paths that contain a line segment.
  await button(page, 'Отменить линию').click();
  await expect(canvas.locator('path[d*=" L"]')).toHaveCount(1);
  // Taken before the editor closes, as the pattern for the uploaded picture.
  const shown = await pixelsOf(page, await canvas.screenshot());
  await button(page, 'Готово').click();
  await expect(canvas).toHaveCount(0);
  await button(page, 'Опубликовать').click();
  await expect(page).toHaveURL('/');

  const sent = await pixelsOf(page, server.world.uploads[0]!.bytes);
  // Scaling and compression shift colours a little, so a value counts as different only beyond 48
  // of 255. Under 0.2% of 57,600 means at most 115 such values.
  const unlike = sent.rgba.filter((value, i) => Math.abs(value - shown.rgba[i]!) > 48);
  expect(unlike.length / sent.rgba.length).toBeLessThan(0.002);
  const { layers } = JSON.parse(server.seen.find(({ path }) => path === '/stories')!.body.layers);
  // The match also fixes length and order, so the removed text must not be among the layers.
  expect(layers).toMatchObject([
    { style: 'arc' },
    { style: 'neon' },
    { text: '1178 м', pill: true },
    { char: '🔥' },
    { type: 'draw' },
  ]);

  const friend = await pageOf(FRIEND);
  await friend.goto('/');
  await button(friend, 'Истории: Артём Кедров').click();
  await button(friend, 'Комментарии').click();
  const field = friend.getByPlaceholder('Комментарий…');
  // Limited to POST so that reading the comments still works while sending one fails.
  server.trouble({ method: 'POST', path: /^\/stories\/.+\/comments/, status: 500, times: 1 });
  await field.fill('Где это?');
  await field.press('Enter');
  await expect(friend.getByText(/^Сервер не ответил/)).toBeVisible();
  await expect(field).toHaveValue('Где это?');
  await button(friend, 'Отправить').click();
  await expect(friend.getByText('KTM 300 EXC').last()).toBeVisible();
  // The world starts with one comment, which is skipped; a single new one shows that the failed
  // attempt stored nothing.
  expect(server.world.feed.storyComments.slice(1)).toMatchObject([{ text: 'Где это?', storyId: '6' }]);

  await button(page, 'Истории: Вы').click();
  await expect(page.getByLabel('Просмотры: 1')).toBeVisible();
  await button(page, 'Удалить').click();
  await expect(page.getByText('Удалить историю?')).toBeVisible();
  // The same name now finds the button of the confirmation.
  await button(page, 'Удалить').click();
  await expect(page).toHaveURL('/');
  await expect(button(page, 'Истории: Вы')).toHaveCount(0);
});

test('what is drawn over a video goes beside it, and hides nothing else', async ({ page, server }) => {
  await page.goto('/stories/create');
  await pick(page, 'clip.mp4');
  await expect(page.getByText('6с')).toBeVisible();
  await button(page, 'Оформить историю').click();
  await write(page, 'Подъём', 1, 'Белый');
  await button(page, 'Готово').click();
  await expect(page.getByRole('img', { name: 'Оформление' })).toBeVisible();
  await button(page, 'Опубликовать').click();
  await expect(page).toHaveURL('/');
  expect(server.world.uploads.map(({ field }) => field)).toEqual(['overlay', 'media', 'thumb']);
  // Every fourth value is a pixel's opacity. Of 14,400 pixels, between 144 and 1,440 must be at
  // least partly opaque: the text is there, and the rest lets the video through.
  const alphas = (await pixelsOf(page, server.world.uploads[0]!.bytes)).rgba.filter((_, i) => i % 4 === 3);
  const covered = alphas.filter(Boolean).length / alphas.length;
  expect(covered).toBeGreaterThan(0.01);
  expect(covered).toBeLessThan(0.1);
});

test('a photo’s five seconds begin when it is there, and only then has the story been seen', async ({
  page,
  server,
}) => {
  let release = () => {};
  const held = new Promise<void>((resolve) => (release = resolve));
  await page.route(/\.jpg/, (route) => held.then(() => route.continue()));
  const seen = () => server.seen.filter(({ path }) => path.endsWith('/view')).length;
  await page.goto('/stories/2');
  await expect(page.getByText('Трасса готова')).toBeVisible();
  // Longer than a photo's five seconds, so a clock started on opening would already have moved on.
  await page.waitForTimeout(6000);
  await expect(page.getByText('Трасса готова')).toBeVisible();
  expect(seen()).toBe(0);
  release();
  // Polled, because the request follows the picture's arrival rather than the release itself.
  await expect.poll(seen).toBe(1);
  await expect(page.getByText('Так выглядит финишный подъём')).toBeVisible();
});

test('stories run on by themselves, stand under a finger, follow swipes and close once', async ({ page }) => {
  await page.goto('/');
  await button(page, 'Истории: Марина Белова').click();
  const hand = await handOf(page, 'finger');
  const zone = button(page, 'Следующая история');
  const swipe = async (dx: number, dy = 0) => {
    await hand.down(zone);
    await hand.drag(dx, dy);
    await hand.up();
  };
  await hand.down(zone);
  // Half a second beyond the photo's time: the finger must be what holds it.
  await page.waitForTimeout(5500);
  await expect(page.getByText('Трасса готова')).toBeVisible();
  await hand.up();
  await expect(page.getByText('Так выглядит финишный подъём')).toBeVisible();
  await expect(page.locator('video[src^="blob:"]')).toHaveJSProperty('paused', false);
  // The wait is long because a video has to play out before the next rider's stories begin.
  await expect(page.getByRole('link', { name: 'Игорь Лапин' })).toBeVisible({ timeout: 20_000 });
  // Sideways swipes move between riders, left to the next and right to the previous, while a swipe
  // down closes the viewer.
  await swipe(-100);
  await expect(page.getByRole('link', { name: 'Алёна Соколова' })).toBeVisible();
  await swipe(100);
  await expect(page.getByRole('link', { name: 'Игорь Лапин' })).toBeVisible();
  await swipe(0, 200);
  await expect(zone).toHaveCount(0);
  await expect(page).toHaveURL('/');
});
