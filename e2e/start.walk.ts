import { expect, test } from './walk';

test.describe('without a token', () => {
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
    ['/(tabs)/garage', 'Гараж'],
    ['/(tabs)/profile', 'Профиль'],
  ] as const) {
    await page.goto(path);
    await expect(page.getByRole('heading', { name })).toBeVisible();
  }
});

test('a path without a screen says so and leads home', async ({ page }) => {
  await page.goto('/no/such/screen');
  await page.getByRole('button', { name: 'На главную' }).click();
  await expect(page.getByRole('heading', { name: 'Лента' })).toBeVisible();
});
