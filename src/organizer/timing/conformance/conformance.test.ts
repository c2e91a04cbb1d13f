import { HUE } from '@/ui/theme';

import { readPenalty, suggestedMinutes } from './shortcuts';
import { type ConformanceSummary, coverageColor, coverageOf, readThreshold, statusLine } from './summary';

const row = (rest: Partial<ConformanceSummary>) => ({
  id: 1,
  registration_id: 1,
  coverage_pct: 89.6,
  ...rest,
});
const pending = (suggest_penalty_sec: number, lap?: number) =>
  ({ type: 'SHORTCUT', status: 'PENDING', suggest_penalty_sec, detail: { lap } }) as const;
const accepted = { ...pending(60), status: 'ACCEPTED' } as const;

test.each<[Partial<ConformanceSummary>, string]>([
  [{ coverage_pct: null, candidates: [pending(60)] }, 'Нет данных GPS'],
  [{ candidates: [{ ...pending(60), type: 'OFF_ROUTE' }] }, 'Соответствует'],
  [{ coverage_pct: 34 }, 'Срезок не найдено'],
  [{ candidates: [accepted] }, '✓ Применено штрафов: 1'],
  [{ candidates: [accepted, pending(89)] }, '1 срезка · предложено 1 мин'],
  [{ candidates: [pending(10, 2), pending(19, 2)] }, '2 срезки на круге 2 · предложено 0 мин'],
  [
    { candidates: [pending(3000, 3), pending(500, 1), pending(70, 3)] },
    '3 срезки на кругах 1, 3 · предложено 1 ч 0 мин',
  ],
])('a rider with %j: "%s"', (rest, text) => {
  expect(statusLine(row(rest)).text).toBe(text);
});

test('the colour follows the coverage that is shown', () => {
  expect(coverageColor(coverageOf(row({})))).toBe(HUE.green);
});

test.each([
  ['1 500', 1500],
  ['5000', 5000],
  ['50.5', 505],
  ['49', null],
  ['abc', null],
])('a threshold typed as "%s" is %s', (text, metres) => {
  expect(readThreshold(text)).toBe(metres);
});

test.each([
  ['1,5', 90],
  ['120', 7200],
  ['0,5', null],
  ['121', null],
  [null, null],
])('a penalty typed as "%s" is %s seconds', (text, seconds) => {
  expect(readPenalty(text)).toBe(seconds);
});

test('no less than a minute is proposed', () => {
  expect(suggestedMinutes({ id: 1, type: 'SHORTCUT', suggestPenaltySec: 20 })).toBe(1);
});
