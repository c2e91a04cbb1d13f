import { own } from '@/core/ownKey';
import { money } from '@/core/text/numbers';
import { fmtDayMonth } from '@/core/time/civilDay';
import { formatDate } from '@/core/time/dates';
import { type IconName } from '@/ui/Icon';
import { T } from '@/ui/theme';

import { dateShort, type Moment, written } from './format';
import { type RequestEvent, type ServiceRequest, type ServiceRequestStatus } from './serviceRequest';

// A request is worded here and nowhere else: its screen, the lists, the banners and the chats say the same.

export type RequestTone = 'wait' | 'ok' | 'warn' | 'muted';
export type RequestStatusLine = { text: string; tone: RequestTone; icon: IconName };

/** As much of a request as a chat's card carries. */
type Standing = { status: string } & Pick<ServiceRequest, 'plannedAt' | 'executor'>;

const TONES = { wait: T.color.gold, ok: T.color.ok, warn: T.color.accentTxt, muted: T.color.fgMuted };
export const toneColor = (tone?: string | null): string => own(TONES, tone) ?? TONES.muted;

/** Unlike the garage's, it keeps the kopecks. */
export const rub = (amount?: number | string | null): string =>
  money(Number(amount) || 0, { space: '\u00a0', decimals: 3 });

const CLOCK = { hour: '2-digit', minute: '2-digit' } as const;

/** "5 марта, 09:05". Asked for both at once, the locale would put "в" between them. */
export const eventTime = (at: Moment): string =>
  written(at, (date) => `${dateShort(date)}, ${formatDate(date, CLOCK)}`);

/** "5 мар, 09:05" */
export const dateTimeRu = (at: Moment): string =>
  written(at, (date) => formatDate(date, { day: 'numeric', month: 'short', ...CLOCK }).replace('.', ''));

const byMechanic = ({ executor }: Pick<ServiceRequest, 'executor'>) => executor?.kind === 'mechanic';
const dropOff = (day: string) => `дата приёма техники — ${fmtDayMonth(day)}`;
const READY_AT_WORKSHOP = 'Работы выполнены, техника готова к выдаче';

type Side = [text: string, tone: RequestTone];
type Wording = { icon: IconName; owner: Side; executor: Side };

const WORDINGS: Record<ServiceRequestStatus, Wording> = {
  NEW: {
    icon: 'time-outline',
    owner: ['Ожидается ответ исполнителя', 'wait'],
    executor: ['Ожидает вашего ответа', 'wait'],
  },
  ACCEPTED: {
    icon: 'checkmark-circle-outline',
    owner: ['Исполнитель принял заявку', 'warn'],
    executor: ['Вы приняли заявку', 'warn'],
  },
  IN_WORK: {
    icon: 'construct-outline',
    owner: ['Исполнитель выполняет работы', 'ok'],
    executor: ['Работы выполняются', 'ok'],
  },
  READY: {
    icon: 'checkmark-done-outline',
    owner: ['Работы выполнены, ожидают вашей приёмки', 'ok'],
    executor: ['Работы выполнены, ожидается приёмка заказчиком', 'ok'],
  },
  DONE: {
    icon: 'book-outline',
    owner: ['Работы внесены в историю обслуживания', 'muted'],
    executor: ['Работы внесены в историю обслуживания заказчика', 'muted'],
  },
  DECLINED: {
    icon: 'close-circle-outline',
    owner: ['Исполнитель отказался от заявки', 'warn'],
    executor: ['Вы отказались от заявки', 'muted'],
  },
  EXPIRED: {
    icon: 'alert-circle-outline',
    owner: ['Исполнитель не ответил в течение двух суток', 'warn'],
    executor: ['Заявка закрыта: ответ не дан в течение двух суток', 'muted'],
  },
  CANCELLED: {
    icon: 'remove-circle-outline',
    owner: ['Заявка отменена', 'muted'],
    executor: ['Заказчик отменил заявку', 'muted'],
  },
};

function statusLine(request: Standing, side: 'owner' | 'executor'): RequestStatusLine {
  const { status, plannedAt } = request;
  const wording = own(WORDINGS, status);
  if (!wording) return { text: status, tone: 'muted', icon: 'ellipse-outline' };
  const [text, tone] = wording[side];
  const line = { text, tone, icon: wording.icon };
  if (status === 'ACCEPTED' && plannedAt) return { ...line, text: `${text}, ${dropOff(plannedAt)}` };
  if (status === 'READY' && !byMechanic(request)) return { ...line, text: READY_AT_WORKSHOP };
  return line;
}

export const ownerStatus = (request: Standing) => statusLine(request, 'owner');
export const executorStatus = (request: Standing) => statusLine(request, 'executor');

type Terms = Pick<ServiceRequest, 'executor' | 'plannedAt' | 'priceEstimate' | 'viaCrm'>;

const EVENT_LINES: Record<ServiceRequestStatus, (event: RequestEvent, request: Terms) => string> = {
  NEW: (_, { executor }) => `Заявка отправлена. Исполнитель: ${executor?.name || 'исполнитель'}.`,
  ACCEPTED(_, { plannedAt, priceEstimate }) {
    const terms = [
      plannedAt && dropOff(plannedAt),
      priceEstimate && `предварительная стоимость — ${rub(priceEstimate)}`,
    ].filter(Boolean);
    return `Заявка принята исполнителем${terms.length ? `: ${terms.join(', ')}` : ''}.`;
  },
  DECLINED: ({ note }) =>
    note ? `Исполнитель отказался от заявки. Причина: «${note}».` : 'Исполнитель отказался от заявки.',
  IN_WORK: () => 'Исполнитель приступил к работам.',
  READY: (_, request) =>
    byMechanic(request) ? 'Работы выполнены, ожидается приёмка заказчиком.' : `${READY_AT_WORKSHOP}.`,
  DONE: (_, { viaCrm }) =>
    viaCrm
      ? 'Техника выдана, заказ-наряд закрыт сервисом.'
      : 'Работы приняты заказчиком и внесены в историю обслуживания.',
  CANCELLED: ({ by }) => (by === 'owner' ? 'Заявка отменена заказчиком.' : 'Заявка отменена.'),
  EXPIRED: () => 'Исполнитель не ответил в течение двух суток, заявка закрыта.',
};

/** A line of the history. The terms in it are the request's present ones. */
export const eventLine = (event: RequestEvent, request: Terms): string =>
  own(EVENT_LINES, event.status)?.(event, request) ?? event.status;
