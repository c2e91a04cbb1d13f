import { AppState } from 'react-native';

import { api } from '@/core/api/client';
import { isOnline } from '@/platform/network/network';

import { clockOf } from '../records';
import { CLOCK_SET, isOffline, mayPassLater } from './failures';
import { file, type MarshalQueueItem, type RefusedMark, type Stretch } from './queueFile';

// The server's time on a phone whose own clock may be set at any moment. Beside that one runs another, which nobody can
// set, but which stands still while the phone sleeps. Where the two disagree, the clock was set, or the phone has slept.
// Android has a third one that does neither, but no package of ours hands it out.

/** An answer that took longer says too little of when it was given. */
const ROUND_TRIP_MS = 5000;
/** The client's shortest wait before it asks again. */
const RETRIED_MS = 400;
/** So long marks wait for a sure time. A server that restarts is back by then. */
const PATIENCE_MS = 60_000;
/** Less is only the time between the looks at the two clocks. */
const JUMP_MS = 500;
/** A phone's clock gains or loses as much in a day. */
const DRIFT_MS = 2000;
/** More than any sleep. */
const CERTAIN = 1e15;

const look = () => ({ wall: Date.now(), running: performance.now() });
let last = look();
const startedAt = last.wall;
let wasAway = false;
/** Measured since the start, and since the last return. */
let isSure = false;
/** Since the start or the last return, if the clock is not sure. */
let stretch: Stretch | null = null;
/** Since when the server does its work, but tells nothing sure, by the running clock. */
let vagueSince: number | null = null;
/** The quickest of its slow answers since the last return. */
let best: { aheadMs: number; tookMs: number } | null = null;
/** Jumps that have been taken out, and are not in the file yet. */
let takenOut = 0;

const offset = () => file.now().offset + takenOut;
const unsureMarks = () => [...file.now().items, ...file.now().failed].filter(({ unsure }) => unsure);

/** The one that begins after the clocks have disagreed by so much. One without a mark is a part of the next. */
function newStretch(gap: number): Stretch {
  const marks = unsureMarks();
  const number = Math.max(0, ...marks.map(({ unsure }) => unsure!.number)) + 1;
  return { number, gap: stretch?.number === number ? Math.max(gap, stretch.gap) : gap };
}

/** After a start. The app did not run for longer than since its last mark, which has written the file. */
function firstStretch(): Stretch {
  const away = startedAt - (file.now().savedAt ?? Infinity);
  return newStretch(away >= 0 ? away : CERTAIN);
}

/** The server's time. A jump back is taken out at once; one ahead only where the phone cannot have slept. */
export function nowMs(): number {
  const seen = look();
  const jump = seen.wall - last.wall - (seen.running - last.running);
  const isBack = jump < -JUMP_MS;
  last = seen;
  if (wasAway) {
    stretch ??= isSure ? null : firstStretch();
    stretch = newStretch(isBack ? CERTAIN : jump);
    isSure = false;
    best = null;
  }
  if (isBack || (jump > JUMP_MS && !wasAway)) {
    takenOut -= jump;
    void file.change(() => {
      const change = { offset: offset() };
      takenOut = 0;
      return change;
    });
  }
  wasAway = AppState.currentState !== 'active';
  return seen.wall + offset();
}
export const nowISO = (): string => new Date(nowMs()).toISOString();

AppState.addEventListener('change', (state) => {
  if (state === 'active') nowMs();
  else wasAway = true;
});

export const isClockSure = (): boolean => isSure;

/** For a mark whose time is taken now. With a stretch, it must not be sent before the clock has been measured. */
export const unsureSince = (): Stretch | undefined => (isSure ? undefined : (stretch ??= firstStretch()));

function moved<M extends MarshalQueueItem>(mark: M, byMs: number): M {
  const later = (time: string | undefined) => time && new Date(Date.parse(time) + byMs).toISOString();
  const { passedAt, startTime } = mark.body;
  const times = {
    ...(passedAt && { passedAt: later(passedAt) }),
    ...(startTime && { startTime: later(startTime) }),
  };
  return { ...mark, body: { ...mark.body, ...times } };
}

/**
 * When the clock was set, as the numbers of stretches: surely not before the first, surely before the last. An absence
 * over which the two clocks have disagreed by less cannot hide it.
 */
function whenSet(stretches: Stretch[], aheadMs: number, errorMs: number): [number, number] {
  const widest = Math.max(...stretches.map(({ gap }) => gap));
  const least = widest === CERTAIN ? widest : Math.min(widest, -aheadMs - errorMs);
  const numbers = stretches.filter(({ gap }) => gap >= least).map(({ number }) => number);
  return [Math.min(...numbers), Math.max(...numbers)];
}

