/*
 * Covers the profile, the settings and what hangs on them: consents, links, sessions, role
 * applications and legal documents. Fields are saved one by one as they are left, so many tests
 * delay or refuse a request and then check that neighbouring changes neither vanish nor carry the
 * refused value along. server.world is both prepared before a page opens and read afterwards;
 * objects taken from it are live, so later changes by the server show in them.
 */
import { type Page } from '@playwright/test';
import { readFile } from 'node:fs/promises';

import { type LocalServer } from '../server';
import { signIn } from '../server/world';
import { detailsOf } from '../server/world/profile';
import { playRide } from '../src/platform/location/playRide';
import { handOf } from './hand';
import { expect, test } from './walk';

/** The one on top: screens below stay in the page. */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).last();
const input = (page: Page, name: string) => page.getByRole('textbox', { name });
/**
 * What was sent to change the profile, in order of arrival. Reads are left out, so an empty list
 * proves that nothing was saved.
 */
const writes = ({ seen }: LocalServer) =>
  seen.filter(({ method, path }) => method !== 'GET' && path.startsWith('/profile'));

/**
 * Puts the consent in place beforehand, so the first save is not interrupted by the question.
 */
const agree = ({ world }: LocalServer) =>
  world.consents.push({ ownerId: 1, scope: 'PERSONAL_DATA', granted: true });

/**
 * Opening a row shows its field, and Enter saves it. The textbox is sought without a name, so
 * exactly one may be open; with two, Playwright would stop with an error.
 */
async function retype(page: Page, row: string | RegExp, text: string) {
  await button(page, row).click();
  await page.getByRole('textbox').fill(text);
  await page.keyboard.press('Enter');
}

test('two fields at once are saved in turn, and a refused one does not ride along', async ({
  page,
  server,
}) => {
  agree(server);
  await page.goto('/profile');
  await page.reload();
  // The first save is held for 1.5 seconds, long enough for the city and the number to be changed
  // while it is still on its way.
  server.trouble({ method: 'PUT', path: '/profile', delayMs: 1500, times: 1 });
  await retype(page, 'Артём Кедров', 'Я'.repeat(81));
  await button(page, /Город/).click();
  await input(page, 'Город').fill('злат');
  await button(page, 'Златоуст').click();
  // The letters are dropped and the digits 1234 are cut to three, which gives 123.
  await retype(page, 'Стартовый номер', '1a2b34');

  await expect(page.getByText('Не удалось сохранить: имя длиннее 80 знаков.')).toBeVisible();
  await expect(button(page, 'Артём Кедров')).toBeVisible();
  await expect(page.getByText('#123')).toBeVisible();
  // Each save sends the whole profile. The first carries the name of 81 letters; the second is
  // back to the 12 of Артём Кедров and has the new city but still number 74; the third adds 123.
  // Saves sent together, or built on the refused name, would give other rows.
  expect(writes(server).map(({ body }) => [body.name.length, body.city, body.preferredNumber])).toEqual([
    [81, 'Миасс', 74],
    [12, 'Златоуст', 74],
    [12, 'Златоуст', 123],
  ]);

  await retype(page, /Укажите Email/, 'kedrov@ostra');
  await expect(page.getByText('Адрес выглядит некорректно')).toBeVisible();
  // The rejected address stays in the open field, so the missing ending is simply typed after it.
  await input(page, 'Email').pressSequentially('.example');
  // A press elsewhere takes the focus away, and that alone must save the address, without Enter.
  await page.getByRole('heading', { name: 'Документы' }).click();
  await expect(page.getByText(/^Заполнено/)).toBeHidden();
  await expect.poll(() => detailsOf(server.world, 1).email).toBe('kedrov@ostra.example');
});

