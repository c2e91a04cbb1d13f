/*
 * Opens the composer's attachment menu and carries out what is chosen there. Library, camera and
 * file choices yield drafts that `addToDraft` puts into the chat's draft, while a poll or a ride
 * proposal opens its own form screen with the chat's id in the route.
 */
import { router } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';
import { tap } from '@/ui/cues';
import { afterSheet, openActions, showToast } from '@/ui/sheets';

import { atCamera } from '../attachments/interrupted';
import { pickFile, pickFromLibrary, takeWithCamera } from '../attachments/pick';
import { type Chat } from '../conversation/chat';
import { type ChatAttachmentDraft, MEDIA_PER_MSG } from '../records';
import { withAssets } from './draft';

function addToDraft(chat: Chat, picked: ChatAttachmentDraft[]): void {
  if (!picked.length) return;
  // This only warns and then goes on: with one place free and three files picked, `withAssets`
  // keeps the first and drops two. The count is taken anew because the draft may have changed
  // while the picker was open.
  if (chat.draft.get().assets.length + picked.length > MEDIA_PER_MSG) {
    const text = `В одном сообщении не больше ${MEDIA_PER_MSG} вложений — лишние не добавлены.`;
    showToast({ text, tone: 'danger' });
  }
  chat.draft.set((draft) => withAssets(draft, picked));
}

export function attachMenu(chat: Chat): void {
  tap();
  // Counted once, as the menu opens; the library picker is given this number as its limit.
  const free = MEDIA_PER_MSG - chat.draft.get().assets.length;
  // Wraps a picker so that it starts on the press, and not at all when the message is already
  // full.
  const from = (pick: () => Promise<ChatAttachmentDraft[]>) => () => {
    if (free > 0) afterSheet(async () => addToDraft(chat, await pick()));
    else showToast({ text: `В одном сообщении не больше ${MEDIA_PER_MSG} вложений.`, tone: 'danger' });
  };
  // Forms take no place among the attachments, so these entries work with a full draft too.
  const open = (path: string) => () => afterSheet(() => router.navigate(path));
  openActions({
    title: 'Прикрепить',
    items: [
      {
        label: 'Фото или видео',
        sub: 'Из галереи, до 10 штук',
        icon: 'images-outline',
        onPress: from(() => pickFromLibrary(free)),
      },
      { label: 'Камера', icon: 'camera-outline', onPress: from(() => atCamera(chat.id, takeWithCamera)) },
      {
        label: 'Файл',
        sub: 'PDF, GPX, документы — до 20 МБ',
        icon: 'document-outline',
        onPress: from(pickFile),
      },
      {
        label: 'Голосование',
        sub: 'Вопрос и варианты — ответят прямо в чате',
        icon: 'stats-chart-outline',
        onPress: open(apiPath`/chat/new-poll?chatId=${chat.id}`),
      },
      {
        label: 'Предложение выезда',
        sub: 'Дата, место — ответы прямо в чате',
        icon: 'flag-outline',
        onPress: open(apiPath`/chat/new-ride?chatId=${chat.id}`),
      },
    ],
  });
}
