import { rebased } from './rebased';

const sauna = { id: 'a', label: 'Баня', price: '500' };
const rent = { id: 'b', label: 'Прокат', price: '9000' };
const dinner = { id: 'c', label: 'Ужин', price: '700' };
const day = (title: string, km = '') => ({ title, km });

test.each<[string, from: unknown, mine: unknown, theirs: unknown, both: unknown]>([
  ['a text that only they changed', 'Тур', 'Тур', 'Большой тур', 'Большой тур'],
  ['a text that both changed', 'Тур', 'Мой', 'Их', 'Мой'],
  ['a text that I emptied', 'Тур', '', 'Их', ''],
  ['a field that nobody had filled', undefined, '', 'Их', 'Их'],
  [
    'two prices in two rows',
    [sauna, rent],
    [{ ...sauna, price: '600' }, rent],
    [sauna, { ...rent, price: '1' }],
    [
      { ...sauna, price: '600' },
      { ...rent, price: '1' },
    ],
  ],
  [
    'two fields of one row',
    [sauna],
    [{ ...sauna, price: '600' }],
    [{ ...sauna, label: 'Сауна' }],
    [{ id: 'a', label: 'Сауна', price: '600' }],
  ],
  ['a row from each', [sauna], [sauna, rent], [sauna, dinner], [sauna, dinner, rent]],
  ['my row that has arrived already', [sauna], [sauna, rent], [sauna, rent], [sauna, rent]],
  ['rows that each has deleted', [sauna, rent, dinner], [rent, dinner], [sauna, rent], [rent]],
  [
    'a row that they deleted while I wrote in it',
    [sauna, rent],
    [{ ...sauna, price: '1' }, rent],
    [rent],
    [rent, { ...sauna, price: '1' }],
  ],
  ['an order that I changed', [sauna, rent], [rent, sauna], [sauna, rent, dinner], [rent, sauna, dinner]],
  [
    'days of a programme, which are known by their place',
    [day('Заезд')],
    [day('Заезд'), day(''), day('Перевал')],
    [day('Заезд'), day('Брод', '40'), day('')],
    [day('Заезд'), day('Брод', '40'), day('Перевал')],
  ],
  ['plain values', ['душ', 'бар'], ['бар', 'баня'], ['душ', 'бар', 'Wi-Fi'], ['бар', 'Wi-Fi', 'баня']],
  [
    'a place, which is one value',
    { lat: 1, lng: 1 },
    { lat: 2, lng: 1 },
    { lat: 1, lng: 3, name: 'Брод' },
    { lat: 2, lng: 1 },
  ],
  [
    'what lies deeper',
    { stay: { name: '', amenities: [] } },
    { stay: { name: 'Кедр', amenities: [] } },
    { stay: { name: '', amenities: ['душ'] } },
    { stay: { name: 'Кедр', amenities: ['душ'] } },
  ],
])('%s', (_, from, mine, theirs, both) => {
  expect(rebased({ it: from }, { it: mine }, { it: theirs })).toEqual({ it: both });
});
