import { type QualificationCheckpoint } from '@/race/course/records';

import { missedCheckpoints, participantsOf, savedMinutes } from './penalties';
import { gpxFileName, nextPosition, withPoint } from './setup';

const point = (id: number, type: QualificationCheckpoint['type'], position = 0) => ({ id, type, position });

test('a new checkpoint comes after all others, also where one was deleted', () => {
  expect([nextPosition([]), nextPosition([point(1, 'CP', 0), point(2, 'CP', 2)])]).toEqual([0, 3]);
});

test.each([
  ['a new start replaces the old one', point(3, 'START'), [2, 3]],
  ['a new checkpoint is added', point(3, 'CP'), [1, 2, 3]],
  ['a changed point keeps its place', point(1, 'START'), [1, 2]],
])('%s', (_, saved, ids) => {
  expect(withPoint([point(1, 'START'), point(2, 'CP')], saved).map(({ id }) => id)).toEqual(ids);
});

test.each([
  [undefined, 'qualification.gpx'],
  ['../tracks/recorded.gpx', 'recorded.gpx.gpx'],
])('a track stored as %s is saved as %s', (filename, saved) => {
  expect(gpxFileName({ filename })).toBe(saved);
});

test('each missed checkpoint of each lap has a card, with its name and the penalty already given', () => {
  const cpTimes = [
    { checkpointId: 7, lapNumber: 1, isPenalty: true },
    { checkpointId: 8, lapNumber: 1 },
    { checkpointId: 7, lapNumber: 2, isPenalty: true },
    { checkpointId: 9, lapNumber: 2, isPenalty: true },
  ];
  const given = { id: 1, qualification_result_id: 50, checkpoint_id: 7, lap_number: 2, penalty_sec: 90 };
  const missed = missedCheckpoints(
    [{ id: 1, registration_id: 5, all_attempts: [{ id: 50, cpTimes }] }],
    [{ ...given, id: 2, qualification_result_id: 51, lap_number: 1 }, given],
    [{ ...point(7, 'CP'), name: 'Брод' }],
  );
  expect(missed.map((miss) => [miss.checkpointName, miss.lapNumber, savedMinutes(miss)])).toEqual([
    ['Брод', 1, ''],
    ['Брод', 2, '2'],
    ['КП 9', 2, ''],
  ]);
});

test('a rider is listed once, in the first place, by the best row', () => {
  const rows = [
    { id: 1, registration_id: 'a', status: 'RUNNING' },
    { id: 2, registration_id: 'b', status: 'FINISHED', total_time_sec: 0 },
    { id: 3, registration_id: 'a', status: 'FINISHED', total_time_sec: 400 },
    { id: 4, registration_id: 'b', status: 'FINISHED', total_time_sec: 500 },
    { id: 5, registration_id: 'a', status: 'DNF', total_time_sec: 100 },
  ];
  expect(participantsOf(rows).map(({ id }) => id)).toEqual([3, 4]);
});
