/*
 * Checks the calendar's plain functions without drawing anything: how the grid moves, where dots
 * fall and which rows an event becomes. Everything is seen from one fixed Monday, 12 May 2025, so
 * no result hangs on the day of the run. The rows are tested through the whole chain, from the
 * entries over the sections to the rows.
 */
import { dayKey } from '@/core/time/civilDay';
import { rangeFor } from '@/core/time/localDay';

import { type MyEventsEntry } from '../records/event';
import { typeColor } from '../vocabulary';
import { buildDotIndex } from './dots';
import { periodList, sectionsOf } from './lists';
import {
  atDate,
  type Grid,
  gridAt,
  gridTitle,
  moved,
  picked,
  rangeLabel,
  swipeStep,
  toggled,
  weeksOf,
} from './period';
import { periodRows, sectionRows } from './rows';

/**
 * Months count from 0, so 4 is May. A day past the end runs on: 32 is 1 June.
 */
const may = (day: number) => new Date(2025, 4, day);
const TODAY = may(12);
/**
 * Starts at 05:00 UTC, which is the same local day from UTC−5 eastwards. The given fields come
 * last and so replace the defaults.
 */
const on = (day: number, id: string, fields: Partial<MyEventsEntry> = {}): MyEventsEntry => ({
  id,
  type: 'TOUR',
  status: 'PUBLISHED',
  startDate: new Date(Date.UTC(2025, 4, day, 5)).toISOString(),
  ...fields,
});

describe('the grid', () => {
  // February 2021 starts on a Monday and fills four weeks exactly. May 2025 needs 35 days, from 28
  // April to 1 June, and March 2025, which starts on a Saturday, needs 42.
  test.each([
    [new Date(2021, 1, 10), 4, '2021-02-01', '2021-02-28'],
    [may(31), 5, '2025-04-28', '2025-06-01'],
    [new Date(2025, 2, 1), 6, '2025-02-24', '2025-04-06'],
  ])('the month of %s has %i weeks', (day, count, first, last) => {
    const weeks = weeksOf(day, true);
    expect([weeks.length, dayKey(weeks[0]![0]!), dayKey(weeks.at(-1)![6]!)]).toEqual([count, first, last]);
  });

  // Each of these gives a function from one grid to the next, so a case can be written as a list
  // of steps.
  const tap = (day: number) => (grid: Grid) => picked(grid, may(day));
  const move = (by: number) => (grid: Grid) => moved(grid, by);
  // The clock goes on by a week: an untouched grid follows it, one with a selected day stays.
  const nextWeek = (grid: Grid) => atDate(grid, may(19));
  // An empty label means that no period is listed. A second tap on a day takes the selection back.
  // From 31 May a step leads to June, though June has no 31st, and closing the month returns to
  // the week of the selected day.
  test.each<[((grid: Grid) => Grid)[], string, string]>([
    [[], '12–18 мая', ''],
    [[tap(18)], '12–18 мая', 'ВС, 18 МАЯ'],
    [[tap(18), tap(18)], '12–18 мая', ''],
    [[tap(18), tap(18), nextWeek], '19–25 мая', ''],
    [[tap(18), nextWeek], '12–18 мая', 'ВС, 18 МАЯ'],
    [[tap(13), move(-1), move(-1)], '28 апреля – 4 мая', 'НЕДЕЛЯ 28 АПРЕЛЯ – 4 МАЯ'],
    [[tap(13), toggled], 'Май 2025', 'МАЙ 2025'],
    [[toggled, tap(31), move(1)], 'Июнь 2025', 'ИЮНЬ 2025'],
    [[toggled, tap(32), toggled], '26 мая – 1 июня', 'ВС, 1 ИЮНЯ'],
  ])('steps %# lead to "%s", listing "%s"', (steps, title, label) => {
    const grid = steps.reduce((now, step) => step(now), gridAt(TODAY));
    expect([gridTitle(grid), rangeLabel(grid)]).toEqual([title, label]);
  });

  test('only a long and level swipe moves it', () => {
    // 41 px to the left go forward and 60 to the right go back; 30 px are too few, and 50 across
    // with 60 up are too steep.
    expect([swipeStep(-41, 10), swipeStep(60, 0), swipeStep(-30, 0), swipeStep(50, -60)]).toEqual([
      1, -1, 0, 0,
    ]);
  });

  test('a day has one dot of a kind and four at most; an event marks 60 days, and its qualification with a ring', () => {
    // Six events on one day: the second RACE adds nothing, and of the five kinds left the last,
    // TRAINING, no longer fits. Hence the slice from 1 to 5 below.
    const types = ['RACE', 'RACE', 'TOUR', 'RIDE', 'FRIENDLY', 'TRAINING'];
    const race = on(3, 'race', {
      type: 'RACE',
      hasQualification: true,
      qualificationDate: may(2).toISOString(),
    });
    // The long event stands in both lists under one id with different starts; the first list's 10
    // May counts, so 5 May stays without a dot.
    const dots = buildDotIndex(
      [...types.map((type, i) => on(1, `${i}`, { type })), on(10, 'long', { durationDays: 90 })],
      [race, on(5, 'long')],
    );
    expect(dots.get('2025-05-01')?.map(({ color }) => color)).toEqual(types.slice(1, 5).map(typeColor));
    expect(dots.get('2025-05-02')).toEqual([{ color: typeColor('RACE'), ring: true }]);
    // Sixty days from 10 May are 22 in May, 30 in June and 8 in July: 8 July is the last one
    // marked, although the event lasts 90.
    expect(['05-03', '05-05', '07-08', '07-09'].map((day) => dots.has(`2025-${day}`))).toEqual([
      true,
      false,
      true,
      false,
    ]);
  });
});

