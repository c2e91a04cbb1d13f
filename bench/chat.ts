// A chat of 5 000 messages in a browser: which rows a tick, a new message and a typed letter draw, and what opening costs.
import { type Browser, chromium, type Page } from '@playwright/test';

import { BROWSER_ARGS, findBrowser } from '../scripts/browser';
import { buildWeb, WEB_ROOT } from '../scripts/webBuild';
import { type LocalServer, startServer } from '../server';
import { signIn } from '../server/world';
import { addChat, addMessage, type ChatRow } from '../server/world/chats/rows';
import { minutesAgo } from '../server/world/time';
import { median, type Ratio } from './ratio';

const ROUNDS = 7;

/**
 * React tells a developer's tools of every commit. A row was drawn when its bubble has other props than at the commit
 * before: it is known by the two that only a bubble has together.
 */
const COUNT_ROWS = `
  const drawn = (window.drawnRows = new Set());
  const known = new WeakSet();
  const visit = (fiber) => {
    for (; fiber; fiber = fiber.sibling) {
      const props = fiber.memoizedProps;
      if (props?.row?.message && 'onLongPress' in props && !known.has(props)) {
        known.add(props);
        drawn.add(props.row.message.id);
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

function chatOf({ world }: LocalServer, count: number): ChatRow {
  const chat = addChat(world.chats, { kind: 'team', subjectId: '11' });
  for (let i = count - 1; i >= 0; i--) {
    const text = i ? `Сообщение ${i}: ${'едем дальше '.repeat(i % 7)}` : 'Последнее';
    addMessage(world.chats, chat, [1, 8, 8, 9][i % 4]!, { text, createdAt: minutesAgo(i * 10) });
  }
  return chat;
}

async function pageOf(browser: Browser, { world }: LocalServer): Promise<Page> {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  await page.addInitScript(`localStorage.setItem('ostra.token', '${signIn(world, world.accounts[0]!)}')`);
  return page;
}

/** From the request for the first page to the newest message on the screen. */
async function opening(page: Page, server: LocalServer, chat: ChatRow): Promise<number> {
  await page.goto(`${server.origin}/chat/${chat.id}`, { waitUntil: 'commit' });
  return page.evaluate(`new Promise((done) => {
    const look = () => {
      const asked = performance.getEntriesByType('resource').find(({ name }) => name.endsWith('/messages'));
      const shown = document.querySelector('[aria-label*="Последнее"]')?.checkVisibility({ opacityProperty: true });
      asked && shown ? done(performance.now() - asked.startTime) : requestAnimationFrame(look);
    };
    look();
  })`);
}

async function rowsDrawn(page: Page, work: () => Promise<unknown>): Promise<number> {
  await page.evaluate('drawnRows.clear()');
  await work();
  await page.waitForTimeout(800);
  return page.evaluate('drawnRows.size');
}

export async function measure(): Promise<Ratio[]> {
  await buildWeb();
  const server = await startServer({ webRoot: WEB_ROOT });
  const browser = await chromium.launch({ executablePath: findBrowser(), args: BROWSER_ARGS });
  const [short, long] = [chatOf(server, 50), chatOf(server, 5000)];

  const timed = await pageOf(browser, server);
  const ratios: number[] = [];
  for (let i = 0; i < ROUNDS; i++) {
    ratios.push((await opening(timed, server, long)) / (await opening(timed, server, short)));
  }
  await timed.close();

  const page = await pageOf(browser, server);
  await page.addInitScript(COUNT_ROWS);
  await opening(page, server, long);
  const tick = () => page.waitForResponse(/after=/);
  await tick();
  if (!(await page.evaluate('drawnRows.size'))) throw new Error('The rows of the chat are not recognised.');
  const idle = await rowsDrawn(page, tick);
  const fresh = await rowsDrawn(page, () => {
    addMessage(server.world.chats, long, 8, { text: 'Новое' });
    return page.getByRole('group', { name: 'Новое' }).waitFor();
  });
  const letter = await rowsDrawn(page, () => page.getByLabel('Текст сообщения').pressSequentially('д'));

  await browser.close();
  await server.close();
  return [
    { name: 'rows drawn by a tick that changes nothing', ratio: idle, atMost: 0 },
    { name: 'rows drawn by a new message', ratio: fresh, atMost: 3 },
    { name: 'rows drawn by a typed letter', ratio: letter, atMost: 0 },
    { name: 'opening a chat of 5 000 messages, against one of 50', ratio: median(ratios), atMost: 1.5 },
  ];
}
