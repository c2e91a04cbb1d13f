/*
 * Runs the hook and both ways of asking against the server's own `weatherAnswer`, with files in
 * memory and a clock that moves by hand. The spy on `api.get` stands where the network would be,
 * so the tests can count requests, silence them or make them fail. Remembered and saved days are
 * module state and pass from test to test.
 */
import { act, renderHook } from '@testing-library/react-native';

import { api } from '@/core/api/client';
import { documents } from '@/platform/storage/files';
import { weatherAnswer } from '@server/api/events/weather';

import { useWeather } from './useWeather';
import { getDayWeather, getForecastBatch } from './weather';

// The factory requires its module itself, because Jest lifts the mock above the imports.
jest.mock('@/platform/storage/files', () => ({
  documents: jest.requireActual('@/platform/storage/files.memory').memoryFiles(),
}));

const HOUR_MS = 3_600_000;
const get = jest.spyOn(api, 'get');
const answer = async (path: string) => weatherAnswer(new URLSearchParams(path.split('?')[1]));
const asked = () => get.mock.calls.map(([path]) => path);

// What is known of a place outlives a test: each takes places of its own.
let lat = 50;
/**
 * A step of 0.01 survives the three decimals of the cache key, so no two places share an entry.
 */
const place = (date = '2026-06-12') => ({ lat: (lat += 0.01), lng: 60, date });

beforeAll(() => void jest.useFakeTimers());
beforeEach(() => {
  jest.setSystemTime(new Date('2026-06-10T13:00:00Z'));
  get.mockReset().mockImplementation(answer);
});
// Lets the pending write of the saved days run out, so it does not fall into the next test.
afterEach(() => jest.runAllTimersAsync());

// The clock stands on 10 June: the 26th, 16 days ahead, still has a forecast, while the 27th, 17
// days ahead, gets an estimate.
test.each([
  ['2026-06-09', 'archive', { archive: true, far: false, hourly: null }],
  ['2026-06-10', 'forecast', { archive: false, hourly: expect.objectContaining({ length: 24 }) }],
  ['2026-06-26', 'forecast', { far: false, gust: expect.any(Number) }],
  ['2026-06-27', 'climate', { far: true, hourly: null, precipProb: null }],
])('the weather of %s comes from the %s', async (date, source, day) => {
  expect(await getDayWeather({ ...place(date), hourly: true })).toMatchObject({ date, ...day });
  expect(asked()).toEqual([expect.stringContaining(`/weather/${source}?`)]);
});

test('callers share one request, which the one who leaves does not end', async () => {
  const here = place();
  const leaving = new AbortController();
  const days = [getDayWeather({ ...here, signal: leaving.signal }), getDayWeather(here)];
  // The shared request was started without this signal, so the other caller still gets its day.
  // The third call falls within the hour and is answered from memory.
  leaving.abort();
  expect((await Promise.all(days))[1]).toMatchObject({ date: here.date });
  await getDayWeather(here);
  expect(asked()).toHaveLength(1);
});

test('a silent server gives the saved day after 6 s, and is asked again', async () => {
  const here = place();
  const savedAt = Date.now();
  const first = await getDayWeather(here);
  // An entry aged exactly one hour is already out of date, so the next call goes to the network.
  await jest.advanceTimersByTimeAsync(HOUR_MS);
  get.mockReturnValueOnce(new Promise(() => {}));
  const stale = getDayWeather(here);
  await jest.advanceTimersByTimeAsync(6000);
  expect(await stale).toEqual({ ...first, staleAt: savedAt });
  // The failed request has removed its entry from memory, so this call asks anew and the day comes
  // without `staleAt`.
  expect(await getDayWeather(here)).toEqual(first);

  get.mockResolvedValueOnce(null);
  expect(await getDayWeather(place())).toBeNull();
});

test('without a network, an estimate is no longer shown once the day is near enough for a forecast', async () => {
  const here = place('2026-06-27');
  await getDayWeather(here);
  get.mockRejectedValue(new Error('no connection'));
  // Two hours on, memory is out of date and the request fails, so the saved estimate answers. On
  // 12 June the day is 15 days ahead, within reach of a forecast, and the same estimate is held
  // back.
  jest.setSystemTime(new Date('2026-06-10T15:00:00Z'));
  expect(await getDayWeather(here)).toMatchObject({ far: true });
  jest.setSystemTime(new Date('2026-06-12T13:00:00Z'));
  expect(await getDayWeather(here)).toBeNull();
});

test('a batch asks once, for its first 20 places, each with its own day', async () => {
  const points = Array.from({ length: 25 }, (_, i) => ({
    key: `p${i}`,
    ...place(`2026-06-${11 + (i % 3)}`),
  }));
  // 'far' is dropped before the request. 'again' has the place and date of p0, so it takes no slot
  // of the twenty and is answered although it stands last.
  const days = await getForecastBatch([
    { key: 'far', ...place('2026-09-01') },
    ...points,
    { ...points[0]!, key: 'again' },
  ]);
  expect(Object.keys(days)).toEqual([...points.slice(0, 20).map(({ key }) => key), 'again']);
  expect([days.p0?.date, days.p2?.date]).toEqual(['2026-06-11', '2026-06-13']);
  expect(asked()).toEqual([expect.stringContaining('start_date=2026-06-11&end_date=2026-06-13')]);
});

test('the file is written once after a change, with at most 300 days, none of them old', async () => {
  const write = jest.spyOn(documents, 'write');
  const stored = async () => {
    await jest.advanceTimersByTimeAsync(3000);
    return Object.keys(JSON.parse((await documents.read('weather-last.json'))!));
  };
  for (let i = 0; i < 305; i++) await getDayWeather(place());
  expect(await stored()).toHaveLength(300);
  expect(write).toHaveBeenCalledTimes(1);
  // 22 days are past the 21 for which a day is kept, so only the new one is left.
  await jest.advanceTimersByTimeAsync(22 * 24 * HOUR_MS);
  await getDayWeather(place());
  expect(await stored()).toHaveLength(1);
});

test('a list asks when it has rested for 1.8 s, and for its newest places only', async () => {
  const { result, rerender } = renderHook((points: Parameters<typeof useWeather>[0]) => useWeather(points), {
    initialProps: [{ key: 'old', ...place() }],
  });
  const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
  const point = { key: 'new', ...place() };
  await wait(1000);
  rerender([point]);
  await wait(1000);
  // An equal copy must not restart the wait: 1900 ms after the new place came the request is out,
  // though only 900 ms have passed since the copy.
  rerender([{ ...point }]);
  await wait(900);
  expect([Object.keys(result.current), asked().length]).toEqual([['new'], 1]);
  rerender([]);
  expect(result.current).toEqual({});
});
