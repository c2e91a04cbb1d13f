/*
 * Walks the contacts side of /teams: inviting a friend, finding riders in the phone book and
 * searching by id. The phone's permissions are changed in the middle of the last walk.
 */
import { openRoutes } from '../openRoutes';
import { phone } from '../phone';

/**
 * Pressed at the start and looked for at the end of one walk, which shows that hiding the found
 * people brings the offer back.
 */
const BOOK = 'Найти друзей из телефонной книги';

// The refusal is added as the first step, so the press on 'Телефонная книга' must lead to the
// request for access and not to a list.
openRoutes({
  '/teams': [
    {
      url: '/teams?tab=contacts',
      steps: [
        { scroll: 300 },
        { longPress: 'Марина Белова, открыть паспорт' },
        { press: 'Позвать на выезд' },
        { see: 'Марина уже будет в списке' },
      ],
    },
    {
      steps: [
        { press: BOOK },
        { see: 'ИЗ ВАШЕЙ ТЕЛЕФОННОЙ КНИГИ · 1' },
        { press: 'Добавить Глеб Костин в друзья' },
        { see: 'отправлено' },
        { press: 'Скрыть найденных в телефонной книге' },
        { see: BOOK },
      ],
    },
    {
      steps: [
        // As it stands on the passport.
        { type: 'ov-s12466', into: 'Имя, мотоцикл, номер или Ostra ID' },
        { see: /^Виктор Шестаков/ },
      ],
    },
    {
      steps: [
        () => phone.refused.add('contacts'),
        { press: 'Найти райдеров: мой QR-код, с кем катались' },
        { see: 'QR-код' },
        { press: 'Телефонная книга' },
        { see: 'Нужен доступ к телефонной книге' },
      ],
    },
  ],
});
