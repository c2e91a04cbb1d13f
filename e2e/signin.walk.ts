/*
 * Walks the ways into the app: a code from an SMS, the last digits of a calling number, and a call
 * made by the rider. The number given to `start` decides which way the server offers. Other walks
 * edit the phone field, end a session on the server and cut the connection. Success is the heading
 * of the home screen, in most walks through `expectHome`.
 */
import { type Page } from '@playwright/test';

import { expect, test } from './walk';

// Nobody is signed in at the start; the walk about an ended session sets its own rider.
test.use({ as: null });

const start = async (page: Page, phone: string) => {
  await page.goto('/');
  await page.getByLabel('Номер телефона').pressSequentially(phone);
  const go = page.getByRole('button', { name: 'Продолжить' });
  // A full number isn't enough: the button waits for the consent as well.
  await expect(go).toBeDisabled();
  await page.getByRole('checkbox').click();
  await go.click();
};
const expectHome = (page: Page) => expect(page.getByRole('heading', { name: 'Лента' })).toBeVisible();

test('a rider signs in with the code of an SMS, after a wrong one', async ({ page }) => {
  // The leading 8 is read as the country's prefix, so the number comes out with +7.
  await start(page, '89000000001');
  await expect(page.getByText('Отправлен на +7 (900) 000-00-01')).toBeVisible();
  const code = page.getByLabel('Код из SMS');
  await code.pressSequentially('9999');
  await expect(page.getByRole('alert')).toHaveText(/Неверный код/);
  // The wrong code is cleared away, so the right one can be typed without deleting anything.
  await expect(code).toHaveValue('');
  await page.keyboard.type('1234'); // the field has kept the focus
  await expectHome(page);
  // The session has to outlive the page.
  await page.reload();
  await expectHome(page);
});

test('a code that is pasted with words around it signs in', async ({ page }) => {
  await start(page, '9000000001');
  await expect(page.getByLabel('Код из SMS')).toBeFocused();
  // The text arrives in one piece, without key presses, as from a paste; the digits 1234 have to
  // be picked out of it.
  await page.keyboard.insertText('Ваш код: 12-34');
  await expectHome(page);
});

test('a rider signs in with the last digits of the number that calls', async ({ page }) => {
  await start(page, '9000000003');
  await page.getByLabel('Последние 4 цифры входящего номера').pressSequentially('1234');
  await expectHome(page);
});

test('a rider signs in by a call', async ({ page }) => {
  await start(page, '9000000002');
  await expect(page.getByRole('button', { name: 'Позвонить на 8 800 555-01-02' })).toBeVisible();
  // Nothing more is tapped: the app finds out by itself that the call was made, and is given
  // longer for it.
  await expect(page.getByRole('heading', { name: 'Лента' })).toBeVisible({ timeout: 20_000 });
});

test('a call that is confirmed while a document is read leaves nothing behind the tabs', async ({ page }) => {
  await start(page, '9000000002');
  // Hidden elements count too: the screen of the call stays in the page under the document, and at
  // the end it must be gone, not merely covered.
  const call = page.getByRole('button', { name: /^Позвонить на/, includeHidden: true });
  await expect(call).toBeVisible();
  await page.getByText('Пользовательское соглашение').click();
  await expect(page).toHaveURL('/legal/terms');
  await expect(page.getByRole('heading', { name: 'Лента' })).toBeVisible({ timeout: 20_000 });
  await expect(call).toHaveCount(0);
});

test('a digit in the middle of the number is mended in its place', async ({ page }) => {
  await page.goto('/');
  const phone = page.getByLabel('Номер телефона');
  await phone.pressSequentially('9001884567');
  // Five steps left put the caret after the hyphen in `188-45-67`. Of the three Backspaces one
  // meets the hyphen and removes no digit, two take the eights, and 2 and 3 turn `188` into `123`.
  for (const key of [...Array(5).fill('ArrowLeft'), 'Backspace', 'Backspace', 'Backspace', '2', '3']) {
    await page.keyboard.press(key);
  }
  await expect(phone).toHaveValue('+7 (900) 123-45-67');
});

test('a tap at the left end of the field spoils no number', async ({ page }) => {
  await page.goto('/');
  const phone = page.getByLabel('Номер телефона');
  await expect(phone).toBeFocused();
  // The tap lands before the +7, where typed digits could end up in front of the prefix.
  await phone.click({ position: { x: 2, y: 20 } });
  await page.keyboard.type('9001234567', { delay: 30 });
  await expect(phone).toHaveValue('+7 (900) 123-45-67');
});

test.describe('whose session has ended', () => {
  test.use({ as: '+79000000001' });

  test('a rider signs in anew, and no way leads back to the screens of before', async ({ page, server }) => {
    await page.goto('/');
    // A bare click event starts the ride without the hold that `startRide` uses.
    await page.getByRole('button', { name: 'Начать запись поездки' }).dispatchEvent('click');
    await expect(page).toHaveURL(/\/ride$/);
    await page.getByRole('button', { name: 'Понятно, продолжить' }).waitFor(); // a question is open
    // The session ends on the server alone; the app can't know until it next asks.
    server.world.auth.sessions.clear();
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange'))); // back in front, the app asks
    await expect(page.getByLabel('Номер телефона')).toBeVisible();
    // Looks for hidden tabs as well, since screens left beneath the sign-in would still hold the
    // former rider's data.
    await expect(page.getByRole('tab', { includeHidden: true })).toHaveCount(0);
    await expect(page.getByRole('dialog')).toBeHidden();
  });
});

test('without the server the number stays, and the next attempt succeeds', async ({ page, server }) => {
  // The cut lasts until `end()`, and the next attempt is made without typing the number again.
  const end = server.trouble({ path: '/auth/call/start', cut: 'before' });
  await start(page, '9000000001');
  await expect(page.getByRole('alert')).toHaveText(/Нет соединения с сервером\. Если включён VPN/);
  end();
  await page.getByRole('button', { name: 'Продолжить' }).click();
  await expect(page.getByText('Отправлен на +7 (900) 000-00-01')).toBeVisible();
  await page.getByRole('button', { name: '← Изменить номер' }).click();
  await expect(page.getByLabel('Номер телефона')).toHaveValue('+7 (900) 000-00-01');
});
