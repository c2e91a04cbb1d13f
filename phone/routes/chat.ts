import { CHAT } from '@server/world/chats';

import { openRoutes } from '../openRoutes';
import { DOCUMENTS, type Phone } from '../phone';

/** While the server is in trouble, it stands there alone. */
function withUnsent(_: unknown, phone: Phone) {
  const message = {
    clientMsgId: 'c1',
    text: 'Застрял у брода',
    assets: [],
    createdAt: '2026-06-13T08:00:00Z',
  };
  const unsent = { draft: { text: '', assets: [] }, pending: [message] };
  phone.files.set(`${DOCUMENTS}unsent/chats/1/${CHAT.event}.json`, Buffer.from(JSON.stringify(unsent)));
}

openRoutes({
  '/chat/[id]': {
    url: `/chat/${CHAT.event}`,
    prepare: withUnsent,
    steps: [
      { see: 'Вы: Застрял у брода. Не отправлено' },
      { type: 'Возьму рычаги', into: 'Текст сообщения' },
      { press: 'Отправить' },
      { see: 'Вы: Возьму рычаги. Отправлено' },
      { longPress: 'А на «Кайо» справлюсь?' },
      { press: 'Выбрать' },
      { press: 'Переслать выбранное' },
      { press: 'Марина Белова' },
      { press: 'Переслать (1)' },
      { see: 'Переслано сообщений: 1' },
    ],
  },
});
