import { screen } from '@testing-library/react-native';

import { reseed } from '@server/forTests';

import { kill, launch, moveTo, onThePhone, pass, signInAs, takeFaults } from './app';
import { type Routes, type Visit } from './openRoutes';
import { DOCUMENTS, phone, resetPhone } from './phone';
import { walk } from './steps';

/** Not counts and receipts, which nobody has pressed: nothing shown depends on them. */
const PRESSED =
  /^(?!.*\/(app-events|contact|map-pack|push-token|read|seen|typing|view|watched)$|\/(ads|recordings)\/)/;
/** By then a screen has read again what it shows, and a toast has gone. */
const HEALED_MS = 15_000;
/** For so long the network then stays connected but dead, until the rider takes his phone out again. */
const { deadMs = 0 } = globalThis as { deadMs?: number };

/** They change by themselves: an age, and for how long a rider has not been seen, who rides on only while the app lives. */
const AGE = /^(сейчас|\d+ мин)$|не видят/;

const textOf = (part: unknown): string =>
  Array.isArray(part) ? part.map(textOf).join('') : /string|number/.test(typeof part) ? String(part) : '';

/** What can be read on the screen, and on those below it. */
function textsShown(): Set<string> {
  const texts = screen.queryAllByText(/\p{L}{3}/u, { includeHiddenElements: true } as never);
  return new Set(texts.map(({ props }) => textOf(props.children).trim()).filter((text) => !AGE.test(text)));
}

/**
 * Stands in for `openRoutes`: loses the answer to each write of a visit's steps in turn. What its screen says after that
 * must be what the app says when it starts anew.
 */
export function openRoutes(routes: Routes): void {
  const server = onThePhone();

  const writes = () =>
    server()
      .seen.filter(({ method, path }) => method !== 'GET' && PRESSED.test(path))
      .map(({ method, path }) => `${method} ${path}`);

  /** Takes the steps up to the nth write, and gives its name. There may be none. */
  async function loseAnswer(nth: number, steps: Visit['steps'] = []): Promise<string | undefined> {
    const before = writes().length;
    const isWritten = () => writes().length >= before + nth;
    // One press may write several times: the answers before the nth arrive.
    const endTrouble = server().trouble({
      path: PRESSED,
      when: ({ method }) => method !== 'GET' && isWritten(),
      cut: 'after',
    });
    for (const step of steps) {
      if ('scroll' in step) continue; // this phone is as high as its screens
      await walk(step).catch((error) => {
        if (!isWritten()) throw error; // else it has waited in vain for the answer
      });
      if (isWritten()) break;
    }
    endTrouble();
    const lost = writes()[before + nth - 1];
    if (lost && deadMs) {
      const revive = server().trouble({ cut: 'before' });
      await pass(deadMs, 1000);
      revive();
      await moveTo('background');
      await moveTo('active');
    }
    return lost;
  }

  /**
   * What is wrong on the screen after the nth write; null when the steps write less often. For the faults of a phone the
   * other look at these routes fails.
   */
  async function faultAfter(nth: number, route: string, visit: Visit): Promise<string | null> {
    const { url = route, as = 1, prepare, steps } = visit;
    resetPhone();
    reseed(server());
    prepare?.(server().world, phone);
    if (as !== null) signInAs(server(), as);
    const address = typeof url === 'string' ? url : url(server().world);

    await launch(address);
    const before = textsShown();
    const lost = await loseAnswer(nth, steps);
    if (!lost) {
      takeFaults();
      return null;
    }
    await pass(HEALED_MS, 500);
    const after = textsShown();
    const now = Date.now();
    await kill();
    jest.setSystemTime(now); // the end of its timers has put the clock back
    phone.files.delete(`${DOCUMENTS}marshal/open.json`); // or a marshal is led to his posts first
    await launch(address);
    await pass(HEALED_MS, 500);
    const fresh = textsShown();
    await pass(HEALED_MS, 500);
    const later = textsShown(); // what changes by itself is left out: a clock, a film's progress
    await kill();
    takeFaults();

    const missing = [...fresh].filter((text) => later.has(text) && !after.has(text) && !before.has(text));
    const stale = [...before].filter((text) => after.has(text) && !fresh.has(text) && !later.has(text));
    if (!missing.length && !stale.length) return '';
    return `After ${lost}\n  the server’s: ${missing.join(' | ')}\n  still shown: ${stale.join(' | ')}`;
  }

  const visits = Object.entries(routes).flatMap(([route, line]) =>
    [line].flat().flatMap((visit, i) => (visit.steps ? [[route, i + 1, visit] as const] : [])),
  );
  test.each(visits)('%s (%i) shows what the server holds', async (route, _, visit) => {
    const faults: string[] = [];
    for (let nth = 1; ; nth++) {
      const fault = await faultAfter(nth, route, visit);
      if (fault === null) break;
      if (fault) faults.push(fault);
    }
    if (faults.length) throw new Error(faults.join('\n'));
  });
}
