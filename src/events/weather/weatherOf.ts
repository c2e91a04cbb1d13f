/*
 * Chooses the icon, colour and label for a weather code, and words the forecast for a screen
 * reader.
 */
import { counted } from '@/core/text/numbers';
import { type IconName } from '@/ui/Icon';
import { C, HUE } from '@/ui/theme';

export type WeatherLook = { icon: IconName; color: string; label: string };

/**
 * The rows must stay in rising order, since the first bound that reaches the code wins: 61 passes
 * 0, 3 and 49 and stops at 69, rain.
 */
const LOOKS: [upTo: number, WeatherLook][] = [
  [0, { icon: 'sunny', color: C.gold, label: 'Ясно' }],
  [3, { icon: 'partly-sunny', color: C.gold, label: 'Облачно' }],
  [49, { icon: 'cloudy', color: C.mu, label: 'Туман' }],
  [69, { icon: 'rainy', color: HUE.blue, label: 'Дождь' }],
  [79, { icon: 'snow', color: C.mu, label: 'Снег' }],
  [99, { icon: 'thunderstorm', color: C.pur, label: 'Гроза' }],
];
/**
 * For a missing code, or one above 99.
 */
const UNKNOWN: WeatherLook = { icon: 'cloud', color: C.mu2, label: 'Облачно' };

/** For a screen reader. */
export const spokenForecast = (tempMax: number): string =>
  `Погода ${counted(tempMax, 'градус', 'градуса', 'градусов')}, прогноз по часам`;

/** How a code of the WMO is shown. */
export const weatherOf = (code: number | null | undefined): WeatherLook =>
  LOOKS.find(([upTo]) => typeof code === 'number' && code <= upTo)?.[1] ?? UNKNOWN;
