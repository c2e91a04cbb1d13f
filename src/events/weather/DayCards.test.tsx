/*
 * Renders the day cards and the weather block with one and the same day, once as a forecast and
 * once as a climate estimate.
 */
import { render, screen } from '@testing-library/react-native';

import { RaceDayCards } from './DayCards';
import { type EventWeatherDay } from './eventDays';
import { WeatherBlock } from './WeatherBlock';

/**
 * 9 mm is enough for the rain note, so only `far` can suppress it.
 */
const WEATHER = { key: 'day1', date: '2026-07-03', tempMax: 20, tempMin: 5, precipitation: 9, code: 61 };
const DAY = { key: 'day1', role: 'Гонка', dateISO: WEATHER.date, dd: '3', mon: 'июля' };

// 3 July less 16 days is 17 June; `\s` matches the card's line break and the block's space.
test.each([
  [false, /^20°/, 1],
  [true, /^прогноз\sс 17 июня$/, 0],
])('an estimate from the climate is no forecast: %s', (far, text, isForecast) => {
  const weather = { ...WEATHER, far } as EventWeatherDay;
  render(
    <>
      <RaceDayCards days={[{ ...DAY, color: '#fff', tint: '#fff', weather }]} onPick={() => {}} />
      <WeatherBlock days={[weather]} />
    </>,
  );
  expect(screen.getAllByText(text)).toHaveLength(2);
  expect(screen.queryAllByText(/^Ожидаются осадки/)).toHaveLength(isForecast);
  expect(screen.queryAllByRole('button')).toHaveLength(isForecast);
});
