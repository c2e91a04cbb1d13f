import { CHAT, CLUB_INVITE } from '@server/world/chats';

import { openRoutes } from '../openRoutes';
import { phone } from '../phone';

openRoutes({
  '/community': {
    steps: [
      { longPress: /^Чат: Марина Белова/ },
      { press: 'Без звука' },
      { press: 'Отменить: снова включить уведомления этого чата' },
      { press: 'Настройки сообщений' },
      { press: 'Кто может вам написать' },
      { press: 'Никто' },
      { see: 'Сохранено: никто' },
    ],
  },

  '/chats': [
    {
      steps: [{ press: /^Чат клуба/ }, { press: 'Чёрная скала' }, { see: 'Чёрная скала, 2 голоса, 33%' }],
    },
    {
      steps: [
        { press: /^Чат: Марина Белова/ },
        { press: /^Прикрепить/ },
        { press: 'Камера' },
        { press: 'Снять видео' },
        { see: 'Убрать вложение picked.mp4' },
      ],
    },
    { as: 40, steps: [{ see: 'Переписок пока нет' }] },
  ],

  '/chat-info/[id]': [
    {
      url: `/chat-info/${CHAT.direct}?dm=1`,
      steps: [
        { press: 'Открыть фото' },
        { see: '4 из 4' },
        () => void (phone.full = true),
        { press: 'Сохранить в галерею' },
        { see: /^На телефоне нет места/ },
        { press: 'Закрыть просмотр' },
        { press: 'Открыть видео' },
        { see: '3 из 4' },
      ],
    },
    {
      url: `/chat-info/${CHAT.event}`,
      as: 2,
      steps: [{ press: 'Пригласить друзей' }, { see: 'Выберите друзей' }],
    },
  ],

  '/c/[token]': [
    { url: `/c/${CLUB_INVITE}`, as: 39, steps: [{ see: 'Войти в чат' }] },
    { url: '/c/old', steps: [{ see: 'Ссылка не работает' }] },
  ],

  '/chat/new-poll': {
    url: `/chat/new-poll?chatId=${CHAT.club}`,
    steps: [{ press: 'Добавить вариант' }, { see: 'Убрать вариант 3' }],
  },

  '/chat/new-ride': {
    url: `/chat/new-ride?chatId=${CHAT.club}`,
    steps: [{ press: 'Отправить в чат' }, { see: 'Укажите название' }],
  },
});
