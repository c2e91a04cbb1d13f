/*
 * Opens the app by address and checks which screen answers: the sign-in without a token, and with
 * one the tabs, the redirects of short addresses and a way home from an unknown path. The tests
 * keep no common state, so they can run in any order.
 */
import { expect, test } from './walk';

test.describe('without a token', () => {
  // The override ends with this block; the tests below fall back to the fixture's own user and
  // land on screens behind the sign-in.
  test.use({ as: null });

  test('the app leads to the sign-in', async ({ page }) => {
    await page.goto('/');
    await expect(page).toHaveURL(/\/auth$/);
  });
});

test('with a token the tabs open, each by its path', async ({ page }) => {
  for (const [path, name] of [
    ['/', 'Лента'],
    ['/calendar', 'Календарь'],
    ['/(tabs)/garage', 'Мой гараж'],
  ] as const) {
    await page.goto(path);
    await expect(page.getByRole('heading', { name })).toBeVisible();
  }
});

test('the profile tab keeps an address of its own: "/profile" is the editor’s', async ({ page }) => {
  const expectTab = async () => {
    await expect(page).toHaveURL(/\/\(tabs\)\/profile$/);
    await expect(page.getByRole('button', { name: 'Настройки' })).toBeVisible();
  };
  await page.goto('/');
  await page.getByRole('tab', { name: 'Профиль' }).click();
  await expectTab();
  // A reload makes the address alone find the tab again, without the press that led there.
  await page.reload();
  await expectTab();
});

test('short and old addresses give way to their screens', async ({ page }) => {
  for (const [alias, target] of [
    ['/e/ab_12-x', '/event/ab_12-x'],
    ['/events-map', '/tracks-map?layer=events'],
    ['/friends', '/teams?tab=contacts'],
    ['/friends/42', '/passport/42'],
  ] as const) {
    // The calendar is a known entry to go back to. An alias left in the history would send
    // `goBack` to itself and forward again.
    await page.goto('/calendar');
    await page.goto(alias);
    await expect(page).toHaveURL(target);
    await page.goBack();
    await expect(page).toHaveURL('/calendar');
  }
});

test('a path without a screen says so and leads home', async ({ page }) => {
  await page.goto('/no/such/screen');
  await page.getByRole('button', { name: 'На главную' }).click();
  await expect(page.getByRole('heading', { name: 'Лента' })).toBeVisible();
});

test('a link to the sign-in leaves a signed-in rider at home', async ({ page }) => {
  await page.goto('/auth');
  await expect(page.getByRole('heading', { name: 'Лента' })).toBeVisible();
});
