/*
 * Tests the people section of the catalogue: the search, the complaint form and the field that
 * takes either a phone number or an Ostra ID.
 */
import { expect, test } from './walk';

test.beforeEach(({ page }) => page.goto('/catalogue?section=people'));

test('a friend is found without the ё, and a complaint arrives once', async ({ page, server }) => {
  await expect(page.getByText('Таганай Эндуро')).toBeVisible();
  await page.getByLabel('Поиск по имени').fill('ПЕТР');
  await expect(page.getByRole('button', { name: /^Пожаловаться/ })).toHaveCount(1);
  await page.getByRole('button', { name: 'Пожаловаться: Пётр Семёнов' }).click();
  // The answer is held for 400 ms, so the second click of the double click lands while the first
  // report is still travelling. One report must be stored.
  server.trouble({ path: '/users/10/report', delayMs: 400 });
  await page.getByText('Спам или реклама').dblclick();
  await expect(page.getByText('Жалоба отправлена. Модератор посмотрит.')).toBeVisible();
  expect(server.world.reports).toMatchObject([{ kind: 'user', targetId: '10', reason: 'Спам или реклама' }]);
});

test('a number typed key by key is masked, and can be mended in its middle', async ({ page }) => {
  const field = page.getByLabel('Телефон или Ostra ID');
  // The domestic prefix 80 gives way to +375, and the remaining 29 1234567 fills the mask.
  await field.pressSequentially('8 029 1234567');
  await expect(field).toHaveValue('+375 (29) 123-45-67');
  // Six steps left from the end pass 7, 6, a hyphen, 5, 4 and a hyphen, so the caret stands after
  // 123. Two deletions leave 1, then 9 and 8 make 198. If masking threw the caret to the end, the
  // digits would land there.
  for (const key of [...Array(6).fill('ArrowLeft'), 'Backspace', 'Backspace', '9', '8'])
    await field.press(key);
  await expect(field).toHaveValue('+375 (29) 198-45-67');
  await field.fill('');
  await field.pressSequentially('12ab');
  await expect(field).toHaveValue('12AB');
});
