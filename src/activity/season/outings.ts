/*
 * Turns the outings of a season into what the list shows: the rows kept by the day or month
 * filter, the title above them, the line under each row and the path a row opens. The functions
 * share no state; the filter is a value the caller holds and passes in.
 */
import { apiPath } from '@/core/api/apiPath';
import { dotted } from '@/core/text/names';
import { fmtDayMonth } from '@/core/time/civilDay';
import { formatDate } from '@/core/time/dates';
import { MONTHS_NOM } from '@/core/time/names';

import { type ActivityOuting, ALL_TIME } from './records';

/** `key` is YYYY-MM-DD for a day, YYYY-MM for a month. */
export type DateFilter = { type: 'day' | 'month'; key: string };

/** Choosing what is chosen takes the filter away. */
export const toggled = (now: DateFilter | null, picked: DateFilter): DateFilter | null =>
  now?.type === picked.type && now.key === picked.key ? null : picked;

/**
 * The dates are compared as texts, which orders them by time as long as they are written in one
 * format.
 */
const newestFirst = (a: ActivityOuting, b: ActivityOuting) =>
  a.date < b.date ? 1 : a.date > b.date ? -1 : 0;

export function filterOutings(days: readonly ActivityOuting[], season: string, filter: DateFilter | null) {
  // Copied first, because sorting works in place and `days` belongs to the caller.
  const all = [...days].sort(newestFirst);
  if (!filter) return { all, title: season === ALL_TIME ? 'Все выезды' : 'Выезды сезона' };
  const { type, key } = filter;
  // One prefix test serves both filters: "2026-05" keeps "2026-05-20", and a full day keeps only
  // itself. The title comes from the key, so it stands even when no row is left.
  return {
    all: all.filter(({ day }) => day?.startsWith(key)),
    title: type === 'day' ? fmtDayMonth(key) : `${MONTHS_NOM[Number(key.slice(5)) - 1]} ${key.slice(0, 4)}`,
  };
}

/** "2ч 5м", "45м" */
function durationText(seconds?: number | null): string | null {
  if (!seconds) return null;
  // Rounded to minutes before the hours are split off: 7199 s become 120 minutes and "2ч 0м", not
  // "1ч 60м".
  const minutes = Math.round(seconds / 60);
  return minutes >= 60 ? `${Math.floor(minutes / 60)}ч ${minutes % 60}м` : `${minutes}м`;
}

export function outingSub(outing: ActivityOuting, season: string): string {
  const at = Date.parse(outing.date);
  // Within one season the year would repeat on each row, so it is given only for all time.
  const year = season === ALL_TIME ? 'numeric' : undefined;
  return dotted(
    !Number.isNaN(at) && formatDate(at, { day: 'numeric', month: 'long', year }),
    outing.km ? `${outing.km} км` : outing.noTrack && 'без трека',
    durationText(outing.durationSec),
    outing.finished && durationText(outing.resultSec),
  );
}

/** null: there is nothing to open. */
export function outingPath({ rideId, eventId, perDay, day }: ActivityOuting): string | null {
  // A ride id wins when an outing has both ids.
  if (rideId) return apiPath`/outing?rideId=${rideId}`;
  if (!eventId) return null;
  return perDay && day ? apiPath`/outing?eventId=${eventId}&day=${day}` : apiPath`/outing?eventId=${eventId}`;
}
