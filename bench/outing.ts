// A long day's ride is opened: what its figures cost, and how often a finger on its profile draws the screen anew.
import { chromium } from '@playwright/test';

import { type RidePoint } from '@/activity/records';
import { axisOf, WHOLE_RIDE } from '@/activity/stats/axis';
import type * as Zones from '@/activity/stats/hrZones';
import type * as Profile from '@/activity/stats/profile';
import { deriveStats } from '@/activity/stats/rideStats';
import type * as Runs from '@/activity/stats/runs';
import { kmSplits } from '@/activity/stats/splits';
import { haversineM } from '@/geo/distance';

import { BROWSER_ARGS, findBrowser } from '../scripts/browser';
import { buildWeb, WEB_ROOT } from '../scripts/webBuild';
import { startServer } from '../server';
import { signIn } from '../server/world';
import { RIDE } from '../server/world/rides/season';
import { type Ratio, standIn } from './ratio';

const POINTS = 100_000;
/** Passes over the ride that measure each step and read each time: what any reading of it has to do. */
const AT_MOST = 2;

// The theme asks a phone for its appearance. Here each colour is just its name.
const named = new Proxy({}, { get: (_, name) => name });
standIn('@/ui/theme', { C: named, HUE: named, tone: (dark: string) => dark });
const { hrZoneTime } = module.require('@/activity/stats/hrZones') as typeof Zones;
const { buildElevChart } = module.require('@/activity/stats/profile') as typeof Profile;
const { buildColoredRuns } = module.require('@/activity/stats/runs') as typeof Runs;

function once(work: () => unknown): number {
  const began = performance.now();
  work();
  return performance.now() - began;
}

function figures(): Ratio {
  const made = Array.from({ length: POINTS }, (_, i) => ({
    lat: 55 + Math.sin(i / 900) / 30,
    lng: 60 + Math.cos(i / 1300) / 20,
    t: new Date(1.78e12 + i * 1000).toISOString(),
    ele: 600 + Math.sin(i / 70) * 90,
    speedKmh: 25 + Math.sin(i / 40) * 20,
    hr: 110 + (i % 60),
  }));
  const pts: RidePoint[] = JSON.parse(JSON.stringify(made)); // as the server's answer is made
  function all() {
    const axis = axisOf(pts);
    const stats = deriveStats(pts, {}, axis);
    const { elevPts, hrPts } = stats;
    const runs = buildColoredRuns({
      pts,
      trackMode: 'speed',
      hrMax: 190,
      mapWin: WHOLE_RIDE,
      techByKm: null,
      axis,
    });
    return [hrZoneTime(hrPts, 190), kmSplits(stats), buildElevChart(elevPts), runs];
  }
  function passes() {
    let sum = 0;
    for (let pass = 0; pass < AT_MOST; pass++) {
      for (let i = 1; i < pts.length; i++) sum += haversineM(pts[i - 1]!, pts[i]!) + Date.parse(pts[i]!.t!);
    }
    return sum;
  }
  // As many passes as the goal allows take about as long as the figures, so that a busy machine interrupts both alike.
  // It only ever adds time: the fastest round is the nearest to the truth.
  const fastest = { all: Infinity, passes: Infinity };
  for (let round = 0; round < 100; round++) {
    fastest.all = Math.min(fastest.all, once(all));
    fastest.passes = Math.min(fastest.passes, once(passes));
  }
  return {
    name: `the figures and coloured runs of ${POINTS} points, against one pass that measures each step and reads each time`,
    ratio: (fastest.all / fastest.passes) * AT_MOST,
    atMost: AT_MOST,
  };
}

/** React tells a developer's tools of every commit. */
const COUNT_COMMITS = `
  window.commits = 0;
  window.__REACT_DEVTOOLS_GLOBAL_HOOK__ = {
    supportsFiber: true,
    inject: () => 1,
    onCommitFiberRoot: () => void window.commits++,
    onCommitFiberUnmount() {},
  };`;

async function scrubbing(): Promise<Ratio> {
  await buildWeb();
  const server = await startServer({ webRoot: WEB_ROOT });
  const browser = await chromium.launch({ executablePath: findBrowser(), args: BROWSER_ARGS });
  try {
    const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
    const token = signIn(server.world, server.world.accounts[0]!);
    await page.addInitScript(`${COUNT_COMMITS} localStorage.setItem('ostra.token', '${token}')`);
    await page.goto(`${server.origin}/outing?rideId=${RIDE.full}`);
    const chart = page.getByRole('img', { name: 'График высот' });
    await chart.click({ position: { x: 10, y: 40 } });
    await page.waitForTimeout(4000); // the map has come to rest
    const { x, y, width } = (await chart.boundingBox())!;
    await page.mouse.move(x + 10, y + 40);
    await page.mouse.down();
    await page.mouse.move(x + 20, y + 40, { steps: 3 });
    await page.evaluate('commits = 0');
    const began = performance.now();
    await page.mouse.move(x + width - 10, y + 40, { steps: 200 });
    const commits = await page.evaluate<number>('commits');
    const ratio = commits / Math.ceil((performance.now() - began) / 100);
    return { name: 'drawings of the screen in 100 ms of a drag over the profile', ratio, atMost: 1 };
  } finally {
    await browser.close();
    await server.close();
  }
}

export const measure = async (): Promise<Ratio[]> => [figures(), await scrubbing()];
