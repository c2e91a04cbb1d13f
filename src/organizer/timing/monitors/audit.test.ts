import { issueLook, needsLook } from './audit';

const at = (seconds: number) => new Date(2026, 5, 5, 14, 30, seconds).toISOString();
const issue = { gpsAt: at(0), markAt: at(12), distM: 7, lap: 2 };

test.each([
  ['PASS_NO_MARK', 0, 'Проезд без отметки · круг 2', 'GPS 14:30:00 · 7 м от створа'],
  ['MARK_NO_PASS', 0, 'Отметка без проезда по GPS · круг 2', 'отметка 14:30:12'],
  ['SHIFT', 12, 'Отметка расходится с GPS · круг 2', 'отметка 14:30:12 · GPS 14:30:00 (+12 с)'],
  ['SHIFT', -12, 'Отметка расходится с GPS · круг 2', 'отметка 14:30:12 · GPS 14:30:00 (-12 с)'],
  ['constructor', 0, 'Отметка расходится с GPS · круг 2', 'GPS 14:30:00 · 7 м от створа'],
])('%s by %s seconds reads "%s": %s', (kind, deltaSec, label, detail) => {
  expect(issueLook({ ...issue, kind, deltaSec })).toMatchObject({ label, detail });
});

test.each([
  [{ noData: true }, true],
  [{ issues: [{ kind: 'EXTRA_AFTER_FINISH' }] }, false],
  [{ issues: [{ kind: 'EXTRA_AFTER_FINISH' }, { kind: 'SHIFT' }] }, true],
])('a rider with %j is shown unasked: %s', (rider, isShown) => {
  expect(needsLook({ registrationId: 1, resultId: 1, ...rider })).toBe(isShown);
});
