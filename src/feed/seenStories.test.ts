import { act, renderHook } from '@testing-library/react-native';

import { noteStorySeen, useAllSeen } from './seenStories';

test('a ring fades with its last story, and lights up with a new one', () => {
  const group = (...ids: string[]) => ({ userId: '2', allSeen: false, stories: ids.map((id) => ({ id })) });
  const ring = renderHook(useAllSeen, { initialProps: group('1', '2') });
  const faded = [ring.result.current];
  for (const id of ['1', '2']) {
    act(() => noteStorySeen(id));
    faded.push(ring.result.current);
  }
  ring.rerender(group('1', '2', '3'));
  expect([...faded, ring.result.current]).toEqual([false, false, true, false]);
});
