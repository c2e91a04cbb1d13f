/*
 * Walks clubs and teams from the list through joining and managing to merchandise, roster and
 * finance. The same address is opened under different accounts, because what can be pressed
 * depends on the person's place in the club. Gates are opened with hold and not with press. The
 * gate's label is shared by the list of clubs and the club's own page, so both walks have to find
 * it under the same words.
 */
import { CLUB } from '@server/world/clubs';

import { openRoutes } from '../openRoutes';

/** A virtual list draws its rows once it has been measured. */
const GATE = 'Открыть шлагбаум: Главные ворота';

// Dissolving a club uses activate on a button that is otherwise held; the question 'Распустить?'
// must still come, and 'Отмена' keeps the club for the steps that follow. In the open club,
// joining comes before the gates, and with two of them one has to be chosen first. The price is
// matched with \s between 7 and 800, because that sign also matches a non-breaking space, which a
// plain space in the pattern would not.
openRoutes({
  '/teams': [
    { steps: [{ hold: GATE }, { see: 'Главные ворота: открыто — проезжайте' }] },
    { as: 2, steps: [{ press: 'Отклонить заявку' }, { see: 'Отклонить заявку?' }] },
    { as: 33, steps: [{ press: 'Принять приглашение в Два такта' }, { see: 'Мои клубы и команды' }] },
  ],
  '/clubs': {
    steps: [
      { press: 'Вступить в Саткинские бродяги' },
      { type: 'такт', into: 'Поиск клуба или команды' },
      { see: 'Результаты · 1' },
    ],
  },
  '/team/create': {
    url: '/team/create?template=crew',
    steps: [
      { type: 'Чел', into: 'Начните вводить: Москов…' },
      { press: 'Регион: Челябинская область' },
      { see: 'Сменить регион' },
    ],
  },
  '/team/[id]': [
    {
      url: `/team/${CLUB.venue}`,
      as: 2,
      steps: [
        { hold: GATE },
        { see: 'Открыто — проезжайте' },
        { press: 'Комментарии' },
        { see: 'Размер S остался?' },
        { press: /^Выезды, / },
        { press: /^Состав, / },
        { see: 'ЗАЧЁТ СЕЗОНА' },
      ],
    },
    { url: `/team/${CLUB.venue}`, steps: [{ press: 'Комментарии' }, { see: 'Размер S остался?' }] },
    {
      url: `/team/${CLUB.open}`,
      steps: [
        { press: 'Вступить' },
        { press: 'Понятно' },
        { press: '2 проезда — выберите' },
        { hold: 'Открыть шлагбаум: Северный въезд' },
        { see: 'Проезжайте' },
      ],
    },
  ],
  '/team/manage': [
    {
      url: `/team/manage?id=${CLUB.venue}`,
      as: 2,
      steps: [
        { activate: 'Держите, чтобы распустить' },
        { see: 'Распустить?' },
        { press: 'Отмена' },
        { press: 'Люди, 1' },
        { press: 'Игорь Лапин, Участник' },
        { see: 'Исключить из состава' },
      ],
    },
    {
      url: `/team/manage?id=${CLUB.venue}`,
      as: 6,
      steps: [{ press: 'Журнал' }, { press: 'Мерч, 1' }, { press: 'Добавить товар' }, { see: 'Новый товар' }],
    },
  ],
  '/team/merch': {
    url: `/team/merch?id=${CLUB.venue}`,
    steps: [{ press: 'Заказать: Джерси «Таганай»' }, { press: 'Больше' }, { see: /≈ 7\s800 ₽/ }],
  },
  '/team/roster': {
    url: `/team/roster?id=${CLUB.venue}`,
    as: 2,
    steps: [{ press: 'Позвать своих' }, { press: 'Пригласить Вера Громова' }, { see: '✓ приглашён' }],
  },
  '/team/analytics': {
    url: `/team/analytics?id=${CLUB.venue}`,
    steps: [{ see: 'Таблица сезона' }, { see: /наш выезд/ }],
  },
  '/finance': { steps: [{ see: 'К ОПЛАТЕ' }, { press: 'Год' }, { see: 'Шиномонтаж с муссом' }] },
});
