/*
 * Seeds the timing state in memory: attempts with their marks, penalties, refused marks and
 * published start lists. The qualification is ridden first, because `buildStartList` orders day
 * one by its standings; the list then decides who rides and when. Changes to single riders follow
 * their batch, since a mark or a decision can only be altered on an attempt that exists. Marks
 * later than the present moment are left out, and that is what keeps riders out on the course.
 */
import { newCourse, POINT } from '../course';
import { EVENT, newEvents } from '../events';
import { at, minutesAgo } from '../time';
import { seedGps } from './gps';
import {
  addAttempt,
  addMark,
  addPenalty,
  attemptsOf,
  lapsFor,
  nextId,
  pointsOf,
  qualification,
  raceDay,
  registrationOf,
  type Stage,
  type Timed,
  type Timing,
} from './rows';
import { buildStartList } from './startList';

// Today's race is in full swing whenever the server starts: «Бронза» is home, «Серебро» is out on the course, and the
// last line of «Золото» waits at the start. Its second day is untouched.

const { today, past } = EVENT.race;
const QUALIFICATION = qualification(today);
const DAY_1 = raceDay(today, 1);
const PAST = raceDay(past, 1);

/**
 * Has to match the ids of the registrations: `ride` reads the row it looks up without a check.
 */
const entry = ({ eventId }: Stage, userId: number) => `${eventId}-${userId}`;

/** A rider's marks until now. Each has a pace of their own, up to a fifth slower than `lapSec`. */
function ride(world: Timed, stage: Stage, registrationId: string, startTime: string, lapSec: number) {
  const registration = registrationOf(world, registrationId)!;
  const attempt = addAttempt(world, stage, registrationId, startTime);
  // Without the start, which `startTime` already holds.
  const points = pointsOf(world, stage, registration.classId).slice(1);
  // Derived from the user id, so it is the same at any restart: rider 9 gets 333 % 41 = 5, a pace
  // of 1.025.
  const pace = 1 + ((registration.userId * 37) % 41) / 200;
  let passed = Date.parse(startTime);
  for (let i = 0; i < points.length * lapsFor(world, stage, registration); i++) {
    // An equal share of the lap and 0 to 28 seconds more, in whole seconds.
    passed += Math.round((lapSec * pace) / points.length + ((registration.userId * (i + 3) * 7) % 29)) * 1000;
    // `passed` only grows, so once one mark is in the future the rest are skipped too.
    if (passed < Date.now())
      addMark(world, attempt, points[i % points.length]!.id, new Date(passed).toISOString());
  }
  return attempt;
}

function startInLines(world: Timed, stage: Stage, first: string, intervalSeconds: number) {
  const { eventId } = stage;
  const config = { classOrder: [1, 2, 3].map((n) => `${eventId}${n}`), lineSize: 5, intervalSeconds };
  const list = buildStartList(world, eventId, { format: 'LINE', config, day: 1 }, Date.parse(first));
  world.timing.startLists.push({ ...list, status: 'PUBLISHED' });
  for (const { registrationId, plannedStartAt } of list.entries) {
    if (Date.parse(plannedStartAt) < Date.now()) ride(world, stage, registrationId, plannedStartAt, 1260);
  }
}

export function newTiming(): Timing {
  const timing: Timing = { lastId: 1000, attempts: [], penalties: [], rejects: [], startLists: [] };
  // Holds the same `timing` that is returned, so whatever the helpers add ends up in the result.
  const world = { timing, course: newCourse(), events: newEvents() };
  const attempt = (stage: Stage, userId: number) => attemptsOf(world, stage, entry(stage, userId))[0]!;
  // Tied to the registration, not to an attempt, so in a qualification it counts whichever run is
  // the best.
  const penalise = (stage: Stage, userId: number, minutes: number, reason: string) =>
    addPenalty(world, {
      ...stage,
      registrationId: entry(stage, userId),
      type: 'MANUAL',
      penaltySec: minutes * 60,
      reason,
    });
  // `splice` cuts the stored marks themselves, leaving the first.
  const retire = (stage: Stage, userId: number) =>
    Object.assign(attempt(stage, userId), { out: 'DNF' }).marks.splice(1);

  world.events.registrations
    .filter(({ eventId, userId, status }) => eventId === today && status === 'ADMITTED' && userId <= 30)
    .forEach(({ id }, i) => ride(world, QUALIFICATION, id, at(-1, 14 + i / 20), 420));
  // A quicker run: at a pace of 1.025 the lap takes 404.9 seconds instead of 430.5, before the
  // same small extras.
  ride(world, QUALIFICATION, entry(QUALIFICATION, 9), at(-1, 16), 395);
  attempt(QUALIFICATION, 14).marks[0]!.missed = true;
  penalise(QUALIFICATION, 17, 1, 'Фальстарт');

  // Lines leave 12 minutes apart: five have gone, at 0 to 48 minutes, and a sixth, due at 60, is
  // still a minute away.
  startInLines(world, DAY_1, minutesAgo(59).replace(/\.\d+/, '.000'), 720);
  attempt(DAY_1, 13).marks[1]!.missed = true;
  penalise(DAY_1, 16, 2, 'Посторонняя помощь на броде');
  retire(DAY_1, 22);
  const reject = (
    userId: number,
    minutes: number,
    code: 'WRONG_SCANNER' | 'NOT_STARTED',
    checkpointId: number,
  ) =>
    timing.rejects.push({
      ...DAY_1,
      id: nextId(world),
      registrationId: entry(DAY_1, userId),
      checkpointId,
      passedAt: minutesAgo(minutes),
      code,
      marshalId: 3,
    });
  reject(11, 2, 'WRONG_SCANNER', POINT.qualification.finish);
  reject(36, 6, 'NOT_STARTED', POINT.day1.finish);

  // No qualification is seeded for this event, so within a class the start numbers alone give the
  // order.
  startInLines(world, PAST, at(-28, 9), 60);
  penalise(PAST, 1, 1, 'Превышение скорости в парке');
  retire(PAST, 20);
  // Unlike `retire`, this keeps the marks.
  attempt(PAST, 27).out = 'DSQ';
  seedGps(world);
  return timing;
}
