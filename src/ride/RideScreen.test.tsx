/*
 * Draws the ride as the map tab embeds it, collects each overlay it hands out, and checks the
 * exact sequence after a redraw, a press on the layers button, two drifts, a press to locate and
 * an unmount.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { api } from '@/core/api/client';

import { type RideMapOverlay } from './map/overlay';
import { RideScreenCore } from './RideScreen';

jest.mock('expo-router', () => ({
  ...jest.requireActual<object>('expo-router'),
  useIsFocused: () => true,
  useLocalSearchParams: () => ({}),
}));
jest.mock('./useLive', () => ({ useLive: () => ({ focused: true, live: true }) }));
jest.mock('@/core/session/session', () => ({ useRequireAuth() {} }));
jest.mock('@/core/links/goBack', () => ({ useGoBack: () => () => {} }));
jest.mock('@/maps/offline/darkStyle', () => ({ cacheDarkStyle: async () => true }));

test('inside the map tab the ride hands over its route, and speaks again only when something has changed', async () => {
  const points = [55, 55.1].map((lat) => ({ lat, lng: 60 }));
  jest
    .spyOn(api, 'get')
    .mockImplementation(async (path) => (/community/.test(path) ? { track: { points } } : null));
  const handed: (RideMapOverlay | null)[] = [];
  const onOpenLayers = jest.fn();
  const view = () => (
    <RideScreenCore
      embedded
      embedParams={{ communityTrack: 7 }}
      onMapProps={(overlay) => handed.push(overlay)}
      onOpenLayers={onOpenLayers}
    />
  );
  const { rerender, unmount } = render(view());
  await act(() => new Promise((loaded) => setTimeout(loaded, 50)));
  const before = handed.at(-1)!;
  expect(before).toMatchObject({ gpxTracks: [{ id: 'ref', points }], mapStyle: null, headingUp: false });

  // Emptied so that only what follows the loading is compared: the redraw and the layers button
  // must add nothing.
  handed.length = 0;
  rerender(view());
  fireEvent.press(screen.getByLabelText('Слои карты'));
  expect(onOpenLayers).toHaveBeenCalled();
  act(() => before.onUserDrift());
  act(() => before.onUserDrift());
  act(() => before.onLocatePress());
  unmount();
  // Three entries for four steps: the second drift changes nothing, as userDrifted is already
  // true. toEqual compares functions by identity, so the overlay's callbacks must stay the same
  // ones too.
  expect(handed).toEqual([{ ...before, userDrifted: true }, { ...before, followResetKey: 1 }, null]);
});
