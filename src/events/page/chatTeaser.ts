/*
 * Composes the texts of an event's chat card from the chat's summary, without fetching or drawing
 * anything. The mode chooses between the wording of announcements and of a discussion, and
 * readOnly then overrides the note and the action. Counts that are zero or absent leave their text
 * empty.
 */
import { countText, plural } from '@/core/text/numbers';
import { dayKey } from '@/core/time/civilDay';
import { formatDate } from '@/core/time/dates';
import { MONTHS_SHORT } from '@/core/time/names';

import { type EventChatSummary } from '../records/links';

function timeOf(moment: string | null | undefined, now: Date): string {
  // NaN makes an invalid date, which the next line turns into an empty text. Passing null straight
  // to Date would give 1 January 1970 instead.
  const at = new Date(moment ?? NaN);
  if (Number.isNaN(at.getTime())) return '';
  // A message from today shows its time; any other day shows the date and short month, without the
  // year.
  return dayKey(at) === dayKey(now)
    ? formatDate(at, { hour: '2-digit', minute: '2-digit' })
    : `${at.getDate()} ${MONTHS_SHORT[at.getMonth()]}`;
}

/** The words of the card of an event's chat. `kind` is the event in the genitive: «тура», «гонки». */
export function chatTeaser(
  { mode, readOnly, members, unread, last }: EventChatSummary,
  kind: string,
  now = new Date(),
) {
  const announces = mode === 'ANNOUNCE';
  const title = `${announces ? 'Объявления' : 'Обсуждение'} ${kind}`;
  // With no members this is empty, and `meta` falls back to the title.
  const people = members ? `${members} ${plural(members, 'человек', 'человека', 'человек')} в чате` : '';
  const ended = `${kind === 'тура' ? 'Тур завершён' : 'Выезд завершён'} · только чтение`;
  const empty = announces ? 'Сообщения организатора появятся здесь' : 'Сообщений пока нет. Напишите первым';
  const open = announces ? 'Открыть объявления' : 'Открыть обсуждение';
  return {
    meta: people || title,
    news: unread ? `${countText(unread)} ${plural(Math.min(unread, 100), 'новое', 'новых', 'новых')}` : '',
    time: timeOf(last?.at, now),
    /** In place of the last message. */
    note: readOnly ? ended : last ? null : empty,
    action: readOnly ? 'Читать обсуждение' : open,
    spoken: [title, people, unread ? `новых сообщений: ${unread}` : ''].filter(Boolean).join(', '),
  };
}
