/*
 * Drives OstraMap through a map surface held in memory: a test renders the map, reports the
 * gestures and events that a real surface would, and reads back the camera, style, pins and
 * drawings that were handed to it. Files, network and tile server are replaced as well, and the
 * clock is faked, so that delays are checked to the millisecond. Each test starts with `show`,
 * which brings the map to the point where its style stands but its load has not been reported.
 */
import { act, render, screen, userEvent } from '@testing-library/react-native';
import { NavigationContext } from 'expo-router/react-navigation';
import { type ReactElement } from 'react';

import { track } from '@/core/session/appEvents';
import { locationService } from '@/platform/location/location';
import { shownMap } from '@/platform/map/MapSurface.memory';
import { type MapView, NO_PADDING } from '@/platform/map/surface.types';
import { documents } from '@/platform/storage/files';
import { FALLBACK_API_URL, WEB_ORIGIN } from '@/settings';

import { MAP_STYLE_3D_URL, MAP_STYLE_DARK_URL, MAP_STYLE_URL } from '../mapStyles';
import OstraMap from './OstraMap';
import { type OstraMapProps } from './types';

jest.mock('@/core/session/appEvents', () => ({ track: jest.fn() }));
// Jest lifts these calls above the imports, so a factory cannot use an imported name and requires
// its module itself.
jest.mock('@/platform/map/MapSurface', () => require('@/platform/map/MapSurface.memory'));
jest.mock('@/platform/storage/files', () => ({
  documents: require('@/platform/storage/files.memory').memoryFiles(),
}));
jest.mock('@/platform/map/tileServer', () => ({ tileServer: { start: async () => 'tiles://packs' } }));
/**
 * The `mock` prefix is what lets a lifted factory name this variable. Its fields are read inside
 * the functions, not when the factory runs. `tell` becomes the listener that subscribed last,
 * through which a test announces a change of the network.
 */
const mockNetwork = { online: true, tell: (_online: boolean) => {} };
jest.mock('@/platform/network/network', () => ({
  isReachable: async () => mockNetwork.online,
  onNetworkChange(listener: typeof mockNetwork.tell) {
    mockNetwork.tell = listener;
    return () => {};
  },
}));
/**
 * Attached to the surface by `show`, it records the single moves sent there; the position being
 * followed is read from `camera` instead.
 */
const moves = jest.fn();
/**
 * The properties of the usage events, in the order they were sent.
 */
const events = () => jest.mocked(track).mock.calls.map(([, props]) => props as Record<string, string>);

const RIDER = { lat: 55, lng: 60 };
/**
 * The centre is [lng, lat], the other way round than RIDER. The longitude stays at 60, so the pans
 * below go north and south only.
 */
const view = (lat: number, zoom = 16): MapView => ({
  center: [60, lat],
  zoom,
  bearing: 0,
  padding: NO_PADDING,
});
/**
 * The `true` marks both ends of the move as the user's own gesture.
 */
const pan = (lat: number, zoom?: number) =>
  act(() => {
    shownMap().onMoveStart(true);
    shownMap().onMoveEnd(view(lat, zoom), true);
  });
/**
 * The asynchronous form lets promises settle between the timers, so `wait(0)` finishes pending
 * work without moving the clock.
 */
const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

async function show(element: ReactElement) {
  const shown = render(element);
  // The surface exists only once the map is rendered, so it is attached and reports its style
  // after that.
  act(() => {
    shownMap().attach(moves);
    shownMap().onStyle();
  });
  await wait(0);
  return shown;
}

beforeEach(() => {
  jest.useFakeTimers();
  // This empties the records of calls but leaves the implementations of the mocks in place.
  jest.clearAllMocks();
});
afterEach(() => jest.useRealTimers());

const follow = { manualCamera: true, recenterTo: RIDER };

