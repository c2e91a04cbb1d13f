import { isOpen, type ServiceRequest, type ServiceRequestStatus } from '@/garage/serviceRequest';

// The server owns a request's status. This is what each side may ask of it.

export type Side = 'owner' | 'executor';
export type Move = 'accept' | 'decline' | 'work' | 'ready' | 'confirm' | 'cancel';
export type SheetMove = Exclude<Move, 'work' | 'cancel'>;

type Standing = Pick<ServiceRequest, 'role' | 'status' | 'executor' | 'viaCrm' | 'chatId'>;

export const NEXT: Record<ServiceRequestStatus, Partial<Record<Move, ServiceRequestStatus>>> = {
  NEW: { accept: 'ACCEPTED', decline: 'DECLINED', cancel: 'CANCELLED' },
  ACCEPTED: { work: 'IN_WORK', ready: 'READY', decline: 'DECLINED', cancel: 'CANCELLED' },
  IN_WORK: { ready: 'READY' },
  READY: { confirm: 'DONE' },
  DONE: {},
  DECLINED: {},
  EXPIRED: {},
  CANCELLED: {},
};

export const MOVES: Record<Move, { side: Side; path: string; status?: ServiceRequestStatus; done: string }> =
  {
    accept: { side: 'executor', path: 'accept', done: 'Заявка принята' },
    decline: { side: 'executor', path: 'decline', done: 'Владелец получит ваш ответ' },
    work: { side: 'executor', path: 'status', status: 'IN_WORK', done: 'Отмечено: в работе' },
    ready: { side: 'executor', path: 'status', status: 'READY', done: 'Владелец получит уведомление' },
    confirm: { side: 'owner', path: 'confirm', done: 'Работы записаны в журнал' },
    cancel: { side: 'owner', path: 'cancel', done: 'Заявка отменена' },
  };

export const sideOf = ({ role }: Standing): Side => (role === 'owner' ? 'owner' : 'executor');
export const hasMechanic = ({ executor }: Standing): boolean => executor?.kind === 'mechanic';

export function mayMove(request: Standing, move: Move): boolean {
  const { status, viaCrm } = request;
  if (MOVES[move].side !== sideOf(request) || !Object.hasOwn(NEXT, status) || !NEXT[status][move])
    return false;
  // A workshop closes its orders itself.
  return move === 'confirm' ? hasMechanic(request) : move !== 'ready' || !viaCrm;
}

export type RequestButton = {
  does: Move | 'resend' | 'journal' | 'chat';
  label: string;
  look: 'primary' | 'plain' | 'danger';
};

export function buttonsOf(request: Standing): RequestButton[] {
  const { status } = request;
  const isOwner = sideOf(request) === 'owner';
  const may = (move: Move) => mayMove(request, move);
  const buttons: [shown: unknown, ...Parameters<typeof button>][] = [
    [may('confirm'), 'confirm', 'Принять работы', 'primary'],
    [isOwner && (status === 'DECLINED' || status === 'EXPIRED'), 'resend', 'Отправить другому', 'primary'],
    [isOwner && status === 'DONE', 'journal', 'Открыть журнал', 'plain'],
    [isOwner && request.chatId && isOpen(status), 'chat', 'Написать', 'plain'],
    [may('cancel'), 'cancel', 'Отменить заявку', 'danger'],
    [may('accept'), 'accept', 'Принять', 'primary'],
    [may('work'), 'work', 'Взял в работу', 'primary'],
    [may('ready'), 'ready', 'Готово', status === 'IN_WORK' ? 'primary' : 'plain'],
    [may('decline'), 'decline', 'Не могу', 'plain'],
  ];
  return buttons.flatMap(([shown, ...rest]) => (shown ? button(...rest) : []));
}

const button = (does: RequestButton['does'], label: string, look: RequestButton['look']): RequestButton => ({
  does,
  label,
  look,
});

/** Below the buttons: why the one that is expected is not there. */
export function hintOf(request: Standing): string | null {
  const { status, viaCrm } = request;
  if (sideOf(request) === 'owner') {
    return status === 'READY' && !hasMechanic(request)
      ? 'Работы попадут в журнал, когда сервис выдаст технику и закроет наряд.'
      : null;
  }
  return viaCrm && (status === 'ACCEPTED' || status === 'IN_WORK')
    ? 'Наряд по этой заявке уже в CRM сервиса. Отметьте там выполненные работы: владелец получит их в журнал после выдачи техники.'
    : null;
}
