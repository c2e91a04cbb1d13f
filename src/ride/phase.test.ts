/*
 * Runs made-up recorder readings through `phaseOf` and then `statusOf`, and compares the phase and
 * the status line as one string.
 */
import { contextOfTarget } from './context';
import { phaseOf, statusOf } from './phase';
import { NOTHING_YET } from './reading';
import { type LiveReading } from './state';

jest.mock('@/recording', () => ({}));

const EVENT = contextOfTarget(
  { kind: 'participant', eventId: '7', title: 'Кубок' },
  { type: 'RACE', title: null },
);

// Rows with 90 and 91 seconds sit on both sides of the limit: 90 still counts as seen, while 91
// does not and rounds to 2 minutes. The last row shows that a past recording leads to FINISHED in
// the unified map alone.
test.each<[string, boolean, Partial<LiveReading>, object?]>([
  ['PREPARING: готово к записи', false, {}],
  ['AUTOSTART_WAIT: готово к записи', false, {}, { awaitsStart: true }],
  ['RECORDING: вас видят на карте', false, { recording: true, sendAgeSec: 90 }],
  ['RECORDING: позиция видна участникам', true, { recording: true, sendAgeSec: 90 }],
  ['RECORDING: не видят 2 мин', false, { recording: true, sendAgeSec: 91 }],
  ['RECORDING: трансляция выключена', false, { recording: true, transmitRevoked: true }],
  ['RECORDING: позиция скрыта', true, { recording: true, transmitOff: true }],
  ['PAUSED: на паузе', false, { recording: true, paused: true }],
  ['FINISHED: запись окончена', true, {}, { hasRecorded: true }],
  ['SUMMARY: запись окончена', false, {}, { hasRecorded: true, summary: {} }],
  ['PREPARING: готово к записи', false, {}, { hasRecorded: true }],
])('the rider reads "%s" (unified map: %p)', (text, unified, reading, facts = {}) => {
  const now = { ...NOTHING_YET, ...reading };
  const state = {
    reading: now,
    summary: null,
    saving: false,
    hasRecorded: false,
    awaitsStart: false,
    ...facts,
  };
  const phase = phaseOf(state, unified);
  const told = { phase, kind: 'ride', context: EVENT, reading: now, hasChoice: false, unified } as const;
  expect(`${phase}: ${statusOf(told)}`).toBe(text);
});
