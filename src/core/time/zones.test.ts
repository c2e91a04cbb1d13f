/*
 * Turns wall times in named zones into instants, and instants back into days and texts, against
 * fixed results. The rows cover a change of clocks, malformed times, unknown zones and the end of
 * the calendar.
 */
import { dateInZone, fmtDateZ, fmtTimeZ, isSameDayInZone, safeTz, zonedWallToUtcISO } from './zones';

// A time that does not match the pattern counts as midnight: 10.30 in Kamchatka, twelve hours
// ahead, gives 12:00 UTC of the day before.
test.each([
  ['2025-05-01', '10:00', 'Asia/Yekaterinburg', '2025-05-01T05:00:00.000Z'],
  ['2025-05-01T22:00:00Z', null, 'Europe/Moscow', '2025-04-30T21:00:00.000Z'],
  ['2025-05-01', '9:30', null, '2025-05-01T04:30:00.000Z'],
  ['2025-05-01', '10.30', 'Asia/Kamchatka', '2025-04-30T12:00:00.000Z'],
  ['2025-05-01', '10:30:15', 'Europe/Moscow', '2025-05-01T07:30:00.000Z'],
  ['2025-03-30', '02:30', 'Europe/Berlin', '2025-03-30T01:30:00.000Z'], // skipped by the clocks
  ['2025-03-30', '10:00', 'Europe/Berlin', '2025-03-30T08:00:00.000Z'],
  ['2025-05-01', '10:00', 'Mars/Base', new Date(2025, 4, 1, 10).toISOString()],
  ['2025-02-30', '10:00', 'Europe/Moscow', '2025-02-30T10:00:00.000Z'],
  ['', '10:00', 'Europe/Moscow', null],
])('%s at %s in %s is %s', (date, time, zone, instant) => {
  expect(zonedWallToUtcISO(date, time, zone)).toBe(instant);
});

// 22:00 UTC on the last day of 9999 is already the year 10000 in Moscow: no day is given for it,
// yet the formatters still write a text.
test.each([
  ['2025-04-30T21:00:00.000Z', 'Europe/Moscow', '2025-05-01', '1 мая 00:00'],
  ['2025-04-30T21:00:00.000Z', 'Europe/Kaliningrad', '2025-04-30', '30 апреля 23:00'],
  ['2025-04-30T21:00:00.000Z', '', '2025-05-01', '1 мая 02:00'],
  ['вчера', 'Europe/Moscow', null, ' '],
  ['9999-12-31T22:00:00.000Z', 'Europe/Moscow', null, '1 января 01:00'],
  ['+275760-09-13T00:00:00.000Z', 'Europe/Moscow', null, '13 сентября 03:00'],
  [null, 'Europe/Moscow', null, ' '],
])('%s in "%s" falls on %s and reads "%s"', (instant, zone, day, text) => {
  expect(dateInZone(instant, zone)).toBe(day);
  expect(isSameDayInZone(instant, instant, zone)).toBe(day !== null);
  expect(`${fmtDateZ(instant, zone)} ${fmtTimeZ(instant, zone)}`).toBe(text);
});

// The formatter falls back to the phone's own zone, so a locally built 09:05 reads the same on any
// machine.
test('a zone that the phone does not know breaks nothing', () => {
  const morning = new Date(2025, 4, 1, 9, 5);
  expect([safeTz('Mars/Base'), safeTz('Europe/Moscow')]).toEqual(['Asia/Yekaterinburg', 'Europe/Moscow']);
  expect([fmtTimeZ(morning, 'Mars/Base'), dateInZone(morning, 'Mars/Base')]).toEqual(['09:05', null]);
});
