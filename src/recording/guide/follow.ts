import { type LatLng } from '@/geo/distance';

import { buildRoute, type GuideRoute, project, type RoutePoint, wayTo } from './route';

// Follows a rider along a route: has the rider reached it, which way do they ride it, how much is left?

const ON_LINE_M = 50;
const BACK_M = 40;
const OFF_AFTER_MS = 10_000;
const JUMP_M = 150;
const JUMP = { fixes: 5, withinM: 60 };
const DIRECTION_M = 30;
const FINISH = { leftM: 30, riddenM: 60 };
const LAP = { endsM: 80, ridden: 0.75 };
const CELL_M = 20;

export type Direction = 1 | -1 | 0;
export type GuideEvent = 'joined' | 'off' | 'back' | 'lap' | 'finish';

/** Changes with every fix. Arc positions and lengths in metres. */
export type GuideState = {
  /** The rider has come to the route. */
  joined: boolean;
  /** Where they joined it: laps, and what is left of a loop, are counted from here. */
  entryS: number;
  /** 1 in the order of the points, -1 against it, 0 not known yet. */
  dir: Direction;
  /** Where they are. */
  lastS: number;
  /** A far place that a fix claims; it is believed when enough fixes in a row (`pendN`) agree. */
  pendS: number | null;
  pendN: number;
  /** Net way of late, within ±30: it sets the direction. */
  acc: number;
  /** Ridden along the route in the riding direction, in this lap. */
  doneAcc: number;
  /** Since when the fixes are too far from the route, ms. */
  offSince: number | null;
  off: boolean;
  laps: number;
  /** An open route was ridden to its end. */
  finished: boolean;
  /** One byte for each 20 m of the route: 1 when ridden in this lap. */
  covered: Uint8Array;
  /** How many of them are. */
  covN: number;
};

export type GuideUpdate = {
  /** Distance to the route, metres, and the bearing to its nearest point, degrees. */
  dist: number;
  brg: number;
  /** Length of the route. */
  total: number;
  isLoop: boolean;
  /** Changes whenever `passedRanges` does. */
  covKey: string;
  phase: 'approach' | 'on' | 'off' | 'done';
  /** Metres, null while approaching. */
  left: number | null;
  /** Up to 99, and 100 when done. */
  pct: number | null;
  done: number;
  dir: Direction;
  laps: number;
  /** The rider's arc position, while on the way. */
  s?: number;
  event: GuideEvent | null;
};

export type RouteGuide = {
  route: GuideRoute;
  state: GuideState;
  /** `t`: time of the position, ms. null when the position is none. */
  update(lat: number, lng: number, t?: number): GuideUpdate | null;
};

/** null for a route that is too short to follow. */
export function createGuide(points: readonly RoutePoint[]): RouteGuide | null {
  const route = buildRoute(points);
  if (!route) return null;
  const state = newState(route);
  return {
    route,
    state,
    update: (lat, lng, t = Date.now()) =>
      Number.isFinite(lat) && Number.isFinite(lng) ? follow(route, state, { lat, lng }, t) : null,
  };
}

const newState = (route: GuideRoute): GuideState => ({
  joined: false,
  entryS: 0,
  dir: 0,
  lastS: 0,
  pendS: null,
  pendN: 0,
  acc: 0,
  doneAcc: 0,
  offSince: null,
  off: false,
  laps: 0,
  finished: false,
  covered: new Uint8Array(Math.ceil(route.L / CELL_M) + 1),
  covN: 0,
});

/** Takes one position into the state and tells what it means. Costs the same on a route of any length. */
export function follow(route: GuideRoute, state: GuideState, position: LatLng, now: number): GuideUpdate {
  const { d, s, brg } = project(route, position.lat, position.lng, state.joined ? state.lastS : undefined);
  const update = (rest: Pick<GuideUpdate, 'phase' | 'left' | 'pct' | 's' | 'event'>): GuideUpdate => ({
    dist: d,
    brg,
    total: route.L,
    isLoop: route.isLoop,
    covKey: `${state.covN}:${state.laps}`,
    done: state.doneAcc,
    dir: state.dir,
    laps: state.laps,
    ...rest,
  });
  if (state.finished) return update({ phase: 'done', left: 0, pct: 100, event: null });

  const onLine = d <= ON_LINE_M;
  let event: GuideEvent | null = null;
  if (!state.joined) {
    if (!onLine) return update({ phase: 'approach', left: null, pct: null, event });
    state.joined = true;
    state.entryS = state.lastS = s;
    event = 'joined';
  }
  if (onLine && isBelievable(route, state, s)) {
    ride(route, state, s);
    if (completesLap(route, state, s)) {
      state.laps += 1;
      state.doneAcc = state.covN = 0;
      state.covered.fill(0);
      event = 'lap';
    }
    state.lastS = s;
  }
  if (onLine && completesRoute(route, state)) {
    state.finished = true;
    event = 'finish';
  }
  const offOrBack = watchDistance(state, d, now);
  event ??= offOrBack;

  if (state.finished) return update({ phase: 'done', left: 0, pct: 100, s, event });
  const left = leftFrom(route, state, state.lastS);
  const ridden = state.doneAcc / Math.max(1, state.doneAcc + left);
  const pct = state.dir === 0 ? 0 : Math.min(99, Math.round(ridden * 100));
  return update({ phase: state.off ? 'off' : 'on', left, pct, s, event });
}

