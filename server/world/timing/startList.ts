/*
 * Turns the admitted riders of an event into a start list: sorts them, then walks through them
 * once, handing out waves, positions and planned times. On day one the order leans on the
 * qualification standings, which are worked out of the marks, so those must be in the world before
 * the call.
 */
import { type StartListRequest } from '@/race/course/records';

import { qualification, type StartEntryRow, type StartListRow, type Timed } from './rows';
import { standingsOf } from './standings';

const DAY_MS = 86_400_000;

/** A draft, not yet stored: class after class, the qualified by their times, then the others by their numbers. */
export function buildStartList(
  world: Timed,
  eventId: string,
  { format, config, day }: StartListRequest,
  firstStartMs = Date.parse(world.events.rows.find(({ id }) => id === eventId)!.startDate!) +
    (day - 1) * DAY_MS,
): StartListRow {
  // Empty after day one. Places are counted within a class, which is enough because the class is
  // compared first.
  const qualified = new Map(
    standingsOf(world, qualification(eventId))
      .filter(({ place }) => day === 1 && place)
      .map(({ registration, place }) => [registration.id, place!]),
  );
  // A class not in the order goes last. Two such give Infinity - Infinity, a NaN, and `||` passes
  // on to the next comparison.
  const classRank = (classId: unknown) =>
    config.classOrder.map(String).indexOf(String(classId)) + 1 || Infinity;
  const riders = world.events.registrations
    .filter((row) => row.eventId === eventId && row.status === 'ADMITTED')
    .sort(
      (a, b) =>
        classRank(a.classId) - classRank(b.classId) ||
        (qualified.get(a.id) ?? Infinity) - (qualified.get(b.id) ?? Infinity) ||
        (a.startNumber ?? 0) - (b.startNumber ?? 0),
    );

  const lineSize = format === 'LINE' ? config.lineSize || 5 : 1;
  let [waveNumber, positionInWave] = [1, 0];
  const entries = riders.map(({ id, classId }, i): StartEntryRow => {
    // Classes never share a line: with lines of 5, seven riders fill 5 and 2, and the next class
    // opens the third.
    const isFull = positionInWave === lineSize || (i > 0 && classId !== riders[i - 1]!.classId);
    // A mass start stays in wave 1, and only the position counts on.
    if (format !== 'MASS' && isFull) [waveNumber, positionInWave] = [waveNumber + 1, 0];
    positionInWave++;
    const plannedStartAt = new Date(
      firstStartMs + (waveNumber - 1) * (config.intervalSeconds ?? 0) * 1000,
    ).toISOString();
    return {
      registrationId: id,
      fromQualification: qualified.has(id),
      waveNumber,
      positionInWave,
      plannedStartAt,
    };
  });
  return { eventId, day, status: 'DRAFT', format, config, entries };
}
