/*
 * Keeps track of the chosen messages and runs actions on all of them. `chat.selection` holds ids
 * or null; `selectedOf` turns them into messages, the form in which the forward, copy and delete
 * functions take them. Copying and deleting end the selection, while forwarding only opens its
 * overlay and leaves the selection as it is.
 */
import { inOwnName } from '@/core/api/ownName';
import { type Id, sameId } from '@/core/api/record';
import { write } from '@/core/api/write';
import { copyToClipboard } from '@/platform/device/clipboard';
import { tap } from '@/ui/cues';
import { openConfirm, showToast } from '@/ui/sheets';

import { type Chat } from '../conversation/chat';
import { isGroup } from '../conversation/meta';
import { type ChatMessage } from '../records';
import { removeMsg } from './messageActions';

const SELECT_MAX = 50;
const FORWARD_MAX = 10;

/** In the order of the chat, without those that were deleted since. */
export function selectedOf(messages: ChatMessage[], selection: Id[] | null): ChatMessage[] {
  // Ids are compared as strings, since a number and its string would be different members of a
  // `Set`. A null selection gives an empty set, and so no messages.
  const ids = new Set(selection?.map(String));
  return messages.filter(({ id, deleted }) => !deleted && ids.has(String(id)));
}

export function toggleSel(chat: Chat, id: Id): void {
  tap();
  const ids = chat.selection.get() ?? [];
  const others = ids.filter((one) => !sameId(one, id));
  // Tested before the limit, so that with 50 chosen a tap can still take one back. Taking back the
  // last leaves an empty array, not null.
  if (others.length < ids.length) chat.selection.set(others);
  else if (ids.length < SELECT_MAX) chat.selection.set([...ids, id]);
  else showToast({ text: `За раз можно выбрать не больше ${SELECT_MAX} сообщений.`, tone: 'danger' });
}

export function forwardSelected(chat: Chat, selected: ChatMessage[]): void {
  if (selected.length > FORWARD_MAX) {
    return showToast({ text: `Переслать за раз можно не больше ${FORWARD_MAX} сообщений.`, tone: 'danger' });
  }
  tap();
  chat.overlay.set({ kind: 'forward', target: selected });
}

export function copySelected(chat: Chat, selected: ChatMessage[]): void {
  // Messages without text are left out of the copy and of the count: two texts and a bare photo
  // count as 2.
  const texts = selected.map(({ text }) => text).filter(Boolean);
  if (!texts.length) return showToast({ text: 'В выбранных сообщениях нет текста.', tone: 'danger' });
  copyToClipboard(texts.join('\n\n'));
  showToast(texts.length === 1 ? 'Скопировано' : `Скопировано сообщений: ${texts.length}`);
  chat.selection.set(null);
}

export async function deleteSelected(chat: Chat, selected: ChatMessage[]): Promise<void> {
  const where = isGroup(chat.thread.get().meta)
    ? 'Они пропадут у всех участников чата.'
    : 'Они пропадут и у вас, и у собеседника.';
  const agreed = await openConfirm({
    title: selected.length === 1 ? 'Удалить сообщение?' : `Удалить сообщений: ${selected.length}?`,
    body: `${where} Отменить нельзя.`,
    confirmLabel: 'Удалить',
    cancelLabel: 'Отмена',
    tone: 'danger',
  });
  if (!agreed) return;
  // Cleared only after the confirmation, so a refusal keeps the selection.
  chat.selection.set(null);
  const send = inOwnName(write.delete);
  // Awaited one by one: a deletion starts when the one before it has ended.
  for (const message of selected) await removeMsg(chat, message, send);
}
