import { type World } from '@server/world';

import { openRoutes } from '../openRoutes';

const recordBy = (executor: string) => (world: World) =>
  `/garage/record/${world.garage.entries.find((entry) => entry.executor === executor)!.id}?moto=101`;

openRoutes({
  '/garage/[id]': [
    {
      url: '/garage/101',
      steps: [
        { see: /^Поездка: Каменная река/ },
        { press: 'Добавить запись об обслуживании' },
        { type: '2000', into: 'Запчасти' },
        { press: 'Сохранить' },
        { press: 'Записать показание' },
        { press: 'Сохранить' },
        { press: 'Аналитика' },
        { see: 'По месяцам' },
      ],
    },
    {
      url: '/garage/101?tab=schedule',
      steps: [{ press: 'Настроить регламент' }, { press: 'Добавить свою работу' }, { see: 'Своя работа' }],
    },
    { url: '/garage/102?request=1', steps: [{ press: 'Олег Сорокин' }, { press: 'Отправить заявку' }] },
    {
      url: '/garage/102?tab=schedule',
      steps: [
        { press: /^Четырёхтактный/ },
        { press: 'Понятно' },
        { press: 'Управление техникой' },
        { press: 'Выставить на продажу' },
        { press: 'Управление техникой' },
        { press: 'Передать владение · Продать' },
        { see: 'По Ostra ID' },
      ],
    },
  ],
  '/garage/record/[rid]': [
    { url: recordBy('SELF'), steps: [{ press: 'Изменить' }, { see: 'Редактирование записи' }] },
    { url: recordBy('MECHANIC'), steps: [{ see: 'Подтверждено механиком' }] },
  ],
});
