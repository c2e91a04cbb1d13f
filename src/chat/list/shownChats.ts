/*
 * Decides which chips stand above the list and which entries below them. entriesOf keeps the chats
 * that pass both the filter and the search, then moves incoming requests to the front, with the
 * order inside each group unchanged.
 */
import { matches } from '@/core/text/names';

import { chatTitle } from '../ChatPicture';
import { type ChatSummary } from '../records';

// Which chats the list shows, and under which headings. Their order is the server's.

export type ChatFilter = 'all' | 'dm' | 'event' | 'team' | 'unread' | 'archive';

/** A heading, or a chat. */
export type ListEntry = string | ChatSummary;

export function filtersOf(chats: ChatSummary[]): { key: ChatFilter; label: string }[] {
  // The count is of all archived chats, whatever the search.
  const archived = chats.filter((chat) => chat.archived).length;
  return [
    { key: 'all', label: 'Все' },
    { key: 'dm', label: 'Личные' },
    { key: 'event', label: 'События' },
    ...(chats.some(({ kind }) => kind === 'team') ? [{ key: 'team', label: 'Клубы' } as const] : []),
    { key: 'unread', label: 'Непрочитанные' },
    ...(archived ? [{ key: 'archive', label: `Архив · ${archived}` } as const] : []),
  ];
}

function passes(chat: ChatSummary, filter: ChatFilter): boolean {
  // The archive excludes the other filters: an archived chat doesn't show under "unread" even with
  // unread messages.
  if (chat.archived) return filter === 'archive';
  return filter === 'all' || filter === chat.kind || (filter === 'unread' && Boolean(chat.unread));
}

export function entriesOf(chats: ChatSummary[], filter: ChatFilter, search: string): ListEntry[] {
  const shown = chats.filter(
    (chat) => passes(chat, filter) && matches(search, chatTitle(chat), chat.last?.text),
  );
  const requests = shown.filter(({ request }) => request === 'incoming');
  const others = shown.filter(({ request }) => request !== 'incoming');
  // Without requests there are no headings at all. With requests alone, the second heading is left
  // out, so none stands over nothing.
  if (!requests.length) return others;
  return [
    'Запросы — вам пишут не из друзей',
    ...requests,
    ...(others.length ? ['Переписки', ...others] : []),
  ];
}
