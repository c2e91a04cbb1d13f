import { act, renderHook } from '@testing-library/react-native';
import { AppState } from 'react-native';

import { useNow } from './useNow';

test('a screen learns of a new minute within seconds, and of a new day as soon as the phone is looked at', async () => {
  jest.useFakeTimers({ now: Date.parse('2026-06-12T20:59:55Z') });
  AppState.currentState = 'active';
  const turn = jest.spyOn(AppState, 'addEventListener');
  const { result } = renderHook(useNow);
  const seen = () => new Date(result.current).toISOString().slice(5, 16);
  expect(seen()).toBe('06-12T20:59');
  await act(() => jest.advanceTimersByTimeAsync(10_000));
  expect(seen()).toBe('06-12T21:00');

  const follow = turn.mock.calls[0]![1];
  follow('background');
  jest.setSystemTime(Date.parse('2026-06-13T05:00:30Z'));
  await act(async () => follow('active'));
  expect(seen()).toBe('06-13T05:00');
});
