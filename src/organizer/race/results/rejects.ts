import { type Id, type Sent } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { fmtClock } from '@/core/time/clock';
import { classLabel } from '@/events/classes';

/** A marshal's mark that the server has refused, and kept with its time. */
export type MarkReject = { id: Id; passed_at: string; code: string } & Sent<{
  start_number: number;
  rider_name: string;
  class_name: string;
  marshal_name: string;
}>;

const REASONS: Record<string, string> = { WRONG_SCANNER: 'не тот сканер', NOT_STARTED: 'без старта' };

export function rejectWords(mark: MarkReject) {
  const number = `№${mark.start_number ?? '—'}`;
  const time = fmtClock(mark.passed_at);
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