test('a rider who looks around is followed again 5 s after the last gesture', async () => {
  const [onUserDrift, onUserResume] = [jest.fn(), jest.fn()];
  await show(<OstraMap {...follow} onUserDrift={onUserDrift} onUserResume={onUserResume} />);
  expect(shownMap().camera).toMatchObject({ center: [60, 55], zoom: 16, duration: 700 });
  // By now the first flight of 700 ms is over, and the camera follows in shorter steps of 300 ms.
  await wait(900);
  expect(shownMap().camera).toMatchObject({ duration: 300 });

  pan(55.01, 14);
  expect(shownMap().camera).toBeNull();
  // The second pan comes 1000 ms before the first one's 5 s are over and starts them anew. Had it
  // not, the follow would resume 1000 ms after that pan, and the check at 4999 ms would fail.
  await wait(4000);
  pan(55.02, 14);
  await wait(4999);
  expect(onUserResume).not.toHaveBeenCalled();
  await wait(1);
  expect(onUserDrift).toHaveBeenCalledTimes(2);
  expect(onUserResume).toHaveBeenCalledTimes(1);
  // The centre goes back to the rider, but the zoom of 14 that the pan chose is kept.
  expect(shownMap().camera).toMatchObject({ center: [60, 55], zoom: 14 });
});

test("the owner's reset follows at once, at the first zoom", async () => {
  const { rerender } = await show(<OstraMap {...follow} followResetKey={0} />);
  await wait(900);
  pan(55.01, 14);
  rerender(<OstraMap {...follow} followResetKey={1} />);
  // No time has passed since the new key came. The zoom is 16 again, unlike after a resume by the
  // clock, which keeps that of the pan.
  expect(shownMap().camera).toMatchObject({ zoom: 16 });
});

test('a new position of the rider leaves tracks and pins as they are', async () => {
  const points = [RIDER, { lat: 55.1, lng: 60.1 }];
  const props: OstraMapProps = { ...follow, gpxPoints: points, gpxTracks: [{ id: 'a', points }] };
  const { rerender } = await show(<OstraMap {...props} />);
  const before = shownMap().drawings;
  // The array and the track in it are new objects, while the points are the same list, so a
  // comparison of the outer objects alone would draw the track again.
  rerender(<OstraMap {...props} gpxTracks={[{ id: 'a', points }]} recenterTo={{ lat: 55.001, lng: 60 }} />);
  expect(shownMap().camera).toMatchObject({ center: [60, 55.001] });
  // The check is on identity: a drawing built anew with equal content would fail it.
  shownMap().drawings.forEach((drawing, i) => expect(drawing).toBe(before[i]));
});

test('a box to look at is shown once for each key', async () => {
  const focus = (key: number): OstraMapProps => ({
    focusBounds: { bounds: [1, 2, 3, 4], key, padding: { top: 7 } },
  });
  const { rerender } = await show(<OstraMap {...focus(1)} />);
  // An equal box in a new object, with the same key, must not move the map a second time.
  rerender(<OstraMap {...focus(1)} />);
  // Only `top` was given; the other three sides are filled in from the map's own padding.
  expect(moves.mock.calls).toEqual([
    [{ box: [1, 2, 3, 4], padding: { top: 7, bottom: 120, left: 60, right: 60 }, duration: 500 }],
  ]);
  rerender(<OstraMap {...focus(2)} />);
  expect(moves).toHaveBeenCalledTimes(2);
});

test('the relief tilts the map once, when its style stands or after 1.2 s', async () => {
  await show(<OstraMap theme="dark" />);
  const user = userEvent.setup({ advanceTimers: jest.advanceTimersByTime });
  // This move is not the user's, yet the map has to remember it: the relief starts from its centre
  // and zoom, with no flight.
  act(() => shownMap().onMoveEnd(view(55, 11), false));
  await user.press(screen.getByLabelText('Объёмный рельеф'));
  expect(shownMap().camera).toMatchObject({ center: [60, 55], zoom: 11, duration: 0 });
  act(() => shownMap().onStyle());
  // The style stood before the 1.2 s were over, so the tilt has come already. Waiting past that
  // limit shows that the timer does not bring a second one.
  await wait(2000);
  expect(moves.mock.calls).toEqual([[{ pitch: 55, duration: 600 }]]);
  await user.press(screen.getByLabelText('Объёмный рельеф'));
  // No style is reported this time, so the tilt back to 0 comes from the timer.
  await wait(1200);
  expect(moves).toHaveBeenLastCalledWith({ pitch: 0, duration: 600 });
});

