/*
 * Walks the consents, the pages for linking watches and the rider's documents. Most entries stop
 * at a text that proves the state reached, such as an empty list or a question before unlinking.
 */
import { openRoutes } from '../openRoutes';

// The documents screen is opened with focus=LICENSE. The viewer is closed again before the risk
// consent is pressed, as that button belongs to the screen beneath.
openRoutes({
  '/account/consents': { steps: [{ see: 'Записей пока нет' }] },
  '/account/garmin': {
    steps: [{ press: 'Получить код привязки' }, { press: 'Без пульса' }, { see: /истечёт через/ }],
  },
  '/account/amazfit': { as: 2, steps: [{ press: 'Отвязать часы' }, { see: 'Отвязать часы?' }] },
  '/account/apple-watch': { steps: [{ see: 'Apple Watch пока не подключены' }] },
  '/documents': {
    url: '/documents?focus=LICENSE',
    steps: [
      { press: 'Загрузить' },
      { see: 'PDF файл' },
      { press: 'Посмотреть загруженный документ: Медицинская справка' },
      { press: 'Закрыть' },
      { press: 'Согласие с рисками' },
      { see: 'СОГЛАСИЕ УЧАСТНИКА И ОТКАЗ ОТ ОТВЕТСТВЕННОСТИ' },
    ],
  },
});
