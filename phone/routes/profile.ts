/*
 * Walks the rider's own pages: profile, settings, notifications, the application for a role and
 * the legal texts. Several walks change the account, up to signing out or asking for its deletion.
 * The role walk also changes the phone itself, through its set of refused permissions.
 */
import { screen } from '@testing-library/react-native';

import { openRoutes } from '../openRoutes';
import { phone, tellApp } from '../phone';

// The date picker is left at '20 Май 1992', and the profile must then show 20.05.1992. The
// deletion is pressed twice under one name, first on the settings and then to confirm. In
// /legal/constructor the name is one that plain objects inherit, so a lookup that counted
// inherited keys would find something; the walk expects 'Документ не найден'.
openRoutes({
  '/profile': [
    {
      steps: [
        { press: 'Дата рождения и пол' },
        { press: '14' },
        { press: '20 Май 1992' },
        { press: 'Принимаю' },
        { see: '20.05.1992' },
        { press: 'Город' },
        { type: 'злат', into: 'Город…' },
        { press: 'Златоуст' },
        { press: 'Добавить' },
        { press: 'Instagram*' },
        { see: /^\* Instagram принадлежит/ },
        { longPress: 'Telegram' },
        { press: 'Убрать' },
      ],
    },
    { url: '/(tabs)/profile', steps: [{ see: 'Активность' }, { press: 'Гараж' }] },
  ],
  '/settings': [
    {
      steps: [
        { press: 'Экспорт данных' },
        { press: 'Выйти из аккаунта' },
        { press: 'Выйти' },
        { see: 'Номер телефона' },
      ],
    },
    {
      steps: [
        { press: 'Удалить аккаунт' },
        { press: 'Удалить аккаунт' },
        { see: 'Запрошено удаление аккаунта' },
      ],
    },
    { as: 5, steps: [{ see: 'Жалобы на треки' }] },
  ],
  '/account/notifications': { steps: [{ see: 'Обслуживание техники' }] },
  '/role-apply': [
    {
      // Refused before the screen opens, so that sending the application meets a phone without
      // notifications.
      prepare: (_, phone) => phone.refused.add('notifications'),
      steps: [
        { type: 'Кубок Миасса', into: /^Какие соревнования/ },
        { press: 'Отправить заявку' },
        { see: /^Разрешите их в настройках/ },
        { press: 'Включить уведомления' },
        () => {
          // The permission has to be back before the app is told of a change. In the reverse order
          // the app would look while it is still refused, and the notice 'Уведомления выключены'
          // could stay.
          phone.refused.delete('notifications');
          tellApp('change');
        },
        () => expect(screen.queryByText('Уведомления выключены')).toBeNull(),
      ],
    },
    { as: 2, steps: [{ see: 'Роль подтверждена' }] },
  ],
  '/legal/[doc]': [
    { url: '/legal/waiver', steps: [{ press: 'Принимаю условия' }, { see: 'Вы приняли условия' }] },
    { url: '/legal/privacy', as: null },
    { url: '/legal/constructor', steps: [{ see: 'Документ не найден' }, { see: 'Назад' }] },
  ],
});
