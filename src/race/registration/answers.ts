import { type Id, listOf, type Sent } from '@/core/api/record';
import { docLabel } from '@/events/page/documents';
import { type Registration } from '@/events/records/registration';

import { type Generation } from '../rules/days';

// What a rider is told once the server has taken their entry.

export type RegistrationRequest = { eventId: string; classId: string; motorcycleId: Id | null };

export type RegistrationAnswer = Sent<{
  registration: Registration;
  startNumber: number;
  /** The kinds of documents that the race asks for and the rider lacks. */
  missingDocs: string[];
  /** A rejected entry was handed in again. */
  reapplied: boolean;
}>;

const WORDS = {
  1: {
    sign: '#',
    missing: 'Требуются документы:',
    none: 'Все документы загружены.',
    changed: '✓ Класс изменён',
  },
  2: { sign: '', missing: 'Для допуска загрузите:', none: '', changed: 'Класс изменён' },
};

export function registeredWords(answer: RegistrationAnswer, generation: Generation) {
  const words = WORDS[generation];
  const missing = listOf(answer.missingDocs);
  const paragraphs = [
    answer.reapplied && 'Организатор рассмотрит её ещё раз.',
    answer.startNumber != null && `Стартовый номер: ${words.sign}${answer.startNumber}`,
    missing.length ? [words.missing, ...missing.map(docLabel)].join('\n') : words.none,
  ];
  return {
    title: answer.reapplied ? 'Заявка подана заново' : 'Регистрация принята',
    body: paragraphs.filter(Boolean).join('\n\n'),
    confirmLabel: missing.length ? 'Загрузить документы' : 'Понятно',
  };
}

export function classChangedWords(startNumber: number | null | undefined, generation: Generation) {
  const { sign, changed } = WORDS[generation];
  const number = startNumber == null ? '' : `Новый стартовый номер: ${sign}${startNumber}\n`;
  return { title: changed, body: `${number}Оплата и документы сохранены.` };
}

export const rejectReasonOf = (registration: Registration): string =>
  registration.rejectReason || 'Организатор не указал причину.';

/** What the button of a fee says once a receipt has been sent. null before the first. */
export function anotherReceipt({ paymentDocStatus }: Registration): string | null {
  if (paymentDocStatus === 'PENDING') return 'Загрузить новый чек';
  return paymentDocStatus === 'REJECTED' ? 'Загрузить чек повторно' : null;
}
