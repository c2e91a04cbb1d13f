import { act, renderHook } from '@testing-library/react-native';
import { AppState } from 'react-native';

import { useSteadyLoad } from './steadyLoad';

test('it asks again and again, and at once when the app comes back', async () => {
  jest.useFakeTimers();
  let turn!: (state: string) => void;
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    turn = listener as never;
    return { remove: () => {} } as never;
  });
  const load = jest.fn(async (show: (data: object) => void) => show({ alerts: [{ id: 1 }] }));
  const { result, unmount } = renderHook(() => useSteadyLoad('/events/7/sos', 10_000, load));
  await act(() => jest.advanceTimersByTimeAsync(10_000));
  const before = result.current.data;
  await act(() => jest.advanceTimersByTimeAsync(10_000));
  expect(load).toHaveBeenCalledTimes(3);
  expect(result.current.data).toBe(before); // nothing new

  await act(async () => turn('background'));
  await act(async () => turn('active'));
  expect(load).toHaveBeenCalledTimes(4);
  unmount();
  await jest.advanceTimersByTimeAsync(20_000);
  expect(load).toHaveBeenCalledTimes(4);
});
