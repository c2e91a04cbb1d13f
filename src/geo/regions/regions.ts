import { tzFromCoords } from './zones';

/** Where an event takes place: the region's name is what the server keeps as the event's city. */
export type Region = { name: string; tz: string };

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
const MULTI_TZ_REGIONS = new Set([
  'Республика Саха (Якутия)',
  'Сахалинская область',
  'Чукотский автономный округ',
]);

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
export const norm = (text: string): string =>
  text
    .toLowerCase()
    .replaceAll('ё', 'е')
    .split(/[^a-zа-я0-9]+/)
    .map((piece) => SHORT_FORMS.get(piece) ?? piece)
    .join('');

const byName = new Map(RU_REGIONS.map((region) => [norm(region.name), region]));

export const findRegion = (text: string): Region | null => byName.get(norm(text)) ?? null;

/** The zone of an event in that region, at that point. null when neither is known. */
export function pickTimezone(
  region: Region | null,
  point?: { lat: number; lng: number } | null,
): string | null {
  if (region && !MULTI_TZ_REGIONS.has(region.name)) return region.tz;
  return (point && tzFromCoords(point.lat, point.lng)) ?? region?.tz ?? null;
}
