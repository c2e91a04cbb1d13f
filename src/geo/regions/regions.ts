/*
 * Turns typed or stored text into an entry of a fixed table of regions, and a region with an
 * optional point into a time zone. The table's names, the aliases and the typed text all pass
 * through norm, so spaces, punctuation and capitals don't matter in a comparison. The lookup maps
 * are built once, when the module loads, and so must stand below the table, the short forms and
 * norm. A region's own zone comes first; longitude counts where a region spans several zones or
 * none is known.
 */
import { ALIASES } from './aliases';
import { tzFromCoords } from './zones';

/** Where an event takes place: the region's name is what the server keeps as the event's city. */
export type Region = { name: string; tz: string };

/**
 * One zone may be given in several calls, as Europe/Samara is: the table's order matters to
 * readers, so regions are not gathered by zone.
 */
const inZone = (tz: string, ...names: string[]): Region[] => names.map((name) => ({ name, tz }));

/** In the order in which organisers see them. */
export const RU_REGIONS: readonly Region[] = [
  ...inZone('Europe/Kaliningrad', 'Калининградская область'),
  ...inZone(
    'Europe/Moscow',
    'Москва',
    'Санкт-Петербург',
    'Севастополь',
    'Московская область',
    'Ленинградская область',
    'Архангельская область',
    'Белгородская область',
    'Брянская область',
    'Владимирская область',
    'Волгоградская область',
    'Вологодская область',
    'Воронежская область',
    'Ивановская область',
    'Калужская область',
    'Костромская область',
    'Курская область',
    'Липецкая область',
    'Мурманская область',
    'Нижегородская область',
    'Новгородская область',
    'Орловская область',
    'Пензенская область',
    'Псковская область',
    'Ростовская область',
    'Рязанская область',
    'Смоленская область',
    'Тамбовская область',
    'Тверская область',
    'Тульская область',
    'Ярославская область',
    'Краснодарский край',
    'Ставропольский край',
    'Республика Адыгея',
    'Республика Дагестан',
    'Республика Ингушетия',
    'Кабардино-Балкарская Республика',
    'Республика Калмыкия',
    'Карачаево-Черкесская Республика',
    'Республика Карелия',
    'Республика Коми',
    'Республика Крым',
    'Республика Марий Эл',
    'Республика Мордовия',
    'Республика Северная Осетия — Алания',
    'Республика Татарстан',
    'Чеченская Республика',
    'Чувашская Республика',
    'Ненецкий автономный округ',
  ),
  ...inZone('Europe/Minsk', 'Белоруссия'),
  ...inZone('Europe/Istanbul', 'Турция'),
  ...inZone('Europe/Astrakhan', 'Астраханская область'),
  ...inZone('Europe/Kirov', 'Кировская область'),
  ...inZone('Europe/Samara', 'Самарская область'),
  ...inZone('Europe/Saratov', 'Саратовская область'),
  ...inZone('Europe/Ulyanovsk', 'Ульяновская область'),
  ...inZone('Europe/Samara', 'Удмуртская Республика'),
  ...inZone(
    'Asia/Yekaterinburg',
    'Республика Башкортостан',
    'Курганская область',
    'Оренбургская область',
    'Свердловская область',
    'Тюменская область',
    'Челябинская область',
    'Пермский край',
    'Ханты-Мансийский автономный округ',
    'Ямало-Ненецкий автономный округ',
  ),
  ...inZone('Asia/Almaty', 'Казахстан'),
  ...inZone('Asia/Omsk', 'Омская область'),
  ...inZone('Asia/Barnaul', 'Алтайский край'),
  ...inZone('Asia/Krasnoyarsk', 'Республика Алтай'),
  ...inZone('Asia/Novokuznetsk', 'Кемеровская область'),
  ...inZone('Asia/Krasnoyarsk', 'Красноярский край'),
  ...inZone('Asia/Novosibirsk', 'Новосибирская область'),
  ...inZone('Asia/Tomsk', 'Томская область'),
  ...inZone('Asia/Krasnoyarsk', 'Республика Тыва', 'Республика Хакасия'),
  ...inZone('Asia/Irkutsk', 'Иркутская область', 'Республика Бурятия'),
  ...inZone('Asia/Yakutsk', 'Амурская область'),
  ...inZone('Asia/Chita', 'Забайкальский край'),
  ...inZone('Asia/Yakutsk', 'Республика Саха (Якутия)'),
  ...inZone('Asia/Vladivostok', 'Приморский край', 'Хабаровский край', 'Еврейская автономная область'),
  ...inZone('Asia/Magadan', 'Магаданская область'),
  ...inZone('Asia/Sakhalin', 'Сахалинская область'),
  ...inZone('Asia/Kamchatka', 'Камчатский край'),
  ...inZone('Asia/Anadyr', 'Чукотский автономный округ'),
];

