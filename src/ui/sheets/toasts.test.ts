/*
 * Checks which toasts reach a host, in what form, and for how long they stay. A listener stands in
 * for the host and collects in `shown` whatever showToast and showError deliver. It is added
 * before each test and taken out after it, because the stack of hosts lives as long as the module.
 */
import { AccessibilityInfo } from 'react-native';

import { ApiError } from '@/core/api/client';

import { readUndoTime } from '../undoTime';
import { setToastListener, showError, showToast, type ToastMessage, toastTime } from './toasts';

const shown: ToastMessage[] = [];
let stop = () => {};
beforeEach(() => {
  shown.length = 0;
  stop = setToastListener((toast) => shown.push(toast));
});
// Wrapped, so that `stop` is looked up after the test; passed directly, it would remain the empty
// function from above.
afterEach(() => stop());

test.each([
  ['ok', 10, false, 2200],
  ['ok', 19, false, 2245],
  ['ok', 10, true, 4500],
  ['danger', 10, false, 4500],
  ['info', 100, false, 6700],
  ['ok', 200, false, 7000],
] as const)('a toast "%s" of %i characters (action: %p) stays %i ms', (tone, length, acts, ms) => {
  const action = acts ? { label: 'Отменить', onPress() {} } : null;
  // 19 characters give 1200 + 55 × 19 = 2245; 10 give 1750, raised to 2200; 200 give 12200, cut to
  // 7000.
  expect(toastTime({ tone, text: 'я'.repeat(length), action })).toBe(ms);
});

test('what can be undone stays as long as the phone’s settings ask', async () => {
  const text = 'Готово';
  const action = { label: 'Отменить', onPress() {} };
  jest.spyOn(AccessibilityInfo, 'getRecommendedTimeoutMillis').mockResolvedValueOnce(30_000);
  await readUndoTime();
  // The phone's wish is applied after the 7000 ms cap, and only where there is an action.
  expect([action, null].map((offered) => toastTime({ tone: 'ok', text, action: offered }))).toEqual([
    30_000, 2200,
  ]);
  // The 30 seconds are kept in a module variable; a second reading, with the one-time answer used
  // up, replaces them.
  await readUndoTime();
});

test('a toast without a text shows nothing, and an action that cannot run is left out', () => {
  showToast('');
  showToast(null);
  showToast({ tone: 'danger' });
  expect(shown).toEqual([]);
  showToast({ text: 'Готово', action: { label: '', onPress() {} } });
  expect(shown).toMatchObject([{ text: 'Готово', tone: 'ok', action: null }]);
});

test('a failure that another screen already deals with shows nothing', () => {
  const stepUp = Object.assign(new ApiError('Нужен код', 403), { needStepUp: true });
  expect(showError(new ApiError('x', 401))).toBe(false);
  expect(showError(stepUp)).toBe(false);
  expect(shown).toEqual([]);
  expect(showError(new ApiError('Только для судей', 403))).toBe(true);
  expect(shown).toMatchObject([{ text: 'Только для судей', tone: 'danger' }]);
});
