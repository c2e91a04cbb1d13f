/*
 * Builds the same four actions in two forms: rowMenu opens them as a sheet, swipeActions returns
 * them for the two sides of a row. Both take their icons from iconsOf and leave the work to
 * RowActions. Labels and icons name what a press will do, not the present state, so a muted chat
 * offers sound.
 */
import { type SwipeAction } from '@/ui/controls/SwipeRow';
import { press } from '@/ui/cues';
import { afterSheet, openActions } from '@/ui/sheets';

import { chatTitle } from '../ChatPicture';
import { type ChatSummary } from '../records';
import { type RowActions } from './rowActions';

// A row's actions as a long press offers them, and as a swipe does.

function iconsOf({ kind, muted, archived }: ChatSummary) {
  return {
    mute: muted ? 'notifications-outline' : 'notifications-off-outline',
    archive: archived ? 'arrow-undo-outline' : 'archive-outline',
    leave: kind === 'dm' ? 'trash-outline' : 'exit-outline',
  } as const;
}

export function rowMenu(chat: ChatSummary, actions: RowActions): void {
  const { kind, muted, pinned, archived } = chat;
  const icons = iconsOf(chat);
  press();
  // An archived chat has no pin action, here or in the swipe; its place in `items` is then
  // `false`.
  openActions({
    title: chatTitle(chat),
    items: [
      !archived && {
        label: pinned ? 'Открепить' : 'Закрепить вверху',
        icon: 'pin-outline',
        onPress: () => void actions.togglePin(chat),
      },
      {
        ...(muted
          ? { label: 'Включить уведомления' }
          : { label: 'Без звука', sub: 'Сообщения будут приходить без уведомлений' }),
        icon: icons.mute,
        // `chat` is the record the menu was opened with, so the toggle asks for the opposite of
        // what the rider saw, even if a poll has changed the list since.
        onPress: () => void actions.toggleMute(chat),
      },
      {
        ...(archived
          ? { label: 'Вернуть из архива' }
          : { label: 'В архив', sub: 'Чат уйдёт из списка и вернётся, когда в нём напишут' }),
        icon: icons.archive,
        onPress: () => void actions.toggleArchive(chat),
      },
      {
        ...(kind === 'dm'
          ? { label: 'Удалить чат', sub: 'Только у вас' }
          : { label: 'Выйти из чата', sub: 'Уведомления перестанут приходить' }),
        icon: icons.leave,
        tone: 'danger',
        // Leaving goes through afterSheet because it asks a question of its own, which must not
        // compete with this sheet.
        onPress: () => afterSheet(() => actions.askDelete(chat)),
      },
    ],
  });
}

export function swipeActions(
  chat: ChatSummary,
  actions: RowActions,
): Record<'left' | 'right', SwipeAction[]> {
  const { kind, muted, pinned, archived } = chat;
  const icons = iconsOf(chat);
  // `act` arrives as a bare function, cut off from `actions`. That works because the methods of
  // rowActions use their closure and not `this`.
  const action = (
    label: string,
    icon: SwipeAction['icon'],
    color: string,
    act: (chat: ChatSummary) => unknown,
  ) => ({
    label,
    icon,
    color,
    onPress: () => void act(chat),
  });
  // The sides are where the buttons lie: those on the left come out when the row is swiped to the
  // right.
  return {
    left: archived
      ? []
      : [action(pinned ? 'Открепить' : 'Закрепить', 'pin-outline', '#2f7fd6', actions.togglePin)],
    right: [
      action(muted ? 'Со звуком' : 'Без звука', icons.mute, '#c27c1e', actions.toggleMute),
      action(kind === 'dm' ? 'Удалить' : 'Выйти', icons.leave, '#b3261e', actions.askDelete),
      action(archived ? 'Вернуть' : 'В архив', icons.archive, '#636a76', actions.toggleArchive),
    ],
  };
}
