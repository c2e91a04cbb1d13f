import { listOf } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { plural, counted } from '@/core/text/numbers';
import { requiredKinds } from '@/events/entry';
import { rub } from '@/events/page/rub';
import { type EventRecord } from '@/events/records/event';
import { type EventStaffTeam } from '@/events/records/people';
import { type Booking } from '@/events/records/registration';
import { type TourProgramDay } from '@/events/records/tour';
import { dayWord } from '@/events/vocabulary';
import { type IconName } from '@/ui/Icon';

import { askedAt, filterCounts, filtered, type PeopleFilter } from '../bookings/filters';
import { type Waitlist } from '../bookings/records';
import { docsInfo, isAdmitted, isLive, isPending, nameOf, seatLimit } from '../bookings/states';
import { ACC, BAD, INFO, OK, WARN } from '../frame/look';
import { roleKey } from '../staff/roles';

// How a tour stands: what waits for the organiser, and its figures.

export type TourData = { event: EventRecord; bookings: Booking[]; waitlist: Waitlist };

export type Tab = 'overview' | 'people' | 'tour' | 'team';
export type SubTab = 'program' | 'services' | 'showcase' | 'basics' | 'rooming' | 'terms';
/** A place in the console. What it does not name stays as it was. */
export type Place = { tab: Tab; filter?: PeopleFilter; sub?: SubTab };

const DAY_MS = 86_400_000;

export const needsDocs = (event: EventRecord): boolean => requiredKinds(event.requiredDocs).length > 0;

export const lacksLead = (team: EventStaffTeam | undefined): boolean =>
  Boolean(team?.canManage) && !listOf(team?.admins).some((member) => roleKey(member) === 'LEAD');

export type Todo = {
  icon: IconName;
  color: string;
  title: string;
  caption: string;
  button: string;
  to: Place | 'duplicate';
};

export function todosOf(
  { event, bookings, waitlist }: TourData,
  team: EventStaffTeam | undefined,
  program: TourProgramDay[],
  now = Date.now(),
): Todo[] {
  const { pending, check, unpaid, docs } = filterCounts(bookings, needsDocs(event));
  const queue = waitlist.waitlist.length;
  const stale = bookings.filter(
    (one) => isPending(one) && now - Date.parse(askedAt(one) ?? '') > DAY_MS,
  ).length;
  const payers = filtered(bookings, 'check').flatMap(({ user }) => user?.name?.split(' ')[0] || []);
  const unnamed = program.filter(({ title }) => !title?.trim()).length;
  const people = (filter: PeopleFilter): Place => ({ tab: 'people', filter });
  const isCancelled = event.status === 'CANCELLED';
  const isAhead = !isCancelled && event.status !== 'FINISHED';

  const all: (Todo | false)[] = [
    event.status === 'FINISHED' && {
      icon: 'copy-outline',
      color: ACC,
      button: 'Повторить',
      to: 'duplicate',
      title: 'Тур прошёл — повторить?',
      caption: 'та же программа и цены на новые даты',
    },
    isAhead &&
      waitlist.canPromote &&
      queue > 0 && {
        icon: 'hourglass-outline',
        color: ACC,
        button: 'Открыть',
        to: people('wait'),
        title: `Есть место, в очереди ${queue}`,
        caption: 'пригласите из листа ожидания',
      },
    isAhead &&
      pending > 0 && {
        icon: 'person-add-outline',
        color: INFO,
        button: 'Разобрать',
        to: people('pending'),
        title: `${pending} ${plural(pending, 'новая заявка', 'новые заявки', 'новых заявок')}`,
        caption: stale > 0 ? `ждут больше суток: ${stale}` : 'примите или отклоните',
      },
    check > 0 && {
      icon: 'receipt-outline',
      color: WARN,
      button: 'Проверить',
      to: people('check'),
      title: `${check} ${plural(check, 'чек', 'чека', 'чеков')} на проверке`,
      caption: payers.slice(0, 3).join(', '),
    },
    !isCancelled &&
      unpaid > 0 && {
        icon: 'card-outline',
        color: BAD,
        button: 'Открыть',
        to: people('unpaid'),
        title: `${unpaid} без полной оплаты`,
        caption: 'можно напомнить одним уведомлением',
      },
    isAhead &&
      docs > 0 && {
        icon: 'document-text-outline',
        color: BAD,
        button: 'Открыть',
        to: people('docs'),
        title: `${docs} без документов`,
        caption: 'или документы ждут проверки',
      },
    isAhead &&
      lacksLead(team) && {
        icon: 'shield-checkmark-outline',
        color: ACC,
        button: 'Назначить',
        to: { tab: 'team' },
        title: 'Не назначен ведущий гид',
        caption: 'гид увидит участников и сможет им писать',
      },
    isAhead &&
      unnamed > 0 && {
        icon: 'map-outline',
        color: ACC,
        button: 'Заполнить',
        to: { tab: 'tour', sub: 'program' },
        title: `Программа: ${unnamed} ${dayWord(unnamed)} без названия`,
        caption: 'участники смотрят программу перед записью',
      },
  ];
  return all.filter((todo) => todo !== false);
}

