import { act, renderHook } from '@testing-library/react-native';

import {
  makeDockScrollHandler,
  registerScrollTop,
  scrollTopFor,
  setDockHidden,
  showDock,
  subscribeDock,
  useDockCompact,
} from './dock';

jest.mock('../session/unifiedMap', () => ({ UNIFIED_RUNTIME: true }));

test.each([
  ['never near the top of a list', [60, 139], false],
  ['not for a small stroke down', [139, 150, 162, 139], false],
  ['at once for a long one', [170], true],
  ['after several small ones', [139, 150, 160, 170], true],
  ['and is whole again after a stroke up', [300, 290, 276], false],
  ['not yet after a small one up', [300, 290, 277], true],
  ['and a turn begins the count anew', [300, 277, 280, 257], true],
  ['and is whole near the top', [300, 139], false],
])('scrolling makes the dock compact: %s', (_, offsets, compact) => {
  act(showDock);
  const { result } = renderHook(useDockCompact);
  const onScroll = makeDockScrollHandler();
  act(() => offsets.forEach((y) => onScroll({ nativeEvent: { contentOffset: { y } } })));
  expect(result.current).toBe(compact);
});

test('one screen that fails does not keep the dock’s change from the others', () => {
  const heard: boolean[] = [];
  const stops = [
    subscribeDock(() => {
      throw new Error('gone');
    }),
    subscribeDock((hidden) => heard.push(hidden)),
  ];
  setDockHidden(true);
  setDockHidden(true);
  showDock();
  stops.forEach((stop) => stop());
  setDockHidden(true);
  expect(heard).toEqual([true, false]);
});

test('a tab’s newest list scrolls to its top, though an older one leaves later', () => {
  const older = jest.fn();
  const newer = jest.fn(() => {
    throw new Error('unmounted');
  });
  const leave = registerScrollTop('index', older);
  const leaveToo = registerScrollTop('index', newer);
  leave();
  expect([scrollTopFor('index'), newer.mock.calls.length, older.mock.calls.length]).toEqual([true, 1, 0]);
  leaveToo();
  expect(scrollTopFor('index')).toBe(false);
});
