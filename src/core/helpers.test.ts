import { apiPath } from './api/apiPath';
import { webAddress } from './links/links';
import { newestWins } from './load/newestWins';
import { pressLock } from './load/pressLock';
import { own } from './ownKey';
import { newestWriter } from './state/serial';
import { decimalNumber, plural, money, ruNumber, wholeNumber } from './text/numbers';

test.each([
  ['42', '/events/42/consent'],
  ['a/../b', '/events/a%2F..%2Fb/consent'],
  ['..', '/events/%252E%252E/consent'],
  ['7?admin=1#x', '/events/7%3Fadmin%3D1%23x/consent'],
  ['КТМ \ud83c'.slice(3), '/events/%20%EF%BF%BD/consent'], // half an emoji, as a text cut to its length ends
])('the id %s stays inside its place in a path', (id, path) => {
  expect(apiPath`/events/${id}/consent`).toBe(path);
  expect(new URL(`https://host${path}`).pathname.endsWith('/consent')).toBe(true);
});

test.each([
  ['https://club.ru/x', 'https://club.ru/x'],
  [' club.ru:8080/meet ', 'https://club.ru:8080/meet'],
  ['javascript:alert(1)', null],
  ['file:///etc/passwd', null],
  ['intent://x', null],
  ['', null],
])('the link "%s" opens as %s', (text, address) => {
  expect(webAddress(text)).toBe(address);
});

test.each([
  [1, 'поездка'],
  [3, 'поездки'],
  [11, 'поездок'],
  [21, 'поездка'],
  [112, 'поездок'],
  [0, 'поездок'],
])('%i %s', (n, word) => {
  expect(plural(n, 'поездка', 'поездки', 'поездок')).toBe(word);
});

test('numbers are written and read as Russians do', () => {
  const plain = (text: string) => text.replace(/\s/g, ' ');
  expect([plain(money(12499.6)), plain(ruNumber(1234.56, 1))]).toEqual(['12 500 ₽', '1 234,6']);
  expect(['12 шт.', '-3', 'нет', ''].map(wholeNumber)).toEqual([12, -3, null, null]);
  expect(['3,5', '3.5', '1 200,50', '3,5,1', 'пять', ''].map(decimalNumber)).toEqual([
    3.5,
    3.5,
    1200.5,
    null,
    null,
    null,
  ]);
});

test('a table answers for its own rows only', () => {
  const table = { RACE: 'Гонка' };
  expect([own(table, 'RACE'), own(table, 'constructor'), own(table, null)]).toEqual([
    'Гонка',
    undefined,
    undefined,
  ]);
});

test('an answer counts only while nothing newer has been shown', () => {
  const answers = newestWins();
  const first = answers.ticket();
  const second = answers.ticket();
  expect([first(), second(), first(), second()]).toEqual([true, true, false, true]);
  const late = answers.ticket();
  answers.forget();
  expect(late()).toBe(false);
});

test('a second press does nothing until the work has ended in any way', async () => {
  const lock = pressLock();
  const work = jest.fn(() => Promise.reject(new Error('no network')));
  const first = lock.run(work);
  await lock.run(work);
  await expect(first).rejects.toThrow('no network');
  await expect(lock.run(work)).rejects.toThrow();
  expect(work).toHaveBeenCalledTimes(2);
});

test('one value is written at a time, and of those that wait only the newest', async () => {
  const written: number[] = [];
  const write = newestWriter(async (value: number) => {
    await Promise.resolve();
    written.push(value);
  });
  await Promise.all([write(1), Promise.resolve().then(() => Promise.all([write(2), write(3), write(4)]))]);
  expect(written).toEqual([1, 4]);
});
