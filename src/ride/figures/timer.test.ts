/*
 * Pins down which clock the large timer and the compact card show, inside and outside a race, and
 * which of several starts is taken. All times hang on the fixed NOW, so no result depends on when
 * the tests run.
 */
import { compactTime, pickTiming, raceTimer, type RaceTiming, rideTimer } from './timer';

const NOW = Date.UTC(2026, 5, 13, 9);
const startIn = (seconds: number): RaceTiming => ({ startMs: NOW + seconds * 1000 });
/**
 * The rest is exactly 60 seconds, the least at which the whole time is told; 541 of 600 leaves 59
 * and drops it.
 */
const ridden = { moving: 540, total: 600 };

// A start equal to now already counts as begun. An official total outranks the running clock:
// 281.4 s wins over the 300 since the start.
test.each<[RaceTiming | null, string, string]>([
  [null, 'Время в пути · в движении 9:00', '10:00'],
  [{ startMs: null }, 'Ждём старта · запись 10:00', '0:00'],
  [startIn(90), 'До старта · запись 10:00', '1:30'],
  [startIn(0), 'Время на трассе · запись 10:00', '0:00'],
  [startIn(-300), 'Время на трассе · запись 10:00', '5:00'],
  [{ ...startIn(-300), totalTimeSec: 281.4 }, 'Финиш · зачёт · запись 10:00', '4:41'],
])('in a race with the timing %j the timer says "%s"', (timing, label, value) => {
  expect(raceTimer(timing, ridden, NOW)).toEqual({ label, value });
});

test('outside a race the time in motion counts, and the whole one is told from a minute of rest on', () => {
  expect(rideTimer({ moving: 541, total: 600 })).toEqual({ label: 'В движении', value: '9:01' });
  expect(rideTimer(ridden).label).toBe('В движении · всего 10:00');
});

test('the compact card counts from the start of the race once it is there', () => {
  expect(compactTime(true, startIn(-300), ridden, NOW)).toBe(300);
  expect(compactTime(true, startIn(300), ridden, NOW)).toBe(600);
  expect(compactTime(false, null, ridden, NOW)).toBe(540);
});

test('of several starts the one nearest to now counts', () => {
  const at = (hours: number) => ({ startTime: new Date(NOW + hours * 3_600_000).toISOString() });
  // Two hours ahead and two hours ago are equally near; the earlier entry of the list wins the
  // tie.
  expect(pickTiming([at(-30), {}, at(2), at(-2)], NOW)).toMatchObject(at(2));
  expect(pickTiming([{ totalTimeSec: 5 }, {}], NOW)).toEqual({ totalTimeSec: 5, startMs: null });
  expect(pickTiming([], NOW)).toBeNull();
  expect(pickTiming(undefined, NOW)).toBeNull();
});
