/*
 * Checks that times on screen follow the phone into another zone without a new request or a lost
 * text field. A fake default zone feeds the formatters, and the captured AppState listener plays
 * the app's way to the background and back. The last test looks at `renewed` alone: which records
 * it must replace and which it must leave shared.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { memo } from 'react';
import { AppState, Text, TextInput } from 'react-native';

import { api } from '@/core/api/client';
import { renewed } from '@/core/load/renewed';
import { useApi } from '@/core/load/useApi';

import { formatDate } from './dates';
import { followTimes } from './phoneTimes';

/**
 * Taken before the spy replaces it: the mock builds real formatters with this and would otherwise
 * call itself.
 */
const Formatter = Intl.DateTimeFormat;
let zone = 'Europe/Moscow';

type Ride = { startedAt: string };
/**
 * Being memoized, a row draws again only when `ride` is another record, so a changed zone alone
 * would leave the old time standing.
 */
const Row = memo(function Row({ ride }: { ride: Ride }) {
  return <Text>{formatDate(Date.parse(ride.startedAt), { hour: '2-digit', minute: '2-digit' })}</Text>;
});
function Rides() {
  const { data } = useApi<{ rides: Ride[] }>('/rides');
  return (
    <>
      <TextInput placeholder="Поиск" />
      {data?.rides.map((ride) => (
        <Row key={ride.startedAt} ride={ride} />
      ))}
    </>
  );
}

test('over the Urals what is shown says the new time, and what is typed stays', async () => {
  jest
    .spyOn(Intl, 'DateTimeFormat')
    .mockImplementation(
      (locale, options) => new Formatter(locale, { ...options, timeZone: options?.timeZone ?? zone }),
    );
  jest.spyOn(api, 'swr').mockResolvedValue({ rides: [{ startedAt: '2026-05-09T10:00:00Z' }] });
  // Has to be in place before followTimes runs, since turnTo calls the listener recorded here.
  const change = jest.spyOn(AppState, 'addEventListener');
  const end = followTimes();
  const turnTo = (state: 'background' | 'active') => act(async () => change.mock.calls[0]![1](state));

  render(<Rides />);
  // Lets the mocked answer arrive and the rows be drawn.
  await act(async () => {});
  fireEvent.changeText(screen.getByPlaceholderText('Поиск'), 'Таганай');
  const field = screen.getByPlaceholderText('Поиск');
  // 10:00 UTC is 13:00 in Moscow, and 15:00 in Yekaterinburg further down.
  screen.getByText('13:00');
  zone = 'Asia/Yekaterinburg'; // with the app in front
  await turnTo('background');
  await turnTo('active');
  screen.getByText('15:00');
  // The same element as before: the field was kept, not mounted anew, which would have lost its
  // text.
  expect(screen.getByPlaceholderText('Поиск')).toBe(field);
  expect(api.swr).toHaveBeenCalledTimes(1); // it takes no network
  end();
});

test('the rows of an answer become new records, and the points of a long ride are not copied', () => {
  const points = Array.from({ length: 100_000 }, (_, i) => ({ lat: 55, lng: 60 + i / 1e5 }));
  const before = { rides: [{ id: 1, points }] };
  const after = renewed(before);
  expect(after).toEqual(before);
  expect(after.rides[0]).not.toBe(before.rides[0]);
  // `toEqual` would pass for a copy too; `toBe` proves that the 100,000 points are the same array.
  expect(after.rides[0]!.points).toBe(points);
});
