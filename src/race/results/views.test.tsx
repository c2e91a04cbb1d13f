import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { AppState } from 'react-native';

import { api } from '@/core/api/client';
import { type MyRaceResult } from '@/events/records/race';

import { MyRaceCard } from './MyRaceCard';
import { RaceLeaderboard } from './RaceLeaderboard';
import { type LeaderboardRow } from './records';

jest.mock('expo-router', () => ({ router: {}, useIsFocused: () => true }));

const read = jest.spyOn(api, 'swr');
const pass = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));
const board = (rows: Partial<LeaderboardRow>[]) => ({
  classes: [
    {
      class_name: 'GOLD',
      rows: rows.map((row, i) => ({ userId: i, name: `Гонщик ${i + 1}`, start_number: i + 1, ...row })),
    },
  ],
});
const seen = (...texts: string[]) => texts.filter((text) => screen.queryAllByText(text).length);

beforeEach(() => {
  jest.useFakeTimers();
  AppState.currentState = 'active';
  read.mockReset();
});

test('the live board loads once at first, then every ten seconds; a failed poll keeps it, a failed other day does not', async () => {
  read.mockResolvedValue(
    board([
      { place: 1, elapsedSec: 65, lapsDone: 5, totalLaps: 3 },
      { place: 2, gapSec: 83, cpLabel: 'КП 2' },
      { status: 'DSQ', gapSec: 9 },
    ]),
  );
  render(<RaceLeaderboard eventId="7" twoDay />);
  await pass(9000);
  expect(read).toHaveBeenCalledTimes(1);
  read.mockRejectedValue(new Error('offline'));
  await pass(1500);
  expect(read).toHaveBeenCalledTimes(2);
  const texts = ['на трассе 2 · финиш 0', '3/3', '1:05', 'лидер', 'КП 2', 'отст. 1:23', 'Дискв.'];
  expect(seen(...texts, 'отст. 0:09')).toEqual(texts);
  const stopOf = (text: string) => {
    let view = screen.getByText(text);
    while (!view.props.accessible && view.parent) view = view.parent;
    return view;
  };
  expect(['КП 2', 'отст. 1:23'].map(stopOf)).toEqual([stopOf('Гонщик 2'), stopOf('Гонщик 2')]);
  expect(stopOf('Гонщик 2')).not.toBe(stopOf('Гонщик 1'));

  fireEvent.press(screen.getByText('День 2'));
  await pass(9000);
  expect(read).toHaveBeenCalledTimes(3);
  const untold = ['Гонщик 1', 'Гонка ещё не началась'];
  expect(seen(...untold, 'Не удалось загрузить результаты')).toEqual(['Не удалось загрузить результаты']);
  read.mockResolvedValue({ classes: [] });
  fireEvent.press(screen.getByText('Повторить'));
  await pass();
  expect(seen(...untold)).toEqual(['Гонка ещё не началась']);
  read.mockRejectedValue(new Error('offline'));
  await pass(10_000); // by now it may have begun
  expect(seen(...untold, 'Не удалось загрузить результаты')).toEqual(['Не удалось загрузить результаты']);
});

test.each([
  [2, ['Вы']],
  [4, ['Гонщик 2', 'Вы']],
  [10, ['Гонщик 2', 'ещё 6', 'Вы']],
])('after the race, rider %s sees the podium and himself, and nothing is polled', async (myNumber, texts) => {
  read.mockResolvedValue(
    board(
      Array.from({ length: 12 }, (_, i) => ({ place: i + 1, finished: true, effectiveSec: 600 + i * 83 })),
    ),
  );
  render(<RaceLeaderboard eventId="7" myNumber={myNumber} final />);
  await pass(30_000);
  expect(seen('Гонщик 2', 'Гонщик 4', 'ещё 0', 'ещё 6', 'Вы', '1:23')).toEqual([...texts, '1:23']);
  expect(read).toHaveBeenCalledTimes(1);
});

const line = {
  points: [
    { lat: 55, lng: 59 },
    { lat: 55.1, lng: 59 },
  ],
};

test.each<[MyRaceResult, string[]]>([
  [{ status: 'FINISHED', place: 2, className: 'GOLD' }, ['2 место', 'из — в классе Золото']],
  [{ status: 'DNF', place: 2 }, ['Сход (DNF)']],
  [
    { status: 'FINISHED', penalties: [{ type: 'GPS', penaltySec: 90 }] },
    ['Финиш', 'со штрафами', 'Срезка', '+1:30'],
  ],
  [
    { registrationId: 5, track: line, conformance: { coverage_pct: 87.5, off_route_count: 2 } },
    ['Ваш трек соответствует маршруту на 88%', 'без срезок · вне трека 2 · открыть карту'],
  ],
  [{ registrationId: 5, reference: line }, ['Без результата', 'Нет трека для сверки']],
  [{ track: line, conformance: {} }, ['Организатор ещё не сверял трек']],
  [{ hasResult: false }, ['Результат за день 1 ещё не зафиксирован']],
])('the rider’s card of %j says %j', async (result, texts) => {
  read.mockResolvedValue({ registered: true, hasResult: true, ...result });
  render(<MyRaceCard eventId="7" />);
  await pass();
  expect(seen(...texts)).toEqual(texts);
});

test('what is read once is read again when the page is looked at again, on the day that is shown', async () => {
  read.mockResolvedValue({ registered: true, hasResult: false });
  const cards = (asOf: number) => (
    <>
      <MyRaceCard eventId="7" twoDay asOf={asOf} />
      <RaceLeaderboard eventId="7" final asOf={asOf} />
    </>
  );
  const { rerender } = render(cards(1));
  await pass();
  fireEvent.press(screen.getByText('День 2'));
  await pass();
  read.mockClear();
  rerender(cards(2));
  await pass();
  expect(read.mock.calls.map(([path]) => path)).toEqual([
    '/events/7/race/my-result?day=2',
    '/events/7/race/leaderboard?day=1',
  ]);
});
