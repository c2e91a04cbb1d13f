/*
 * Turns a tour's dates and numbers into the short texts of the page: the key facts, the two lines
 * of the day card and the cells for today. The functions are pure and take everything from the
 * event and the derived `tour`, so the phase flags in `tour` decide the wording. Optional parts
 * are passed to `dotted` as falsy values or filtered out at the end, so callers needn't check for
 * gaps.
 */
import { dotted } from '@/core/text/names';
import { plural } from '@/core/text/numbers';
import { dowName, fmtDayMonth } from '@/core/time/civilDay';
import { WD_UP_SUN0 } from '@/core/time/names';
import { formatDate } from '@/events/dates';
import { roomForNight } from '@/events/page/rooms';
import { rub } from '@/events/page/rub';
import { type EventRecord } from '@/events/records/event';
import { dayWord } from '@/events/vocabulary';

import { dayNumber, shortMonth } from '../page/meeting';
import { levelOf } from './levels';
import { type Tour } from './tour';

// What the page says of a tour's days.

export type Cell = { value: string; label: string };

export const daysText = (n: number): string => `${n} ${dayWord(n)}`;
export const nightsText = (n: number): string => `${n} ${plural(n, 'ночь', 'ночи', 'ночей')}`;
/**
 * A date-only string is parsed as midnight UTC, so the weekday has to be read in UTC too. With
 * `getDay`, a phone west of Greenwich would show the day before. The table starts at Sunday, as
 * `getUTCDay` does: 2025-06-12 gives 4, a Thursday.
 */
export const weekdayOf = (day: string): string => WD_UP_SUN0[new Date(day).getUTCDay()] ?? '';

function datesFact({ start, end, days }: Tour): Cell {
  const [first, last] = [start, end].map((day) => `${dayNumber(day)} ${shortMonth(day)}`);
  // Within one month the name is written once, at the end: 12 to 15 June becomes «12–15» and the
  // month. Across two months both ends carry their own.
  const range = shortMonth(start) === shortMonth(end) ? `${dayNumber(start)}–${last}` : `${first} – ${last}`;
  const weekdays = (days > 1 ? [start, end] : [start]).map((day) => weekdayOf(day).toLowerCase()).join(' – ');
  // A one-day tour shows just its first date and one weekday. The year is the first four
  // characters of the ISO start date.
  return { value: days > 1 ? range : first!, label: dotted(start.slice(0, 4), weekdays) };
}

export function keyFacts({ skillLevel, priceNow }: EventRecord, tour: Tour): Cell[] {
  const { days, nights, ridingDays } = tour;
  const level = levelOf(skillLevel);
  // Stands in when no riding days are counted: the nights if there are any, otherwise a neutral
  // word.
  const stay = nights > 0 ? nightsText(nights) : 'программа';
  // Always three cells. The last shows the level if it is a known one and otherwise the price,
  // where a missing or zero price reads as free.
  return [
    datesFact(tour),
    { value: daysText(days), label: ridingDays > 0 ? `${daysText(ridingDays)} катания` : stay },
    level
      ? { value: level.short, label: 'уровень' }
      : { value: priceNow ? rub(priceNow) : 'Бесплатно', label: 'за участника' },
  ];
}

/** The two lines of the day's card. */
export function dayLines(event: EventRecord, tour: Tour): [title: string, sub: string] {
  const { days, dayIndex, daysToStart, start, meetingTime } = tour;
  if (tour.running) {
    const day = tour.programme[dayIndex];
    const sub = dowName(tour.today) + (day?.start ? `, старт в ${day.start}` : '');
    return [dotted(`День ${dayIndex + 1} из ${days}`, day?.title), sub];
  }
  // A single day is formatted from the event's start moment in the tour's zone, while a longer
  // tour uses the plain calendar dates.
  const range =
    days > 1 ? `${fmtDayMonth(start)} – ${fmtDayMonth(tour.end)}` : formatDate(event.startDate, tour.zone);
  if (tour.finished) return ['Тур завершён', dotted(range, tour.booked && 'Благодарим за участие')];
  if (tour.booked)
    return [
      daysToStart === 1 ? 'Тур начинается завтра' : `До начала тура ${daysText(daysToStart)}`,
      dotted(range, meetingTime && `сбор в ${meetingTime}`, tour.firstRoom?.room?.toLowerCase()),
    ];
  // At most one of the two countdown parts applies, and with `daysToStart` 0 neither does.
  const sub = dotted(
    meetingTime && `Сбор в ${meetingTime}`,
    daysToStart > 1 && `до начала ${daysText(daysToStart)}`,
    daysToStart === 1 && 'начало завтра',
  );
  // The first letter is raised afterwards because either part may lead: without a meeting time the
  // line begins with the lower-case countdown. An empty line passes through unchanged.
  return [
    `${fmtDayMonth(start)}, ${dowName(start).toLowerCase()}`,
    sub.charAt(0).toUpperCase() + sub.slice(1),
  ];
}

/** What a rider asks on the morning of a tour day. */
export function todayCells({ viewer }: EventRecord, { running, programme, dayIndex, nights }: Tour): Cell[] {
  if (!running) return [];
  const { start, km } = programme[dayIndex] ?? {};
  // The night after today, so there is none on the last day: with 3 nights, index 3 yields no
  // room.
  const room = dayIndex < nights ? roomForNight(viewer?.rooming, dayIndex)?.room : null;
  // Cells without a value are dropped by the filter below, so the result may hold from zero to
  // three. A room named «Номер 12» is shortened to «№ 12».
  return [
    { value: start, label: 'старт' },
    { value: km && `${km} км`, label: 'по маршруту' },
    { value: room?.replace(/^номер\s*/i, '№ '), label: 'Ваш номер' },
  ].filter((cell): cell is Cell => Boolean(cell.value));
}
