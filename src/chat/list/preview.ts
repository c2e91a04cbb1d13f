/*
 * Turns a chat into the words of its row: previewOf gives the visible second line, spokenChat one
 * phrase with the kind, title and unread count.
 */
import { type IconName } from '@/ui/Icon';

import { chatTitle } from '../ChatPicture';
import { type ChatSummary } from '../records';

/** `isNote`: the app's words, not a rider's. */
export type Preview = { text: string; icon?: IconName; isNote?: true };

/**
 * The space belongs to the prefix, so it is cut off together with the sign, and a bare sign
 * without it is no card.
 */
const CARDS: [prefix: string, icon: IconName][] = [
  ['📊 ', 'stats-chart'],
  ['🏁 ', 'flag'],
];

/** The second line of a chat's row. */
export function previewOf({ last, request }: ChatSummary): Preview {
  if (!last) {
    const isUnsent = request === 'outgoing';
    return {
      text: isUnsent ? 'Запрос не отправлен — напишите первое сообщение' : 'Сообщений пока нет',
      isNote: true,
    };
  }
  if (last.deleted) return { text: 'Сообщение удалено', isNote: true };
  const author = last.by && !last.mine ? `${last.by}: ` : '';
  const text = last.text ?? '';
  const card = CARDS.find(([prefix]) => text.startsWith(prefix));
  // Line breaks become single spaces, as the row has one line of running text: "Еду\nк семи" reads
  // "Еду к семи".
  if (!card) return { text: author + text.replace(/\s+/g, ' ') };
  return { text: author + text.slice(card[0].length).split('\n')[0], icon: card[1] };
}

export function spokenChat(chat: ChatSummary): string {
  const kind = chat.kind === 'dm' ? 'Чат' : chat.kind === 'team' ? 'Чат клуба' : 'Чат события';
  return `${kind}: ${chatTitle(chat)}${chat.unread ? `, непрочитанных: ${chat.unread}` : ''}`;
}