// A style given by the owner takes the choice away even when it is empty and the theme is dark.
test.each<[string, OstraMapProps, boolean]>([
  ['a dark map', { theme: 'dark' }, true],
  ['a light map in the dark appearance', {}, false],
  ["the owner's style", { theme: 'dark', mapStyle: {} }, false],
])('relief and satellite can be chosen on %s: %s', async (_, props, shown) => {
  await show(<OstraMap {...props} />);
  expect(Boolean(screen.queryByLabelText('Спутниковый снимок'))).toBe(shown);
});

test('a press chooses a point, or closes the card of the last pin', async () => {
  const onMapPress = jest.fn();
  const checkpoints = [{ id: 1, type: 'CP', name: 'Брод', order: 1, ...RIDER }];
  const { rerender } = await show(<OstraMap checkpoints={checkpoints} />);
  act(() => shownMap().pins[0]!.onPress!());
  expect(screen.getByText('55.00000, 60.00000')).toBeTruthy();
  act(() => shownMap().onPress([60, 55]));
  expect(screen.queryByText('Брод')).toBeNull();
  // In select mode the press goes to the owner, turned from [lng, lat] into named fields.
  rerender(<OstraMap checkpoints={checkpoints} selectMode onMapPress={onMapPress} />);
  act(() => shownMap().onPress([60.5, 55.5]));
  expect(onMapPress).toHaveBeenCalledWith({ lat: 55.5, lng: 60.5 });
});

describe('a style that does not load', () => {
  const style = { version: 8, name: 'copy' };
  const asked = (answer: (url: string) => Promise<Response>) =>
    jest.spyOn(globalThis, 'fetch').mockImplementation((url) => answer(String(url)));
  // Holds only for addresses that begin with WEB_ORIGIN, whose length is cut off.
  const pathOf = (url: string) => url.slice(WEB_ORIGIN.length);

  test('is fetched from the other host, and serves every later map', async () => {
    const fetch = asked(async () => new Response(JSON.stringify(style)));
    await show(<OstraMap />);
    act(() => shownMap().onFail());
    await wait(0);
    // The failed address was on WEB_ORIGIN, so only the other host is asked.
    expect(fetch.mock.calls.map(([url]) => url)).toEqual([FALLBACK_API_URL + pathOf(MAP_STYLE_URL)]);
    expect(shownMap().mapStyle).toEqual(style);
    expect(events().map(({ kind, reason, via }) => [kind, reason, via])).toEqual([
      ['fail', undefined, undefined],
      ['style_fallback', 'fail', FALLBACK_API_URL],
    ]);
    // A second map, which has reported no failure of its own, gets the fetched style: the copy
    // outlives the map that asked for it.
    await show(<OstraMap key="later" />);
    expect(shownMap().mapStyle).toEqual(style);
  });

  test('nor its copy: the map asks no more in this run', async () => {
    const fetch = asked(async () => new Response('', { status: 502 }));
    // The dark style has an address of its own, so the copy kept by the test above does not answer
    // for it.
    await show(<OstraMap theme="dark" />);
    // `show` reports a style but no load, so the 12 s run out and count as a failure. Both hosts
    // are then asked in turn.
    await wait(12_000);
    expect(fetch.mock.calls.map(([url]) => url)).toEqual(
      [FALLBACK_API_URL, WEB_ORIGIN].map((host) => host + pathOf(MAP_STYLE_DARK_URL)),
    );
    // A further failure is still recorded as an event, but brings no third request, and the map
    // keeps its plain address.
    act(() => shownMap().onFail());
    await wait(0);
    expect(fetch).toHaveBeenCalledTimes(2);
    expect(shownMap().mapStyle).toBe(MAP_STYLE_DARK_URL);
    expect(events().map(({ kind }) => kind)).toEqual(['not_loaded_12s', 'style_fallback_failed', 'fail']);
  });

  test('is given up only where the map has not come', async () => {
    const fetch = asked(async () => new Response(''));
    await show(<OstraMap mapStyle={MAP_STYLE_3D_URL} />);
    expect(screen.getByText('Загрузка карты…')).toBeTruthy();
    // The load is what ends the wait: the 12 s that follow pass without a request.
    act(() => shownMap().onLoad());
    expect(screen.queryByText('Загрузка карты…')).toBeNull();
    await wait(12_000);
    expect(fetch).not.toHaveBeenCalled();
  });
});

