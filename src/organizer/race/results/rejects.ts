import { type Id, type Sent } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { fmtClock } from '@/core/time/clock';
import { formatDate } from '@/core/time/dates';
import { classLabel } from '@/events/classes';
import { type EventRecord } from '@/events/records/event';
import { timedDay } from '@/race/results/DayTabs';
import { raceDays } from '@/race/rules/days';

/** A marshal's mark that the server has refused, and kept with its time. */
export type MarkReject = { id: Id; passed_at: string; code: string } & Sent<{
  start_number: number;
  rider_name: string;
  class_name: string;
  marshal_name: string;
}>;

const DATE = { day: 'numeric', month: 'short' } as const;
const REASONS: Record<string, string> = { WRONG_SCANNER: 'не тот сканер', NOT_STARTED: 'без старта' };

/** A race day may go on past midnight, and none begins before this hour. */
const NIGHT_MS = 4 * 3_600_000;

/** The race day on which it was made. */
export const dayOfReject = ({ passed_at }: MarkReject, event: EventRecord): number =>
  timedDay(event, Date.parse(passed_at) - NIGHT_MS);

/** On the sheet of one day. A mark of another one has its date. */
export function rejectWords(mark: MarkReject, event: EventRecord | undefined, day: number) {
  const number = `№${mark.start_number ?? '—'}`;
  const { today, dates } = (event && raceDays(event, 2, Date.parse(mark.passed_at))) ?? {};
  const date = today === dates?.[day - 1] ? '' : formatDate(new Date(mark.passed_at), DATE);
  const time = `${date} ${fmtClock(mark.passed_at)}`.trim();
  const reason = own(REASONS, mark.code) ?? mark.code;
  const facts = dotted(time, reason, mark.marshal_name && `маршал ${mark.marshal_name}`);
  return {
    title: `${number} · ${time}`,
    sub: dotted(mark.rider_name, classLabel(mark.class_name), reason, mark.marshal_name),
    question: {
      title: `Принять проезд ${number}?`,
      body: `${facts}. Отметка добавится в гонку этим временем, круги и итог пересчитаются.`,
      confirmLabel: 'Принять',
    },
    accepted: `Проезд ${number} принят`,
  };
}