test('the first save asks for the consent, and without it nothing is sent', async ({ page, server }) => {
  await page.goto('/profile');
  await button(page, 'Женский').click();
  await button(page, 'Читать политику конфиденциальности').click();
  await expect(page.getByText(/^Редакция v3.2/)).toBeVisible();
  await button(page, 'Назад').click();
  // Leaving the question unanswered undoes the choice on the screen too, so it does not show
  // something the server never got.
  await expect(button(page, 'Мужской')).toHaveAttribute('aria-pressed', 'true');
  expect(writes(server)).toEqual([]);

  await button(page, /Дата рождения и пол/).click();
  await button(page, /^14$/).click();
  await button(page, '20 Май 1992').click();
  await button(page, 'Принимаю').click();
  await expect(page.getByText('20.05.1992')).toBeVisible();
  await retype(page, /Город/, ' Сатка ');
  await expect.poll(() => server.world.accounts[0]!.city).toBe('Сатка');
  // The consent goes out before the first save and is not repeated for the second.
  expect(writes(server).map(({ path }) => path)).toEqual(['/profile/consent', '/profile', '/profile']);
});

test('nothing can be edited before it is loaded; then the missing name is asked for, and the avatar changed', async ({
  page,
  server,
}) => {
  // Object.assign changes the account inside the world and returns that same object, so me shows
  // the new avatar at the end.
  const me = Object.assign(server.world.accounts[0]!, { name: '', avatarUrl: null });
  const mend = server.trouble({ path: '/profile', status: 500 });
  await page.goto('/profile?focus=name');
  await expect(button(page, 'Повторить загрузку')).toBeVisible();
  mend();
  await button(page, 'Повторить загрузку').click();
  // The focus asked for in the address has to survive the failed load and be given once the form
  // is there.
  await expect(input(page, 'Имя и фамилия')).toBeFocused();

  async function pick() {
    const [chooser] = await Promise.all([
      page.waitForEvent('filechooser'),
      button(page, 'Изменить фото').click(),
    ]);
    await chooser.setFiles('server/media/seed/avatars/7.jpg');
  }
  // The refusal is for one attempt. Its text comes from the server, and the page adds the full
  // stop.
  server.trouble({ path: '/profile/avatar', status: 413, body: { error: 'Файл слишком большой' }, times: 1 });
  await pick();
  await expect(page.getByText('Файл слишком большой.')).toBeVisible();
  await pick();
  await expect(button(page, 'Изменить фото').locator('img').last()).toHaveAttribute('src', /uploads\/1\.jpg/);
  expect(me.avatarUrl).toContain('uploads/1.jpg');
});

test('links are added, hidden and removed, and none is lost on the way', async ({ page, server }) => {
  const details = detailsOf(server.world, 1);
  // A platform the page has no button for in this test. It must come through the saves untouched
  // and in its place.
  const unknown = { platform: 'forum', url: 'https://forum.example/u/7' };
  const [telegram, vk] = details.socials;
  details.socials.push(unknown);
  await page.goto('/profile');

  // A bare @ holds no name, so it is refused, and the old Telegram link is still expected in the
  // list below.
  await retype(page, /Telegram/, '@');
  await expect(page.getByText('Telegram: не сохранено.')).toBeVisible();
  await button(page, 'Добавить').click();
  await button(page, 'WhatsApp').click();
  await input(page, 'WhatsApp').fill('+7 900 000-00-01');
  await button(page, 'Скрыть из паспорта').click();
  // The typed number is reduced to its digits for the link: +7 900 000-00-01 becomes 79000000001.
  const whatsapp = { platform: 'whatsapp', url: 'https://wa.me/79000000001', isPublic: false };
  await expect.poll(() => details.socials).toMatchObject([telegram!, vk!, unknown, whatsapp]);

  // A long press asks about removal. The question has to appear while the button is still held, so
  // the release comes after the check.
  const hand = await handOf(page, 'mouse');
  await hand.down(button(page, /ВКонтакте/));
  await expect(page.getByText('ВКонтакте исчезнет из паспорта райдера.')).toBeVisible();
  await hand.up();
  await button(page, 'Убрать').click();
  await expect.poll(() => details.socials).toMatchObject([telegram!, unknown, whatsapp]);
});

