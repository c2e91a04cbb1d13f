import { dotted } from '@/core/text/names';
import { type EventRecord } from '@/events/records/event';

import { isQualificationDone, type RaceDays } from './days';
import { plannedStart, type StartPosition } from './start';

/** The qualification, or one day of the race. */
export type RaceCalendarItem = {
  /** "qual", "day1" …: the key of its weather too. */
  key: string;
  kind: 'qual' | 'race' | 'race2';
  date: string;
  roleUp: string;
  role: string;
  /** The time of day whose forecast matters. */
  at: string | null;
  time: string;
  sub: string | null;
  done: boolean;
};

export function raceCalendar(event: EventRecord, days: RaceDays, start: StartPosition): RaceCalendarItem[] {
  const { qualification, dates, startTime, today } = days;
  const planned = plannedStart(start, days);
  const several = dates.length > 1;

  const items = dates.map((date, i): RaceCalendarItem => {
    const n = i + 1;
    const at = (n === 1 && startTime) || null;
    return {
      key: `day${n}`,
      kind: n === 1 ? 'race' : 'race2',
      date,
      at,
      sub: null,
      roleUp: several ? `ГОНКА · ${n}-Й ДЕНЬ` : 'ГОНКА',
      role: several ? `${n}-й день гонки` : 'Гонка',
      time: dotted(
        at ? `Старт ${at}` : 'Старт по расписанию',
        n === start.day && planned && `ваш ${planned}`,
      ),
      done: event.status === 'FINISHED' || date < today,
    };
  });
  if (!qualification) return items;

  const { date, from, hours } = qualification;
  const first: RaceCalendarItem = {
    key: 'qual',
    kind: 'qual',
    date,
    at: from,
    roleUp: 'КВАЛИФИКАЦИЯ',
    role: 'Квалификация',
    time: !hours ? 'Время заездов уточняется' : date === dates[0] ? hours : `Заезды ${hours}`,
    sub: 'Круг на время — от него порядок старта',
    done: isQualificationDone(event, days),
  };
  return [first, ...items];
}

/** A qualification on a day of the race shares that day's row. */
export const byDate = (items: readonly RaceCalendarItem[]) =>
  [...new Set(items.map(({ date }) => date))].map((date) => ({
    date,
    items: items.filter((item) => item.date === date),
  }));
