/*
 * Walks through rider passports, one's own and other people's, and through the season rating. A
 * second page, opened with pageOf, plays the other side where a friendship or a block needs two
 * people. Failures are set before the step that must meet them, and they separate a first load,
 * which has nothing to show but a retry, from a refresh, which must leave the shown passport in
 * place.
 */
import { button } from './riding';
import { expect, test } from './walk';

test('the own passport gets an achievement, and is shared as a picture', async ({ page, server }) => {
  await page.goto('/passport/1?add=1');
  // Number 1 is the signed-in rider, so the address turns into the own passport, and add=1 does
  // not stand in the way.
  await expect(page).toHaveURL(/\/passport\/me$/);
  await expect(button(page, 'Редактировать профиль')).toBeVisible();
  // Equal widths mean that nothing sticks out sideways and makes the page scroll horizontally.
  expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(page.viewportSize()!.width);

  const mended = server.trouble({ path: '/profile/pro-achievements', status: 500 });
  await button(page, 'Добавить свои достижения').click();
  await expect(button(page, 'Повторить загрузку')).toBeVisible();
  // Saving must be impossible while the list is unknown, because an empty list would replace the
  // achievements already stored.
  await expect(button(page, 'Сохранить достижения')).toBeHidden();
  mended();
  await button(page, 'Повторить загрузку').click();
  await button(page, 'Добавить достижение').click();
  await page.getByLabel('Титул или регалия').fill(' Кубок Миасса ');
  await button(page, 'Добавить достижение').click();
  server.trouble({ method: 'PUT', status: 500, times: 1 });
  await button(page, 'Сохранить достижения').click();
  await expect(page.getByText(/^Не удалось сохранить/)).toBeVisible();
  await button(page, 'Сохранить достижения').click();
  await expect(page.getByText('ДОСТИЖЕНИЯ РАЙДЕРА')).toBeVisible();
  // The button for adding was pressed twice, yet one achievement is stored, with its spaces
  // trimmed and an empty description.
  expect(server.world.passports.showcases[1]).toEqual([{ title: 'Кубок Миасса', desc: '' }]);

  // Kept as a promise and awaited after the press, so the download cannot slip by unnoticed.
  const download = page.waitForEvent('download');
  await button(page, 'Поделиться').click();
  expect((await download).suggestedFilename()).toBe('season.png');

  await page.getByRole('tab', { name: /Мотопарк/ }).click();
  await button(page, /Yamaha WR250F/).click();
  await expect(page).toHaveURL(/\/garage\/\d+/);
});

test('a scanned rider is asked, accepts, is followed, removed and blocked', async ({
  page,
  pageOf,
  server,
}) => {
  await page.goto('/passport/7?add=1');
  await expect(page.getByText('Добавить Руслан Галеев в друзья?')).toBeVisible();
  await page.getByRole('dialog').getByRole('button', { name: 'В друзья' }).click();
  await expect(page.getByText('Заявка', { exact: true })).toBeVisible();

  // The rider who was asked, on a page of their own. The first page is not reloaded after the
  // acceptance and must still come to show the friendship.
  const other = await pageOf('+79000000007');
  await other.goto('/passport/1');
  await button(other, 'Принять').click();
  await expect(button(other, 'В друзьях')).toBeVisible();

  await button(page, 'Подписаться').click();
  await expect(button(page, 'Отписаться')).toBeVisible();
  await button(page, 'В друзьях').click();
  await button(page, /^Удалить$/).click();
  await expect(page.getByRole('dialog')).toBeHidden();
  // The anchors matter: without them the label В друзьях would match as well, and the check would
  // pass before the friendship was removed.
  await expect(button(page, /^В друзья$/)).toBeVisible();

  await button(page, /^Ещё: пожаловаться/).click();
  await button(page, /^Заблокировать/).click();
  await expect(page.getByText('Заблокировать Руслан Галеев?')).toBeVisible();
  // Anchored at both ends to take the confirming button, while the pattern two steps above also
  // allows a longer label.
  await button(page, /^Заблокировать$/).click();
  await expect(page.getByText(/^Райдер заблокирован/)).toBeVisible();
  await expect(page).not.toHaveURL(/passport/);
  expect(server.world.blocks).toContainEqual(expect.objectContaining({ from: 1, to: 7 }));

  await other.goto('/passport/8');
  await expect(other.getByText('Профиль скрыт настройками приватности')).toBeVisible();
  await expect(button(other, 'Поделиться')).toBeDisabled();
});

test('a passport that does not load says so, and one that is shown outlives a failure', async ({
  page,
  server,
}) => {
  const mended = server.trouble({ path: '/users/7/stats', status: 500 });
  await page.goto('/passport/7');
  await expect(button(page, 'Повторить загрузку')).toBeVisible();
  mended();
  await button(page, 'Повторить загрузку').click();
  await expect(button(page, 'Подписаться')).toBeVisible();

  // Following makes the passport load again, and this time that fails. The name has to stay, with
  // a message about the refresh.
  server.trouble({ path: '/users/7/stats', status: 500 });
  await button(page, 'Подписаться').click();
  await expect(page.getByText(/^Не удалось обновить/)).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Руслан Галеев' })).toBeVisible();
});

test('the rating of riders and of teams, and without a server', async ({ page, server }) => {
  await page.goto('/activity');
  await button(page, 'Открыть рейтинг').click();
  await expect(page.getByText(/^#\d+ из \d+$/)).toBeVisible();
  await button(page, 'Зачёт: Команды').click();
  // The three endings are the Russian plurals: 1 очко, 2 очка, 5 очков.
  await expect(button(page, /^Таганай Эндуро, \d+ очк(о|а|ов)$/)).toBeVisible();

  server.trouble({ path: /^\/rating/, status: 500 });
  // The reload drops what was already loaded, so the rating meets the failure with nothing to
  // show.
  await page.reload();
  await expect(button(page, 'Повторить загрузку')).toBeVisible();
  await expect(page.getByText('МОЙ РЕЙТИНГ')).toBeHidden();
  await button(page, 'Зачёт: Команды').click();
  await expect(page.getByText('Командный зачёт сезона')).toBeVisible();
});
