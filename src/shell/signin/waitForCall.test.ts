/*
 * Drives `waitForCall` on fake timers, with the app's state and the server's answer in the test's
 * hands. A new wait begins before each test, and its callbacks write to the one list `told`, so
 * the tests can compare what was reported and in which order.
 */
import { AppState, type AppStateStatus } from 'react-native';

import { ApiError } from '@/core/api/client';

import { waitForCall } from './waitForCall';

jest.mock('expo-router', () => ({}));
const silence = () => Promise.reject(new ApiError('Нет соединения с сервером'));
const nothingYet = async () => ({});

let told: string[];
let checks: number;
let answer: () => Promise<{ token?: string }>;
let changeTo: (state: AppStateStatus) => void;

beforeEach(() => {
  jest.useFakeTimers();
  AppState.currentState = 'active';
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    // The state is set before the listener runs, because `waitForCall` reads
    // `AppState.currentState` again before it asks.
    changeTo = (state) => listener((AppState.currentState = state));
    return { remove() {} } as ReturnType<typeof AppState.addEventListener>;
  });
  told = [];
  checks = 0;
  waitForCall(
    () => {
      // `answer` is looked up at each check, so a test can change the reply midway.
      checks++;
      return answer();
    },
    {
      onLate: () => told.push('late'),
      onToken: (token) => told.push(token),
      onEnd: (reason) => told.push(reason),
    },
  );
});
afterEach(() => jest.useRealTimers());

/**
 * A round is as long as the polling interval. The async variant also lets the promises of a check
 * settle before the next timer fires.
 */
const wait = (rounds: number) => jest.advanceTimersByTimeAsync(rounds * 3000);

test('the call is late from the seventh check on, and the wait ends with the fortieth', async () => {
  answer = nothingYet;
  await wait(6);
  expect(told).toEqual([]);
  await wait(1);
  expect(told).toEqual(['late']);
  await wait(50);
  expect(checks).toBe(40);
  expect(told.at(-1)).toBe('Время ожидания истекло. Запросите звонок заново.');
});

// Five silent checks, one reply and five more silent ones do not end the wait, as the reply sets
// the count back to 0. The twelfth check is the sixth silent one in a row.
test('six checks in a row without a reply end the wait, five do not', async () => {
  answer = silence;
  await wait(5);
  answer = nothingYet;
  await wait(1);
  answer = silence;
  await wait(5);
  expect(told).not.toContain('Нет связи с сервером. Проверьте интернет и запросите звонок заново.');
  await wait(1);
  expect(told).toContain('Нет связи с сервером. Проверьте интернет и запросите звонок заново.');
});

test('the server can end it', async () => {
  answer = () => Promise.reject(new ApiError('Звонок устарел', 410));
  await wait(3);
  expect([checks, told]).toEqual([1, ['Звонок устарел']]);
});

test('in the dialler nothing is asked or counted, and the return asks at once', async () => {
  answer = silence;
  await wait(5);
  changeTo('background');
  await wait(20);
  expect(checks).toBe(5);
  answer = async () => ({ token: 'in' });
  changeTo('active');
  // Advancing by 0 ms reaches no interval, so the sixth check can only come from the return to the
  // app.
  await jest.advanceTimersByTimeAsync(0);
  expect([checks, told]).toEqual([6, ['in']]);
});

test('a check that takes long is not asked a second time', async () => {
  // A promise that never settles keeps the first check open, and the next three rounds are
  // skipped.
  answer = () => new Promise(() => {});
  await wait(4);
  expect(checks).toBe(1);
});
