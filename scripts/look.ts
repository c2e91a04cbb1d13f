// Takes pictures of the browser build, at the size of a phone: npx tsx scripts/look.ts out.png /catalogue?section=tokens
// Options: --light, --width 360, --height 844, --as +79000000001 (signed in), --tap "Text" (repeatable), --wait 500
import { chromium } from '@playwright/test';
import { existsSync } from 'node:fs';
import { resolve } from 'node:path';
import { parseArgs } from 'node:util';

import { startServer } from '../server';
import { findBrowser } from './browser';
import { signIn } from '../server/world';

async function main() {
  const { values, positionals } = parseArgs({
    allowPositionals: true,
    options: {
      light: { type: 'boolean' },
      width: { type: 'string', default: '390' },
      height: { type: 'string', default: '844' },
      as: { type: 'string' },
      tap: { type: 'string', multiple: true, default: [] },
      wait: { type: 'string', default: '600' },
      dist: { type: 'string', default: 'dist' },
    },
  });
  const [file = 'look.png', path = '/'] = positionals;
  const webRoot = resolve(values.dist!);
  if (!existsSync(webRoot)) throw new Error(`No browser build in ${webRoot}: npm run build:web`);
  const server = await startServer({ webRoot });
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const page = await browser.newPage({
    viewport: { width: Number(values.width), height: Number(values.height) },
    hasTouch: true,
    locale: 'ru-RU',
  });
  page.on('console', (message) => message.type() === 'error' && console.error(message.text()));
  page.on('pageerror', (error) => console.error(error));
  const account = server.world.accounts.find(({ phone }) => phone === values.as);
  const stored = {
    'ostra.appearance': values.light ? 'light' : 'dark',
    ...(account && { 'ostra.token': signIn(server.world, account) }),
  };
  await page.addInitScript((all) => {
    for (const [key, value] of Object.entries(all)) localStorage.setItem(key, value);
  }, stored);
  await page.goto(server.origin + path);
  await page.waitForTimeout(Number(values.wait));
  for (const text of values.tap!) {
    await page.getByText(text).first().click();
    await page.waitForTimeout(Number(values.wait));
  }
  await page.screenshot({ path: file });
  await browser.close();
  await server.close();
}

void main();
