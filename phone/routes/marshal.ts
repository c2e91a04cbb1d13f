import { POINT } from '@server/world/course';
import { EVENT } from '@server/world/events';

import { openRoutes } from '../openRoutes';
import { DOCUMENTS } from '../phone';

const RACE = EVENT.race.today;

function refusedMarks() {
  const mark = { eventId: RACE, by: '3', queuedAt: '', failedAt: '', code: null, missedCps: null };
  const time = new Date().toISOString();
  const failed = [
    {
      ...mark,
      id: 'pass',
      path: `/events/${RACE}/race/results/${RACE}-9/cp/${POINT.day1.finish}`,
      body: { passedAt: time },
      num: '101',
      label: 'ФИНИШ',
      error: 'Нет отметок: КП-2 Седловина',
      missedCps: ['КП-2 Седловина'],
    },
    {
      ...mark,
      id: 'start',
      path: `/events/${RACE}/race/results/batch-start`,
      body: { startTime: time, registrationIds: [] },
      num: 'Все классы',
      label: 'МАСС-СТАРТ',
      error: 'Уже стартовали раньше. Время прежнее',
    },
  ];
  return Buffer.from(JSON.stringify({ items: [], failed, offset: 0, isMeasured: true }));
}

const keys = (number: string) => [...number].map((press) => ({ press }));

openRoutes({
  '/marshal/checkpoints': {
    url: `/marshal/checkpoints?id=${RACE}`,
    as: 3,
    steps: [
      { see: 'Страница события' },
      { press: 'Финиш квалификации' },
      { see: 'Квалификация по расписанию закончилась' },
    ],
  },
  '/marshal/[checkpointId]': [
    {
      url: `/marshal/${POINT.day1.start}?eventId=${RACE}`,
      as: 3,
      steps: [
        { press: '#110 Полина' },
        { press: 'СТАРТОВАТЬ ЛИНИЮ 6 (без 1)' },
        { see: 'ЛИНИЯ 6 · СТАРТ' },
        ...keys('110'),
        { press: 'Добавить в группу старта' },
        { press: 'СТАРТ · #110' },
        { see: 'Все участники ведомости стартовали' },
        { press: 'Старт' },
        { press: 'Все участники' },
        { see: 'Масс-старт' },
      ],
    },
    {
      url: `/marshal/${POINT.day1.finish}?eventId=${RACE}`,
      as: 3,
      steps: [
        ...keys('101'),
        { press: 'ФИНИШ #101' },
        { press: 'Зафиксировать (штраф)' },
        { see: /^КРУГ 1 из \d · #101 \[ШТРАФ\]$/ },
        ...keys('999'),
        { press: 'ФИНИШ #999' },
        { see: /^ФИНИШ #999 · \d\d:\d\d:\d\d$/ },
        { press: 'Скрыть' },
        { press: 'Вернуть' },
        { see: /^Не принято: ФИНИШ #999/ },
      ],
    },
    {
      url: `/marshal/${POINT.day1.finish}?eventId=${RACE}`,
      as: 3,
      prepare: (_, phone) => void phone.files.set(`${DOCUMENTS}marshal/queue.json`, refusedMarks()),
      steps: [
        { see: 'Уже стартовали раньше. Время прежнее' },
        { press: /Проехал мимо\? Нажмите и решите/ },
        { press: 'Зафиксировать (штраф)' },
        { see: /^КРУГ 1 из \d · #101 \[ШТРАФ\]$/ },
      ],
    },
  ],
  '/marshal/qualification-cp': {
    url: `/marshal/qualification-cp?checkpointId=${POINT.qualification.cp1}&eventId=${RACE}`,
    as: 37,
    steps: [
      { see: 'КП 1' },
      ...keys('302'),
      { press: 'ЗАФИКСИРОВАТЬ #302' },
      { see: '#302: уже финишировал' },
    ],
  },
});
