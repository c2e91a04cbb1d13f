import { buttonsOf, hintOf } from './moves';
import { digits } from './sheetForm';

const MECHANIC = { executor: { kind: 'mechanic' } };

test.each([
  ['owner', 'NEW', { chatId: 1 }, ['Написать', 'Отменить заявку'], false],
  ['owner', 'IN_WORK', {}, [], false],
  ['owner', 'READY', MECHANIC, ['Принять работы'], false],
  ['owner', 'READY', { chatId: 1 }, ['Написать'], true],
  ['owner', 'EXPIRED', { chatId: 1 }, ['Отправить другому'], false],
  ['owner', 'DONE', {}, ['Открыть журнал'], false],
  ['executor', 'NEW', { chatId: 1 }, ['Принять', 'Не могу'], false],
  [null, 'ACCEPTED', {}, ['Взял в работу', 'Готово', 'Не могу'], false],
  ['executor', 'ACCEPTED', { viaCrm: true }, ['Взял в работу', 'Не могу'], true],
  ['executor', 'IN_WORK', { viaCrm: true }, [], true],
  ['executor', 'READY', MECHANIC, [], false],
] as const)('the %s of a request that is %s, %j', (role, status, rest, labels, hasHint) => {
  const request = { role, status, ...rest };
  expect([buttonsOf(request).map(({ label }) => label), hintOf(request) !== null]).toEqual([labels, hasHint]);
});

test('a sum is sent as its digits, without its kopecks', () => {
  expect(['6 000 руб.', '1500,50', '1.500', 'нет', ''].map(digits)).toEqual([
    '6000',
    '1500',
    '1500',
    null,
    null,
  ]);
});
