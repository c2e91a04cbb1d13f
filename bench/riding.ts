// In the tenth hour, with fifty riders around, the ride screen must answer the hand as it did in the first.
import { type Browser, chromium, type Page } from '@playwright/test';

import { playRide } from '@/platform/location/playRide';

import { BROWSER_ARGS, findBrowser } from '../scripts/browser';
import { buildWeb, WEB_ROOT } from '../scripts/webBuild';
import { type LocalServer, startServer } from '../server';
import { signIn } from '../server/world';
import { EVENT } from '../server/world/events';
import { median, type Ratio } from './ratio';

/**
 * Also the number of pins that `riderWith` waits for, so the crowd in the world and the wait
 * cannot drift apart.
 */
const RIDERS = 50;
const ROUNDS = 5;
const WATCH_MS = 10_000;
/** The recorder keeps no more than 100 000: a full track would stand still, and cost nothing. */
const ROOM_TO_GROW = 400;
const EVENT_ID = EVENT.friendly.today;

/** The files of a recording that was cut off. It ends where the played rider sets off. */
function recordingOf(count: number): [path: string, content: string][] {
  // Points lie one millisecond apart and the last is a millisecond old: 99 600 of them cover only
  // 99.6 seconds, yet none lies in the future.
  const startTs = Date.now() - count;
  const points = Array.from({ length: count }, (_, i) => {
    // The angle is counted back from the end, so recordings of any length finish at nearly the
    // same spot, close to 55.17, 59.72, with `count - i` equal to 1.
    const [lat, lng] = [55.17 + Math.sin((count - i) / 900) / 50, 59.72 + Math.sin((count - i) / 1300) / 30];
    return { lat, lng, rlat: lat, rlng: lng, t: new Date(startTs + i).toISOString(), ele: 300, acc: 5 };
  });
  const target = { kind: 'participant', eventId: EVENT_ID, title: 'Выезд' };
  const files: [string, string][] = [['meta.json', JSON.stringify({ id: 'bench', target, startTs, count })]];
  // Segments hold 200 points each: 1000 points give seg-000 to seg-004, and 99 600 give 498 files
  // up to seg-497. Three digits keep the names in order up to 1000 segments.
  for (let from = 0; from < count; from += 200) {
    files.push([
      `seg-${String(from / 200).padStart(3, '0')}.json`,
      JSON.stringify(points.slice(from, from + 200)),
    ]);
  }
  return files;
}

async function riderWith(browser: Browser, server: LocalServer, points: number): Promise<Page> {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  const token = signIn(server.world, server.world.accounts[4]!);
  await page.addInitScript(`localStorage.setItem('ostra.token', ${JSON.stringify(token)})`);
  // Playwright sends the function to the page as source text with its argument, and runs it at
  // every load, so the played ride is there after the second `goto` too.
  await page.addInitScript(playRide, { ride: 'forest' });
  // The app is opened once before anything is written: a database belongs to its origin, and the
  // `files` store must exist already, since the script below creates none and a transaction on a
  // missing store throws.
  await page.goto(server.origin);
  await page.getByRole('tab').first().waitFor();
  // Resolves when the transaction is complete, not when the puts are queued: the next `goto`
  // leaves the page and could cut off an unfinished write.
  await page.evaluate(`new Promise((written) => {
    indexedDB.open('ostra-documents').onsuccess = ({ target }) => {
      const writing = target.result.transaction('files', 'readwrite');
      for (const [name, content] of ${JSON.stringify(recordingOf(points))}) {
        writing.objectStore('files').put({ content, at: Date.now() }, 'tracks/active/' + name);
      }
      writing.oncomplete = () => written();
    };
  })`);
  // A fresh load, so that the app finds the files as a recording left from before and offers to
  // continue it.
  await page.goto(`${server.origin}/ride`);
  await page.getByRole('button', { name: /^Продолжить запись/ }).click();
  // `nth` counts from zero, so this waits for the fiftieth rider. Being attached is enough, as a
  // pin may lie outside the visible map.
  await page
    .locator('[data-pin^="rider-"]')
    .nth(RIDERS - 1)
    .waitFor({ state: 'attached' });
  return page;
}

/**
 * Samples of the thread in which the app's script is at work, with whatever it calls. The renderer's own frames do not
 * count: on a phone they are drawn by another thread.
 */
async function logicOf(page: Page): Promise<number> {
  const protocol = await page.context().newCDPSession(page);
  await protocol.send('Profiler.enable');
  await protocol.send('Profiler.start');
  await page.waitForTimeout(WATCH_MS);
  const { profile } = await protocol.send('Profiler.stop');
  await protocol.detach();
  // The profile is a flat list whose nodes name their children by id, hence the map for walking it
  // as a tree.
  const nodes = new Map(profile.nodes.map((node) => [node.id, node]));
  // Once a call comes from the app's bundle, all below it counts as well. If an app function has
  // 10 samples of its own and a built-in it calls has 4, the sum is 14; 100 idle samples beside
  // them add nothing.
  const samplesIn = (id: number, isOurs: boolean): number => {
    const { callFrame, hitCount = 0, children = [] } = nodes.get(id)!;
    const ours = isOurs || /\/index-[^/]*\.js$/.test(callFrame.url);
    return children.reduce((sum, child) => sum + samplesIn(child, ours), ours ? hitCount : 0);
  };
  // The first node is the root of the call tree, which belongs to no script.
  return samplesIn(profile.nodes[0]!.id, false);
}

export async function measure(): Promise<Ratio[]> {
  await buildWeb();
  const server = await startServer({ webRoot: WEB_ROOT });
  const { accounts, live } = server.world;
  // Added at the end of the accounts, so `accounts[4]`, who signs in on both pages, stays the same
  // person and is not one of the crowd.
  const crowd = Array.from({ length: RIDERS }, (_, i) => ({
    ...accounts[0]!,
    id: 1000 + i,
    phone: String(i),
  }));
  accounts.push(...crowd);
  live.company[EVENT_ID] = crowd.map(({ id }) => id);
  const browser = await chromium.launch({ executablePath: findBrowser(), args: BROWSER_ARGS });
  // Starts at 99 600 points. The 400 left must last through the opening of both pages and all the
  // rounds, or the long track stops growing.
  const long = await riderWith(browser, server, 100_000 - ROOM_TO_GROW);
  const short = await riderWith(browser, server, 1000);
  const ratios: number[] = [];
  for (let i = 0; i < ROUNDS; i++) {
    // Both pages are watched over the same ten seconds, so a busy machine weighs on both and the
    // ratio suffers less than either count.
    const [ofLong, ofShort] = await Promise.all([logicOf(long), logicOf(short)]);
    ratios.push(ofLong / ofShort);
  }
  await browser.close();
  await server.close();
  const name = `a second of riding among ${RIDERS} riders, 100 000 against 1 000 points`;
  return [{ name, ratio: median(ratios), atMost: 1.5 }];
}
