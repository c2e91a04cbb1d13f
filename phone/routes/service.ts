/*
 * Walks service requests as account 4, who receives them, and the access to a garage log as
 * account 2. The query picks the starting point: box=incoming the list, act=decline the kind of
 * answer.
 */
import { openRoutes } from '../openRoutes';

// Request 502 is answered without typing anything, so declining must ask for a reason.
openRoutes({
  '/service/requests': {
    url: '/service/requests?box=incoming',
    as: 4,
    steps: [{ see: 'Новое' }, { press: 'Мои' }, { see: 'Заявок пока нет' }],
  },
  '/service/requests/[id]': [
    {
      url: '/service/requests/502?act=decline',
      as: 4,
      steps: [{ press: 'Отправить ответ' }, { see: 'Напишите причину' }],
    },
    { url: '/service/requests/501', as: 4, steps: [{ press: 'Готово' }, { see: 'Работы готовы' }] },
  ],
  '/service-access': {
    as: 2,
    steps: [
      { press: 'Разрешить доступ' },
      { press: 'Понятно' },
      { see: 'Отозвать доступ' },
      { press: 'Добавить в журнал ТО' },
    ],
  },
});
