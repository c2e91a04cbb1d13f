import { type Id } from '@/core/api/record';
import { plural } from '@/core/text/numbers';

import { type ChatDetails } from '../infoRecords';
import { type ChatSubject } from '../records';
import { lastSeenLabel } from '../times';

type Facts = ChatDetails['chat'];

/** What the blocks and the menus of the screen work on. */
export type Info = ChatDetails & {
  id: Id;
  /** Takes over what the server has agreed to. */
  change(fields: Partial<Facts>): void;
  changeSubject(fields: Partial<ChatSubject>): void;
  /** After a change of who is in the chat. */
  reload(): void;
};

export const isClub = ({ chat }: ChatDetails): boolean => chat.kind === 'team';

/** Not the club's logo, which stands in while nobody has set one. */
export const hasCustomIcon = ({ event }: Facts): boolean =>
  Boolean(event?.iconUrl) && event?.customIcon !== false;

export function iconState(chat: Facts): string {
  if (hasCustomIcon(chat)) return 'поставлен';
  return chat.event?.iconUrl ? 'логотип клуба' : 'нет';
}

function kindText({ kind, event }: Facts): string {
  if (kind === 'team') return 'Чат клуба';
  if (event?.readOnly) return 'Событие завершено — чат только для чтения';
  return event?.mode === 'ANNOUNCE' ? 'Объявления организатора' : 'Чат события';
}

export function groupLine({ chat, members }: ChatDetails): string {
  const count = members?.length ?? 0;
  return `${kindText(chat)} · ${count} ${plural(count, 'человек', 'человека', 'человек')}`;
}

export function peerLine({ blocked, peer, peerSeen }: Facts): string {
  if (blocked) return 'заблокирован(а) вами';
  if (peer?.deleted) return 'аккаунт удалён';
  return lastSeenLabel(peerSeen) || 'личная переписка';
}
