/*
 * Steps a fake clock by seconds and checks the number shown; the second 0 proves that it never
 * goes below.
 */
import { act, render, screen } from '@testing-library/react-native';

import { UndoPill } from './UndoPill';

test('the time to undo is counted in whole seconds, down to 0', () => {
  jest.useFakeTimers();
  render(<UndoPill />);
  for (const seconds of [5, 4, 3, 2, 1, 0, 0]) {
    screen.getByText(String(seconds));
    act(() => jest.advanceTimersByTime(1000));
  }
});
