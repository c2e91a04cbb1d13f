import { chromium } from '@playwright/test';
import { cpSync, rmSync, symlinkSync } from 'node:fs';
import { resolve } from 'node:path';

import { median, type Ratio } from './ratio';
import { findBrowser } from '../scripts/browser';
import { expo } from '../scripts/tool';
import { buildWeb, WEB_ROOT } from '../scripts/webBuild';
import { startServer } from '../server';
import { signIn } from '../server/world';

const RUNS = 9;

async function buildEmpty(): Promise<string> {
  const copy = resolve('.cache/empty');
  rmSync(copy, { recursive: true, force: true });
  cpSync('bench/empty', copy, { recursive: true });
  symlinkSync(resolve('node_modules'), `${copy}/node_modules`);
  await expo(['export', '--platform', 'web', '--output-dir', 'dist'], { cwd: copy });
  return `${copy}/dist`;
}

/** Opens an app that has never been opened, again and again: when its first screen stands, and how much script it took. */
async function firstScreen(webRoot: string) {
  const server = await startServer({ webRoot });
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const token = signIn(server.world, server.world.accounts[0]!);
  const times: number[] = [];
  let script = 0;
  for (let i = 0; i < RUNS; i++) {
    const context = await browser.newContext({ viewport: { width: 390, height: 844 } });
    const page = await context.newPage();
    script = 0;
    page.on('response', async (response) => {
      if (response.url().endsWith('.js'))
        script += (await response.body().catch(() => Buffer.alloc(0))).length;
    });
    // As text: a compiled function would name helpers that the page does not have.
    await page.addInitScript({
      content: `
        localStorage.setItem('ostra.token', '${token}');
        (function look() {
          if (document.querySelector('[role=heading]')) window.firstScreen = performance.now();
          else requestAnimationFrame(look);
        })();`,
    });
    await page.goto(server.origin);
    times.push(
      await page.waitForFunction(() => (window as any).firstScreen).then((found) => found.jsonValue()),
    );
    await context.close();
  }
  await browser.close();
  await server.close();
  return { time: median(times), script };
}

/** The start of the app beside an empty app of the same framework, built and served the same way. */
export async function measure(): Promise<Ratio[]> {
  await buildWeb();
  const empty = await firstScreen(await buildEmpty());
  const app = await firstScreen(WEB_ROOT);
  return [
    { name: 'time to the first screen, against an empty app', ratio: app.time / empty.time, atMost: 1.5 },
    { name: 'script needed for it, against an empty app', ratio: app.script / empty.script, atMost: 2 },
  ];
}
