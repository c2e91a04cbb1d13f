// Takes pictures of the browser build (brought up to date first) at the size of a phone, and joins them into one.
//
//   npm run look -- out.png "/calendar" "/garage/101 > История > scroll:600" "as:+79000000002 > /organizer/7"
//
// Each shot is a path and the steps after it, parted by " > ", on a local server of its own. A step is a text or a
// label to tap, or one of: hold:Text, type:Text (into the focused field), scroll:600, wait:2000; and, before the path,
// as:+79000000002, as:nobody, config:unifiedMap (switches a flag of /app-config on).
// Options: --light, --both (dark above, light below), --width 360, --height 1600, --as +79000000002, --wait 900,
// --font 1.3 (every text that much larger, as the phone's setting makes it; also those that would not follow it there).
// --phone draws them as a phone lays them out, without the browser build (a map stays empty), and tells what is at fault.
// Four or five shots make a picture that can still be read.
import { type Browser, chromium, type Page } from '@playwright/test';
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { parseArgs } from 'node:util';

import { startServer } from '../server';
import { signIn } from '../server/world';
import { BROWSER_ARGS, findBrowser } from './browser';
import { type Shot, shotOf } from './shots';
import { runTool } from './tool';
import { buildWeb, WEB_ROOT } from './webBuild';

const { values: options, positionals } = parseArgs({
  args: process.argv.slice(3),
  allowPositionals: true,
  options: {
    phone: { type: 'boolean' },
    light: { type: 'boolean' },
    both: { type: 'boolean' },
    width: { type: 'string', default: '390' },
    height: { type: 'string', default: '844' },
    font: { type: 'string', default: '1' },
    as: { type: 'string', default: '+79000000001' },
    wait: { type: 'string', default: '900' },
  },
});
const viewport = { width: Number(options.width), height: Number(options.height) };

/** Sheets are drawn after the screen below them: of several that match, the last is the one on top. */
async function target(page: Page, text: string) {
  const matching = (exact: boolean) =>
    page
      .getByText(text, { exact })
      .or(page.getByLabel(text, { exact }))
      .or(page.getByPlaceholder(text, { exact }))
      .filter({ visible: true });
  await matching(false).first().waitFor();
  return matching((await matching(true).count()) > 0).last();
}

async function take(page: Page, { verb, value }: Shot['steps'][number]) {
  if (verb === 'wait') return page.waitForTimeout(Number(value));
  if (verb === 'type') return page.keyboard.type(value);
  if (verb === 'hold') return (await target(page, value)).click({ delay: 1500 });
  if (verb === 'press') return (await target(page, value)).click();
  await page.mouse.move(viewport.width / 2, viewport.height * 0.6);
  await page.mouse.wheel(0, Number(value));
}

/** A browser has no such setting for texts that are sized in pixels. */
const enlarged = (scale: number) => `
  const texts = [...document.querySelectorAll('[dir=auto], [dir=auto] span, input, textarea')]
    .map((view) => [view, getComputedStyle(view)])
    .filter(([, style]) => !/icon/i.test(style.fontFamily))
    .map(([view, style]) => [view, parseFloat(style.fontSize), parseFloat(style.lineHeight)]);
  for (const [view, size, line] of texts) {
    view.style.fontSize = size * ${scale} + 'px';
    if (line) view.style.lineHeight = line * ${scale} + 'px';
  }`;

