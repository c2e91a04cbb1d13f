import { twoDigits } from './civilDay';
import { formatDate } from './dates';

// Instants and civil days in a named zone, whatever zone the phone is set to. No zone means `DEFAULT_TZ`.

export const DEFAULT_TZ = 'Asia/Yekaterinburg';

export type Instant = Date | number | string | null | undefined;
type ZoneName = string | null | undefined;

const MINUTE_MS = 60_000;
const DAY_MS = 86_400_000;
const WALL_CLOCK: Intl.DateTimeFormatOptions = {
  day: '2-digit',
  month: '2-digit',
  year: 'numeric',
  hour: '2-digit',
  minute: '2-digit',
};

const verdicts = new Map<string, boolean>();

function isKnown(zone: string): boolean {
  if (!verdicts.has(zone)) {
    try {
      formatDate(0, WALL_CLOCK, zone);
      verdicts.set(zone, true);
    } catch {
      verdicts.set(zone, false);
    }
  }
  return verdicts.get(zone)!;
}

/** A zone that the phone knows. */
export const safeTz = (zone: ZoneName): string => (zone && isKnown(zone) ? zone : DEFAULT_TZ);

/** undefined stands for the phone's own. */
function zoneOrOwn(zone: ZoneName): string | undefined {
  const name = zone || DEFAULT_TZ;
  return isKnown(name) ? name : undefined;
}

function msOf(instant: Instant): number | null {
  const ms = instant == null ? NaN : new Date(instant).getTime();
  return Number.isNaN(ms) ? null : ms;
}

/** What the zone's clocks show at that moment, to the minute, as the moment at which clocks in UTC show the same. */
function wallOf(ms: number, zone: string | undefined): number {
  const [day, month, year, hour, minute] = formatDate(ms, WALL_CLOCK, zone).match(/\d+/g)!.map(Number);
  return Date.UTC(year!, month! - 1, day, hour! % 24, minute); // some engines call midnight 24:00
}

const offsetMs = (ms: number, zone: string | undefined) =>
  wallOf(ms, zone) - Math.floor(ms / MINUTE_MS) * MINUTE_MS;

/** "+05:00", null for a zone that the phone does not know. */
export function utcOffsetText(zone: string, now = Date.now()): string | null {
  if (!isKnown(zone)) return null;
  const minutes = offsetMs(now, zone) / MINUTE_MS;
  const size = Math.abs(minutes);
  return `${minutes < 0 ? '-' : '+'}${twoDigits(Math.floor(size / 60))}:${twoDigits(size % 60)}`;
}

/** The instant at which the zone's clocks show that day and that time ("9:30"; without one, midnight). */
export function zonedWallToUtcISO(date: string | null | undefined, time?: string | null, zone?: ZoneName) {
  if (!date) return null;
  const [hour = 0, minute = 0] =
    time && /^\d{1,2}:\d\d/.test(time) ? time.split(':').map((piece) => Number(piece) || 0) : [];
  const written = `${date.slice(0, 10)}T${twoDigits(hour)}:${twoDigits(minute)}:00.000Z`;
  const wall = Date.parse(written);
  // 30 February exists in no zone: the server is the one to refuse it.
  if (Number.isNaN(wall) || new Date(wall).toISOString() !== written) return written;

  // Around a change of clocks a time may exist twice, or never: the offset of the day before settles both.
  const name = zoneOrOwn(zone);
  const readings = [-DAY_MS, DAY_MS].map((aside) => wall - offsetMs(wall + aside, name));
  return new Date(readings.find((ms) => wallOf(ms, name) === wall) ?? readings[0]!).toISOString();
}

/** From here on a day has no such text, and at the end of time its zone's clocks show no moment at all. */
const YEAR_10000 = Date.UTC(10_000, 0);

/** YYYY-MM-DD; null for what is no instant, and in a zone that the phone does not know. */
export function dateInZone(instant: Instant, zone?: ZoneName): string | null {
  const ms = msOf(instant);
  const name = zoneOrOwn(zone);
  const wall = ms === null || !name ? NaN : wallOf(ms, name);
  return wall < YEAR_10000 ? new Date(wall).toISOString().slice(0, 10) : null;
}

export const todayInZone = (zone?: ZoneName, now = Date.now()): string => dateInZone(now, safeTz(zone))!;

export function isSameDayInZone(a: Instant, b: Instant, zone?: ZoneName): boolean {
  const day = dateInZone(a, zone);
  return day !== null && day === dateInZone(b, zone);
}

const fmt =
  (options: Intl.DateTimeFormatOptions) =>
  (instant: Instant, zone?: ZoneName): string => {
    const ms = msOf(instant);
    return ms === null ? '' : formatDate(ms, options, zoneOrOwn(zone));
  };

/** "09:05" */
export const fmtTimeZ = fmt({ hour: '2-digit', minute: '2-digit' });
/** "5 мая" */
export const fmtDateZ = fmt({ day: 'numeric', month: 'long' });
/** "5 июн." */
export const fmtDateShortZ = fmt({ day: 'numeric', month: 'short' });
/** "пн" */
export const fmtWeekdayZ = fmt({ weekday: 'short' });
/** "5 мая в 09:05" */
export const fmtDateTimeZ = fmt({ day: 'numeric', month: 'long', hour: '2-digit', minute: '2-digit' });
