import { openRoutes } from '../openRoutes';

openRoutes({
  '/calendar': [
    {
      steps: [
        { press: 'Участвую' },
        { wait: 1000 },
        { see: 'Вы едете' },
        { press: 'Все регионы' },
        { type: 'перм', into: 'Регион…' },
        { press: 'Пермский край' },
        { press: 'Сбросить регион' },
        { press: 'Показать архив' },
        { see: 'Вы ездили · 42,5 км' },
        { press: 'Развернуть на месяц' },
        { press: 'Вперёд' },
        { press: 'Все даты' },
      ],
    },
    { as: 2, steps: [{ see: 'Организатор' }] },
  ],
});
