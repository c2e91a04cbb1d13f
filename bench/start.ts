import { type Browser, chromium } from '@playwright/test';
import { cpSync, rmSync, symlinkSync } from 'node:fs';
import { resolve } from 'node:path';

import { findBrowser } from '../scripts/browser';
import { expo } from '../scripts/tool';
import { buildWeb, WEB_ROOT } from '../scripts/webBuild';
import { type LocalServer, startServer } from '../server';
import { signIn } from '../server/world';
import { median, type Ratio } from './ratio';

const RUNS = 9;

async function buildEmpty(): Promise<string> {
  const copy = resolve('.cache/empty');
  rmSync(copy, { recursive: true, force: true });
  cpSync('bench/empty', copy, { recursive: true });
  symlinkSync(resolve('node_modules'), `${copy}/node_modules`);
  await expo(['export', '--platform', 'web', '--no-minify', '--output-dir', 'dist'], { cwd: copy });
  return `${copy}/dist`;
}

/** Opens an app that has never been opened: the milliseconds until its first screen stands. */
async function firstScreen(browser: Browser, server: LocalServer): Promise<number> {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  // As text: a compiled function would name helpers that the page does not have.
  await page.addInitScript({
    content: `
      localStorage.setItem('ostra.token', '${signIn(server.world, server.world.accounts[0]!)}');
      (function look() {
        if (document.querySelector('[role=heading]')) window.firstScreen = performance.now();
        else requestAnimationFrame(look);
      })();`,
  });
  await page.goto(server.origin);
  const time = await page.waitForFunction('window.firstScreen').then((found) => found.jsonValue());
  await page.close();
  return time as number;
}

/** The start in a browser beside an empty app of the same framework, built and served the same way, in turn. */
export async function measure(): Promise<Ratio[]> {
  await buildWeb();
  const empty = await startServer({ webRoot: await buildEmpty() });
  const app = await startServer({ webRoot: WEB_ROOT });
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const ratios: number[] = [];
  for (let i = 0; i < RUNS; i++)
    ratios.push((await firstScreen(browser, app)) / (await firstScreen(browser, empty)));
  await Promise.all([browser.close(), empty.close(), app.close()]);
  return [{ name: 'time to the first screen in a browser, against an empty app', ratio: median(ratios) }];
}