test('a switch that fails goes back alone', async ({ page, server }) => {
  const details = Object.assign(detailsOf(server.world, 1), { pushPrefs: { quiet: false } });
  const toggle = (name: string) => page.getByRole('switch', { name });
  await page.goto('/settings');
  // The refusal arrives after 400 ms, when the second switch has been pressed too. Putting back
  // the first must not take the other with it.
  server.trouble({ path: '/profile/discoverable', status: 500, delayMs: 400 });
  await toggle('Меня можно найти в поиске').click();
  await toggle('Рекламные рассылки').click();
  await expect.poll(() => server.world.consents).toMatchObject([{ scope: 'MARKETING', granted: true }]);
  await expect(toggle('Меня можно найти в поиске')).toBeChecked();

  await button(page, /Push и тихие часы/).click();
  // The first save fails late and once. Had the second been built on the unsaved state, messages:
  // false or its like would reach the server with it; the stored object has events alone beside
  // quiet.
  server.trouble({ method: 'PUT', path: '/profile/push-prefs', status: 500, delayMs: 600, times: 1 });
  await toggle('Сообщения').click();
  await toggle('События').click();
  await expect(page.getByText('Настройка не сохранилась.')).toBeVisible();
  await expect.poll(() => details.pushPrefs).toEqual({ quiet: false, events: false });
  await expect(toggle('Сообщения')).toBeChecked();
  await expect(toggle('События')).not.toBeChecked();
});

test('the rider takes the data, ends other sessions, thinks better of deleting, and signs out', async ({
  page,
  server,
  context,
}) => {
  const { world } = server;
  // A second session of the same account, kept by its key to see later that it was ended.
  const otherPhone = signIn(world, world.accounts[0]!);
  // Without this permission the page could not write the export to the clipboard, nor could the
  // test read it.
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await page.goto('/(tabs)/profile');
  await button(page, 'Настройки').click();

  await button(page, /Экспорт данных/).click();
  await expect(page.getByText('Скопировано')).toBeVisible();
  expect(JSON.parse(await page.evaluate('navigator.clipboard.readText()')).profile.name).toBe('Артём Кедров');
  // 60,000 Cyrillic letters take 120,000 bytes in UTF-8. The small export went to the clipboard,
  // while one of this size must come as a file.
  const large = { note: 'я'.repeat(60_000) };
  server.trouble({ path: '/profile/export', status: 200, body: large });
  const [file] = await Promise.all([page.waitForEvent('download'), button(page, /Экспорт данных/).click()]);
  expect(file.suggestedFilename()).toMatch(/\.json$/);
  expect(JSON.parse(await readFile(await file.path(), 'utf8'))).toEqual(large);

  await button(page, 'Выйти со всех других устройств').click();
  await button(page, 'Оборвать сессии').click();
  await expect(page.getByText('Остальные сессии завершены')).toBeVisible();
  expect(world.auth.sessions.has(otherPhone)).toBe(false);

  await button(page, /Удалить аккаунт.*30 дней/).click();
  await button(page, /^Удалить аккаунт$/).click();
  await expect(page.getByText('Запрошено удаление аккаунта')).toBeInViewport();
  await button(page, /^Отменить$/).click();
  await expect(page.getByText('Запрошено удаление аккаунта')).toBeHidden();

  // No path is named and the cut is not lifted, so signing out has to work on the phone without
  // the server's help.
  server.trouble({ cut: 'before' });
  await button(page, 'Выйти из аккаунта').click();
  await button(page, /^Выйти$/).click();
  await expect(page.getByLabel('Номер телефона')).toBeVisible();
  await expect(page.getByText('Артём Кедров')).toHaveCount(0);
  // Opening the profile by its address shows that the session is really forgotten, not just
  // covered by the sign-in screen.
  await page.goto('/profile');
  await expect(page).toHaveURL(/\/auth$/);
});

