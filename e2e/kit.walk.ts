/*
 * Draws the catalogue's sections in both appearances, checks the icon font, and then works the
 * dialogs, sheets, pickers and the form as a user would. A test starts at a section's address and
 * finds things by role and Russian label, so a changed label breaks it. The tests share no state:
 * what one opens or types is gone for the next.
 */
import glyphs from '@expo/vector-icons/build/vendor/react-native-vector-icons/glyphmaps/Ionicons.json';

import { expect, test } from './walk';

/**
 * Values for the section parameter. A section is drawn in both appearances by the loop below only
 * if it is listed here.
 */
const PAGES = [
  'tokens',
  'backdrop',
  'lux',
  'media',
  'controls',
  'sheets',
  'drag-list',
  'pickers',
  'form',
  'camera',
];

for (const appearance of ['dark', 'light'] as const) {
  test.describe(`in the ${appearance} appearance`, () => {
    // Playwright takes options per describe block, so the loop makes one block for each
    // appearance.
    test.use({ appearance });

    test('every view can be drawn', async ({ page }) => {
      for (const section of PAGES) {
        await page.goto(`/catalogue?section=${section}`, { waitUntil: 'networkidle' });
        await expect(page.getByRole('heading').first()).toBeVisible();
      }
    });
  });
}

test('every icon that the code can name is in the font', async ({ page }) => {
  await page.goto('/catalogue');
  const missing = await page.evaluate(
    async (codes) => {
      // A canvas does not wait for a font: measured too early, the text would get the widths of a
      // fallback font.
      await document.fonts.load('20px ionicons');
      const pen = document.createElement('canvas').getContext('2d')!;
      pen.font = '20px ionicons';
      // The width of a private-use character stands for a glyph that is not there. An icon whose
      // code measures exactly the same is listed as missing, by name, so a failure tells which
      // ones.
      const none = pen.measureText('\uf8ff').width;
      return Object.keys(codes).filter(
        (name) => pen.measureText(String.fromCodePoint(codes[name]!)).width === none,
      );
    },
    glyphs as Record<string, number>,
  );
  expect(missing).toEqual([]);
});

test('a dialog gives way to the one that its button opens, and a failure is told in words', async ({
  page,
}) => {
  await page.goto('/catalogue?section=sheets');
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  await button('Меню').click();
  await button('Удалить поездку').click();
  await expect(page.getByRole('heading', { name: 'Удалить поездку?' })).toBeVisible();
  // The menu has to be gone while the question is open, not merely lie beneath it.
  await expect(button('Переименовать')).toBeHidden();
  await button('Отмена').click();
  await button('Ошибка').click();
  const toast = page.getByRole('alert', { name: 'Не удалось загрузить трек: нет связи.' });
  await expect(toast).toBeVisible();
  // Nobody presses anything here: the toast has to go by itself within the time that expect
  // allows.
  await expect(toast).toBeHidden();
});

test('a toast can be answered above a dialog, which stays', async ({ page }) => {
  await page.goto('/catalogue?section=sheets');
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  await button('К сведению').click();
  // The order matters: the toast is up first and the dialog comes after it, so the next press
  // shows that the toast's button can still be reached.
  await button('Подтверждение').click();
  await button('Очередь').click();
  await expect(page.getByRole('alert', { name: 'В очереди 2 поездки' })).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Удалить поездку?' })).toBeVisible();
});

test('a sheet that a menu opens keeps the focus in its field', async ({ page }) => {
  await page.goto('/catalogue?section=views');
  await page.getByRole('button', { name: 'Yamaha WR250F' }).click();
  await page.getByRole('button', { name: 'Переименовать сразу' }).click();
  await page.keyboard.type('Синяя молния', { delay: 50 }); // on through the moment in which the menu goes
  // The whole text is compared, so a single letter lost while the focus moved from the menu to the
  // field fails the test.
  await expect(page.getByRole('textbox', { name: 'Как назовём' })).toHaveValue('Синяя молния');
});

