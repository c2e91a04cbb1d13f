/*
 * Checks that timeValue puts a field's time on the given day with seconds zeroed, and that
 * clockText pads the hour.
 */
import { clockText, timeValue } from './clock';

test.each([
  ['', '10:00'],
  [null, '10:00'],
  ['9:30', '09:30'],
  ['18:05:00', '18:05'],
])('a field that holds "%s" opens its clock at %s', (text, shown) => {
  const at = timeValue(text, new Date(2026, 5, 14, 23, 59, 59));
  expect(clockText({ hour: at.getHours(), minute: at.getMinutes() })).toBe(shown);
  expect([at.getDate(), at.getSeconds()]).toEqual([14, 0]);
});
