import { penaltyBody, suggestedReason } from '../editing/penalty';
import { type CpTime, type RaceResultRow } from '../records';
import { type Filters, isOverLimit, NO_FILTERS, tableLines } from './lines';
import { cpMapOf, missedCheckpoints, timeline } from './timeline';

const row = (id: string, more: Partial<RaceResultRow>): RaceResultRow => ({
  id,
  registration_id: `r${id}`,
  participant_name: id,
  status: 'FINISHED',
  class_name: 'PRO',
  ...more,
});
const after = (seconds: number) => new Date(Date.UTC(2026, 5, 14, 5, 0, seconds)).toISOString();
const mark = (checkpointId: number, lapNumber: number, seconds: number | null): CpTime => ({
  checkpointId,
  lapNumber,
  passedAt: seconds === null ? null : after(seconds),
});
const skipper = row('Срезов', { all_attempts: [{ id: 1, cpTimes: [mark(12, 1, null)] }] });
const ROWS = [
  row('Аров', { effectiveTimeSec: 300, place: 7, gapSec: 5 }),
  row('Бегов', { effectiveTimeSec: 290, class_name: 'JUNIOR' }),
  row('Ветров', { status: 'RUNNING' }),
  row('Горин', { effectiveTimeSec: 300 }),
  row('Донов', { status: 'DNF' }),
  skipper,
];
const cpMap = cpMapOf([
  { id: 14, type: 'FINISH', order: 0 },
  { id: 13, type: 'CP', order: 5 },
  { id: 12, type: 'CP', order: 5, name: 'Брод' },
]);

test.each<[string, boolean, Partial<Filters>, string]>([
  [
    'a race keeps the server’s order and places',
    true,
    {},
    'Профи 3 / 5, Аров 7 5, Ветров, Горин, Донов, Срезов, JUNIOR 1 / 1, Бегов',
  ],
  [
    'a qualification is ranked here',
    false,
    {},
    'Общая ведомость 4 / 6, Бегов 1 0, Аров 2 10, Горин 3 10, Ветров, Донов, Срезов',
  ],
  ['its places follow the search', false, { search: ' гОр ' }, 'Общая ведомость 1 / 1, Горин 1 0'],
  ['on the course is no problem in a race', true, { problems: true }, 'Профи 1 / 2, Донов, Срезов'],
  ['but one in a qualification', false, { problems: true }, 'Общая ведомость 1 / 3, Ветров, Донов, Срезов'],
  ['nobody in a race', true, { classCode: 'GOLD' }, ''],
  ['nobody in a qualification', false, { classCode: 'GOLD' }, 'Общая ведомость 0 / 0'],
])('%s', (_, isRace, filters, text) => {
  const lines = tableLines(ROWS, isRace, { ...NO_FILTERS, ...filters }).map((line) =>
    (line.kind === 'head'
      ? line.title + line.counts.replace('финишировало', '')
      : [line.row.id, line.place, line.gap].join(' ')
    ).trim(),
  );
  expect(lines.join(', ')).toBe(text);
});

test('the limit is passed by a second more, and only by who has finished', () => {
  const rows = [
    { effectiveTimeSec: 3600 },
    { effectiveTimeSec: 3601 },
    { effectiveTimeSec: 3601, status: 'DNF' },
  ];
  expect(rows.map((one) => isOverLimit(row('', { time_bar_min: 60, ...one })))).toEqual([false, true, false]);
});

test('laps go in the order of the course; a missed mark is stepped over', () => {
  const cpTimes = [
    mark(14, 2, 500),
    mark(12, 2, null),
    mark(14, 1, 200),
    mark(12, 1, 90),
    mark(13, 1, 80),
    mark(99, 3, 600),
  ];
  const laps = (startTime: string | null) =>
    timeline({ id: 1, startTime, cpTimes }, cpMap).map(({ lapTime, rows }) => [
      lapTime,
      ...rows.map(({ nm, split }) => `${nm} ${split}`),
    ]);
  expect(laps(after(0))).toEqual([
    [200, 'КП 1 · Брод 90', 'КП 2 -10', 'Финиш 120'],
    [300, 'КП 1 · Брод null', 'Финиш 300'],
    [null, 'КП 100'],
  ]);
  expect(laps(null)[0]).toEqual([null, 'КП 1 · Брод null', 'КП 2 -10', 'Финиш 120']);
});

test('a missed checkpoint names its penalty, and any penalty settles it', () => {
  const target = { row: skipper, missed: missedCheckpoints(skipper, cpMap)[0] };
  expect(suggestedReason(target)).toBe('Пропуск КП 1 · Брод · круг 1');
  expect(penaltyBody('qualification', target, 5, '  ')).toEqual({
    registrationId: 'rСрезов',
    qualificationResultId: 'Срезов',
    type: 'MANUAL',
    penaltySec: 300,
    reason: null,
    checkpointId: 12,
    lapNumber: 1,
  });
  expect(missedCheckpoints({ ...skipper, totalPenaltySec: 60 }, cpMap)).toEqual([]);
});