export type Figure = {
  label: string;
  value: string | number;
  sub: string;
  bar?: { share: number; color: string };
};

function moneyFigure(live: Booking[]): Figure {
  let total = 0;
  let collected = 0;
  for (const { paymentAmount, paidAmount, paymentStatus } of live) {
    const amount = paymentAmount ?? 0;
    total += amount;
    collected += Math.min(paidAmount || (paymentStatus === 'PAID' ? amount : 0), amount || Infinity);
  }
  if (total > 0)
    return {
      label: 'Собрано',
      value: rub(collected),
      sub: `из ${rub(total)} по заявкам`,
      bar: { share: collected / total, color: OK },
    };
  const pending = live.filter(isPending).length;
  return {
    label: 'Заявок',
    value: live.length,
    sub: pending > 0 ? `${counted(pending, 'ждёт', 'ждут', 'ждут')} решения` : 'все разобраны',
  };
}

function seatsFigure(taken: number, limit: number | null, queue: number): Figure {
  if (!limit) return { label: 'Места', value: taken, sub: 'без лимита' };
  const sub =
    taken < limit ? `свободно: ${limit - taken}` : queue > 0 ? `мест нет · ждут ${queue}` : 'мест нет';
  return { label: 'Места', value: `${taken} / ${limit}`, sub, bar: { share: taken / limit, color: ACC } };
}

function documentsFigure(admitted: Booking[]): Figure {
  const all = admitted.length;
  const ready = admitted.filter((one) => docsInfo(one).ok).length;
  const sub = ready < all ? `не готовы у ${all - ready}` : 'у всех в порядке';
  return {
    label: 'Документы',
    value: `${ready} / ${all}`,
    sub,
    bar: { share: all && ready / all, color: INFO },
  };
}

function extrasFigure(live: Booking[]): Figure {
  const labels = live.flatMap(({ tourExtras }) => listOf(tourExtras).map(({ label }) => label));
  const times = (label: string) => labels.filter((one) => one === label).length;
  const favourite = labels.reduce(
    (best, label) => (times(label) > times(best) ? label : best),
    labels[0] ?? '',
  );
  return {
    label: 'Доп.услуги',
    value: labels.length,
    sub: labels.length > 0 ? `чаще всего — ${favourite}` : 'пока не выбирали',
  };
}

export function tourFigures({ event, bookings, waitlist }: TourData): Figure[] {
  const live = bookings.filter(isLive);
  const admitted = bookings.filter(isAdmitted);
  return [
    moneyFigure(live),
    seatsFigure(live.length, seatLimit(event), waitlist.waitlist.length),
    needsDocs(event)
      ? documentsFigure(admitted)
      : { label: 'Участники', value: admitted.length, sub: 'подтверждены' },
    extrasFigure(live),
  ];
}

/** The line below the tour's name. */
export function seatsLine({ event, bookings }: TourData, now = Date.now()) {
  const count = bookings.filter(isLive).length;
  const limit = seatLimit(event);
  const days = Math.ceil((Date.parse(event.startDate ?? '') - now) / DAY_MS);
  return {
    text: limit ? `${count} из ${limit} мест` : `${count} ${plural(count, 'заявка', 'заявки', 'заявок')}`,
    share: limit && count / limit,
    countdown: days > 0 ? `через ${days} дн.` : '',
  };
}

export function participantList({ event, bookings }: TourData): string {
  const lines = bookings
    .filter(isAdmitted)
    .map((one, i) => `${i + 1}. ${dotted(nameOf(one), one.user?.bike)}`);
  return [`«${event.title}» — участники (${lines.length})`, '', ...lines].join('\n');
}