test('the keyboard stays in the question above a sheet, and is in the sheet again afterwards', async ({
  page,
}) => {
  await page.goto('/catalogue?section=sheets');
  await page.getByRole('button', { name: 'Форма' }).click();
  const ask = page.getByRole('button', { name: 'Спросить поверх листа' });
  await ask.click();
  // The sheet below is a dialog too; the question, opened later, is the last one.
  const question = page.getByRole('dialog').last();
  await expect(question.getByText('Удалить поездку?')).toBeVisible();
  // Six presses give the focus the chance to run past the question's end. After each one, neither
  // of the sheet's buttons, told by their text, may hold it.
  for (let press = 0; press < 6; press++) {
    await page.keyboard.press('Tab');
    await expect(page.locator('button:focus').filter({ hasText: /Спросить|Сохранить/ })).toHaveCount(0);
  }
  await page.keyboard.press('Escape');
  await expect(ask).toBeFocused();
});

test('a form finds a section that another one has pushed down', async ({ page }) => {
  // On a low screen thirty lines of description push the price section well out of sight, so the
  // button has to find where the section is now, not where it was at first.
  await page.setViewportSize({ width: 390, height: 600 });
  await page.goto('/catalogue?section=form');
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  await button('Добавить описание').click();
  await page.getByRole('textbox', { name: 'Описание' }).fill('День в пути\n'.repeat(30));
  await button('К разделу «Цена»').click();
  const heading = page.getByRole('heading', { name: 'СТОИМОСТЬ И МЕСТА' });
  // Polled, since scrolling may take a while; the heading must end in the upper third of the 600
  // pixels.
  await expect.poll(async () => (await heading.boundingBox())!.y).toBeLessThan(200);
});

test('a clock without a time opens on one of its steps', async ({ page }) => {
  // 58 is not a step of the clock. The expected choice is 55, so the minute goes down to a step
  // and not up into the next hour.
  await page.clock.setFixedTime('2026-06-14T09:58:00+05:00');
  await page.goto('/catalogue?section=pickers');
  await page.getByRole('button', { name: 'Время сбора' }).click();
  await expect(page.getByRole('button', { name: '55 мин', pressed: true })).toBeVisible();
});

test('a picker offers the days of its range only', async ({ page }) => {
  await page.goto('/catalogue?section=pickers');
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  await button('Дата').click();
  await button('Предыдущий месяц').click();
  // One step back reaches the first month of the range. The range begins within it: 9 May is
  // refused, 10 May can be taken.
  await expect(button('Предыдущий месяц')).toBeDisabled();
  await expect(button('9 Май 2026')).toBeDisabled();
  await button('10 Май 2026').click();
  await expect(button('Дата')).toContainText('вс, 10 мая');
});

test('a form shows what it lacks, saves what is still being typed, and asks before it is left', async ({
  page,
}) => {
  await page.goto('/catalogue?section=form');
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  // Moves down the form first, so that the missing title is out of view when the form is sent.
  await button('К разделу «Документы»').click();
  await button('Опубликовать').click();
  await expect(
    page.getByRole('alert', { name: 'Назовите тур: по названию его найдут в календаре' }),
  ).toBeVisible();
  // Visible is not enough: Playwright also calls an element visible when it is scrolled off the
  // screen.
  await expect(page.getByRole('alert')).toBeInViewport();
  await page.getByRole('textbox', { name: 'Название *' }).fill('Три перевала');
  await expect(page.getByRole('alert')).toBeHidden();

  await button('Дата начала').click();
  await page.getByRole('button', { name: /^15 / }).click();
  await page.getByRole('textbox', { name: 'Цена услуги Трансфер из аэропорта' }).fill('3 500 ₽');
  // The price field has not been left by a Tab or a press elsewhere, so this press must still take
  // in its text: '3 500 ₽' arrives as 3500.
  await button('Опубликовать').click();
  await expect(
    page.getByRole('alert', { name: 'Аренда мотоцикла: 42000; Трансфер из аэропорта: 3500' }),
  ).toBeVisible();

  await button('Назад').click();
  await button('Остаться').click();
  // Staying must not use up the question: the second way back has to ask again.
  await button('Назад').click();
  await button('Выйти').click();
  await expect(page.getByRole('alert', { name: 'Форма закрыта' })).toBeVisible();
});