test('a trail that brings only the place of its icon is drawn, also without a main track', async () => {
  const trail = { id: '7', trail: 'thin', iconAt: RIDER } as const;
  // The first track has a place for its icon but no points, the second has neither; the second
  // must not keep the first from being drawn.
  await show(<OstraMap {...follow} overviewMode gpxPoints={null} gpxTracks={[trail, { id: 'none' }]} />);
  expect(shownMap().pins.map(({ id }) => id)).toContain('trail-ic-7');
});

test('a map that is out of sight does not keep the GPS on', async () => {
  // The function that `watch` resolves to, and which ends the watch when called.
  const end = jest.fn();
  jest.spyOn(locationService.inUse, 'ask').mockResolvedValueOnce(true);
  // A first position that cannot be had must not keep the watch from starting.
  jest.spyOn(locationService, 'current').mockRejectedValueOnce(new Error('no fix yet'));
  jest.spyOn(locationService, 'watch').mockResolvedValueOnce(end);
  // Only the two members of the navigation object given here exist, hence the cast. The focus
  // changes by rendering again with a new value.
  const mapOn = (focused: boolean) => (
    <NavigationContext value={{ isFocused: () => focused, addListener: () => () => {} } as never}>
      <OstraMap showUserLocation />
    </NavigationContext>
  );
  const { rerender } = await show(mapOn(true));
  expect(end).not.toHaveBeenCalled();
  rerender(mapOn(false));
  await wait(0);
  expect(end).toHaveBeenCalled();
});

test('without a network the map is drawn from the pack of the place it shows', async () => {
  // The description has no `eventId`, since readPacks takes it from the name of the folder. The
  // address `stored` has to give way to one on the tile server.
  const putPack = (key: string, bbox: number[]) =>
    documents.write(
      `offline/${key}/meta.json`,
      JSON.stringify({ bbox, style: { sources: { omt: { url: 'stored' } } } }),
    );
  await putPack('north', [60, 56, 61, 57]);
  await putPack('south', [60, 54, 61, 55]);
  mockNetwork.online = false;
  // Latitude 54.5 lies in the box of `south`, from 54 to 55, and the pan to 56.5 below lies in
  // that of `north`, from 56 to 57.
  await show(<OstraMap initialRegion={{ lat: 54.5, lng: 60.5 }} />);
  expect(JSON.stringify(shownMap().mapStyle)).toContain('packs/south/map.pmtiles');
  pan(56.5, 12);
  await wait(0);
  expect(JSON.stringify(shownMap().mapStyle)).toContain('packs/north/map.pmtiles');

  // The flag alone only changes what `isReachable` answers; the map learns of it through `tell`.
  // It also stays as set here for whatever test runs next, since `beforeEach` does not reset it.
  mockNetwork.online = true;
  act(() => mockNetwork.tell(true));
  await wait(0);
  expect(JSON.stringify(shownMap().mapStyle)).not.toContain('packs');
});
