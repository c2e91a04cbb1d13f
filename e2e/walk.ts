import { expect, type Page, test as base } from '@playwright/test';

import { type LocalServer, startServer } from '../server';
import { signIn } from '../server/world';

type Options = {
  /** The phone number of whoever is signed in; null for nobody. */
  as: string | null;
  appearance: 'dark' | 'light' | 'system';
};

/** A walk through the app in a real browser, against a local server of its own. */
export const test = base.extend<Options & { server: LocalServer }>({
  as: ['+79000000001', { option: true }],
  appearance: ['dark', { option: true }],

  server: async ({}, use) => {
    const server = await startServer({ webRoot: 'dist' });
    await use(server);
    await server.close();
  },
  baseURL: async ({ server }, use) => use(server.origin),

  page: async ({ page, server, as, appearance }, use) => {
    const faults: string[] = [];
    page.on('pageerror', (error) => faults.push(String(error.stack ?? error)));
    const account = server.world.accounts.find(({ phone }) => phone === as);
    await rememberOnce(page, {
      appearance,
      ...(account && { token: signIn(server.world, account) }),
    });
    await use(page);
    expect(faults, 'errors that nobody caught').toEqual([]);
  },
});

/** Puts values into the secure store before the app starts for the first time; a reload keeps what the app made of it. */
async function rememberOnce(page: Page, values: Record<string, string>) {
  await page.addInitScript((all) => {
    if (localStorage.getItem('ostra.walk')) return;
    localStorage.setItem('ostra.walk', 'begun');
    for (const [key, value] of Object.entries(all)) localStorage.setItem(`ostra.${key}`, value);
  }, values);
}

export { expect };
