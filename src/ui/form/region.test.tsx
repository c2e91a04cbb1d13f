import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';

import { type Fix, locationService } from '@/platform/location/location';

import { type PickedLocation, RegionField } from '.';

// The test runner has no import().
jest.mock('@/geo/regions/regionAt', () => ({
  regionAt: async ({ lat, lng }: PickedLocation) =>
    jest.requireActual('@/geo/regions/outlines').regionFromCoords(lat, lng),
}));

const BASE: PickedLocation = { lat: 56.85, lng: 60.61 };
const SCREEN = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 0, right: 0, bottom: 0, left: 0 },
};
const setResolved = jest.fn();

type EventProps = { city?: string; zone?: string; location?: PickedLocation };

/** With a zone, it is a stored one. */
function Event({ city: first = '', zone, location }: EventProps) {
  const [city, setCity] = useState(first);
  const [timezone, setTimezone] = useState(zone ?? 'Europe/Moscow');
  const [tzAuto, setTzAuto] = useState(!zone);
  const field = { city, timezone, setTimezone, tzAuto, setTzAuto, location, setResolved };
  return (
    <SafeAreaProvider initialMetrics={SCREEN}>
      <RegionField
        {...field}
        setCity={(name) => {
          setCity(name);
          setTzAuto(true);
        }}
      />
    </SafeAreaProvider>
  );
}

beforeEach(() => void jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

const choose = async (...rows: (string | RegExp)[]) => {
  for (const row of rows) {
    fireEvent.press(screen.getByText(row));
    await wait(500);
  }
};

test('the meeting point brings the region, wherever it moves, and the region its time zone', async () => {
  const { rerender } = render(<Event />);
  expect(screen.getByText('Регион и часовой пояс определятся по точке сбора · изменить')).toBeTruthy();
  expect(setResolved).toHaveBeenLastCalledWith(false);
  rerender(<Event location={BASE} />);
  await wait(1);
  const found = 'Регион: Свердловская область · Екатеринбург · МСК+2 (UTC+5) · по точке сбора · изменить';
  expect(screen.getByText(found)).toBeTruthy();
  expect(setResolved).toHaveBeenLastCalledWith(true);
  rerender(<Event location={{ lat: 58, lng: 56.3 }} />);
  await wait(1);
  expect(screen.getByText(/Пермский край ·/)).toBeTruthy();
});

test('a typed text gives way only when the typing has rested, and only if it names no region', async () => {
  const { rerender } = render(<Event city="Хвойный лес" location={BASE} />);
  await wait(600);
  rerender(<Event city="Хвойный лес" location={{ lat: 57, lng: 60 }} />);
  await wait(600);
  expect(screen.getByText(/Регион не определён/)).toBeTruthy();
  await wait(100);
  expect(screen.getByText(/Свердловская область ·/)).toBeTruthy();

  const stored = render(<Event city="Пермский край" location={BASE} />);
  await wait(2000);
  stored.rerender(<Event city="Пермский край" location={{ lat: 57, lng: 60 }} />);
  await wait(2000);
  expect(screen.getByText(/Пермский край ·/)).toBeTruthy();
});

test.each([
  ['Asia/Yekaterinburg', 'Омск'],
  ['Europe/Moscow', 'Москва'],
])(
  'a stored event is moved with its region, and with its zone %s if that was the region’s',
  async (zone, shown) => {
    const stored = { city: 'Свердловская область', zone };
    const { rerender } = render(<Event {...stored} location={BASE} />);
    await wait(2000);
    rerender(<Event {...stored} location={{ lat: 54.98, lng: 73.37 }} />);
    await wait(1);
    expect(screen.getByText(new RegExp(`Омская область · ${shown}`))).toBeTruthy();
  },
);

test('a zone picked by hand holds until a region is picked', async () => {
  render(<Event city="Питер" />);
  await choose('изменить', 'Только часовой пояс…', 'Омск · МСК+3 (UTC+6)');
  expect(screen.getByText(/Санкт-Петербург · Омск .* · вручную/)).toBeTruthy();
  await choose(/вручную/);
  fireEvent.changeText(screen.getByLabelText('Поиск региона'), 'алтай');
  await choose('Алтайский край');
  expect(screen.getByText(/Алтайский край · Барнаул .* · по региону/)).toBeTruthy();
});

test('a position that comes late does not replace the region that was picked meanwhile', async () => {
  let arrive = (_: Fix) => {};
  jest.spyOn(locationService.inUse, 'ask').mockResolvedValue(true);
  jest.spyOn(locationService, 'current').mockReturnValue(new Promise((resolve) => (arrive = resolve)));
  render(<Event />);
  await choose('изменить', 'Определить по геопозиции');
  fireEvent.changeText(screen.getByLabelText('Поиск региона'), 'алтай');
  await choose('Алтайский край');
  arrive({ coords: { latitude: BASE.lat, longitude: BASE.lng } } as Fix);
  await wait(500);
  expect(screen.getByText(/Алтайский край ·/)).toBeTruthy();
});
