import { buildLine, offlineMapsText, signOutWarning } from './texts';

const MB = 1_048_576;

test.each([
  [[], 'Скачанные районы'],
  [[{ bytes: 5 * MB }], '1 район · 5.0 МБ'],
  [[{ bytes: 15.4 * MB }, {}, {}, {}, {}], '5 районов · 15 МБ'],
])('the offline maps %j read "%s"', (packs, text) => {
  expect(offlineMapsText(packs)).toBe(text);
});

test.each([
  [0, 'Записанные треки и гараж останутся на месте'],
  [1, 'На телефоне лежит неотправленный трек. Они не пропадут'],
  [3, 'На телефоне лежат неотправленные треки: 3. Они не пропадут'],
])('signing out with %i waiting tracks says "%s…"', (tracks, text) => {
  expect(signOutWarning(tracks)).toContain(text);
});

test.each([
  [null, true, null, 'v— · встроенная сборка'],
  ['2.7.0', false, null, 'v2.7.0 · OTA 0123abcd'],
  ['2.7.0', false, new Date(2026, 5, 3, 18, 5), 'v2.7.0 · OTA 0123abcd · 03.06, 18:05'],
])('version %p, as installed: %p, made %p reads "%s"', (version, embedded, createdAt, line) => {
  expect(buildLine(version, { embedded, createdAt, updateId: '0123abcd-ef01' })).toBe(line);
});
