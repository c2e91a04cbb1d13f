import { type Locator, type Page } from '@playwright/test';

import { expect, test } from './walk';

const fab = (page: Page) => page.getByRole('button', { name: 'Начать запись поездки' });
const tab = (page: Page, name: string) => page.getByRole('tab', { name });

async function holdWith(how: 'mouse' | 'finger', target: Locator, ms: number) {
  const page = target.page();
  const box = (await target.boundingBox())!;
  const at = { x: box.x + box.width / 2, y: box.y + box.height / 2 };
  if (how === 'mouse') {
    await page.mouse.move(at.x, at.y);
    await page.mouse.down();
    await page.waitForTimeout(ms);
    await page.mouse.up();
  } else {
    const touch = await page.context().newCDPSession(page);
    await touch.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [at] });
    await page.waitForTimeout(ms);
    await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  }
}

for (const how of ['mouse', 'finger'] as const) {
  test(`the record button opens the ride once it was held with the ${how}`, async ({ page }) => {
    await page.goto('/');
    await (how === 'mouse' ? fab(page).click() : fab(page).tap());
    await page.waitForTimeout(1000);
    await expect(page).toHaveURL(/\/$/);

    await holdWith(how, fab(page), 1500);
    await expect(page).toHaveURL(/\/ride$/);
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