/** A far jump along the route counts when several fixes in a row agree on it: one alone is an echo off a cliff. */
function isBelievable(route: GuideRoute, state: GuideState, s: number): boolean {
  const isJump = Math.abs(wayTo(route, state.lastS, s)) > JUMP_M;
  const agrees = state.pendS !== null && Math.abs(wayTo(route, state.pendS, s)) <= JUMP.withinM;
  const fixes = agrees ? state.pendN + 1 : 1;
  const believed = !isJump || fixes >= JUMP.fixes;
  state.pendS = believed ? null : s;
  state.pendN = believed ? 0 : fixes;
  return believed;
}

/** Direction, progress and covered ground of one move. A jump brings none of them. */
function ride(route: GuideRoute, state: GuideState, s: number): void {
  const way = wayTo(route, state.lastS, s);
  if (Math.abs(way) > JUMP_M) return;
  state.acc = Math.max(-DIRECTION_M, Math.min(DIRECTION_M, state.acc + way));
  if (Math.abs(state.acc) === DIRECTION_M && Math.sign(state.acc) !== state.dir) {
    state.dir = state.acc > 0 ? 1 : -1;
    if (state.doneAcc === 0) state.entryS = state.lastS;
  }
  if (way === 0 || Math.sign(way) !== state.dir) return;

  state.doneAcc += Math.abs(way);
  const passesStart = Math.sign(s - state.lastS) !== state.dir;
  if (passesStart) {
    const [end, start] = state.dir === 1 ? [route.L, 0] : [0, route.L];
    cover(state, state.lastS, end);
    cover(state, start, s);
  } else cover(state, state.lastS, s);
}

function cover(state: GuideState, a: number, b: number): void {
  const last = Math.min(state.covered.length - 1, Math.floor(Math.max(a, b) / CELL_M));
  for (let cell = Math.floor(Math.min(a, b) / CELL_M); cell <= last; cell++) {
    if (state.covered[cell]) continue;
    state.covered[cell] = 1;
    state.covN++;
  }
}

/** What is left to ride from an arc position: on a loop the way back to where the rider joined it. */
function leftFrom({ L, isLoop }: GuideRoute, { dir, entryS }: GuideState, s: number): number {
  if (isLoop) return dir === 0 ? L : (((dir * (entryS - s)) % L) + L) % L;
  return Math.max(0, dir === 1 ? L - s : dir === -1 ? s : Math.max(s, L - s));
}

/** The rider passes the place where they joined the loop, with most of it behind them. */
function completesLap(route: GuideRoute, state: GuideState, s: number): boolean {
  const most = LAP.ridden * route.L;
  return (
    route.isLoop &&
    state.dir !== 0 &&
    state.doneAcc > most &&
    // Metres alone also add up when riders turn to and fro at the start.
    state.covN * CELL_M > most &&
    leftFrom(route, state, state.lastS) < LAP.endsM &&
    leftFrom(route, state, s) > route.L - LAP.endsM
  );
}

function completesRoute(route: GuideRoute, state: GuideState): boolean {
  return (
    !route.isLoop &&
    state.dir !== 0 &&
    leftFrom(route, state, state.lastS) <= FINISH.leftM &&
    state.doneAcc >= FINISH.riddenM &&
    // Who turns back to the end where they set out has forgotten their gloves, not ridden the route.
    leftFrom(route, state, state.entryS) >= FINISH.riddenM
  );
}

/** Between the two distances nothing changes, so that a rider at the edge does not hear both phrases in turn. */
function watchDistance(state: GuideState, d: number, now: number): 'off' | 'back' | null {
  if (d > ON_LINE_M) {
    // Screen and recorder feed the guide by two clocks: a start that lies ahead of now is none.
    state.offSince = Math.min(state.offSince ?? now, now);
    if (state.off || now - state.offSince < OFF_AFTER_MS) return null;
    state.off = true;
    return 'off';
  }
  if (d > BACK_M) return null;
  state.offSince = null;
  if (!state.off) return null;
  state.off = false;
  return 'back';
}

/** The stretches ridden in this lap, from and to in metres along the route. */
export function passedRanges(guide: RouteGuide | null): [from: number, to: number][] {
  if (!guide?.state.covN) return [];
  const { covered } = guide.state;
  const ranges: [number, number][] = [];
  let start = covered.indexOf(1);
  while (start !== -1) {
    const gap = covered.indexOf(0, start);
    const end = gap === -1 ? covered.length : gap;
    ranges.push([start * CELL_M, Math.min(guide.route.L, end * CELL_M)]);
    start = covered.indexOf(1, end);
  }
  return ranges;
}
