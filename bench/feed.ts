// The feed under a thumb: what a like draws, and what stays mounted after a very long scroll.
import { chromium, type Page } from '@playwright/test';

import { BROWSER_ARGS, findBrowser } from '../scripts/browser';
import { buildWeb, WEB_ROOT } from '../scripts/webBuild';
import { startServer } from '../server';
import { signIn } from '../server/world';
import { POST } from '../server/world/posts';
import { minutesAgo } from '../server/world/time';
import { type Ratio } from './ratio';

const POSTS = 1000;

// Scripts are texts: a compiled function would name helpers that the page does not have.
const CARDS = `[...document.querySelectorAll('[role=article]')]`;
/** The renderer leaves a view's newest props on its element: another object means that the card was drawn again. */
const PROPS = `${CARDS}.map((card) => card[Object.keys(card).find((key) => key.startsWith('__reactProps'))])`;

async function drawnByLike(page: Page): Promise<number> {
  await page.waitForTimeout(3000);
  await page.evaluate(`void (window.drawn = ${PROPS})`);
  await page.evaluate(`document.querySelector('[aria-label="Лайк"]').click()`);
  await page.waitForTimeout(1000);
  return page.evaluate(`${PROPS}.filter((props) => !window.drawn.includes(props)).length`);
}

/** Scrolls until that post is drawn, now and then resting for a video to start. Gives the cards that are mounted. */
const scrollPast = (page: Page, post: number, stride: number): Promise<number> =>
  page.evaluate(`(async () => {
    let list = ${CARDS}[0];
    while (!/auto|scroll/.test(getComputedStyle(list).overflowY)) list = list.parentElement;
    const last = () => Math.max(...${CARDS}.map((card) => Number(/№(\\d+)/.exec(card.textContent)[1])));
    for (let step = 1; last() < ${post}; step++) {
      list.scrollTop += ${stride};
      await new Promise((done) => setTimeout(done, step % 10 ? 20 : 400));
    }
    await new Promise((done) => setTimeout(done, 1000));
    return ${CARDS}.length;
  })()`);

export async function measure(): Promise<Ratio[]> {
  await buildWeb();
  const server = await startServer({ webRoot: WEB_ROOT });
  const { world } = server;
  const kinds = world.posts.filter(({ id }) => id === POST.photo || id === POST.video || id === POST.mixed);
  world.posts = Array.from({ length: POSTS + 30 }, (_, i) => ({
    ...kinds[[0, 1, 1, 1, 2][i % 5]!]!,
    id: String(1001 + i),
    caption: `№${i + 1}`,
    createdAt: minutesAgo(i),
  }));

  const browser = await chromium.launch({ executablePath: findBrowser(), args: BROWSER_ARGS });
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  await page.addInitScript({
    content: `
      localStorage.setItem('ostra.token', '${signIn(world, world.accounts[0]!)}');
      window.players = 0;
      new MutationObserver(() => (players = Math.max(players, document.querySelectorAll('video').length)))
        .observe(document, { childList: true, subtree: true });`,
  });
  await page.goto(server.origin);
  await page.getByRole('article').first().waitFor();
  const drawn = await drawnByLike(page);
  // In short strides: how many cards fit around the window depends on where it stands, and long ones skip places.
  const early = await scrollPast(page, 20, 60);
  const late = await scrollPast(page, POSTS, 700);
  const players = await page.evaluate<number>('players');
  await browser.close();
  await server.close();
  return [
    { name: 'cards that a like draws', ratio: drawn, atMost: 1 },
    { name: `cards mounted after ${POSTS} posts, against those after 20`, ratio: late, atMost: early },
    { name: 'most players alive at a time on the way', ratio: players, atMost: 2 },
  ];
}
