/*
 * Walks what a rider sees of a race: results, the start list and the own track. All three
 * addresses are built on the same race, and the second day is used to reach the empty states.
 */
import { EVENT } from '@server/world/events';

import { openRoutes } from '../openRoutes';

/**
 * Also goes into regId, where the race and the rider are joined by a hyphen. In the track entry
 * the 5 after it is the account under as, so both have to change together.
 */
const RACE = EVENT.race.today;

openRoutes({
  '/event/race-results/[id]': {
    url: `/event/race-results/${RACE}`,
    steps: [
      { press: 'Пётр Семёнов' },
      { see: 'Зачётное время' },
      { type: 'Громова', into: 'Фамилия…' },
      { see: 'финишировало 1 / 1' },
      { press: 'День 2' },
      { see: 'Результатов пока нет' },
    ],
  },
  '/event/start-list/[id]': {
    url: `/event/start-list/${RACE}?day=1&mine=302`,
    steps: [{ see: 'Пётр Семёнов · вы' }, { press: 'День 2' }, { see: 'Ведомость ещё не опубликована' }],
  },
  '/event/my-track/[id]': {
    url: `/event/my-track/${RACE}?regId=${RACE}-5&day=1&twoDay=1`,
    as: 5,
    steps: [
      { press: /^Срезка .*, показать на карте$/ },
      { press: 'Не был' },
      { see: 'на проверке у организатора' },
    ],
  },
});
