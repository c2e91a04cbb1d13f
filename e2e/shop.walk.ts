/*
 * Walks the parts shop: choosing a model, going out to a seller, reading a unit's drawing and
 * searching. Delays and failures set on the server hold the passing states long enough to be seen.
 * The drawing is tried with raw touch events, and its movement is measured by the boxes of the
 * drawing and of the frame around the chosen part.
 */
import { type Page } from '@playwright/test';

import { expect, test } from './walk';

/**
 * Several matches are left in, so a caller with more than one has to choose, as with `first()`; a
 * click on many would fail.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true });
const UNIT = '/shop/unit?model=ktm-2022-300-exc-eu&code=38';

test.use({ as: '+79000000002' });

test('a model is picked, and its kit leads to a shop', async ({ page, server }) => {
  await page.goto('/garage?view=shop');
  await button(page, 'Выбрать модель').first().click();
  await expect(page.getByText('Эндуро · US, EU')).toBeVisible();
  // With the answer held back, the models of the former year must give way to the loading text and
  // not pass for those of 2023.
  const end = server.trouble({ path: '/api/parts/models', delayMs: 1500 });
  await button(page, '2023').click();
  await expect(page.getByText('Загружаем модели…')).toBeVisible();
  await expect(button(page, /^300 EXC/)).toBeHidden();
  end();
  await button(page, '2022').click();
  await button(page, '300 EXC 2022').click();
  await expect(page.getByText('2022 · EU · модель каталога')).toBeVisible();

  await button(page, 'Комплект к ТО').click();
  await expect(page.getByText('Итого по лучшим ценам')).toBeVisible();
  // An answer whose address is a script and not a web page must open nothing and be told as a
  // failure. It is given once, so the next tap gets the real one.
  server.trouble({ path: /\/go\//, status: 200, body: { url: 'javascript:alert(1)' }, times: 1 });
  await button(page, 'Купить в Колено').first().click();
  await expect(page.getByText('Не удалось открыть магазин: этого уже нет')).toBeVisible();
  const shop = page.context().waitForEvent('page');
  await button(page, 'Купить в Колено').first().click();
  await expect((await shop).getByText('Здесь был бы сайт магазина')).toBeVisible();
});

test('a part is framed on its drawing, and opens at the second tap', async ({ page }) => {
  await page.goto(UNIT);
  await button(page, 'Позиция 4: Болт M5 × 16').click();
  // Position 4 is framed in two places and position 1 in one, so the count of 1 below also shows
  // that the former choice is cleared.
  await expect(page.getByTestId('frame')).toHaveCount(2);
  await button(page, 'Позиция 1: Фильтр масляный').click();
  await expect(page.getByTestId('frame')).toHaveCount(1);
  await button(page, 'Позиция 1: Фильтр масляный').click();
  await expect(page.getByText('Подходит к вашей технике: KTM 300 EXC 2022 · Система смазки')).toBeVisible();
  await button(page, /^Фильтр масляный Taiga/).click();
  await expect(page.getByText('KTM 300 EXC · 2020–2023')).toBeVisible();
});

test('one finger scrolls the page over the drawing, and moves the drawing once it is enlarged', async ({
  page,
}) => {
  await page.setViewportSize({ width: 390, height: 520 });
  await page.goto(UNIT);
  await button(page, 'Позиция 1: Фильтр масляный').click();
  const drawing = page.getByRole('img', { name: /^Схема узла/ });
  await drawing.scrollIntoViewIfNeeded();
  // Playwright's own touchscreen can just tap; drags and pinches are sent through Chromium's
  // protocol.
  const screen = await page.context().newCDPSession(page);
  // Each finger is given by its start and its whole way. Step 0 puts the fingers down and ten
  // moves follow: `dy` of -40 goes up 4 pixels at a time.
  async function drag(...fingers: [x: number, y: number, dx: number, dy: number][]) {
    for (let step = 0; step <= 10; step++) {
      const touchPoints = fingers.map(([x, y, dx, dy], id) => ({
        id,
        x: x + (dx * step) / 10,
        y: y + (dy * step) / 10,
      }));
      await screen.send('Input.dispatchTouchEvent', { type: step ? 'touchMove' : 'touchStart', touchPoints });
      await page.waitForTimeout(30);
    }
    await screen.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
    await page.waitForTimeout(600);
  }
  const top = async () => (await drawing.boundingBox())!.y;
  const frame = async () => (await page.getByTestId('frame').boundingBox())!;

  const [before, { width }] = [await top(), await frame()];
  await drag([200, before + 200, 0, -40]);
  const scrolled = await top();
  expect(scrolled).toBeLessThan(before);

  // The fingers go from 30 to 370 pixels apart, over twelve times as far, yet the drawing grows to
  // just four times its size.
  await drag([180, scrolled + 200, -170, 0], [210, scrolled + 200, 170, 0]);
  const enlarged = await frame();
  expect(enlarged.width / width).toBeCloseTo(4, 1);
  await drag([200, scrolled + 210, 0, -40]);
  // The page must stay exactly where it was, while the frame goes up with the enlarged drawing.
  expect(await top()).toBe(scrolled);
  expect((await frame()).y).toBeLessThan(enlarged.y);
});

test('the search waits for a pause, says when it has failed, and finds a product', async ({
  page,
  server,
}) => {
  await page.goto('/shop/search');
  // The failure is spent on the first search, so the longer word finds its results.
  server.trouble({ path: '/api/parts/search', status: 500, times: 1 });
  await page.getByRole('textbox', { name: 'Поиск' }).fill('защ');
  await expect(page.getByText('Поиск не сработал.')).toBeVisible();
  await page.getByRole('textbox', { name: 'Поиск' }).fill('защита');
  await button(page, 'Защита радиаторов').click();
  await expect(page.getByText('Сейчас ни один магазин не продаёт эту деталь.')).toBeVisible();
});
