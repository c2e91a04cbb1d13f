/*
 * Decides what the menu of a message shows, and opens it. `msgMenu` puts the pressed row and the
 * bubble's place into `chat.overlay`; `menuOf` turns the chat's current meta and the message into
 * a title, a status line, actions and reactions. The conditions only choose what is offered: the
 * work starts in the handlers, which call other modules or set the chat's overlay or selection.
 */
import { Keyboard, type View } from 'react-native';

import { sameId } from '@/core/api/record';
import { openReport } from '@/moderation/report';
import { openPassport } from '@/people/openPassport';
import { copyToClipboard } from '@/platform/device/clipboard';
import { ignoreClickAfterDrag } from '@/platform/screen/dragClick';
import { press } from '@/ui/cues';
import { showToast } from '@/ui/sheets';

import { type Chat } from '../conversation/chat';
import { isBanned, isGroup, isRead, nameOf, runsChat } from '../conversation/meta';
import { isCard, type MessageRowData } from '../messages/rows';
import { type ChatMessage, type ChatMeta } from '../records';
import { chatClock, chatDay } from '../times';
import { type Menu, type MenuStatus } from './ContextMenu';
import { edit, pin, react, removeMsg, replyTo, setBan } from './messageActions';
import { ownReaction } from './reactions';

// Which actions a rider gets on which message.

const HOUR_MS = 3_600_000;

/**
 * Without meta nothing can be edited. The limit is strict: with `editHours` at 48, a message 47
 * hours old passes and one exactly 48 hours old does not. A date that cannot be parsed gives NaN,
 * and the comparison fails. Voice is the only kind of attachment that rules editing out.
 */
const canEdit = (meta: ChatMeta | null, message: ChatMessage, now: number) =>
  message.mine &&
  meta?.canWrite &&
  !message.fwd &&
  !isCard(message) &&
  !message.serviceNote &&
  !message.media?.some(({ kind }) => kind === 'voice') &&
  now - Date.parse(message.createdAt) < meta.editHours * HOUR_MS;

/**
 * Someone else's message gets just its time. In a group the words about reading are left out, but
 * the icon still follows `isRead`.
 */
function statusOf(meta: ChatMeta | null, message: ChatMessage, now: number): MenuStatus {
  const when = `${chatDay(message.createdAt, now).toLowerCase()} в ${chatClock(message.createdAt)}`;
  if (!message.mine) return { icon: 'time-outline', read: false, text: when };
  const read = isRead(meta, message);
  const fate = isGroup(meta) ? '' : read ? ' · прочитано' : ' · не прочитано';
  return { icon: read ? 'checkmark-done' : 'checkmark', read, text: when + fate };
}

/**
 * A condition that fails leaves its falsy value in the list, so whoever reads the list has to skip
 * such entries.
 */
function itemsOf(chat: Chat, message: ChatMessage, now: number): Menu['items'] {
  const { meta } = chat.thread.get();
  const { id, mine, userId, text } = message;
  const group = isGroup(meta);
  // An id may be a number in one place and a string in another, so `===` could miss the pinned
  // message.
  const isPinned = sameId(meta?.pinned?.id, id);
  const copy = () => {
    copyToClipboard(text);
    showToast('Скопировано');
  };
  const report = () =>
    openReport({ title: 'Что не так с сообщением?', path: '/reports', body: { messageId: id } });
  return [
    meta?.canWrite && {
      label: 'Ответить',
      icon: 'arrow-undo-outline',
      onPress: () => replyTo(chat, message),
    },
    canEdit(meta, message, now) && {
      label: 'Изменить',
      icon: 'pencil-outline',
      onPress: () => edit(chat, message),
    },
    !isCard(message) && {
      label: 'Переслать',
      icon: 'arrow-redo-outline',
      onPress: () => chat.overlay.set({ kind: 'forward', target: message }),
    },
    { label: 'Выбрать', icon: 'checkmark-circle-outline', onPress: () => chat.selection.set([id]) },
    meta?.canPin && {
      label: isPinned ? 'Открепить' : 'Закрепить',
      icon: 'pin-outline',
      // Label and action both rest on `isPinned` as it was when the menu was built, so the tap
      // does what the label says.
      onPress: () => pin(chat, isPinned ? null : message),
    },
    text && !isCard(message) && { label: 'Копировать', icon: 'copy-outline', onPress: copy },
    !mine && { label: 'Пожаловаться', icon: 'flag-outline', tone: 'danger', onPress: report },
    group &&
      !mine && {
        label: 'Открыть паспорт',
        icon: 'person-outline',
        onPress: () => openPassport(userId),
      },
    (mine || runsChat(meta)) && {
      label: group ? 'Удалить у всех' : 'Удалить у обоих',
      icon: 'trash-outline',
      tone: 'danger',
      onPress: () => removeMsg(chat, message),
    },
    runsChat(meta) &&
      !mine &&
      (isBanned(meta, userId)
        ? { label: 'Вернуть в чат', icon: 'person-add-outline', onPress: () => setBan(chat, userId, false) }
        : {
            label: 'Отстранить от чата',
            sub: 'Сможет читать, но не писать',
            icon: 'ban-outline',
            tone: 'danger',
            onPress: () => setBan(chat, userId, true),
          }),
  ];
}

export function menuOf(chat: Chat, message: ChatMessage, now = Date.now()): Menu {
  const { meta, users } = chat.thread.get();
  const author = isGroup(meta) ? nameOf(users, message.userId) : meta?.peer?.name || 'Сообщение';
  // A direct chat that cannot be written to gets an empty list of reactions; a group gets those of
  // its meta even then.
  return {
    title: message.mine ? 'Ваше сообщение' : author,
    own: Boolean(message.mine),
    status: statusOf(meta, message, now),
    items: itemsOf(chat, message, now),
    reactions: isGroup(meta) || meta?.canWrite ? meta?.reactions : [],
    mine: ownReaction(message.reactions),
    onReact: (emoji) => void react(chat, message, emoji),
  };
}

/** A view that has left the screen never answers. */
const MEASURE_MS = 150;

/** Opens the menu over the bubble, or as a sheet when that cannot be measured. */
export function msgMenu(chat: Chat, row: MessageRowData, bubble: View | null): void {
  if (row.message.deleted) return;
  press();
  ignoreClickAfterDrag(); // the release would fall on the veil, and close it
  // Set before measuring, since the callback clears it. With no bubble at all nothing clears it,
  // and the menu opens without a rect after 150 ms.
  const unmeasured = setTimeout(() => chat.overlay.set({ kind: 'menu', row, rect: null }), MEASURE_MS);
  bubble?.measureInWindow((x, y, w, h) => {
    clearTimeout(unmeasured);
    chat.overlay.set({ kind: 'menu', row, rect: { x, y, w, h } });
  });
  Keyboard.dismiss();
}
