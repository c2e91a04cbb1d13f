/*
 * Checks journalOf at a finish line: log rows go in oldest first, and the expected lines read
 * newest first. Together the cases pin how best attempts are ranked, how laps and attempts are
 * tagged and how the gap to the leader is counted.
 */
import { type CheckpointLogRow } from '../records';
import { journalOf } from './journal';

/**
 * Each row is its own result unless `more` overrides result_id, as the second lap of rider 5 does
 * to share result 4.
 */
const finish = (
  id: number,
  start_number: number,
  total_time_sec: number | string,
  more = {},
): CheckpointLogRow => ({
  id,
  result_id: id,
  start_number,
  total_time_sec,
  status: 'FINISHED',
  attempt_number: 1,
  lap_number: 1,
  lap_index: 1,
  laps_in_attempt: 1,
  total_passes: 1,
  ...more,
});

test('at the finish only a rider’s best attempt has a place, and of equal times the lower number is first', () => {
  const log = [
    finish(1, 7, 605),
    finish(2, 9, '598'),
    finish(3, 7, 598, { attempt_number: 2 }),
    finish(4, 5, 3725, { laps_in_attempt: 2, total_passes: 2, lap_time_sec: 1800 }),
    finish(5, 5, 3725, { result_id: 4, laps_in_attempt: 2, total_passes: 2, lap_number: 2, lap_index: 2 }),
  ];
  expect(
    journalOf(log, 'finish').map(({ tag, place, time }) => [tag, place?.text, time?.label, time?.text]),
  ).toEqual([
    ['Круг 2', '3 место +52:07', 'Итог', '62:05'],
    ['Круг 1', undefined, 'Кр.1', '30:00'],
    ['Попытка 2', '🥇 1 место', 'Итог', '9:58'],
    ['', '2 место +0:00', 'Итог', '9:58'],
    ['Попытка 1', undefined, 'Итог', '10:05'],
  ]);
});

test('in a race each class has its own places; a qualification has one list', () => {
  const log = [
    finish(1, 7, 600, { class_name: 'GOLD' }),
    finish(2, 9, 700, { class_name: 'SILVER' }),
    finish(3, 5, 730, { class_name: 'SILVER' }),
  ];
  const places = (mode: 'race' | 'qualification') =>
    journalOf(log, 'finish', mode).map(({ place }) => place?.text);
  // 730 - 700 gives +0:30 within SILVER; against the 600 of GOLD the same row is 2:10 behind.
  expect(places('race')).toEqual(['2 место +0:30', '🥇 1 место', '🥇 1 место']);
  expect(places('qualification')).toEqual(['3 место +2:10', '2 место +1:40', '🥇 1 место']);
});
