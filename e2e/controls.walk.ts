/*
 * Exercises the controls of the catalogue pages: holding, swiping, reordering, dragging a sheet
 * and pulling a page, then the drawing of rings and the line under the tabs. The gesture walks run
 * once for each kind in `HANDS` and are built from `down`, an optional wait or `drag`, and `up`.
 * Apart from the one about the sheet, they read the `said` element, where the page writes what a
 * control has reported, so an action that must not happen shows as unchanged text.
 */
import { handOf, HANDS } from './hand';
import { expect, test } from './walk';

for (const kind of HANDS) {
  test.describe(`with a ${kind}`, () => {
    test('a button acts when it is held long enough, and says what to do at a tap', async ({ page }) => {
      await page.goto('/catalogue?section=controls');
      const hand = await handOf(page, kind);
      const said = page.getByTestId('said');
      const button = page.getByRole('button', { name: 'Начать запись' });
      await hand.down(button);
      // 700 ms is too short to start and too long to count as a tap, so nothing is reported.
      await page.waitForTimeout(700);
      await hand.up();
      await expect(said).toHaveText('Пока ничего');
      await hand.down(button);
      await hand.up();
      await expect(said).toHaveText('Только коснулись');
      await hand.down(button);
      // Checked before the release: the action comes while the button is still held.
      await expect(said).toHaveText('Запись начата');
      await hand.up();
    });

    test('a row uncovers its actions, and only one row of all is open', async ({ page }) => {
      await page.goto('/catalogue?section=controls');
      const hand = await handOf(page, kind);
      const said = page.getByTestId('said');
      const row = (n: number) => page.getByRole('button', { name: `Чат ${n}`, exact: true });
      // Returns a function, since `expect.poll` has to measure again on each try.
      const leftOf = (n: number) => async () => Math.round((await row(n).boundingBox())!.x);

      await hand.down(row(2));
      await hand.drag(-60);
      await hand.up();
      // The row goes further than the hand: 60 pixels to the left settle at -152, and 60 to the
      // right at 76. A closed row rests at 0.
      await expect.poll(leftOf(2)).toBe(-152);
      await expect(said).toHaveText('Пока ничего'); // the end of a drag presses nothing

      await hand.down(row(4));
      await hand.drag(60);
      await hand.up();
      await expect.poll(leftOf(2)).toBe(0);
      await expect.poll(leftOf(4)).toBe(76);

      await hand.down(row(3));
      await hand.up();
      await expect.poll(leftOf(4)).toBe(0);
      await expect(said).toHaveText('Пока ничего'); // that tap has only closed the row
      await hand.down(row(3));
      await hand.up();
      await expect(said).toHaveText('Открыт чат 3');
    });

    test('a row held by its handle takes another place', async ({ page }) => {
      await page.goto('/catalogue?section=drag-list');
      const hand = await handOf(page, kind);
      const said = page.getByTestId('said');
      const topOf = async (text: string) => (await page.getByText(text).boundingBox())!.y;
      await hand.down(page.getByLabel('Переместить').first());
      await page.waitForTimeout(200);
      await hand.drag(0, 140);
      await hand.up();
      await expect(said).toHaveText('Порядок изменён: 1');
      expect(await topOf('Экипировка')).toBeLessThan(await topOf('Трансфер из аэропорта'));
    });

    test('a sheet let go half-way comes back, dragged further it closes and presses nothing', async ({
      page,
    }) => {
      await page.goto('/catalogue?section=sheets');
      const hand = await handOf(page, kind);
      await page.getByRole('button', { name: 'Подтверждение' }).click();
      const remove = page.getByRole('button', { name: 'Удалить' });
      const top = async () => Math.round((await remove.boundingBox())!.y);
      await remove.hover(); // waits until it stands still
      const place = await top();
      await hand.down(remove);
      // 90 pixels are not enough to close the sheet, 130 are. Both drags begin on the delete
      // button, so a release taken for a press would delete the trip.
      await hand.drag(0, 90);
      await hand.up();
      await expect.poll(top).toBe(place);
      await hand.down(remove);
      await hand.drag(0, 130);
      await hand.up();
      await expect(page.getByRole('alert', { name: 'Поездка осталась' })).toBeVisible();
      await expect(remove).toBeHidden();
    });

    test('a page pulled down at its top loads anew', async ({ page }) => {
      await page.goto('/catalogue?section=backdrop');
      const hand = await handOf(page, kind);
      const said = page.getByTestId('said');
      // The short pull goes first, while the text is still the invitation, and the count of 1
      // after the long one shows that the short one loaded nothing.
      for (const [distance, text] of [
        [80, 'Потяните страницу вниз'],
        [160, 'Обновлено: 1'],
      ] as const) {
        await hand.down(said);
        await hand.drag(0, distance);
        await hand.up();
        await expect(said).toHaveText(text);
      }
    });
  });
}

test('with reduced motion a ring still tells the time', async ({ page }) => {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.goto('/catalogue?section=controls');
  const drawn = (name: string) => async () => {
    const arc = page.getByRole('button', { name }).locator('circle').last();
    const [length, rest] = await Promise.all(
      ['stroke-dasharray', 'stroke-dashoffset'].map(async (key) =>
        parseFloat((await arc.getAttribute(key))!),
      ),
    );
    // With a length of 100 and an offset of 75 the share is 0.25, "in part". An empty or full ring
    // gives its number instead, which then appears in a failure.
    const share = 1 - rest! / length!;
    return share > 0.1 && share < 0.9 ? 'in part' : share;
  };
  // Looks every 50 ms, so that the partly drawn stretch isn't stepped over between two tries.
  await expect.poll(drawn('Отменить'), { intervals: [50] }).toBe('in part');
  const hand = await handOf(page, 'mouse');
  await hand.down(page.getByRole('button', { name: 'Начать запись' }));
  await expect.poll(drawn('Начать запись'), { intervals: [50] }).toBe('in part');
});

test('the line stays under its tab when a tab before it shrinks', async ({ page }) => {
  await page.goto('/catalogue?section=controls');
  const tab = page.getByRole('tab', { name: 'Команды' });
  const apart = async () =>
    Math.abs((await tab.boundingBox())!.x - (await page.getByTestId('underline').boundingBox())!.x);
  await tab.click();
  await expect.poll(apart).toBeLessThan(1);
  // Pressing the chat shortens the "Чаты" tab to its bare name, which shifts "Команды" without a
  // press on it; the line has to follow.
  await page.getByRole('button', { name: 'Чат 1', exact: true }).click();
  await expect(page.getByRole('tab', { name: 'Чаты', exact: true })).toBeVisible();
  await expect.poll(apart).toBeLessThan(1);
});