async function shoot(browser: Browser, shot: string, appearance: string): Promise<Buffer> {
  const { path, as = options.as, flags, steps } = shotOf(shot);
  const server = await startServer({ webRoot: resolve(WEB_ROOT) });
  for (const flag of flags) server.world.config[flag] = true;
  const account = server.world.accounts.find(({ phone }) => phone === as);
  const page = await browser.newPage({
    viewport,
    hasTouch: true,
    locale: 'ru-RU',
    timezoneId: 'Asia/Yekaterinburg',
    geolocation: { latitude: 55.13, longitude: 59.99 },
    permissions: ['geolocation', 'camera', 'microphone'],
  });
  page.setDefaultTimeout(8000);
  const complain = (what: unknown) => console.error(`${shot}: ${String(what).slice(0, 600)}`);
  page.on(
    'console',
    (message) => message.type() === 'error' && complain(`${message.text()} ${message.location().url}`),
  );
  page.on('pageerror', (error) => complain(error.stack));
  const stored = {
    'ostra.appearance': appearance,
    ...(account && { 'ostra.token': signIn(server.world, account) }),
  };
  await page.addInitScript((all) => {
    for (const [key, value] of Object.entries(all)) localStorage.setItem(key, value);
  }, stored);

  try {
    await page.goto(server.origin + path, { timeout: 30_000 });
    await page.waitForFunction('document.body.innerText.trim()').catch(() => complain('no text is shown'));
    await page.waitForTimeout(Number(options.wait));
    for (const step of steps) {
      await take(page, step);
      await page.waitForTimeout(Number(options.wait));
    }
  } catch (error) {
    complain(error); // the picture shows how far it came
  }
  if (options.font !== '1') {
    await page.evaluate(`{${enlarged(Number(options.font))}}`);
    await page.waitForTimeout(400);
  }
  const picture = await page.screenshot({ timeout: 30_000 });
  await page.close();
  await server.close();
  return picture;
}

/** Lets the stand-in phone lay the screens out, and a browser draw them. */
async function shootPhone(browser: Browser, shots: string[], appearances: string[]): Promise<Buffer[][]> {
  const folder = resolve('.cache/look');
  mkdirSync(folder, { recursive: true });
  const pageAt = (i: number, appearance: string) => `${folder}/${i}-${appearance}.html`;
  const wanted = shots.flatMap((text, i) =>
    appearances.map((appearance) => ({
      ...shotOf(text),
      as: shotOf(text).as ?? options.as,
      appearance,
      page: pageAt(i, appearance),
    })),
  );
  const globals = { shots: wanted, phoneSettings: { size: viewport, fontScale: Number(options.font) } };
  await runTool('jest/bin/jest.js', [
    '--config=phone/look.config.js',
    `--globals=${JSON.stringify(globals)}`,
    '--forceExit',
  ]).catch((error: Error) => console.error(error.message)); // the picture shows how far it came

  const server = await startServer(); // has the photos
  const page = await browser.newPage({ viewport });
  const draw = async (file: string) => {
    writeFileSync(file, readFileSync(file, 'utf8').replaceAll('http://phone', server.origin));
    await page.goto(`file://${file}`);
    return page.screenshot();
  };
  const columns: Buffer[][] = [];
  for (const i of shots.keys()) {
    columns.push([]);
    for (const appearance of appearances) columns[i]!.push(await draw(pageAt(i, appearance)));
  }
  await server.close();
  return columns;
}

async function shootBrowser(browser: Browser, shots: string[], appearances: string[]): Promise<Buffer[][]> {
  await buildWeb();
  const columns: Buffer[][] = [];
  for (const shot of shots)
    columns.push(await Promise.all(appearances.map((one) => shoot(browser, shot, one))));
  return columns;
}

async function look() {
  const [file = 'look.png', ...shots] = positionals;
  const browser = await chromium.launch({
    executablePath: findBrowser(),
    args: [...BROWSER_ARGS, '--use-fake-device-for-media-stream'],
  });
  const appearances = options.both ? ['dark', 'light'] : [options.light ? 'light' : 'dark'];
  const columns = await (options.phone ? shootPhone : shootBrowser)(browser, shots, appearances);

  const image = (picture: Buffer) => `<img src="data:image/png;base64,${picture.toString('base64')}">`;
  const sheet = await browser.newPage({ viewport });
  await sheet.setContent(
    `<body style="margin:0;display:flex;gap:8px;background:#888">${columns
      .map((column) => `<div style="display:grid;gap:8px">${column.map(image).join('')}</div>`)
      .join('')}</body>`,
  );
  await sheet.screenshot({ path: file, fullPage: true });
  await browser.close();
}

look().catch((error) => {
  console.error(error instanceof Error ? error.message : error);
  process.exit(1);
});
