/*
 * Asks, posts the leave request, and then tells the app that the chat is gone. The order matters:
 * a refused question or a failed request never reaches `noteChatGone`, so the chat stays where it
 * was. Direct and group chats share one endpoint, and the kind changes nothing but the wording.
 */
import { apiPath } from '@/core/api/apiPath';
import { type Id } from '@/core/api/record';
import { write } from '@/core/api/write';
import { runAction } from '@/ui/sheets';

import { noteChatGone } from './changes';
import { type ChatKind } from './records';

function question(kind: ChatKind) {
  if (kind === 'dm') {
    return {
      title: 'Удалить чат?',
      body: 'Переписка пропадёт только у вас — у собеседника она останется. Если он напишет снова, чат появится с новыми сообщениями.',
      confirmLabel: 'Удалить',
    };
  }
  // Every kind that is neither "dm" nor "team" is worded as an event's chat.
  const wayBack = kind === 'team' ? 'со страницы клуба' : 'с карточки события';
  return {
    title: kind === 'team' ? 'Выйти из чата клуба?' : 'Выйти из чата события?',
    body: `Чат пропадёт из списка, уведомления приходить перестанут. Вернуться можно ${wayBack} — переписка сохранится.`,
    confirmLabel: 'Выйти',
  };
}

/** Leaves a group chat, or deletes a direct one for the rider alone, after asking. True when it is done. */
export const askToLeave = (chatId: Id, kind: ChatKind): Promise<boolean> =>
  runAction(() => write.post(apiPath`/chats/${chatId}/leave`, {}).then(() => noteChatGone(chatId)), {
    confirm: { ...question(kind), tone: 'danger' },
    phrase: kind === 'dm' ? 'удалить чат' : 'выйти из чата',
  });