describe('the lists', () => {
  // Boils the rows down to words: titles are dropped, and a plan also shows its day of the month.
  const lines = (main: MyEventsEntry[], mine: MyEventsEntry[]) =>
    sectionRows(sectionsOf(main, mine, TODAY)).flatMap((row) =>
      row.kind === 'title' ? [] : row.kind === 'planned' ? `planned ${row.occ.date.getDate()}` : row.kind,
    );
  // The qualification was yesterday, so the race is planned only on its own two days.
  const qualified = { type: 'RACE', hasQualification: true, qualificationDate: may(11).toISOString() };

  // The columns are the name, the entry, the rows when only the rider's own list has it, and the
  // rows when the main list has it too. The tour runs from 8 to 14 May and is listed once, under
  // today.
  test.each<[string, MyEventsEntry, string[], string[]]>([
    ['an own event that ended yesterday', on(11, 'a', { myRole: 'organizer' }), [], ['event']],
    ['one that is still active', on(11, 'a', { myRole: 'organizer', status: 'ACTIVE' }), [], []],
    ['a running tour', on(8, 'a', { myRole: 'guide', durationDays: 7 }), ['planned 12'], ['planned 12']],
    [
      'a race of two days',
      on(12, 'a', { ...qualified, myRole: 'marshal', durationDays: 2 }),
      ['planned 12', 'planned 13'],
      ['planned 12', 'planned 13'],
    ],
    ['an open invitation', on(14, 'a', { inviteStatus: 'MAYBE' }), ['invitation'], ['invitation']],
    ['one to a finished event', on(14, 'a', { inviteStatus: 'PENDING', status: 'FINISHED' }), [], ['event']],
    ['one with a registration', on(14, 'a', { inviteStatus: 'PENDING', myReg: { id: '1' } }), [], ['event']],
    [
      'one accepted by its own host',
      on(14, 'a', { inviteStatus: 'GOING', myRole: 'organizer' }),
      ['planned 14'],
      ['planned 14'],
    ],
    ['a declined one', on(14, 'a', { inviteStatus: 'DECLINED' }), ['event'], ['event']],
    [
      'an accepted one, cancelled',
      on(14, 'a', { inviteStatus: 'GOING', status: 'CANCELLED' }),
      ['planned 14'],
      ['planned 14', 'event'],
    ],
    [
      'an unanswered one, cancelled',
      on(14, 'a', { inviteStatus: 'PENDING', status: 'CANCELLED' }),
      [],
      ['event'],
    ],
  ])('%s', (_, entry, alone, alsoInMainList) => {
    expect(lines([], [entry])).toEqual(alone);
    // The main list gets a copy, so the two can be matched only by their fields, not as one
    // object.
    expect(lines([{ ...entry }], [entry])).toEqual(alsoInMainList);
  });

  // Out of order on purpose of the next test: the expected rows go by date, 14, 15 and 16 May.
  const mine = [
    on(20, 'b', { myRole: 'participant', myReg: { id: 'r' } }),
    on(14, 'c', { inviteStatus: 'PENDING' }),
    on(15, 'd', { myRole: 'guide' }),
  ];

  test('a period also lists the plans and invitations that the server has left out', () => {
    const sections = sectionsOf([], mine, TODAY);
    // The event of 16 May refers to another by its eventId and takes over that one's registration,
    // while the original on the 20th lies outside the week. The one of the 15th is in both sources
    // and appears once, with the role from the rider's own list.
    const listed = periodList(
      [on(16, 'e', { eventId: 'b' }), on(15, 'd')],
      sections,
      rangeFor('week', TODAY)!,
    );
    expect(periodRows(sections, listed)).toMatchObject([
      { facts: { event: { id: 'c' }, invite: 'PENDING' } },
      { facts: { event: { id: 'd' }, role: 'guide' } },
      { facts: { event: { id: 'e' }, reg: { id: 'r' } } },
    ]);
  });

  test('a further page hands the cards the objects that they have', () => {
    const first = on(13, 'a');
    // The second list repeats the first and adds one event. Identity is compared, not content: an
    // equal copy would fail, as it would make a memoised card draw again.
    const [before, after] = [[first], [first, on(30, 'z')]].map((main) => sectionsOf(main, mine, TODAY));
    expect(after!.others[0]).toBe(first);
    expect(after!.plannedRows[0]!.occ).toBe(before!.plannedRows[0]!.occ);
  });
});
