// A race of 500 riders in a browser: what a letter in the search of its results costs, and what a poll of its board draws.
import { type Browser, chromium, type Page } from '@playwright/test';

import { BROWSER_ARGS, findBrowser } from '../scripts/browser';
import { buildWeb, WEB_ROOT } from '../scripts/webBuild';
import { type LocalServer, startServer } from '../server';
import { signIn } from '../server/world';
import { POINT } from '../server/world/course';
import { EVENT } from '../server/world/events';
import { minutesAgo } from '../server/world/time';
import { addAttempt, addMark, raceDay } from '../server/world/timing/rows';
import { median, type Ratio } from './ratio';

/**
 * Both races are held on this one event, each in the world of its own server.
 */
const RACE = EVENT.race.today;
/**
 * An odd number, so the median is one measured round: `median` takes index 7 >> 1 = 3 of the
 * sorted ratios.
 */
const ROUNDS = 7;

/** A row was drawn when its place box has new props: no other view has a place and nothing else. */
const COUNT_ROWS = `
  window.drawnRows = 0;
  const known = new WeakSet();
  const visit = (fiber) => {
    for (; fiber; fiber = fiber.sibling) {
      const props = fiber.memoizedProps;
      if (props && Object.keys(props).join() === 'place' && !known.has(props)) {
        known.add(props);
        window.drawnRows++;
      }
      visit(fiber.child);
    }
  };
  window.__REACT_DEVTOOLS_GLOBAL_HOOK__ = {
    supportsFiber: true,
    inject: () => 1,
    onCommitFiberRoot: (_, root) => visit(root.current),
    onCommitFiberUnmount() {},
  };`;

/** The cast, over and over, each with a start and three marks. */
async function raceOf(riders: number): Promise<LocalServer> {
  const server = await startServer({ webRoot: WEB_ROOT });
  const { world } = server;
  // Copied before the loop pushes into the same array, so that `i % cast.length` keeps going round
  // the first accounts and `cast.length` does not grow with the riders.
  const cast = [...world.accounts];
  // The loop takes turns among the first three of these, so the race needs at least three
  // registrations: spreading a missing one would quietly give a row without an event.
  const entered = world.events.registrations.filter(({ eventId }) => eventId === RACE);
  // Old attempts go, so that only the riders made below have times. The accounts and registrations
  // that were there stay beside the new ones.
  world.timing.attempts = [];
  for (let i = 0; i < riders; i++) {
    const userId = 1000 + i;
    world.accounts.push({ ...cast[i % cast.length]!, id: userId, phone: '' });
    const id = `${RACE}-${userId}`;
    world.events.registrations.push({ ...entered[i % 3]!, id, userId, startNumber: userId });
    const attempt = addAttempt(world, raceDay(RACE, 1), id, minutesAgo(90));
    const { cp1, cp2, finish } = POINT.day1;
    // Rider 0 passes the points 70, 50 and 30 minutes ago, and rider 499 at 60.02, 40.02 and
    // 20.02. All start 90 minutes ago, so each next rider is 1.2 seconds slower and no two results
    // are equal.
    [cp1, cp2, finish].forEach((point, k) =>
      addMark(world, attempt, point, minutesAgo(70 - k * 20 - i / 50)),
    );
  }
  return server;
}

async function open(
  browser: Browser,
  { world, origin }: LocalServer,
  path: string,
  script = '',
): Promise<Page> {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  // An init script runs before the page's own scripts: the token is there when the app first looks
  // for it, and a hook passed in `script` is in place before React looks for it.
  await page.addInitScript(
    `localStorage.setItem('ostra.token', '${signIn(world, world.accounts[4]!)}');${script}`,
  );
  await page.goto(origin + path);
  await page.getByText('лидер', { exact: true }).first().waitFor({ timeout: 120_000 });
  return page;
}

/** Gives the work of typing the first letters of a name, in the page's own processor time. */
async function typist(page: Page) {
  // The counters belong to one page, so each typist keeps a protocol session with its own.
  const protocol = await page.context().newCDPSession(page);
  await protocol.send('Performance.enable', { timeDomain: 'threadTicks' });
  // The metrics add up from the start of the page, so one reading means nothing and callers take
  // the difference of two. The pause lets work that has already been set off finish and be
  // counted.
  async function busy() {
    await page.waitForTimeout(400);
    const { metrics } = await protocol.send('Performance.getMetrics');
    const counted = metrics.filter(({ name }) => /^(Script|Layout|RecalcStyle)Duration$/.test(name));
    return counted.reduce((sum, { value }) => sum + value, 0);
  }
  // The field is emptied before the first reading, so that drawing the full list again is not
  // charged to the letters.
  return async (letters: string) => {
    await page.getByPlaceholder('Фамилия…').fill('');
    const before = await busy();
    await page.getByPlaceholder('Фамилия…').pressSequentially(letters, { delay: 120 });
    return (await busy()) - before;
  };
}

export async function measure(): Promise<Ratio[]> {
  await buildWeb();
  const browser = await chromium.launch({ executablePath: findBrowser(), args: BROWSER_ARGS });
  const [small, large] = [await raceOf(50), await raceOf(500)];

  const table = `/event/race-results/${RACE}`;
  const [few, many] = [
    await typist(await open(browser, small, table)),
    await typist(await open(browser, large, table)),
  ];
  const ratios: number[] = [];
  // Each ratio comes from two typings that follow one another, so a slow spell of the machine
  // tends to touch both sides. The median then drops the odd round.
  for (let i = 0; i < ROUNDS; i++) ratios.push((await many('моро')) / (await few('моро')));

  // Only this page carries COUNT_ROWS: walking the whole tree at every commit would add to the
  // cost of typing on the other two.
  const board = await open(browser, large, `/event/${RACE}`, COUNT_ROWS);
  // Counts from zero until 1.5 seconds after the next leaderboard response, which leaves the page
  // time to draw what came. Fails if no poll is answered within a minute.
  async function drawnByPoll() {
    await board.evaluate('drawnRows = 0');
    await board.waitForResponse(/leaderboard/, { timeout: 60_000 });
    await board.waitForTimeout(1500);
    return board.evaluate<number>('drawnRows');
  }
  // The first count is thrown away, so that whatever is still settling after the opening does not
  // pass for the work of an idle poll.
  await drawnByPoll();
  const idle = await drawnByPoll();
  // The world is changed directly in memory, one mark of one attempt, and the page learns of it
  // only by its next poll.
  large.world.timing.attempts.at(-1)!.marks.pop();
  const changed = await drawnByPoll();
  // Guards the idle figure: if COUNT_ROWS no longer matched the props of a row, it would count 0
  // everywhere and the goal of 0 would be met for nothing.
  if (!changed) throw new Error('The rows of the board are not recognised.');

  await browser.close();
  await Promise.all([small.close(), large.close()]);
  return [
    { name: 'a letter in the search of 500 results, against 50', ratio: median(ratios), atMost: 2 },
    { name: 'rows of the board drawn by a poll that changes nothing', ratio: idle, atMost: 0 },
    { name: 'rows drawn by a poll with one changed mark', ratio: changed },
  ];
}
