import { act, render, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { locationService } from '@/platform/location/location';

import { type PickedLocation, RegionField } from '.';

jest.mock('@/platform/location/location', () => ({ locationService: { placeOf: jest.fn() } }));

const BASE: PickedLocation = { lat: 56.85, lng: 60.61 };
const setResolved = jest.fn();

function Event({ city: first = '', location }: { city?: string; location?: PickedLocation }) {
  const [city, setCity] = useState(first);
  const [timezone, setTimezone] = useState('Europe/Moscow');
  const [tzAuto, setTzAuto] = useState(true);
  const field = { city, setCity, timezone, setTimezone, tzAuto, setTzAuto, location, setResolved };
  return <RegionField {...field} />;
}

beforeEach(() => {
  jest.useFakeTimers();
  jest.mocked(locationService.placeOf).mockReset().mockResolvedValue({
    city: 'Екатеринбург',
    subregion: null,
    region: 'Свердловская область',
  });
});
afterEach(() => jest.useRealTimers());

const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

test('the meeting point brings the region, and the region its time zone', async () => {
  const { rerender } = render(<Event />);
  expect(screen.getByText('Регион и часовой пояс определятся по точке сбора · изменить')).toBeTruthy();
  expect(setResolved).toHaveBeenLastCalledWith(false);
  rerender(<Event location={BASE} />);
  await wait(1);
  const found = 'Регион: Свердловская область · Екатеринбург · МСК+2 (UTC+5) · по точке сбора · изменить';
  expect(screen.getByText(found)).toBeTruthy();
  expect(setResolved).toHaveBeenLastCalledWith(true);
});

test('a typed text gives way only when the typing has rested, and only if it names no region', async () => {
  const { rerender } = render(<Event city="Хвойный лес" location={BASE} />);
  await wait(600);
  rerender(<Event city="Хвойный лес" location={{ lat: 57, lng: 60 }} />);
  await wait(600);
  expect(locationService.placeOf).not.toHaveBeenCalled();
  await wait(100);
  expect(locationService.placeOf).toHaveBeenCalledWith({ lat: 57, lng: 60 });
  expect(screen.getByText(/Свердловская область ·/)).toBeTruthy();

  jest.mocked(locationService.placeOf).mockClear();
  render(<Event city="Пермский край" location={BASE} />);
  await wait(2000);
  expect(locationService.placeOf).not.toHaveBeenCalled();
});
