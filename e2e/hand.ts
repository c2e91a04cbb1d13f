import { type Locator, type Page } from '@playwright/test';

type Point = { x: number; y: number };

export const HANDS = ['mouse', 'finger'] as const;

/** The finger lifts once the app has answered: how long that takes depends on the machine that draws the frames. */
export async function holdUntil(target: Locator, answer: Locator, state: 'visible' | 'hidden' = 'visible') {
  const { mouse } = target.page();
  await target.hover();
  await mouse.down();
  await answer.waitFor({ state, timeout: 30_000 });
  await mouse.up();
}

/** Presses and drags in small steps, as a hand does. */
export async function handOf(page: Page, kind: (typeof HANDS)[number]) {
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
    async drag(dx: number, dy = 0) {
      for (let step = 0; step < 10; step++) {
        at = { x: at.x + dx / 10, y: at.y + dy / 10 };
        await (kind === 'finger' ? touch('touchMove', [at]) : page.mouse.move(at.x, at.y));
      }
      await page.waitForTimeout(100); // at rest: the distance decides, not the speed
    },
    up: () => (kind === 'finger' ? touch('touchEnd', []) : page.mouse.up()),
  };
}
