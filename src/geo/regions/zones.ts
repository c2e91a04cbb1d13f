/*
 * Puts time zones into words and estimates a zone from a point. Two tables, one for choosing and
 * one for naming only, feed a single lookup by zone id, which the labels and short names share.
 * The offsets in the labels are fixed text, so a change of a zone's rules has to be made there by
 * hand. Only a zone outside the tables has its offset worked out when its name is asked for.
 */
import { DEFAULT_TZ, fmtTimeZ, type Instant, utcOffsetText } from '@/core/time/zones';

/** `label` is what an organiser reads, `city` the short name. */
export type Zone = { tz: string; city: string; label: string };

/** Those that an organiser can choose. */
export const RU_TIMEZONES: readonly Zone[] = [
  { tz: 'Europe/Kaliningrad', city: 'Калининград', label: 'Калининград · МСК−1 (UTC+2)' },
  { tz: 'Europe/Minsk', city: 'Минск', label: 'Минск · МСК (UTC+3)' },
  { tz: 'Europe/Moscow', city: 'Москва', label: 'Москва · МСК (UTC+3)' },
  { tz: 'Europe/Istanbul', city: 'Стамбул', label: 'Стамбул · МСК (UTC+3)' },
  { tz: 'Europe/Samara', city: 'Самара', label: 'Самара · МСК+1 (UTC+4)' },
  { tz: 'Asia/Yekaterinburg', city: 'Екатеринбург', label: 'Екатеринбург · МСК+2 (UTC+5)' },
  { tz: 'Asia/Almaty', city: 'Алматы', label: 'Алматы · МСК+2 (UTC+5)' },
  { tz: 'Asia/Omsk', city: 'Омск', label: 'Омск · МСК+3 (UTC+6)' },
  { tz: 'Asia/Krasnoyarsk', city: 'Красноярск', label: 'Красноярск · МСК+4 (UTC+7)' },
  { tz: 'Asia/Irkutsk', city: 'Иркутск', label: 'Иркутск · МСК+5 (UTC+8)' },
  { tz: 'Asia/Yakutsk', city: 'Якутск', label: 'Якутск · МСК+6 (UTC+9)' },
  { tz: 'Asia/Vladivostok', city: 'Владивосток', label: 'Владивосток · МСК+7 (UTC+10)' },
  { tz: 'Asia/Magadan', city: 'Магадан', label: 'Магадан · МСК+8 (UTC+11)' },
  { tz: 'Asia/Kamchatka', city: 'Камчатка', label: 'Камчатка · МСК+9 (UTC+12)' },
];

/** Zones of single regions: named, but never offered. */
const EXTRA_TIMEZONES: readonly Zone[] = [
  { tz: 'Europe/Astrakhan', city: 'Астрахань', label: 'Астрахань · МСК+1 (UTC+4)' },
  { tz: 'Europe/Kirov', city: 'Киров', label: 'Киров · МСК (UTC+3)' },
  { tz: 'Europe/Saratov', city: 'Саратов', label: 'Саратов · МСК+1 (UTC+4)' },
  { tz: 'Europe/Ulyanovsk', city: 'Ульяновск', label: 'Ульяновск · МСК+1 (UTC+4)' },
  { tz: 'Asia/Barnaul', city: 'Барнаул', label: 'Барнаул · МСК+4 (UTC+7)' },
  { tz: 'Asia/Novokuznetsk', city: 'Новокузнецк', label: 'Новокузнецк · МСК+4 (UTC+7)' },
  { tz: 'Asia/Novosibirsk', city: 'Новосибирск', label: 'Новосибирск · МСК+4 (UTC+7)' },
  { tz: 'Asia/Tomsk', city: 'Томск', label: 'Томск · МСК+4 (UTC+7)' },
  { tz: 'Asia/Chita', city: 'Чита', label: 'Чита · МСК+6 (UTC+9)' },
  { tz: 'Asia/Sakhalin', city: 'Южно-Сахалинск', label: 'Сахалин · МСК+8 (UTC+11)' },
  { tz: 'Asia/Anadyr', city: 'Анадырь', label: 'Чукотка · МСК+9 (UTC+12)' },
];

/**
 * A zone that pickTimezone can return should stand in one of the two tables, or people will read
 * its bare id as the label.
 */
const byName = new Map([...RU_TIMEZONES, ...EXTRA_TIMEZONES].map((zone) => [zone.tz, zone]));

export const zoneLabel = (tz: string): string => byName.get(tz)?.label ?? tz;

/** "Екатеринбург"; "UTC+05:00" for a zone that the tables lack. */
export function zoneCity(zone?: string | null): string {
  // An empty text counts as no zone too, hence || and not ??.
  const tz = zone || DEFAULT_TZ;
  const city = byName.get(tz)?.city;
  if (city) return city;
  const offset = utcOffsetText(tz);
  // Without an offset the id itself is shown, as with "Mars/Base".
  return offset ? `UTC${offset}` : tz;
}

/** "10:00 · Екатеринбург" */
export const fmtTimeWithZone = (instant: Instant, zone?: string | null): string =>
  `${fmtTimeZ(instant, zone)} · ${zoneCity(zone)}`;

// From west to east: the zone of the longitudes below the bound.
const BANDS: [below: number, tz: string][] = [
  [27, 'Europe/Kaliningrad'],
  [48, 'Europe/Moscow'],
  [55, 'Europe/Samara'],
  [68, 'Asia/Yekaterinburg'],
  [78, 'Asia/Omsk'],
  [100, 'Asia/Krasnoyarsk'],
  [113, 'Asia/Irkutsk'],
  [129, 'Asia/Yakutsk'],
  [140, 'Asia/Vladivostok'],
  [155, 'Asia/Magadan'],
  [Infinity, 'Asia/Kamchatka'],
];

/** The zone of a point whose region does not tell it. */
export function tzFromCoords(lat: number, lng: number): string | null {
  // Only the longitude is required: a missing latitude matters in one band alone, and is dealt
  // with there.
  if (!Number.isFinite(lng)) return null;
  // -172 becomes 188 and falls into the last band; left as it was, it would fall into the first,
  // Europe/Kaliningrad.
  const east = lng < -168 ? lng + 360 : lng; // Chukotka reaches past the 180th meridian
  // Bounds are exclusive: 48 is already Europe/Samara. The last bound is Infinity and the
  // longitude is finite, so a band is always found; keep that row last.
  const [, tz] = BANDS.find(([below]) => east < below)!;
  // From 129 up to 140 degrees the latitude decides: 62 north gives Asia/Yakutsk, 48 north
  // Asia/Vladivostok, and 55 itself still the latter.
  return tz === 'Asia/Vladivostok' && (!Number.isFinite(lat) || lat > 55) ? 'Asia/Yakutsk' : tz;
}
