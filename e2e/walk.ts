import { expect, type Page, test as base } from '@playwright/test';

import { type LocalServer, startServer } from '../server';
import { signIn } from '../server/world';

type Options = {
  /** The phone number of whoever is signed in; null for nobody. */
  as: string | null;
  appearance: 'dark' | 'light' | 'system';
};

type Fixtures = {
  server: LocalServer;
  /** Errors that nobody caught, on any page of the walk. */
  faults: string[];
  /** The app on somebody else's phone. */
  pageOf: (phone: string) => Promise<Page>;
};

async function prepare(page: Page, { server, faults, as, appearance }: Options & Omit<Fixtures, 'pageOf'>) {
  page.on('pageerror', (error) => faults.push(String(error.stack ?? error)));
  const account = server.world.accounts.find(({ phone }) => phone === as);
  await rememberOnce(page, { appearance, ...(account && { token: signIn(server.world, account) }) });
  return page;
}

/** A walk through the app in a real browser, against a local server of its own. */
export const test = base.extend<Options & Fixtures>({
  as: ['+79000000001', { option: true }],
  appearance: ['dark', { option: true }],

  server: async ({}, use) => {
    const server = await startServer({ webRoot: 'dist' });
    await use(server);
    await server.close();
    expect(server.unknown, 'requests for routes that the local server does not have').toEqual([]);
  },
  baseURL: async ({ server }, use) => use(server.origin),
  faults: async ({}, use) => {
    const faults: string[] = [];
    await use(faults);
    expect(faults, 'errors that nobody caught').toEqual([]);
  },

  page: async ({ page, server, faults, as, appearance }, use) =>
    use(await prepare(page, { server, faults, as, appearance })),
  pageOf: async ({ browser, server, faults, appearance }, use) => {
    const pages: Page[] = [];
    await use(async (as) => {
      pages.push(await browser.newPage({ baseURL: server.origin }));
      return prepare(pages.at(-1)!, { server, faults, as, appearance });
    });
    await Promise.all(pages.map((page) => page.close()));
  },
});

/** Puts values into the secure store before the app starts for the first time; a reload keeps what the app made of it. */
async function rememberOnce(page: Page, values: Record<string, string>) {
  await page.addInitScript((all) => {
    if (window !== top || localStorage.getItem('ostra.walk')) return;
    localStorage.setItem('ostra.walk', 'begun');
    for (const [key, value] of Object.entries(all)) localStorage.setItem(`ostra.${key}`, value);
  }, values);
}

export { expect };
