import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { formatDate } from '@/core/time/dates';

import { type ContentReportGroup, type UserReportGroup } from './records';

/** "5 июн., 09:30" where the phone is; nothing for what is no moment. */
export function whenText(moment: string | null | undefined): string {
  const at = Date.parse(moment ?? '');
  return Number.isNaN(at)
    ? ''
    : formatDate(at, { day: 'numeric', month: 'short', hour: '2-digit', minute: '2-digit' });
}

const FOR_GOOD = 'Отменить нельзя.';

/** `what` completes «Удалить …?». */
const KINDS = {
  story: {
    badge: 'История',
    what: 'историю',
    body: 'Пропадут медиа, отметки и комментарии. Отменить нельзя.',
  },
  storyComment: { badge: 'Комментарий к истории', what: 'комментарий', body: FOR_GOOD },
  newsComment: { badge: 'Комментарий к новости', what: 'комментарий', body: FOR_GOOD },
  postComment: {
    badge: 'Комментарий к посту',
    what: 'комментарий',
    body: 'Вместе с ним пропадут ответы на него. Отменить нельзя.',
  },
  announcement: {
    badge: 'Анонс события',
    what: 'анонс',
    body: 'Пропадут картинка и комментарии к анонсу. Отменить нельзя.',
  },
  message: {
    badge: 'Сообщение в чате',
    what: 'сообщение',
    body: 'Сообщение пропадёт у обоих собеседников. Отменить нельзя.',
  },
};

export const contentKindOf = (kind: string) => own(KINDS, kind) ?? { ...KINDS.story, badge: 'Объект' };

export const contentMeta = ({ authorPhone, createdAt, context }: ContentReportGroup): string =>
  dotted(authorPhone, whenText(createdAt), context && `«${context}»`) || '—';

export function expiryText({ kind, expiresAt }: ContentReportGroup, now = Date.now()): string | null {
  if (kind !== 'story' || !expiresAt) return null;
  return Date.parse(expiresAt) > now
    ? `В ленте до ${whenText(expiresAt)}`
    : 'Из ленты уже ушла, хранится до решения';
}

export const userName = ({ name, deleted }: UserReportGroup): string =>
  name || (deleted ? '(аккаунт удалён)' : 'Райдер без имени');

export const userMeta = ({ phone, city, ostraId }: UserReportGroup): string =>
  dotted(phone, city, ostraId && `ID ${ostraId}`) || '—';
