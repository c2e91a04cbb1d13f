/*
 * Checks what a marshal sees before he opens a scanner: the phase of the race, the titles of the
 * checkpoints, their grouping and the list of posts he gets.
 */
import { groupsOf, postsOf } from './checkpoints/groups';
import { cpTitle } from './cpTitle';
import { racePhase } from './racePhase';

const race = {
  startDate: '2026-06-14T05:00:00Z',
  timezone: 'Asia/Yekaterinburg',
  hasQualification: true,
  qualificationDate: '2026-06-13T00:00:00Z',
  qualificationTimeTo: '18:00',
};

// Yekaterinburg is five hours ahead of UTC, so 18:00 there is 13:00Z. That instant still counts as
// qualification, the next millisecond as race. Without an end time the limit is 23:59 local time,
// 18:59Z.
test.each([
  [{}, '2026-06-01T00:00:00Z', 'qual'],
  [{}, '2026-06-13T13:00:00Z', 'qual'],
  [{}, '2026-06-13T13:00:00.001Z', 'race'],
  [{ qualificationTimeTo: '' }, '2026-06-13T18:59:00Z', 'qual'],
  [{ qualificationTimeTo: '' }, '2026-06-13T18:59:30Z', 'race'],
  [{ qualificationDate: '2026-06-14' }, '2026-06-14T05:00:00Z', 'race'],
  [{ qualificationDate: null }, '2026-06-01T00:00:00Z', 'race'],
])('a race with %j is at %s in the phase "%s"', (change, now, phase) => {
  expect(racePhase({ ...race, ...change }, Date.parse(now))).toBe(phase);
});

// A number in the name is cut off only if it is the point's own: "КП-2" goes for order 2, "КП-25"
// stays. Position counts from zero, so 1 gives КП 2.
test.each([
  [{ type: 'START', name: 'Поляна' }, true, 'Старт квалификации'],
  [{ order: 3, name: 'кп-3' }, false, 'КП 3 гонки'],
  [{ position: 1, name: 'Брод (День 2)' }, true, 'КП 2 квалификации · Брод'],
  [{ order: 2, name: 'КП-2 Седловина' }, false, 'КП 2 гонки · Седловина'],
  [{ order: 2, name: 'КП-25 Седловина' }, false, 'КП 2 гонки · КП-25 Седловина'],
  [{ name: 'КП 5 у моста' }, false, 'КП гонки · КП 5 у моста'],
])('%j is titled', (point, isQual, title) => {
  expect(cpTitle(point, isQual)).toBe(title);
});

test('the places that are in use now come first, from start to finish', () => {
  const posts = [
    { id: 1, type: 'FINISH' },
    { id: 2 },
    { id: 3, order: 2 },
    { id: 4, type: 'START' },
    { id: 5, isQual: true },
  ];
  expect(groupsOf(posts, 'qual').map(({ label, posts }) => [label, posts.map(({ id }) => id)])).toEqual([
    ['Квалификация · идёт сейчас', [5]],
    ['Гонка · сейчас не идёт', [4, 3, 2, 1]],
  ]);
  // A single group needs no label, but still says that it is off.
  expect(groupsOf(posts.slice(0, 1), 'qual')).toMatchObject([{ label: null, isOff: true }]);
});

test.each([
  ['a marshal', { role: 'MARSHAL', checkpoints: [{ id: 1 }] }, [{ id: 1 }]],
  ['who is no marshal any more', { role: null, checkpoints: [] }, []],
  ['an organiser in a marshal’s place', { role: 'ORGANIZER', checkpoints: [] }, [{ id: 2 }]],
  ['whoever has no network', undefined, [{ id: 2 }]],
])('the list of posts of %s', (_, answer, posts) => {
  expect(postsOf(answer, { checkpoints: [{ id: 2 }] })).toEqual(posts);
});
