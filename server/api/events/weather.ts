/*
 * Answers forecast, archive and climate requests alike with computed weather. weatherAnswer turns
 * the query into dates, hours and places, weatherAt derives a day's basics from its date and
 * coordinates, and FIELDS turns those into the named columns. Nothing is stored or random.
 */
import { addDays, twoDigits } from '@/core/time/civilDay';

import { type Family, Refusal } from '../ask';

// Made-up weather: it follows the seasons, and is the same whenever a place and a day are asked for.

const MOST_DAYS = 31;

function weatherAt(lat: number, lng: number, date: string) {
  const day = Date.parse(date) / 86_400_000;
  // Swings between -1 and 1 and drives rain, code and wind together, so wet days are also windy
  // ones.
  const whim = Math.sin(day * 1.7 + lat * 3 + lng);
  // A yearly wave, lowest around 20 January, with a smaller ripple on top; the result stays
  // between -14 and 22.
  const mean = 4 - 15 * Math.cos(((day - 20) / 365.25) * 2 * Math.PI) + 3 * Math.sin(day / 2 + lat);
  // Rain begins once whim passes 0.4: at 0.9 it is 0.5 * 120 = 60, so 6.0. The most possible is
  // 7.2.
  const rain = Math.max(0, Math.round((whim - 0.4) * 120) / 10);
  const code = rain > 0 ? (mean < 0 ? 73 : 61) : whim < -0.5 ? 0 : 2;
  return { mean, rain, code, wind: 5 + 3 * whim };
}
type Weather = ReturnType<typeof weatherAt>;

/**
 * Warmest at 15:00, 4 above the mean, and coldest at 03:00, 4 below it.
 */
const warmth = ({ mean }: Weather, hour: number) => mean + 4 * Math.cos(((hour - 15) / 12) * Math.PI);

const FIELDS: Record<string, (day: Weather, hour: number) => number> = {
  // The hours are fixed because a daily date carries none of its own.
  temperature_2m_max: (day) => warmth(day, 15),
  temperature_2m_min: (day) => warmth(day, 3),
  precipitation_sum: ({ rain }) => rain,
  weathercode: ({ code }) => code,
  windspeed_10m_max: ({ wind }) => wind,
  windspeed_10m_mean: ({ wind }) => wind * 0.6,
  temperature_2m: warmth,
  apparent_temperature: (day, hour) => warmth(day, hour) - day.wind / 2,
  // Highest at 14:00: rain of 7.2 gives 86 there, and 36 at midnight.
  precipitation_probability: ({ rain }, hour) => Math.round(rain * (12 - Math.abs(hour - 14) / 2)),
  windspeed_10m: ({ wind }, hour) => wind * (1 - Math.abs(hour - 14) / 24),
  windgusts_10m: ({ wind }, hour) => wind * (1.7 - Math.abs(hour - 14) / 24),
};

export function weatherAnswer(query: URLSearchParams) {
  const list = (name: string) => query.get(name)?.split(',') ?? [];
  // At most 31 days from the start are returned; a longer range is cut short without an error.
  const dates = Array.from({ length: MOST_DAYS }, (_, i) => addDays(query.get('start_date') ?? '', i)).filter(
    (date) => date && date <= (query.get('end_date') ?? ''),
  );
  if (dates.length === 0) throw new Refusal(400, 'Укажите даты');
  const hours = dates.flatMap((date) =>
    Array.from({ length: 24 }, (_, hour) => `${date}T${twoDigits(hour)}:00`),
  );

  const places = list('latitude').map((lat, i) => {
    const value = (name: string, time: string) => {
      const day = weatherAt(Number(lat), Number(list('longitude')[i]), time.slice(0, 10));
      return Math.round(FIELDS[name]!(day, Number(time.slice(11, 13))) * 10) / 10;
    };
    const columns = (names: string[], time: string[]) => {
      // Unknown names are dropped here, which is what lets value index FIELDS without a check.
      const known = names.filter((name) => Object.hasOwn(FIELDS, name));
      return {
        time,
        ...Object.fromEntries(known.map((name) => [name, time.map((one) => value(name, one))])),
      };
    };
    return {
      daily: columns(list('daily'), dates),
      ...(query.has('hourly') && { hourly: columns(list('hourly'), hours) }),
    };
  });
  // One place is answered as a bare object, several as an array.
  return places.length === 1 ? places[0] : places;
}

export const weather: Family = {
  'GET /weather/forecast': ({ query }) => weatherAnswer(query),
  'GET /weather/archive': ({ query }) => weatherAnswer(query),
  'GET /weather/climate': ({ query }) => weatherAnswer(query),
};
