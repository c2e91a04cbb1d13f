/*
 * Checks that searches ignore letter case, outer spaces and ё, and that a prepared text is reused
 * by later searches.
 */
import { matches, searchable } from './names';

test.each([
  ['артем', true],
  [' КЕДР ', true],
  ['', true],
  ['ktm', false],
])('"%s" is found: %s', (query, isFound) => expect(matches(query, null, 'Артём Кедров')).toBe(isFound));

test('a list is prepared for searches once, and what is typed once a search', () => {
  const riders = Array.from({ length: 300 }, (_, i) => `Райдер №${i}`);
  // Each text that is not yet kept costs one call, so counting calls counts preparations.
  const lower = jest.spyOn(String.prototype, 'toLowerCase');
  const search = (query: string) => riders.filter((rider) => matches(query, rider)).length;
  // №29 and №290 to №299 make the 11.
  expect([search('райд'), search('Райдер №29')]).toEqual([300, 11]);
  expect(lower).toHaveBeenCalledTimes(riders.length + 2 - 1); // the second text is a rider, too
  lower.mockRestore();
  expect(searchable(null)).toBe('');
});
