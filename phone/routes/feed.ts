import { openRoutes } from '../openRoutes';

openRoutes({
  '/': [
    {
      steps: [
        { see: 'ИЗ ВАШИХ КОМАНД' },
        { press: 'Лайк' },
        { see: 'Убрать лайк' },
        { press: 'Действия с постом' },
        { see: 'Отмена' },
      ],
    },
    {
      prepare: (world) => void world.posts.shift(),
      steps: [
        { scroll: 300 },
        { press: 'Включить звук' },
        { see: 'Выключить звук' },
        { press: /^Подписаться на/ },
      ],
    },
    { prepare: (world) => void world.posts.splice(0), steps: [{ see: 'Лента пуста' }] },
    { as: null, leadsTo: '/auth' },
    {
      steps: [
        { press: 'Добавить комментарий' },
        { press: 'Добавить 🔥' },
        { press: 'Отправить комментарий' },
        { see: /^Комментарии · \d/ },
      ],
    },
  ],
  '/posts/[id]': [
    {
      url: '/posts/1',
      steps: [
        { press: 'Показать ответы (3)' },
        { press: 'Ответить Пётр Семёнов' },
        { press: 'Отправить комментарий' },
        { see: 'Комментарии · 8' },
        { longPress: 'Резину какую ставить?' },
        { see: 'Скопировать текст' },
      ],
    },
    {
      url: '/posts/2',
      steps: [
        { press: 'Полное видео' },
        { see: 'Открыть VK Видео' },
        { press: 'Остаться' },
        { press: 'Назад' },
      ],
    },
    {
      url: '/posts/4?edit=1',
      steps: [{ press: 'Клуб' }, { press: 'Сохранить' }, { see: 'Видно участникам: Таганай Эндуро' }],
    },
  ],
  '/posts/create': { url: '/posts/create?tab=story&eventId=204', leadsTo: '/create?tab=post&eventId=204' },
  '/p/[id]': [
    { url: '/p/3', leadsTo: '/posts/3' },
    { url: '/p/a.b', leadsTo: '/' },
  ],
  '/news/[id]': {
    url: '/news/1',
    steps: [
      { press: 'Лайк' },
      { see: 'Убрать лайк' },
      { longPress: 'Руслан Галеев' },
      { see: 'Пожаловаться' },
    ],
  },
});
