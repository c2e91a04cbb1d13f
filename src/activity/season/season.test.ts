/*
 * Pins down the season screen's pure functions: the range and shades of the heat map, the
 * filtering and wording of outings, the texts for tracks, and the ranking of awards. Most cases
 * are tables whose rows sit at a boundary, such as a year's first week or a duration just under
 * the hour. Expected texts are in Russian and dates are built in local time, so the cases do not
 * depend on the machine's zone.
 */
import { holdersText, progressOf, progressText } from '@/passport/badges/badge';

import { buildHeatmap, dayMapOf, HEAT_LEVELS, heatColor } from './heat';
import { nextAwards } from './nextAwards';
import { filterOutings, outingPath, outingSub, toggled } from './outings';
import { sendOutcome, trackLabel } from './pendingTexts';
import { type ActivityOuting } from './records';

/**
 * Noon without a zone is read as local time, so the formatted date stays on `day` wherever the
 * tests run.
 */
const outing = (day: string, rest: Partial<ActivityOuting> = {}) => ({
  day,
  date: `${day}T12:00:00`,
  ...rest,
});

describe('the heat map', () => {
  // The grid starts on a Monday, the range itself may not: 1 January 2026 is a Thursday, so the
  // first week opens on 29 December. A current season ends today, a past one on 31 December, and
  // "all" covers the 365 days up to today.
  test.each([
    ['2026', new Date(2026, 4, 13, 23), '2025-12-29', '2026-01-01', '2026-05-13', 5],
    ['2025', new Date(2026, 4, 13), '2024-12-30', '2025-01-01', '2025-12-31', 12],
    ['all', new Date(2025, 11, 31), '2024-12-30', '2025-01-01', '2025-12-31', 12],
    ['all', new Date(2026, 4, 13), '2025-05-12', '2025-05-14', '2026-05-13', 12],
  ])('of season %s, seen on %s, begins on the Monday %s', (season, now, monday, first, last, months) => {
    const weeks = buildHeatmap(new Map(), season, now);
    // Days that only fill up the first or last week are in the grid but not in range.
    const inside = weeks.flatMap(({ days }) => days).filter(({ inRange }) => inRange);
    expect([weeks[0]!.days[0]!.key, inside[0]!.key, inside.at(-1)!.key]).toEqual([monday, first, last]);
    expect(weeks.filter(({ monthLabel }) => monthLabel)).toHaveLength(months);
  });

  // An outing of unknown length still counts: the day gets level 1, as with 2.9 km, and not the 0
  // of an empty day.
  test.each([
    [[], 0],
    [[undefined], 1],
    [[2.9], 1],
    [[2, 5], 2],
    [[12], 3],
    [[30], 4],
  ])('gives a day with the kilometres %j the level %i', (kms, level) => {
    const days = dayMapOf(kms.map((km) => outing('2026-05-01', { km })));
    expect(heatColor(days.get('2026-05-01'))).toBe(HEAT_LEVELS[level]);
  });
});

describe('the list of outings', () => {
  const days = ['2026-05-01', '2026-06-02', '2026-05-20'].map((day) => outing(day));

  // The last row filters by a day without outings: the title must still name it above an empty
  // list.
  test.each([
    ['2026', null, 'Выезды сезона', ['2026-06-02', '2026-05-20', '2026-05-01']],
    ['all', { type: 'month', key: '2026-05' }, 'Май 2026', ['2026-05-20', '2026-05-01']],
    ['2026', { type: 'day', key: '2026-05-02' }, '2 мая', []],
  ] as const)('of %s under %j is titled «%s»', (season, filter, title, kept) => {
    expect(filterOutings(days, season, filter)).toEqual({ title, all: kept.map((day) => outing(day)) });
  });

  test('loses its filter when that is chosen again', () => {
    const may = { type: 'month', key: '2026-05' } as const;
    // The second pick is a copy, which shows that filters are compared by type and key, not by
    // identity.
    expect([toggled(null, may), toggled(may, { ...may })]).toEqual([may, null]);
  });

  // 3599 s round up to a full hour. 29 s round to 0 minutes but are still shown, since only a
  // missing or zero duration is left out. The result of 600 s is dropped because the outing is not
  // finished.
  test.each([
    [{ km: 12.5, durationSec: 7199 }, '1 мая · 12.5 км · 2ч 0м'],
    [{ noTrack: true, resultSec: 3599, finished: true }, '1 мая · без трека · 1ч 0м'],
    [{ durationSec: 29, resultSec: 600 }, '1 мая · 0м'],
  ])('says of %j «%s»', (rest, text) => {
    expect(outingSub(outing('2026-05-01', rest), '2026')).toBe(text);
  });

  // The ride id goes before the event id and is escaped in the query; the day is added only for an
  // outing that is one day of its event.
  test.each([
    [{ rideId: 'a&b', eventId: 7 }, '/outing?rideId=a%26b'],
    [{ eventId: 7 }, '/outing?eventId=7'],
    [{ eventId: 7, perDay: true }, '/outing?eventId=7&day=2026-05-01'],
    [{}, null],
  ])('opens %j at %s', (rest, path) => {
    expect(outingPath(outing('2026-05-01', rest))).toBe(path);
  });
});

// In the second row "old" is refused but was not among those sent, so the sending still counts as
// a success.
test.each([
  [['a'], 0, [], /^Поездка отправлена/],
  [['a', 'b'], 0, ['old'], /^Все поездки отправлены/],
  [['a', 'b'], 1, [], /^Пока не получилось/],
  [['a'], 0, ['a'], /^Сервер не принял запись/],
])('a sending of %j, with %i left and %j refused, is told as %s', (waited, left, failed, text) => {
  const tracks = (ids: string[]) => ids.map((id) => ({ id }));
  expect(sendOutcome(tracks(waited), left, tracks(failed)).text).toMatch(text);
});

test('a waiting track is named by what is known of it', () => {
  expect(trackLabel({ kind: 'route', startedAt: null, km: 0 })).toBe('Эталон маршрута');
  expect(trackLabel({ kind: 'ride', startedAt: '2026-05-01T09:05:00', km: 4.2 })).toMatch(
    /^Поездка · 1 мая.*09:05 · 4.2 км$/,
  );
});

// 3 / 4 leads with 75%. 1 / 2 and 5 / 10 tie at 50%, and the smaller goal goes first. The earned 9
// / 9 is left out, and 30 of 4 is capped at 100.
test('the nearest award comes first, and a goal of 0 is no progress', () => {
  const awards = [
    { value: 5, goal: 10 },
    { value: 3, goal: 0 },
    { value: 1, goal: 2 },
    { value: 9, goal: 9, earned: true },
    { value: 3, goal: 4 },
  ];
  expect(nextAwards(awards).map(progressText)).toEqual(['3 / 4', '1 / 2', '5 / 10', '3 / 0']);
  expect(progressOf({ value: 30, goal: 4 })).toBe(100);
  expect(
    [undefined, 0, 3].map((holders) => holdersText({ code: '', title: '', holders, holdersPct: 1.5 })),
  ).toEqual([null, 'Пока ни у кого — станьте первым', 'Есть у 1.5% райдеров с треками']);
});
