/*
 * Checks that the opening frame takes in late providers just as it does early ones, and that it is
 * set without them once the wait is over. The hook runs against a tab from `createTab`, and its
 * result is read from the tab's state.
 */
import { act, renderHook } from '@testing-library/react-native';

import { type MapProvider } from '../records';
import { createTab } from '../tab';
import { useOpening } from './useOpening';

jest.mock('expo-router', () => ({
  // No link is named: a track or spot id would keep the opening frame from being set.
  useLocalSearchParams: () => ({}),
  useNavigation: () => ({ setParams: () => {} }),
}));
jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));

const SPOTS = [55, 55.2].map((lat) => ({ id: lat, name: '', center: { lat, lng: 60 }, tracks: 1 }));
const BEYOND = { id: 1, lat: 55.3, lng: 60 } as MapProvider;

test('the first look takes in the places that come after the spots, but does not wait for them long', () => {
  jest.useFakeTimers();
  // The position is null, not undefined, for undefined would hold the first look back.
  const open = (providers: MapProvider[] | null) => {
    const tab = createTab();
    const { rerender } = renderHook((places: MapProvider[] | null) => useOpening(tab, SPOTS, places, null), {
      initialProps: providers,
    });
    return { rerender, target: () => tab.state.get().target };
  };
  const known = open([BEYOND]);
  const late = open(null);
  expect(late.target()).toBeNull();
  late.rerender([BEYOND]);
  expect(late.target()).toEqual(known.target());

  const never = open(null);
  act(() => jest.advanceTimersByTime(2000));
  expect(never.target()).toMatchObject({ lat: expect.any(Number) });
});
