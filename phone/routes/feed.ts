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
      steps: [{ press: 'Включить звук' }, { see: 'Выключить звук' }],
    },
    { prepare: (world) => void world.posts.splice(0), steps: [{ see: 'Лента пуста' }] },
    { as: null, leadsTo: '/auth' },
  ],
});
