/*
 * Walks the visits of chosen route files and cuts off the answers to their writes until one step
 * has written. The texts on the screen some seconds later are compared with those of a fresh
 * launch, and the two have to agree on what the write changed. The visits are gathered by loading
 * the route files with `openRoutes` replaced, which must happen before the tests are declared.
 */
import { screen } from '@testing-library/react-native';

import { type World } from '@server/world';

import { kill, launch, onThePhone, pass, signInAs, takeFaults } from './app';
import { type Routes, type Visit } from './openRoutes';
import { phone } from './phone';
import { walk } from './steps';

const FILES = (process.env.ROUTES ?? 'garage-vehicle,service').split(',');
const SILENT =
  /app-events|\/track|\/views?$|\/seen|\/read$|typing|push|badge|\/location|positions|impressions/;

const visits: [string, number, Visit][] = [];
// Unlike `jest.mock` this is not hoisted, so it can use `visits`. It has to stand above the
// `require` calls, or the route files would get the real `openRoutes`.
jest.doMock('./openRoutes', () => ({
  openRoutes: (routes: Routes) => {
    for (const [route, line] of Object.entries(routes))
      [line].flat().forEach((visit, i) => visit.steps && visits.push([route, i + 1, visit]));
  },
}));
for (const file of FILES) require(`./routes/${file}`);

const server = onThePhone();
const textOf = (node: any): string =>
  typeof node === 'string' ? node : Array.isArray(node) ? node.map(textOf).join('') : '';
const texts = () =>
  new Set(
    screen
      .queryAllByText(/[\p{L}\d]/u, { includeHiddenElements: true } as never)
      .map(({ props }) => textOf(props.children).trim())
      .filter((text) => /\p{L}{3}/u.test(text)),
  );
const writes = () => server().seen.filter(({ method, path }) => method !== 'GET' && !SILENT.test(path));

test.each(visits)(
  '%s (%i) shows what the server holds, though an answer was lost',
  async (route, _, visit) => {
    const { url = route, as = 1, prepare, steps = [] } = visit;
    prepare?.(server().world, phone);
    if (as !== null) signInAs(server(), as);
    const address = typeof url === 'string' ? url : url(server().world as World);
    await launch(address);
    const before = texts();
    const ends = ['POST', 'PUT', 'PATCH', 'DELETE'].map((method) =>
      server().trouble({ method, cut: 'after' }),
    );
    // Taken after the launch, so that what the screen writes on opening does not pass for the
    // write of a step.
    const count = writes().length;
    let lost = '';
    for (const step of steps) {
      try {
        await walk(step);
      } catch {
        break;
      }
      if (writes().length > count) {
        lost = `${writes().at(-1)!.method} ${writes().at(-1)!.path}`;
        break;
      }
    }
    ends.forEach((end) => end());
    if (!lost) return void takeFaults();
    await pass(12_000, 500);
    const shown = texts();
    await kill();
    await launch(address);
    await pass(1500, 500);
    const fresh = texts();
    takeFaults();
    // If the write turns A into B, a screen that has not caught up still shows A: B is then
    // missing and A is stale. A text that was there before the steps never counts as missing.
    const missing = [...fresh].filter((text) => !shown.has(text) && !before.has(text));
    const stale = [...before].filter((text) => shown.has(text) && !fresh.has(text));
    if (missing.length + stale.length)
      throw new Error(
        `after ${lost}\n  the server's: ${missing.join(' | ')}\n  still shown: ${stale.join(' | ')}`,
      );
  },
);
