import { searchable } from '@/core/text/names';

import { type CityZone, RU_CITIES } from './cityList';

export function findCity(query: string | null | undefined): CityZone | null {
  const wanted = searchable(query);
  return RU_CITIES.find(({ name }) => searchable(name) === wanted) ?? null;
}

/** Those that begin with the text, then those that hold it. */
export function suggestCities(query: string | null | undefined, limit = 6): CityZone[] {
  const typed = searchable(query);
  if (typed.length < 2) return [];
  const place = ({ name }: CityZone) => searchable(name).indexOf(typed);
  return [
    ...RU_CITIES.filter((city) => place(city) === 0),
    ...RU_CITIES.filter((city) => place(city) > 0),
  ].slice(0, limit);
}
