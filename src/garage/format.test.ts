import { dateLong, dateShort, fmtHours, hoursWord, monthTitle, rub } from './format';
import { hoursField, typedHours, typedWhole } from './typed';

test.each([
  [1234.56, '1\u00a0234,6', 'моточаса'],
  [1.45, '1,5', 'моточаса'],
  ['7.25', '7,3', 'моточаса'],
  [1.04, '1,0', 'моточас'],
  [11, '11,0', 'моточасов'],
  [-5, '-5,0', 'моточасов'],
  ['', '0,0', 'моточасов'],
  ['abc', '—', 'моточаса'],
  [undefined, '—', 'моточаса'],
])('%j engine hours are "%s" %s', (hours, figure, word) => {
  expect([fmtHours(hours), hoursWord(hours)]).toEqual([figure, word]);
});

test.each([
  ['2024-03-05T12:00:00Z', ['5 марта 2024', '5 марта', 'Март 2024']],
  [null, ['', '', '']],
  ['вчера', ['', '', '']],
])('the date %j is written %j', (at, texts) => {
  expect([dateLong(at), dateShort(at), monthTitle(at)]).toEqual(texts);
});

test('money is whole roubles that stay on one line', () => {
  expect([rub(1234.5), rub(null)]).toEqual(['1\u00a0235\u00a0₽', '0\u00a0₽']);
});

test.each([
  ['12,5', 12.5, 12],
  ['12.5 м/ч', 12.5, 12],
  [' 150 000', 150_000, 150_000],
  ['1\u00a0200,75 ₽', 1200.75, 1200],
  [',5', 0.5, null],
  ['около 20', null, null],
  ['', null, null],
])('"%s" is typed as %j hours, or %j roubles', (text, hours, roubles) => {
  expect([typedHours(text), typedWhole(text)]).toEqual([hours, roubles]);
});

test('a field is filled with two decimals at most', () => {
  expect([0.1 + 0.2, 12.345, '40'].map(hoursField)).toEqual(['0.3', '12.35', '40']);
});
