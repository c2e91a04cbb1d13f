// A vehicle with a long past opens about as fast as a new one: only the rows in sight are drawn.
import { type Browser, chromium } from '@playwright/test';

import { findBrowser } from '../scripts/browser';
import { buildWeb, WEB_ROOT } from '../scripts/webBuild';
import { type LocalServer, startServer } from '../server';
import { signIn } from '../server/world';
import { addVehicle, takeReading, writeEntry } from '../server/world/garage/book';
import { at, dayIn } from '../server/world/time';
import { median, type Ratio } from './ratio';

const LONG = 1000;
const SHORT = 20;
const ROUNDS = 9;

/** Rides and works in turn, one a day. */
function addWithHistory({ world: { garage } }: LocalServer, entries: number): void {
  const vehicle = addVehicle(garage, 1, { publicName: `История ${entries}` });
  for (let i = 0; i < entries; i += 2) {
    takeReading(garage, vehicle, i, 'Поездка', at(i - entries));
    writeEntry(garage, vehicle, {
      category: 'PLANNED_SERVICE',
      date: dayIn(i + 1 - entries),
      description: 'Замена масла и чистка фильтра',
      motoHoursAtService: i,
      partsCost: 2900,
    });
  }
}

/** From the tap on the vehicle in the garage to the frame after the first entry of its history is drawn. */
async function opening(browser: Browser, server: LocalServer, entries: number): Promise<number> {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  const token = signIn(server.world, server.world.accounts[0]!);
  await page.addInitScript(`localStorage.setItem('ostra.token', ${JSON.stringify(token)})`);
  await page.goto(`${server.origin}/garage`);
  const row = `[aria-label^="История ${entries},"]`;
  await page.locator(row).waitFor();
  await page.waitForTimeout(500);
  const ms = await page.evaluate<number>(`new Promise((done) => {
    const began = performance.now();
    document.querySelector('${row}').click();
    const look = () => document.querySelector('[aria-label^="Техническое обслуживание."]')
      ? requestAnimationFrame(() => done(performance.now() - began))
      : requestAnimationFrame(look);
    look();
  })`);
  await page.close();
  return ms;
}

export async function measure(): Promise<Ratio[]> {
  await buildWeb();
  const server = await startServer({ webRoot: WEB_ROOT });
  for (const entries of [LONG, SHORT]) addWithHistory(server, entries);
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const ratios: number[] = [];
  for (let i = 0; i < ROUNDS; i++) {
    ratios.push((await opening(browser, server, LONG)) / (await opening(browser, server, SHORT)));
  }
  await browser.close();
  await server.close();
  return [
    {
      name: `opening a history of ${LONG} entries, against one of ${SHORT}`,
      ratio: median(ratios),
      atMost: 2,
    },
  ];
}
