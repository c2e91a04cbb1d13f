/*
 * Walks the making of posts and stories and the viewing of stories. The story walk ends by looking
 * into the server's list, which prepare has kept in a variable of the module.
 */
import { type World } from '@server/world';

import { openRoutes } from '../openRoutes';

/**
 * Holds the server's own list and not a copy, so a story added to that list after prepare can be
 * seen in the last step.
 */
let stories: World['stories'];

// The published story must be the last in the list, and its layers a string with 🔥 before Брод,
// the order in which they were added. The wait of 3000 comes before that check because publishing
// takes time. The old address /stories/create is sent on with tab=post replaced by tab=story,
// while x=1 is kept.
openRoutes({
  '/create': [
    {
      steps: [
        { press: 'Галерея' },
        { press: 'Обрезать фото' },
        { press: '1:1' },
        { press: 'Готово' },
        { press: 'Клуб' },
        { see: /^1 из 20/ },
        { press: 'История' },
        { press: 'Публикация' },
        { see: 'Добавьте фото или видео' },
      ],
    },
    {
      url: '/create?tab=story',
      // The parentheses make the braces a destructuring assignment instead of a block, and void
      // drops its value, which would be the whole world.
      prepare: (world) => void ({ stories } = world),
      steps: [
        { press: 'Галерея' },
        { press: 'Оформить историю' },
        { press: 'Стикеры' },
        { press: '🔥' },
        { press: 'Текст' },
        { type: 'Брод', into: 'Ваш текст' },
        { press: 'Стиль текста: Обычный' },
        { press: 'Стиль текста: Пилюля' },
        { press: 'Стиль текста: Неон' },
        { press: 'Готово' },
        { press: 'Рисование' },
        { press: 'Толщина 14' },
        { press: 'Готово' },
        { press: 'Опубликовать' },
        { wait: 3000 },
        () => expect(stories.at(-1)).toMatchObject({ layers: expect.stringMatching(/🔥.*Брод/) }),
      ],
    },
    { url: '/create?tab=outing', steps: [{ see: 'НУЖНА ВЕРИФИКАЦИЯ' }] },
  ],
  '/stories/create': { url: '/stories/create?tab=post&x=1', leadsTo: '/create?tab=story&x=1' },
  '/stories/[userId]': {
    url: '/stories/2',
    steps: [
      { press: 'Комментарии' },
      { see: 'Камни хоть убрали с поворота?' },
      { press: 'Закрыть' },
      { press: 'Следующая история' },
      { see: 'Так выглядит финишный подъём' },
      { press: 'Пожаловаться' },
      { see: 'Заблокировать автора' },
    ],
  },
});
