/*
 * Walks a catalogue screen through loading, failure and a confirmed action, and a form through
 * focus, leaving and saving. Troubles set on the server make the failures, and the requests it has
 * seen are counted, since a doubled request might not show on the screen. The form's walk is
 * repeated for two rows of the menu.
 */
import { expect, test } from './walk';

test.describe('a typical screen', () => {
  test.use({ as: '+79000000002' });

  test('asks once, recovers from a failure, and acts once however often it is tapped', async ({
    page,
    server,
  }) => {
    const asked = (method: string) =>
      server.seen.filter((seen) => seen.method === method && seen.path.startsWith('/events/201'));
    server.trouble({ path: '/events/201', status: 500, times: 1 });
    await page.goto('/catalogue?section=screen');
    await page.getByRole('button', { name: 'Повторить загрузку' }).click();
    await expect(page.getByText('SILVER')).toBeVisible();
    // The load that failed and its repeat.
    expect(asked('GET')).toHaveLength(2);

    // The delay keeps the first request under way while the second click of the double click
    // lands. The 403 is spent on the first turn, so the same steps succeed on the second.
    server.trouble({ path: /publish$/, delayMs: 400, status: 403, times: 1 });
    for (const outcome of ['Недостаточно прав для этого действия.', 'Гонка опубликована']) {
      await page.getByRole('button', { name: 'Публикация' }).click();
      await page.getByRole('button', { name: 'Опубликовать' }).dblclick();
      await expect(page.getByText(outcome)).toBeVisible();
      await expect(page.getByText('Опубликовать гонку?')).toBeHidden();
    }
    // Four clicks in two turns, and one request for each turn.
    expect(asked('POST')).toHaveLength(2);
  });
});

for (const row of ['Переименовать', 'Переименовать сразу']) {
  test(`a form opened by the menu's "${row}" has the focus, asks before it is left, and its last word is heard`, async ({
    page,
  }) => {
    await page.goto('/catalogue?section=views');
    await page.getByText('Yamaha WR250F').click();
    await page.getByRole('button', { name: row, exact: true }).click();
    await expect(page.getByRole('button', { name: 'Отмена' })).toBeHidden();
    await expect(page.getByLabel('Как назовём')).toBeFocused();
    await page.keyboard.type('Ямаха');
    // Escape with a changed name asks first; after the answer to stay, the typed text must still
    // be there to be saved.
    await page.keyboard.press('Escape');
    await page.getByRole('button', { name: 'Остаться' }).click();
    await page.getByRole('button', { name: 'Сохранить' }).click();
    await expect(page.getByLabel('Как назовём')).toBeHidden();
    await expect(page.getByText('Теперь это «Ямаха»')).toBeVisible();
  });
}
