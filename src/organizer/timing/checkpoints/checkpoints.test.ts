import { type RaceCheckpoint } from '@/race/course/records';

import { courseOf, sortedClasses } from '../course';
import { raceRows } from './chooser';
import { markersOf } from './dayMap';
import { readCoordinate, snapToTrack } from './points';

const cp = (id: number, rest: Partial<RaceCheckpoint> = {}): RaceCheckpoint => ({ id, type: 'CP', ...rest });

test.each([
  ['56,8389', 56.8389],
  [' 55.75 с. ш.', 55.75],
  ['', null],
  ['север', null],
])('a coordinate typed as "%s" is %s', (text, degrees) => {
  expect(readCoordinate(text)).toBe(degrees);
});

test('a tap goes to the nearest point of the track, the earlier of two, or stays where there is none', () => {
  const tap = { lat: 2, lng: 1 };
  const track = [9, 1, 3].map((lat) => ({ lat, lng: 1 }));
  expect([snapToTrack(tap, track), snapToTrack(tap, [])]).toEqual([track[1], tap]);
});

test('an event’s own class is listed before the usual ones', () => {
  const classes = ['GOLD', 'Ветераны', 'NOVICE'].map((name) => ({ id: name, name }));
  expect(sortedClasses(classes).map(({ name }) => name)).toEqual(['Ветераны', 'NOVICE', 'GOLD']);
});

test('a checkpoint of two routes is one: with the classes of the first in the editor, of the last in the chooser', () => {
  const day = {
    globalCps: [cp(1, { type: 'FINISH' }), cp(2, { type: 'START' }), cp(5, { type: 'START', day: 2 })],
    routes: [
      { id: 1, name: 'Лес', classes: [{ id: 'a', name: 'GOLD' }], checkpoints: [cp(3, { order: 2 })] },
      {
        id: 2,
        name: 'Поле',
        classes: [
          { id: 'b', name: 'BRONZE' },
          { id: 'c', name: 'Ветераны' },
        ],
        checkpoints: [cp(3, { order: 2 }), cp(4, { order: 1, isGlobal: true, classIds: ['a', 'b'] })],
      },
    ],
  };
  expect(courseOf(day).cps).toMatchObject([
    { id: 4, classIds: ['a', 'b'] },
    { id: 3, classIds: ['a'] },
  ]);
  expect(raceRows(day).map(({ point, forWhom }) => `${point.id} ${forWhom}`)).toEqual([
    '2 Общий для всех классов',
    '5 День 2 · Общий для всех классов',
    '4 Общий для всех классов',
    '3 Бронза, Ветераны · Поле',
    '1 Общий для всех классов',
  ]);
});

test.each([
  [0.0000005, ['СТАРТ/ФИНИШ']],
  [0.000002, ['СТАРТ', 'ФИНИШ']],
])('a start and a finish %s° apart are marked as %j', (apart, names) => {
  const [start, finish] = [cp(1, { lat: 55, lng: 59 }), cp(2, { lat: 55 + apart, lng: 59 })];
  expect(markersOf({ start, cps: [], finish }, []).map(({ name }) => name)).toEqual(names);
});
