import * as Haptics from 'expo-haptics';

import { haptic } from './haptics';

jest.mock('expo-haptics');

test.each([
  ['has no motor', () => Promise.reject(new Error('unavailable'))],
  [
    'has no such function',
    () => {
      throw new Error('unavailable');
    },
  ],
])('a phone that %s stays still', async (_, answer) => {
  jest.mocked(Haptics.selectionAsync).mockImplementation(answer);
  expect(() => haptic('selection')).not.toThrow();
  await Promise.resolve(); // a rejection that nobody catches would fail this test
});
