import { type EventRecord } from '@/events/records/event';

import { type StartList } from '../course/records';
import { byDate, raceCalendar } from './calendar';
import { type Generation, raceDays } from './days';
import { regDayState } from './regState';
import { countdown, stageBadge, statusPill } from './stage';
import { raceDayWords, startFigures, startLine, startPosition } from './start';

/** Saturday and Sunday in Irkutsk, the qualification on the Thursday before. */
const RACE: EventRecord = {
  id: '1',
  status: 'PUBLISHED',
  timezone: 'Asia/Irkutsk',
  durationDays: 2,
  startDate: '2026-06-13T02:00:00Z',
  hasQualification: true,
  qualificationDate: '2026-06-11',
  qualificationTimeFrom: '9:00',
  qualificationTimeTo: '12:00',
};
const NO_LIST = startPosition(1, null, 'r');

function at(wall: string, changed: Partial<EventRecord> = {}, generation: Generation = 2) {
  const event = { ...RACE, ...changed };
  return [event, raceDays(event, generation, Date.parse(`2026-${wall}+08:00`))] as const;
}

test.each<[string, Partial<EventRecord>, string | undefined]>([
  ['03-12T12:00', {}, undefined],
  ['03-13T12:00', {}, 'ЧЕРЕЗ 90 ДНЕЙ'],
  ['06-09T23:59', {}, 'ЧЕРЕЗ 2 ДНЯ'],
  ['06-10T00:01', {}, 'ЗАВТРА КВАЛИФИКАЦИЯ'],
  ['06-11T20:00', {}, 'СЕГОДНЯ КВАЛИФИКАЦИЯ'],
  ['06-12T12:00', {}, undefined],
  ['06-12T12:00', { hasQualification: false }, 'ЗАВТРА ГОНКА'],
  ['06-14T00:01', {}, 'ИДЁТ ГОНКА'],
  ['06-14T18:00', { status: 'FINISHED' }, 'ЗАВЕРШЕНА · 14 ИЮНЯ'],
  ['06-14T18:00', { status: 'FINISHED', origin: 'IMPORT' }, 'АНОНС'],
])('on %s of the race’s own clock, %j is "%s"', (wall, changed, text) => {
  expect(stageBadge(...at(wall, changed))?.text).toBe(text);
});

test('the first generation counts down to the race, and calls only a cancelled one cancelled', () => {
  const walls = ['06-10T12:00', '06-12T12:00', '06-13T23:00', '06-14T01:00'];
  expect(walls.map((wall) => countdown(...at(wall)))).toEqual(['через 3 дня', 'завтра', 'сегодня', null]);
  expect(countdown(...at(walls[0]!, { status: 'CANCELLED' }))).toBeNull();
  const statuses = ['DRAFT', 'REG_CLOSED', 'CANCELLED'] as const;
  expect(statuses.map((status) => statusPill({ ...RACE, status }).label)).toEqual([
    'Черновик',
    'Приостановлена',
    'Отменено',
  ]);
});

const UNTIMED = { qualificationTimeFrom: null, qualificationTimeTo: null };

test.each<[string, Partial<EventRecord>, Generation, boolean, boolean]>([
  ['06-11T08:59', {}, 2, false, false],
  ['06-11T09:00', {}, 2, true, false],
  ['06-11T12:00:40', {}, 2, true, true],
  ['06-11T12:01', {}, 2, false, true],
  ['06-11T23:58', UNTIMED, 2, true, false],
  ['06-11T23:59', UNTIMED, 1, true, true],
  ['06-13T09:59', { hasQualification: false }, 2, true, false],
  ['06-14T09:00', {}, 2, true, true],
  ['06-14T09:00', {}, 1, true, true],
  ['06-14T09:00', { durationDays: 1, endDate: '2026-06-14T10:00:00Z' }, 1, true, true],
  ['06-14T09:00', { status: 'FINISHED' }, 2, false, true],
])(
  '%s, %j, generation %s: track %s, class locked %s',
  (wall, changed, generation, trackAvailable, locked) => {
    const [event, days] = at(wall, changed, generation);
    const state = regDayState(event, { id: 'r', status: 'ADMITTED' }, days, { generation, published: false });
    expect(state).toMatchObject({ trackAvailable, locked });
  },
);

test('a long race shows ten days, and reads the start list of the day that it is', () => {
  const [, days] = at('06-24T12:00', { durationDays: '14' as never });
  expect([days.dates.length, days.startListDay]).toEqual([10, 12]);
  expect(['06-01T12:00', '07-01T12:00'].map((wall) => at(wall)[1].startListDay)).toEqual([1, 2]);
});

test('a qualification on the day of the race shares its row; a start at midnight is no time', () => {
  const race = at('06-01T12:00', { qualificationDate: '2026-06-13', startDate: '2026-06-12T16:00:00Z' });
  expect(byDate(raceCalendar(...race, NO_LIST)).map(({ items }) => items.map(({ time }) => time))).toEqual([
    ['9:00–12:00', 'Старт по расписанию'],
    ['Старт по расписанию'],
  ]);
});

test('the race’s own time is told on its first day only', () => {
  const titles = ['06-13T08:00', '06-14T08:00'].map((wall) => raceDayWords(NO_LIST, at(wall)[1], null).title);
  expect(titles).toEqual(['Старт гонки в 10:00', 'Старт по расписанию']);
});

test('a published list gives the rider’s place and time, a draft nothing', () => {
  const entry = { id: 'e', registrationId: 'r', globalPosition: 7, waveNumber: 2, positionInWave: 3 };
  const entries = [{ ...entry, plannedStartAt: '2026-06-13T02:05:00Z' }];
  const list = { status: 'PUBLISHED', format: 'LINE', entries } as StartList;
  const [event, days] = at('06-13T08:00');
  const start = startPosition(1, list, 'r');

  expect(startLine(start, days)).toBe('7-й на старте  ·  линия 2, место 3  ·  старт ≈ 10:05');
  expect(startFigures(start, days).map(({ value }) => value)).toEqual(['7-й', '2 · 3', '10:05']);
  expect(raceCalendar(event, days, start)[1]!.time).toBe('Старт 10:00 · ваш 10:05');
  expect(raceDayWords(start, days, 'GOLD')).toEqual({
    title: 'Ваш старт в 10:05',
    sub: 'Золото · линия 2, место 3',
    countdown: 'через 2 ч 5 мин',
  });
  expect(raceDayWords(start, at('06-13T00:05')[1], 'GOLD').countdown).toBeNull();
  expect(startPosition(1, { ...list, status: 'DRAFT' }, 'r')).toEqual(NO_LIST);
  expect(startPosition(1, list, 'other')).toMatchObject({ published: true, entry: null });
});
