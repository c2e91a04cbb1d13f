import { CHAT } from '@server/world/chats';

import { openRoutes } from '../openRoutes';

openRoutes({
  '/chat/[id]': {
    url: `/chat/${CHAT.event}`,
    steps: [
      { wait: 2000 },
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
