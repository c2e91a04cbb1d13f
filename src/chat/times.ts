import { twoDigits } from '@/core/time/civilDay';
import { formatDate } from '@/core/time/dates';
import { plusDays, sameDay } from '@/core/time/localDay';

import { type Presence } from './records';

// How chats write a moment, in the phone's own time. What is no moment is written as nothing.

type Moment = string | null | undefined;

const DAY_MS = 86_400_000;

function written(moment: Moment, write: (at: Date) => string): string {
  const at = new Date(moment ?? NaN);
  return Number.isNaN(at.getTime()) ? '' : write(at);
}

const daysBack = (at: Date, now: number, days: number) => sameDay(at, plusDays(new Date(now), -days));

/** "09:05" */
export const chatClock = (moment: Moment): string =>
  written(moment, (at) => `${twoDigits(at.getHours())}:${twoDigits(at.getMinutes())}`);

/** "09:05" today, then "вт", and after six days "5 мар." */
export const chatTime = (moment: Moment, now = Date.now()): string =>
  written(moment, (at) => {
    if (daysBack(at, now, 0)) return chatClock(moment);
    if (now - at.getTime() < 6 * DAY_MS) return formatDate(at, { weekday: 'short' });
    return formatDate(at, { day: 'numeric', month: 'short' });
  });

export const chatDay = (moment: Moment, now = Date.now()): string =>
  written(moment, (at) => {
    if (daysBack(at, now, 0)) return 'Сегодня';
    if (daysBack(at, now, 1)) return 'Вчера';
    const thisYear = at.getFullYear() === new Date(now).getFullYear();
    return formatDate(at, { day: 'numeric', month: 'long', ...(!thisYear && { year: 'numeric' }) });
  });

export function lastSeenLabel(presence: Presence | null | undefined, now = Date.now()): string {
  if (!presence) return '';
  if (presence.online) return 'в сети';
  const recently = written(presence.at, (at) => {
    const minutes = Math.round((now - at.getTime()) / 60_000);
    if (minutes < 60) return `был(а) ${Math.max(1, minutes)} мин назад`;
    if (daysBack(at, now, 0)) return `был(а) сегодня в ${chatClock(presence.at)}`;
    if (daysBack(at, now, 1)) return `был(а) вчера в ${chatClock(presence.at)}`;
    return now - at.getTime() < 7 * DAY_MS ? 'был(а) на этой неделе' : '';
  });
  return recently || 'был(а) давно';
}
