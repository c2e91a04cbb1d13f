/*
 * Turns a race's status and its days into short labels: a badge for the cover, a pill for the
 * header and a countdown. In each the order of the checks is the rule, for the first match wins.
 * Day counts come from RaceDays, so they follow the race's calendar and not the phone's.
 */
import { dayDiff, fmtDayMonth } from '@/core/time/civilDay';
import { isImported } from '@/events/entry';
import { type EventRecord } from '@/events/records/event';
import { dayWord } from '@/events/vocabulary';
import { C, HUE } from '@/ui/theme';

import { type RaceDays } from './days';

// How far a race has come, in a word or two.

const LONGEST_COUNTDOWN_DAYS = 90;

/**
 * Today and tomorrow have words of their own in the callers. A past day, or one more than 90 days
 * off, gives null.
 */
const inDays = (n: number) => (n >= 2 && n <= LONGEST_COUNTDOWN_DAYS ? `через ${n} ${dayWord(n)}` : null);

export type StageBadge = { text: string; tone: 'live' | 'qual' | 'info' | 'bad' | 'mute' };

export const UNDER_WAY = 'ИДЁТ ГОНКА';

/** On the cover. It counts down to the qualification, where there is one. */
export function stageBadge(event: EventRecord, days: RaceDays): StageBadge | null {
  const { qualification, dates, today } = days;
  // From here the status outranks the calendar: a race cancelled on its very day still says so.
  if (isImported(event)) return { text: 'АНОНС', tone: 'info' };
  if (event.status === 'CANCELLED') return { text: 'ОТМЕНЕНА', tone: 'bad' };
  if (event.status === 'DRAFT') return { text: 'ЧЕРНОВИК', tone: 'mute' };
  if (event.status === 'FINISHED')
    return { text: `ЗАВЕРШЕНА · ${fmtDayMonth(dates.at(-1)).toUpperCase()}`, tone: 'mute' };
  // Either sign is enough, the status or the date. It stands before the qualification, so on a day
  // that has both the race is named.
  if (event.status === 'ACTIVE' || days.isRaceToday) return { text: UNDER_WAY, tone: 'live' };
  if (qualification?.date === today) return { text: 'СЕГОДНЯ КВАЛИФИКАЦИЯ', tone: 'qual' };

  // Positive for a day to come. Once that day is past the count is negative and, through inDays,
  // leaves no badge.
  const ahead = dayDiff(qualification?.date ?? dates[0], today);
  if (ahead === 1) return { text: qualification ? 'ЗАВТРА КВАЛИФИКАЦИЯ' : 'ЗАВТРА ГОНКА', tone: 'live' };
  // With 5 days ahead the text is "ЧЕРЕЗ 5" and the word for days; with 91 there is none.
  const text = inDays(ahead)?.toUpperCase();
  return text ? { text, tone: 'mute' } : null;
}

/** In the header of the first generation. */
export function statusPill(event: EventRecord): { label: string; color: string } {
  const muted = (label: string) => ({ label, color: C.mu });
  const isPaused = event.status === 'REG_CLOSED';
  if (isImported(event)) return { label: 'Анонс', color: HUE.blue };
  // Closed registration comes before the statuses below, so a published race with it shut does not
  // read as open. A missing flag does not count as closed, and the event's own reason, if not
  // empty, replaces the stock word.
  if (event.registrationAvailable === false || isPaused)
    return muted(event.registrationClosedReason || (isPaused ? 'Приостановлена' : 'Закрыта'));
  if (event.status === 'PUBLISHED') return { label: 'Регистрация открыта', color: HUE.green };
  if (event.status === 'ACTIVE') return { label: 'Идёт гонка', color: C.gold };
  if (event.status === 'DRAFT') return muted('Черновик');
  return muted(event.status === 'FINISHED' ? 'Завершено' : 'Отменено');
}

/** The first generation counts down to the race itself. */
export function countdown({ status }: EventRecord, { dates, today }: RaceDays): string | null {
  if (status === 'CANCELLED') return null;
  // Measured to the first race day, whatever the qualification. A start already past falls through
  // to inDays and gives null.
  const ahead = dayDiff(dates[0], today);
  return ahead === 0 ? 'сегодня' : ahead === 1 ? 'завтра' : inDays(ahead);
}
