/*
 * Checks what a double tap on "write" leaves on the screen: two `openDm` calls run at once, and
 * the paths and toasts they produce are collected in one list. A null reply and a 401 show nothing
 * at all.
 */
import { router } from 'expo-router';

import { api } from '@/core/api/client';
import { ApiError, noConnection } from '@/core/api/error';
import { setToastListener } from '@/ui/sheets/toasts';

import { openDm } from './openDm';

jest.mock('@/core/api/client', () => ({ api: { post: jest.fn() } }));
// The same mock object as `api`, so the implementation set on `api.post` below also answers
// `write.post`, which `openDm` calls.
jest.mock('@/core/api/write', () => ({ write: jest.requireMock('@/core/api/client').api }));
jest.mock('expo-router', () => ({ router: { navigate: jest.fn() } }));

test.each([
  [{ chat: { id: '5/1' } }, ['/chat/5%2F1']],
  [null, []],
  [new ApiError('Пишут только друзья', 403), ['Пишут только друзья']],
  [new ApiError('Войдите в приложение', 401), []],
  [noConnection(), ['Не получилось открыть чат. Проверьте связь и попробуйте ещё раз.']],
])('a double tap on "write", answered %j, shows %j', async (answer, expected) => {
  const shown: unknown[] = [];
  const forget = setToastListener(({ text }) => shown.push(text));
  jest.mocked(router.navigate).mockImplementation((path) => shown.push(path));
  jest
    .mocked(api.post)
    .mockImplementation(() => (answer instanceof Error ? Promise.reject(answer) : Promise.resolve(answer)));
  // The first call marks the user before it waits, so the second returns at once and one entry is
  // expected, not two.
  await Promise.all([openDm(2), openDm(2)]);
  forget();
  expect(shown).toEqual(expected);
});
