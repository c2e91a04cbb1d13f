/*
 * Tests how the renderer turns the native map's events into move callbacks, and what it tells the
 * camera. The mocked Map keeps its latest props in `native`, through which `send` plays the
 * phone's events. The mocked Camera adds the stop of each render to `stops`, which is never
 * emptied, so the tests read its last entry.
 */
import { type MapProps } from '@maplibre/maplibre-react-native';
import { render } from '@testing-library/react-native';

import MapRenderer from './MapRenderer';
import { type MapRendererProps, NO_PADDING } from './surface.types';

// The native map draws nothing here: the test sends its events as the phone does, and reads what it is told.
let native: MapProps;
const stops: object[] = [];
// `native` and `stops` are touched only when a component renders, by which time both exist.
jest.mock('@maplibre/maplibre-react-native', () => ({
  LogManager: { onLog: () => {} },
  Map: (props: MapProps) => {
    native = props;
    return props.children;
  },
  // The ref and the first view are taken out, so `stops` holds only what a render tells the
  // camera.
  Camera: ({ ref, initialViewState, ...stop }: { ref: { current: unknown }; initialViewState: object }) => {
    stops.push(stop);
    return null;
  },
}));

const props: MapRendererProps = {
  mapStyle: 'https://host/style.json',
  camera: { center: [60, 55], zoom: 12, duration: 300 },
  rotates: true,
  drawings: [],
  imagery: [],
  pins: [],
  onPress: jest.fn(),
  onDrawingPress: jest.fn(),
  onMoveStart: jest.fn(),
  onMoveEnd: jest.fn(),
  onLoad: jest.fn(),
  onFail: jest.fn(),
  onStyle: jest.fn(),
  attach: jest.fn(),
};
// The callbacks in `props` are shared by the rows: without this, one row would count the calls of
// another.
beforeEach(() => jest.clearAllMocks());

const send = (name: 'onRegionWillChange' | 'onRegionIsChanging' | 'onRegionDidChange', how: object) =>
  native[name]!({ nativeEvent: { center: [60, 55], zoom: 12, bearing: 0, ...how } } as never);

test.each([
  ['a finger', true, { userInteraction: true, animated: false }],
  ["the app's own move", false, { userInteraction: false, animated: true }],
  ["the app's own move under its other name", false, { userInteraction: true, animated: true }],
])('%s moves the map by hand: %s', (_, byHand, how) => {
  render(<MapRenderer {...props} />);
  send('onRegionWillChange', how);
  expect(props.onMoveStart).not.toHaveBeenCalled(); // a trembling finger gets no further
  // Two changes in one move must give a single start.
  send('onRegionIsChanging', how);
  send('onRegionIsChanging', how);
  // The end claims to be a gesture in every row, yet `onMoveEnd` must repeat the cause announced
  // at the beginning.
  send('onRegionDidChange', { userInteraction: true, animated: false });
  expect(jest.mocked(props.onMoveStart).mock.calls).toEqual([[byHand]]);
  expect(jest.mocked(props.onMoveEnd).mock.calls).toEqual([
    [{ center: [60, 55], zoom: 12, bearing: 0, padding: NO_PADDING }, byHand],
  ]);
});

test('a camera is told without what it leaves as it is', () => {
  const { rerender } = render(<MapRenderer {...props} />);
  rerender(<MapRenderer {...props} camera={null} />);
  expect(stops.at(-1)).toEqual({});
  rerender(<MapRenderer {...props} camera={{ box: [1, 2, 3, 4], pitch: undefined, duration: 0 }} />);
  // The box goes by the name of bounds and gets the default padding; a duration of 0 brings no
  // easing.
  expect(stops.at(-1)).toEqual({ bounds: [1, 2, 3, 4], padding: NO_PADDING, duration: 0 });
});
