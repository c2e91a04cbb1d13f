import { fmtClock } from '@/core/time/clock';

import { overallLines } from './overall';
import { dayOfReject, rejectWords } from './rejects';

test('a class is one block, where its first rider stands; riders without a class are one too', () => {
  const classes = [
    [2, 'GOLD'],
    [null, null],
    [1, 'Ветераны'],
    [2, 'GOLD'],
    [null, 'PRO'],
  ] as const;
  const rows = classes.map(([class_id, class_name], registration_id) => ({
    registration_id,
    class_id,
    class_name,
  }));
  expect(overallLines(rows).map((line) => ('row' in line ? line.row.registration_id : line.title))).toEqual([
    ...['Золото', 0, 3],
    ...['Класс', 1, 4],
    ...['Ветераны', 2],
  ]);
});

const race = { id: '1', startDate: '2026-06-13T04:00:00Z', timezone: 'Asia/Yekaterinburg', durationDays: 2 };

test.each([
  ['2026-06-13T04:30:00Z', 1, ''],
  ['2026-06-14T04:30:00Z', 2, '14 июн. '],
  ['2026-06-12T04:30:00Z', 1, '12 июн. '], // by the qualification's scanner
])('a mark of %s goes to day %s, and stands on the first day’s sheet with "%s"', (passed_at, day, date) => {
  const mark = { id: 1, passed_at, code: 'LATE' };
  expect(dayOfReject(mark, race)).toBe(day);
  expect(rejectWords(mark, race, 1).title).toBe(`№— · ${date}${fmtClock(passed_at)}`);
});

test('a mark past midnight goes to the day that has begun before it', () => {
  const days = ['2026-06-13T20:30:00Z', '2026-06-14T00:30:00Z'].map((passed_at) =>
    dayOfReject({ id: 1, passed_at, code: 'LATE' }, race),
  );
  expect(days).toEqual([1, 2]);
});

test('a refused mark says what is known of it, and an unknown reason by its code', () => {
  const mark = { id: 1, passed_at: new Date(2026, 5, 13, 10, 4, 9).toISOString(), code: 'LATE' };
  expect(rejectWords(mark, undefined, 1)).toMatchObject({ title: '№— · 10:04:09', sub: 'LATE' });
  const known = { ...mark, code: 'NOT_STARTED', class_name: 'GOLD', marshal_name: 'Тимур' };
  const { sub, question } = rejectWords(known, undefined, 1);
  expect(sub).toBe('Золото · без старта · Тимур');
  expect(question.body).toMatch(/^10:04:09 · без старта · маршал Тимур\. Отметка/);
});