/** Regions over several time zones: a point inside them decides. */
export const MULTI_TZ_REGIONS: ReadonlySet<string> = new Set([
  'Республика Саха (Якутия)',
  'Сахалинская область',
  'Чукотский автономный округ',
]);

/**
 * These replace whole pieces, after norm has split the text: "Ненецкий АО" becomes
 * "ненецкийавтономныйокруг", but "ХМАО" stays "хмао". The empty text for "г" survives because norm
 * falls back with ??, not ||, so "г. Москва" gives "москва".
 */
const SHORT_FORMS = new Map([
  ['обл', 'область'],
  ['респ', 'республика'],
  ['кр', 'край'],
  ['ао', 'автономныйокруг'],
  ['окр', 'округ'],
  ['авт', 'автономный'],
  ['г', ''],
]);

/** "Свердловская обл." and "свердловская область" give the same text. */
export const norm = (text: string | null | undefined): string =>
  (text ?? '')
    .toLowerCase()
    .replaceAll('ё', 'е')
    .split(/[^a-zа-я0-9]+/)
    .map((piece) => SHORT_FORMS.get(piece) ?? piece)
    .join('');

/**
 * A Map keeps the order of insertion, and regionsWith relies on that to answer in the table's
 * order. Two names with the same normalised text would leave one entry.
 */
const byName = new Map(RU_REGIONS.map((region) => [norm(region.name), region]));

/**
 * Aliases are found under the exact name of the region, so renaming a region here without its key
 * there loses them silently. If two regions share an alias, the later one in the table gets it.
 */
const byAlias = new Map(
  RU_REGIONS.flatMap((region) => (ALIASES[region.name] ?? []).map((alias) => [norm(alias), region] as const)),
);

/**
 * A full name wins over an alias. The text must have been through norm already.
 */
const called = (text: string) => byName.get(text) ?? byAlias.get(text);

/** The region that a typed or stored text names: "Питер", "Башкирия респ.", "Северная Осетия — Алания". */
export function findRegion(text: string | null | undefined): Region | null {
  const name = norm(text);
  // Both ends are tried, since the word may stand before or after: "Башкирия респ." becomes
  // "башкирияреспублика", then "башкирия".
  const bare = name.replace(/^республика/, '').replace(/республика$/, '');
  // From the most exact to the loosest. The last step supplies a left-out "республика": "Северная
  // Осетия — Алания" is found that way if no alias has matched it before. An empty text matches no
  // name.
  return called(name) ?? called(bare) ?? byName.get(`республика${name}`) ?? null;
}

/** Those whose name holds the text, in the table's order. */
export function regionsWith(text: string | null | undefined): Region[] {
  const wanted = norm(text);
  // Every name includes the empty text, so an empty search gives the whole table. Aliases are not
  // searched.
  return [...byName].flatMap(([name, region]) => (name.includes(wanted) ? region : []));
}

/** While a region is being typed: those that begin so, then those that hold it. */
export function suggestRegions(text: string | null | undefined, count = 6): Region[] {
  const wanted = norm(text);
  // The length is that of the normalised text: "г." counts as empty, and one letter would match
  // far too much.
  if (wanted.length < 2) return [];
  const rank = ({ name }: Region) => (norm(name).startsWith(wanted) ? 0 : 1);
  // regionsWith returns a new array, so sorting in place leaves the table alone. The sort is
  // stable and keeps the table's order among equal ranks.
  return regionsWith(text)
    .sort((a, b) => rank(a) - rank(b))
    .slice(0, count);
}

/** The zone of an event in that region, at that point. null when neither is known. */
export function pickTimezone(
  region: Region | null,
  point?: { lat: number; lng: number } | null,
): string | null {
  // The point is ignored here, even one far away: "Свердловская область" with longitude 142.7 is
  // still Asia/Yekaterinburg.
  if (region && !MULTI_TZ_REGIONS.has(region.name)) return region.tz;
  // A point without a usable longitude gives null and falls back to the region's own zone:
  // Сахалинская область is Asia/Magadan at longitude 142.7, but Asia/Sakhalin at NaN.
  return (point && tzFromCoords(point.lat, point.lng)) ?? region?.tz ?? null;
}
