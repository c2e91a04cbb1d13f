/*
 * Checks the dock: its record button, which opens the ride when held but not when pressed briefly,
 * and its tabs with their counters. The last test turns the map on in the server's settings and
 * expects its tab instead of the button.
 */
import { type Page } from '@playwright/test';

import { handOf, HANDS } from './hand';
import { expect, test } from './walk';

const fab = (page: Page) => page.getByRole('button', { name: 'Начать запись поездки' });
const tab = (page: Page, name: string) => page.getByRole('tab', { name });

for (const how of HANDS) {
  test(`the record button opens the ride once it was held with the ${how}`, async ({ page }) => {
    await page.goto('/');
    // A short press must lead nowhere. The second of waiting below gives a wrong move time to show
    // before the address is checked.
    await (how === 'mouse' ? fab(page).click() : fab(page).tap());
    await page.waitForTimeout(1000);
    await expect(page).toHaveURL(/\/$/);

    const hand = await handOf(page, how);
    await hand.down(fab(page));
    await expect(page).toHaveURL(/\/ride$/);
    await hand.up();
    await page.goBack();
    await expect(fab(page)).toBeVisible();
  });
}

test('the dock switches tabs, shows what waits, and marks none that has no button', async ({
  page,
  server,
}) => {
  server.trouble({ path: '/chats/unread', status: 200, body: { count: 120 } });
  await page.goto('/');
  await expect(tab(page, 'Лента')).toHaveAttribute('aria-selected', 'true');
  await expect(page.getByText('99+')).toBeVisible();

  // The 120 unread from the answer above and the two requests make 122; the badge stops at 99+,
  // the name does not.
  await tab(page, 'Общение, непрочитанных: 122').click(); // with two friend requests
  await expect(page).toHaveURL(/\/community$/);
  await expect(tab(page, 'Общение')).toHaveAttribute('aria-selected', 'true');

  await page.goto('/garage');
  await expect(tab(page, 'Профиль')).toBeVisible();
  await expect(page.getByRole('tab', { selected: true })).toHaveText(['Моя техника']); // the title’s, none of the dock
});

test('with the map switched on, it takes the record button’s place', async ({ page, server }) => {
  server.world.config.unifiedMap = true;
  await page.goto('/');
  await tab(page, 'Карта').click();
  await expect(page).toHaveURL(/\/map$/);
  await expect(fab(page)).toHaveCount(0);
});
