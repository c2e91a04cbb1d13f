import { type Locator, type Page } from '@playwright/test';

import { expect, test } from './walk';

type Point = { x: number; y: number };

/** Presses and drags in small steps, as a hand does. */
async function handOf(page: Page, kind: 'mouse' | 'finger') {
  const protocol = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', touchPoints: Point[]) =>
    protocol.send('Input.dispatchTouchEvent', { type, touchPoints });
  let at = { x: 0, y: 0 };
  return {
    async down(target: Locator) {
      const box = (await target.boundingBox())!;
      at = { x: box.x + box.width / 2, y: box.y + box.height / 2 };
      if (kind === 'finger') return touch('touchStart', [at]);
      await page.mouse.move(at.x, at.y);
      await page.mouse.down();
    },
    async drag(dx: number) {
      for (let step = 0; step < 10; step++) {
        at = { x: at.x + dx / 10, y: at.y };
        await (kind === 'finger' ? touch('touchMove', [at]) : page.mouse.move(at.x, at.y));
      }
      await page.waitForTimeout(100); // at rest: the distance decides, not the speed
    },
    up: () => (kind === 'finger' ? touch('touchEnd', []) : page.mouse.up()),
  };
}

for (const kind of ['mouse', 'finger'] as const) {
  test.describe(`with a ${kind}`, () => {
    test.beforeEach(({ page }) => page.goto('/catalogue?section=controls'));

    test('a button acts when it is held long enough, and says what to do at a tap', async ({ page }) => {
      const hand = await handOf(page, kind);
      const said = page.getByTestId('said');
      const button = page.getByRole('button', { name: 'Начать запись' });
      await hand.down(button);
      await page.waitForTimeout(700);
      await hand.up();
      await expect(said).toHaveText('Пока ничего');
      await hand.down(button);
      await hand.up();
      await expect(said).toHaveText('Только коснулись');
      await hand.down(button);
      await expect(said).toHaveText('Запись начата');
      await hand.up();
    });

    test('a row uncovers its actions, and only one row of all is open', async ({ page }) => {
      const hand = await handOf(page, kind);
      const said = page.getByTestId('said');
      const row = (n: number) => page.getByRole('button', { name: `Чат ${n}`, exact: true });
      const leftOf = (n: number) => async () => Math.round((await row(n).boundingBox())!.x);

      await hand.down(row(2));
      await hand.drag(-60);
      await hand.up();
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
  });
}
