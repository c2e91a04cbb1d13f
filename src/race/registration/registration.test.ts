import { classChangedWords, registeredWords } from './answers';
import { classesToChangeTo, metaLine, placesLine } from './classes';
import { readingOf } from './motorcycles';

const gold = (rest: object) => ({ id: 'g', name: 'GOLD', ...rest });

test.each([
  [10, 6, undefined, undefined],
  [10, 7, 'осталось 3 места', 'осталось 3 места'],
  [10, 9, 'последние 1 место', 'осталось 1 место'],
  [0, 0, 'мест нет', undefined],
  [null, 500, undefined, undefined],
])('of %s places %s are taken: "%s", and "%s" on the newer page', (maxRiders, registeredCount, ...lines) => {
  const cls = gold({ maxRiders, registeredCount });
  expect([placesLine(cls, 1)?.text, placesLine(cls, 2)?.text]).toEqual(lines);
  expect(classesToChangeTo([cls], 'other').length).toBe(maxRiders === 0 ? 0 : 1);
});

test('a class tells its laps and its time limit', () => {
  expect(metaLine(gold({ laps: 21, timeBarMin: 90 }), 1)).toBe('21 круг · лимит 1.5 ч');
  expect(metaLine(gold({ laps: 3, timeBarMin: 90 }), 2)).toBe('3 круга · лимит 1,5 ч');
  expect(metaLine(gold({ timeBarMin: 120 }), 2)).toBe('лимит 2 ч');
});

test.each([
  [1, { startNumber: 7 }, 'Стартовый номер: #7\n\nВсе документы загружены.'],
  [2, { startNumber: 7 }, 'Стартовый номер: 7'],
  [1, { missingDocs: ['MEDICAL', 'VISA'] }, 'Требуются документы:\nМедицинская справка\nVISA'],
  [2, { startNumber: 7, reapplied: true }, 'Организатор рассмотрит её ещё раз.\n\nСтартовый номер: 7'],
] as const)('generation %s tells of the answer %j', (generation, answer, body) => {
  expect(registeredWords(answer as never, generation).body).toBe(body);
});

test('a change of class without a new number names none', () => {
  expect(classChangedWords(null, 2).body).toBe('Оплата и документы сохранены.');
});

test('a reading is the number that the text begins with', () => {
  const typed = ['124,5', '12.5.3', ' 7h', '0', '', 'ч7', '-3', 'Infinity'];
  expect(typed.map(readingOf)).toEqual([124.5, 12.5, 7, 0, null, null, null, null]);
});