/** They keep their times, but these may be wrong by so much: a line that names them all, for whoever keeps the results. */
function doubtOf(marks: MarshalQueueItem[], byMs: number): RefusedMark[] {
  const [first] = marks;
  if (!first || Math.abs(byMs) < DRIFT_MS) return [];
  const others = marks.length > 1 ? ', у остальных та же разница' : '';
  return [
    {
      ...first,
      id: `${first.id} clock`,
      path: '',
      num: marks.map(({ num }) => num).join(', '),
      error: `Или ${clockOf(moved(first, byMs).body)}${others}: без связи часы телефона переводили`,
      code: CLOCK_SET,
      missedCps: null,
      failedAt: new Date().toISOString(),
    },
  ];
}

/**
 * The server is so much ahead of what this phone took for its time. Unsure marks are moved by it if they were surely made
 * after the clock was set. None has been sent yet, for the server knows a repeated mark by its time.
 */
const setRight = (aheadMs: number, errorMs = ROUND_TRIP_MS): Promise<void> =>
  file.change(({ items, failed, isMeasured }) => {
    // The clock may have been set before this start, and nobody has pressed since.
    if (!isSure) stretch ??= firstStretch();
    const stretches = [...unsureMarks().map(({ unsure }) => unsure!), ...(stretch ? [stretch] : [])];
    const [first, last] = isMeasured ? whenSet(stretches, aheadMs, errorMs) : [0, 0];
    const doubted = unsureMarks().filter(({ unsure }) => unsure!.number >= first && unsure!.number < last);
    const settled = <M extends MarshalQueueItem>({ unsure, ...mark }: M) =>
      (unsure && unsure.number >= last ? moved(mark as M, aheadMs) : mark) as M;
    const change = {
      offset: offset() + aheadMs,
      isMeasured: true,
      items: items.map(settled),
      failed: [...failed.map(settled), ...doubtOf(doubted.map(settled), aheadMs)],
    };
    takenOut = 0;
    stretch = null;
    isSure = true;
    vagueSince = null;
    best = null;
    return change;
  });

/** A server that is away altogether will tell its time when it is back. It takes no mark until then. */
const isServing = (): Promise<boolean> => api.get('/profile').then(Boolean, () => false);

/** Whether a vague answer has to do: for so long there has been no better one, though the server has worked. */
const isLongVague = (ms = PATIENCE_MS): boolean =>
  last.running - (vagueSince ??= last.running) >= Math.max(ms, PATIENCE_MS);

async function measure(isSecond = false): Promise<boolean> {
  await file.loaded();
  nowMs();
  const asked = last;
  let health: { time?: string } | null;
  try {
    health = await api.get('/health');
  } catch (error) {
    const isOff = isOffline(error);
    const works = await (isOff ? isOnline() : isServing());
    if (!works) vagueSince = null;
    if (isOff || (mayPassLater(error) && !(works && isLongVague()))) return false;
    health = {}; // a server that tells no time
  }
  nowMs();
  const tookMs = last.running - asked.running;
  const wallTookMs = last.wall - asked.wall;
  if (!health || Math.abs(wallTookMs - tookMs) > JUMP_MS) return false;
  const aheadMs = Math.round(Date.parse(health.time ?? '') - (asked.wall + wallTookMs / 2) - offset());
  // What the way there and back explains is no difference: a slow network must not set a clock that is right.
  const isRight = Number.isNaN(aheadMs) || Math.abs(aheadMs) <= tookMs / 2;
  // A slow answer can only confirm what a quick one has once found. Where there are no quick ones, the best one counts.
  const isSlow = tookMs >= ROUND_TRIP_MS && !(isRight && file.now().isMeasured);
  const isTold = !Number.isNaN(aheadMs);
  if (isSlow && isTold) {
    if (tookMs < (best?.tookMs ?? Infinity)) best = { aheadMs: isRight ? 0 : aheadMs, tookMs };
    // Where only some requests stall, a quick answer comes sooner than that.
    if (!isLongVague(10 * best!.tookMs)) return false;
  }
  // The client may have asked several times until there was a network: then the answer was not given half-way.
  if (!isRight && !isSecond && tookMs >= RETRIED_MS) return measure(true);
  if (best && (isSlow || !isTold)) {
    await setRight(best.aheadMs, Math.max(ROUND_TRIP_MS, best.tookMs / 2));
    return true;
  }
  await setRight(isRight ? 0 : aheadMs);
  return true;
}

let measuring: Promise<boolean> | null = null;

/** Measures how far the phone's clock is from the server's. False when it could not: unsure marks go on waiting. */
export const checkClock = (): Promise<boolean> => (measuring ??= measure().finally(() => (measuring = null)));
