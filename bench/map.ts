// A ten-hour track on the map: what preparing it costs, and what it costs the map that follows the rider over it.
import { chromium, type Page } from '@playwright/test';

import { getBounds } from '@/geo/bounds';
import { linesOf } from '@/maps/view/trackLines';

import { BROWSER_ARGS, findBrowser } from '../scripts/browser';
import { buildWeb, WEB_ROOT } from '../scripts/webBuild';
import { startServer } from '../server';
import { median, type Ratio } from './ratio';

const POINTS = 100_000;
const ROUNDS = 7;
const WATCH_MS = 5000;

type Point = { lat: number; lng: number; brk?: 'pause' | 'lost' };

const track: Point[] = Array.from({ length: POINTS }, (_, i) => ({
  lat: 55 + Math.sin(i / 900) / 10,
  lng: 60 + Math.cos(i / 1300) / 10,
  ...(i % 9973 === 9972 && { brk: 'lost' as const }),
}));

function plainPass(points: Point[]): number {
  let sum = 0;
  for (let i = 0; i < points.length; i++) sum += points[i]!.lat + points[i]!.lng;
  return sum;
}

/**
 * Both in turn over the same new list, for a list is prepared only once. The engine settles in the first half of the
 * rounds; of the second the calmer ones tell more than the middle ones, since other work only ever adds time.
 */
function preparation(): number {
  const works = [plainPass, (points: Point[]) => [getBounds(points), linesOf(points)]];
  const times = works.map((): number[] => []);
  for (let round = 0; round < 400; round++) {
    const points = track.slice();
    works.forEach((work, i) => {
      const began = performance.now();
      work(points);
      if (round >= 200) times[i]!.push(performance.now() - began);
    });
  }
  const [passed, prepared] = times.map((list) => list.sort((a, b) => a - b)[list.length >> 2]!);
  return prepared! / passed!;
}

/** Frames that the page shows while the map follows the rider. */
async function framesOf(page: Page, map: string): Promise<number> {
  await page.getByRole('button', { name: map, exact: true }).click();
  await page.waitForTimeout(5000);
  return page.evaluate(`new Promise((done) => {
    const end = performance.now() + ${WATCH_MS};
    let frames = 0;
    const count = () => (performance.now() < end ? (frames++, requestAnimationFrame(count)) : done(frames));
    requestAnimationFrame(count);
  })`);
}

async function following(): Promise<number> {
  await buildWeb();
  const server = await startServer({ webRoot: WEB_ROOT });
  const browser = await chromium.launch({
    executablePath: findBrowser(),
    args: BROWSER_ARGS,
  });
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  await page.goto(`${server.origin}/catalogue?section=map`);
  const ratios: number[] = [];
  for (let i = 0; i < ROUNDS; i++) {
    const empty = await framesOf(page, 'Без треков');
    ratios.push(empty / (await framesOf(page, 'Десять часов')));
  }
  await browser.close();
  await server.close();
  return median(ratios);
}

export async function measure(): Promise<Ratio[]> {
  return [
    { name: `preparing ${POINTS} points for the map, against a plain pass`, ratio: preparation() },
    {
      name: 'frames of an empty map that follows, against one with the track',
      ratio: await following(),
    },
  ];
}
