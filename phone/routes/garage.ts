import { openRoutes } from '../openRoutes';

openRoutes({
  '/garage': [
    {
      steps: [
        { press: 'Принять технику' },
        { press: 'Принять' },
        { see: 'Техника принята' },
        { press: 'Магазин' },
      ],
    },
    { as: 4, steps: [{ see: 'Заявка ждёт вашего ответа' }] },
    {
      as: 40,
      url: '/garage?add=1',
      steps: [
        { press: 'Другая' },
        { press: 'KTM' },
        { press: 'Добавить' },
        { see: '0,0 моточасов · основной' },
      ],
    },
    { url: '/garage?add=1', steps: [{ press: 'Выбрать дату' }, { see: 'Выберите год' }] },
  ],
});