test('signing out is refused while a ride records', async ({ page }) => {
  await page.addInitScript(playRide, { ride: 'forest', speed: 6 });
  await page.goto('/(tabs)/profile');
  const hand = await handOf(page, 'mouse');
  await hand.down(button(page, 'Начать запись поездки'));
  await expect(button(page, 'Понятно, продолжить')).toBeVisible();
  await hand.up();
  await button(page, 'Понятно, продолжить').click();
  await button(page, 'Писать с экраном').click();
  await expect(button(page, 'Поставить запись на паузу')).toBeVisible();
  // Going back leaves the recording screen, not the recording, which is why signing out is refused
  // below.
  await page.goBack();
  await button(page, 'Настройки').click();
  await button(page, 'Выйти из аккаунта').click();
  await expect(page.getByText(/^Завершите запись поездки, а потом выходите/)).toBeVisible();
});

test('a refused application for a role is mended and sent again', async ({ page, server }) => {
  const mended = server.trouble({ path: '/roles/my', status: 500 });
  await page.goto('/role-apply?role=TRAINER');
  await expect(page.getByText('Не удалось загрузить')).toBeVisible(); // an empty form would replace what was sent
  mended();
  await button(page, 'Повторить загрузку').click();
  await expect(page.getByText('Причина: не указаны площадка и стаж')).toBeVisible();
  await button(page, 'Исправить и отправить снова').click();
  await input(page, 'Услуги и опыт').fill('Полигон в Миассе, пять лет');
  await button(page, 'Назад').click();
  // Leaving with unsent changes asks first, and staying must keep the text, which is then sent
  // without being typed again.
  await button(page, 'Остаться').click();
  server.trouble({ path: '/roles/apply', status: 500, times: 1 });
  await button(page, 'Отправить заявку').click();
  await expect(page.getByText(/^Не удалось отправить/)).toBeVisible();
  await button(page, 'Отправить заявку').click();
  await expect(page.getByText('Заявка на рассмотрении')).toBeVisible();
  // The city was not typed in this test, so the form brought it along with the corrected
  // experience.
  expect(detailsOf(server.world, 1).applications.TRAINER).toMatchObject({
    city: 'Миасс',
    experience: 'Полигон в Миассе, пять лет',
  });
});

test('the waiver is accepted once', async ({ page, server }) => {
  await page.goto('/legal/waiver?require=1');
  await button(page, 'Принимаю условия').click();
  await expect(page).toHaveURL('/');
  await page.goto('/legal/waiver');
  await expect(page.getByText('Вы приняли условия')).toBeVisible();
  // One entry after two visits: the second shows the acceptance and adds nothing.
  expect(server.world.consents).toMatchObject([{ scope: 'WAIVER', granted: true }]);
});

test('the tab opens on the season, and then on the pane that was chosen last', async ({ page }) => {
  await page.goto('/(tabs)/profile');
  await expect(page.getByRole('tab', { name: 'Активность' })).toHaveAttribute('aria-selected', 'true');
  await page.getByRole('tab', { name: 'Профиль' }).first().click();
  await expect(button(page, 'Изменить фото')).toBeVisible();
  await page.getByRole('tab', { name: 'Гараж' }).first().click();
  // The reload drops what the page held in memory, so the garage can come back only from a
  // remembered choice.
  await page.reload();
  await expect(page.getByText(/WR250F/).first()).toBeVisible();
  await expect(button(page, 'Изменить фото')).toBeHidden();
});

test.describe('signed out', () => {
  // No one is signed in for this group, so the home address leads to the sign-in screen.
  test.use({ as: null });

  test('the three documents open from the sign-in screen, which keeps the typed number', async ({ page }) => {
    await page.goto('/');
    await page.getByLabel('Номер телефона').pressSequentially('9000000001');
    for (const [link, edition] of [
      ['согласие на обработку персональных данных', '1.0'],
      ['Политики конфиденциальности', '3.2'],
      ['Пользовательское соглашение', '3.1'],
    ]) {
      await page.getByRole('link', { name: link }).click();
      await expect(page.getByText(`Редакция v${edition}`)).toBeVisible();
      await button(page, 'Назад').click();
    }
    // The number has to outlast three trips to a document and back, with its mask: 9000000001 ends
    // in 000-00-01.
    await expect(page.getByLabel('Номер телефона')).toHaveValue(/000-00-01/);
  });
});
