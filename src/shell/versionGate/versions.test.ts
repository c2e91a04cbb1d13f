/*
 * Checks blockOf's three outcomes: a block with the default message and empty store, a block with
 * the server's own texts, and none.
 */
import { blockOf } from './versions';

test('a block says what to do, also when the server does not', () => {
  expect(blockOf({ minVersion: '3' }, '2.7.0')).toEqual({
    message: 'Эта версия приложения устарела. Обновите приложение, чтобы продолжить.',
    store: '',
  });
  expect(blockOf({ minVersion: '3', message: 'Пора', android: 'https://s' }, '2.7.0')).toEqual({
    message: 'Пора',
    store: 'https://s',
  });
  expect(blockOf({}, '2.7.0')).toBeNull();
});
