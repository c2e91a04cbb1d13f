import { firstVersion, versionBelow } from './versions';

test.each([
  ['2.6.3', '2.7', true],
  ['2.6.3.0', '2.6.3', false],
  ['2.6.3', '2.6.3.0', false],
  ['2.10', '2.9', false],
  ['2', '2.0.1', true],
  ['2.6.3', '2.7-beta', false],
  [null, '2.7', false],
])('version %s is below %s: %s', (installed, least, below) => {
  expect(versionBelow(installed, least)).toBe(below);
});

test('the first source that knows a version names it', () => {
  expect(firstVersion([null, 'exposdk:56', ' 2.7.0 ', '2.6'])).toBe('2.7.0');
  expect(firstVersion([undefined, '2..7', '.2', ''])).toBeNull();
});
