import { fmtDayMonth } from '@/core/time/civilDay';
import { MONTHS_SHORT_GEN_UP } from '@/core/time/names';
import { dateInZone, fmtTimeZ } from '@/core/time/zones';
import { tzOf } from '@/events/dates';
import { type EventBrief } from '@/events/records/event';

export const dayNumber = (day: string): string => String(Number(day.slice(8, 10)) || '');
/** "МАЯ" */
export const shortMonth = (day: string): string => MONTHS_SHORT_GEN_UP[Number(day.slice(5, 7)) - 1] ?? '';

/** When the riders of a training or a friendly ride gather. A start at midnight is a day without a time. */
export function meetingOf(event: EventBrief) {
  const zone = tzOf(event);
  const day = dateInZone(event.startDate, zone) ?? '';
  const start = fmtTimeZ(event.startDate, zone);
  const time = event.meetingTime || (start === '00:00' ? '' : start);
  return { day, time, line: `Сбор ${fmtDayMonth(day)}${time ? ` в ${time}` : ''}` };
}
