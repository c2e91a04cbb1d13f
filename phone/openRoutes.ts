import { type Trouble } from '@server/index';
import { type World } from '@server/world';

import { launch, lookAtRest, onThePhone, pass, signInAs, whereNow } from './app';
import { isDeadEnd } from './faults/deadEnd';
import { type Phone, phone } from './phone';
import { type Step, walk } from './steps';

export type Visit = {
  /** For a route that needs an id or a query. */
  url?: string | ((world: World) => string);
  /** The account's id, 1 unless told: 2 organises, 3 marshals, 4 moderates and repairs, 5 administers. null: nobody. */
  as?: number | null;
  /** Changes the server's world or the phone before the app starts. */
  prepare?: (world: World, phone: Phone) => void;
  /** For a redirect, the address that it leads to. That screen need not exist. */
  leadsTo?: string;
  /** Opening draws the first state only: these open its sheets, panes and gestures. Taken while the server is well. */
  steps?: Step[];
  /** Why this screen may stay blank or spin without a way back when the server fails. */
  mayHang?: string;
};

/** By route, as its file is named ("/garage/[id]"). Several visits show several states or roles. */
export type Routes = Record<string, Visit | Visit[]>;

const TROUBLES: [string, Trouble][] = [
  ['is gone', { cut: 'before' }],
  ['answers 500', { status: 500, body: { error: 'Ошибка сервера' } }],
  [
    'is a public Wi-Fi’s page',
    { status: 200, body: '<!doctype html><title>Wi-Fi</title><h1>Вход в сеть</h1>' },
  ],
];
/** Longer than the client goes on asking. */
const RETRIES_MS = 7000;

/** Opens each route as Android would: every visit with a sound server, and its first one with each kind of trouble. */
export function openRoutes(routes: Routes): void {
  const server = onThePhone();

  async function open(route: string, { url = route, as = 1, prepare }: Visit) {
    prepare?.(server().world, phone);
    if (as !== null) signInAs(server(), as);
    await launch(typeof url === 'string' ? url : url(server().world));
  }

  describe.each(Object.entries(routes))('%s', (route, line) => {
    const visits = [line].flat();

    test.each(visits.map((visit, i) => [i + 1, visit] as const))('opens (%i)', async (_, visit) => {
      await open(route, visit);
      if (visit.leadsTo) expect(whereNow().url).toBe(visit.leadsTo);
      else expect(whereNow().route).toBe(route);
      await lookAtRest();
      await walk(...(visit.steps ?? []));
      if (visit.steps) await lookAtRest();
    });

    test.each(TROUBLES)('leaves a way on when the server %s', async (_, trouble) => {
      const endTrouble = server().trouble(trouble);
      try {
        await open(route, visits[0]!);
        if (trouble.cut) await pass(RETRIES_MS, 500);
        if (!visits[0]!.mayHang && isDeadEnd()) throw new Error('Blank or spinning, and no way back.');
      } finally {
        endTrouble();
      }
    });
  });
}
