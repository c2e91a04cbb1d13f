/*
 * Walks the timing tools of an organizer: checkpoints, qualification, tracks, live map, audit of
 * marks and route conformance. The entries share one account and two race ids, which are put into
 * the addresses by template strings. Much of the choice between views lies in the query, such as
 * tab or day. Plain functions stand among the steps where an input's value or one of several equal
 * labels has to be examined.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import { EVENT } from '@server/world/events';

import { openRoutes } from '../openRoutes';

/**
 * Some screens take the race as eventId and others as id, so an address copied from one entry to
 * another may need its parameter renamed as well.
 */
const { today, ahead } = EVENT.race;
/**
 * Named as so that the entries can use the shorthand property; renaming it would break them all.
 */
const as = 2;

// The latitude is typed with a comma, '55,0354', and must be read back as '55.0354'. The live
// map's pattern begins with [1-9], so '0 в эфире' does not pass while '1 в эфире' and '12 в эфире'
// do. In the qualification entry with a prepare, forEach gives each point position 0, and the
// steps then open the first row and look for 'КП-1'. The conformance map joins race and rider
// number by a hyphen in regId.
openRoutes({
  '/organizer/checkpoints': {
    url: `/organizer/checkpoints?eventId=${today}`,
    as,
    steps: [
      { press: 'Добавить КП' },
      { type: 'Мост', into: 'Дополнительное название' },
      { type: '55,0354', into: 'Широта' },
      { press: 'Указать на карте' },
      { press: 'Готово' },
      { see: 'Итоговое название: КП-3 Мост' },
      () => expect(screen.getByLabelText('Широта').props.value).toBe('55.0354'),
      { press: 'Закрыть' },
      { press: 'Остаться' },
      { press: 'Сохранить' },
      { press: 'Назначить маршала' },
      { see: 'Недавние' },
    ],
  },
  '/organizer/cp-select': {
    url: `/organizer/cp-select?id=${today}`,
    as,
    steps: [{ see: 'Финиш квалификации' }],
  },
  '/organizer/tracks': {
    url: `/organizer/tracks?eventId=${today}&day=2`,
    as,
    steps: [{ press: 'Показать на карте' }, { see: 'Эталонный трек' }],
  },
  '/organizer/qualification': [
    {
      url: `/organizer/qualification?eventId=${today}`,
      as,
      steps: [{ press: 'Показать на карте' }, { see: '1 кр.' }],
    },
    {
      url: `/organizer/qualification?eventId=${ahead}&tab=cps`,
      as,
      steps: [{ press: 'Добавить промежуточный КП' }, { press: 'Сохранить' }, { see: 'Укажите координаты' }],
    },
    {
      url: `/organizer/qualification?eventId=${today}&tab=cps`,
      as,
      // One of two requests was lost: both checkpoints have the same place.
      prepare: ({ course }) => course.qualificationPoints.forEach((point) => (point.position = 0)),
      steps: [
        () => fireEvent.press(screen.getAllByLabelText('Развернуть')[0]!),
        () => expect(screen.getByLabelText('КП-1')).toBeTruthy(), // without a name of its own, and now the first
      ],
    },
    {
      url: `/organizer/qualification?eventId=${today}&tab=penalties`,
      as,
      steps: [{ see: 'Брёвна · Круг 1 · пропущен' }, { press: 'Добавить' }, { see: 'Участник' }],
    },
    {
      url: `/organizer/qualification?eventId=${today}&tab=results`,
      as,
      steps: [{ scroll: 1500 }, { see: /Вера Громова/ }],
    },
  ],
  '/organizer/gps-detections': {
    url: `/organizer/gps-detections?eventId=${today}`,
    as,
    steps: [{ see: /КП-1 Брод/ }],
  },
  '/organizer/live-map': {
    url: `/organizer/live-map?eventId=${today}`,
    as,
    steps: [{ see: /^[1-9]\d* в эфире/ }],
  },
  '/organizer/marks-audit': {
    url: `/organizer/marks-audit?id=${today}`,
    as,
    steps: [
      { press: 'День 2' },
      { see: 'Расхождений нет' },
      { press: 'День 1' },
      { press: 'По GPS' },
      { see: 'Перенести' },
    ],
  },
  '/organizer/conformance': {
    url: `/organizer/conformance?eventId=${today}`,
    as,
    steps: [{ press: 'Проанализировать день 1' }, { see: 'Анализ завершён' }],
  },
  '/organizer/conformance-map': {
    url: `/organizer/conformance-map?eventId=${today}&regId=${today}-5`,
    as,
    steps: [{ press: 'Не был' }, { press: 'Отклонить' }, { see: 'отклонена' }],
  },
});
