/*
 * Checks the pause between incoming cues, with sound and haptics mocked.
 */
import { haptic } from '@/platform/device/haptics';
import { playSound } from '@/platform/sound/sounds';

import { incoming } from './cues';

jest.mock('@/platform/device/haptics');
jest.mock('@/platform/sound/sounds');

test('messages that come within a second are one cue', () => {
  jest.useFakeTimers();
  incoming();
  jest.advanceTimersByTime(600);
  incoming();
  expect(playSound).toHaveBeenCalledTimes(1);
  // It is now 1100 ms since the first cue; the dropped one at 600 did not start the second anew.
  jest.advanceTimersByTime(500);
  incoming();
  expect(playSound).toHaveBeenCalledTimes(2);
  expect(haptic).toHaveBeenCalledTimes(2);
});
