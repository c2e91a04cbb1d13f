/*
 * Boils an event and one rider's ties to it down to the single pill on the event's card. The
 * checks in `statusOf` run in a fixed order and the first match wins: finished or archived, draft,
 * cancelled, then the rider's registration, the answer to an invitation, and last what a public
 * event says to anybody. Moving a check changes which fact hides the others.
 */
import { C, HUE } from '@/ui/theme';

import { isImported } from './entry';
import { type EventBrief } from './records/event';
import { type Attendance } from './records/outing';
import { type Registration } from './records/registration';

/** An event, and what the rider has to do with it. */
export type CardFacts = {
  event: EventBrief;
  reg?: Registration | null;
  role?: string | null;
  invite?: string | null;
  att?: Attendance | null;
  /**
   * Has the same effect as the status "FINISHED".
   */
  archived?: boolean;
};

export type StatusPill = { label: string; color: string; muted?: true };

/**
 * A closed list, unlike `isStaff`: a role that is not in it gets the invitation pill on a private
 * event.
 */
const STAFF = ['organizer', 'moderator', 'marshal', 'guide'];

/** Staff neither pay nor enter. */
export const isStaff = (role: CardFacts['role']): boolean => Boolean(role) && role !== 'participant';

const pill = (label: string, color: string): StatusPill => ({ label, color });
const muted = (label: string): StatusPill => ({ label, color: C.mu2, muted: true });

/**
 * Attendance outweighs role and invitation. Null leaves the wording to the caller.
 */
function afterRide(invite?: string | null, role?: string | null, attendance?: Attendance | null) {
  // A distance of 0 or none falls to the next line; 12.5 is shown as "12,5 км".
  if (attendance?.kind === 'rode' && attendance.km)
    return pill(`Вы ездили · ${String(attendance.km).replace('.', ',')} км`, HUE.green);
  if (attendance?.kind === 'rode' || attendance?.kind === 'manual') return pill('Вы ездили', HUE.green);
  if (attendance?.kind === 'no') return muted('Вы не поехали');
  if (role === 'organizer') return muted('Ваш выезд · вы не ездили');
  return invite === 'GOING' ? pill('Добавьте трек выезда', C.gold) : null;
}

function ofRegistration(
  { type, priceTiers }: EventBrief,
  { status, paymentStatus, paymentAmount }: Registration,
) {
  if (status === 'REJECTED') return pill('Отклонён', C.acc);
  // A tour is paid once its organiser has said yes, and a race not at all that has been made free since.
  const mayPay = type === 'TOUR' ? status !== 'PENDING' : type !== 'RACE' || priceTiers?.length !== 0;
  // A tour with 5000 due says "Ожидает" while "PENDING", "Оплатить" once "ADMITTED", and "Допущен"
  // when "PAID".
  if (mayPay && paymentStatus !== 'PAID' && (paymentAmount ?? 0) > 0) return pill('Оплатить', C.gold);
  if (status === 'ADMITTED') return pill('Допущен', HUE.green);
  return status === 'PENDING' ? pill('Ожидает', C.gold) : pill('Зарегистрирован', HUE.blue);
}

function ofAnswer(invite: string) {
  if (invite === 'GOING') return pill('Вы едете', HUE.green);
  if (invite === 'MAYBE') return pill('Возможно', C.gold);
  return invite === 'DECLINED' ? pill('Вы не едете', C.mu2) : pill('Ждёт ответа', C.gold);
}

function forAnybody(event: EventBrief) {
  if (event.status === 'ACTIVE') return pill('Идёт', C.gold);
  if (event.status === 'REG_CLOSED') return pill('Рег. закрыта', C.mu2);
  if (isImported(event)) return pill('Анонс', HUE.blue);
  // Only an explicit false closes registration; an absent flag counts as open.
  if (event.registrationAvailable === false) return pill(event.registrationClosedReason || 'Закрыта', C.mu2);
  return pill('Регистрация', HUE.green);
}

/** What an event's card says of it to this rider. */
export function statusOf({ event, reg, role, invite, att, archived }: CardFacts): StatusPill {
  const isRide = event.type === 'FRIENDLY';
  if (archived || event.status === 'FINISHED')
    return (isRide && afterRide(invite, role, att)) || muted('Завершено');
  if (event.status === 'DRAFT') return pill('Черновик', C.gold);
  if (event.status === 'CANCELLED') return pill('Отменено', C.acc);
  // Staff skip this even with a registration, so they are not asked to pay.
  if (reg && !isStaff(role)) return ofRegistration(event, reg);
  if (invite) return ofAnswer(invite);
  if (!event.isPrivate) return forAnybody(event);
  if (STAFF.includes(role ?? '')) return muted(isRide ? 'Ваш выезд' : 'Ваше событие');
  return pill('Вы приглашены', C.pur);
}
