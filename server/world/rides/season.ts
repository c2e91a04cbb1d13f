import { haversineM } from '@/geo/distance';

import { EVENT } from '../events';
import { at } from '../time';
import { TRACK } from '../trails';
import { type RideRecord, type TimedPoint } from './index';
import { ridden, type Riding } from './ridden';

/** Rider 1's rides that the walks name. */
export const RIDE = {
  /** With a pulse, both kinds of break, and two sources. */
  full: 'r1',
  /** By the phone alone, without a name; on the day of the past training, and not bound to it. */
  plain: 'r2',
  published: 'r3',
  /** From a watch, without a pulse. */
  watch: 'r4',
  race: 'r5',
  /** One of two that are bound to the past friendly ride. */
  friendly: 'r6',
} as const;

type Line = [days: number, hour: number, riding: Riding, rest?: Partial<RideRecord>];

const along = (trail: string, legs: number, kmh: number, more?: Partial<Riding>) => ({
  trail,
  legs,
  kmh,
  ...more,
});
const PULSE = { hasPulse: true };
const WATCH = { source: 'WATCH', hrSource: 'watch', eleSource: 'watch' } as const;

const OWN: Line[] = [
  [
    -2,
    10,
    along('Хребтовая тропа', 3, 38, { hasPulse: true, hasBreaks: true }),
    {
      note: 'По гребню до обеда',
      hrSource: 'watch',
      eleSource: 'watch',
      sources: [
        { id: 's1', source: 'APP' },
        { id: 's2', source: 'WATCH' },
      ],
    },
  ],
  [-16, 11.2, along('Сто поворотов', 2, 27)],
  [-21, 17, along('Глиняная горка', 4, 30), { note: 'Глиняная горка', communityTrackId: TRACK.own }],
  [-5, 18, along('Тихая сапа', 4, 34), { source: 'WATCH', eleSource: 'watch' }],
  [-28, 9.1, along('Каменная река', 6, 36, PULSE), { ...WATCH, eventId: EVENT.race.past }],
  [-9, 11.2, along('Разведка', 8, 32), { eventId: EVENT.friendly.past }],
  [-9, 15, along('Разведка', 6, 29), { eventId: EVENT.friendly.past, source: 'IMPORT', eleSource: 'dem' }],
  [-60, 9.5, along('Юрмашская кругосветка', 5, 30), { eventId: EVENT.tour.past }],
  [-59, 9.5, along('Тропа семи братьев', 6, 28), { eventId: EVENT.tour.past }],
  [-58, 10, along('Беличий ход', 4, 31), { eventId: EVENT.tour.past }],
  [-13, 12, along('Старая узкоколейка', 4, 40), { note: 'С сыном на квадрике', vehicleType: 'QUAD' }],
  [-35, 10, along('Хребтовая тропа', 2, 31, PULSE), WATCH],
  [-42, 16, along('Медвежья петля', 4, 29), { note: 'Медвежья петля по мокрому' }],
  [-49, 11, along('Пьяная берёза', 4, 35)],
  [-70, 9, along('Чёртов трамплин', 2, 18), { note: 'Первый раз на трамплине' }],
  [-84, 12, along('Брусничная', 4, 30)],
  [-98, 10, along('Мокрый ключ', 2, 25), { source: 'IMPORT', eleSource: 'dem' }],
  [-119, 18, along('Просека Лысого', 4, 46), { note: 'После работы' }],
  [-126, 10, along('Длинный корень', 2, 24)],
  [-147, 11, along('Корнеплод', 4, 33)],
  [-175, 9, along('Еловый тоннель', 2, 26), { note: 'Ёлки-палки' }],
  [-210, 12, along('Тихая сапа', 2, 30), { note: 'Открытие сезона' }],
  [-400, 11, along('Перекат', 2, 22)],
  [-440, 12, along('Старый конный путь', 2, 24), { note: 'Первый выезд в лес' }],
];

/** Others on the ridge: whom rider 1 is compared with. */
const OTHERS = [2, 6, 9, 13].map((ownerId, i): Line => [
  -6 - i * 7,
  11,
  along('Хребтовая тропа', 2, 42 - i * 5),
  { ownerId },
]);

/** What a ride's row says of its points. */
export function totalsOf(points: TimedPoint[]) {
  const [startedAt, endedAt] = [points[0]!.t, points.at(-1)!.t];
  const metres = points.reduce(
    (sum, point, i) => (i && point.brk !== 'pause' ? sum + haversineM(points[i - 1]!, point) : sum),
    0,
  );
  const durationS = Math.round((Date.parse(endedAt) - Date.parse(startedAt)) / 1000);
  return { points, startedAt, endedAt, distanceM: Math.round(metres), durationS };
}

const rideOf = ([days, hour, riding, rest]: Line, i: number): RideRecord => ({
  id: `r${i + 1}`,
  ownerId: 1,
  eventId: null,
  note: null,
  movingTimeS: null,
  source: 'APP',
  device: null,
  vehicleType: 'MOTO',
  ...totalsOf(ridden(riding, at(days, hour))),
  ...rest,
});

let season: RideRecord[] | undefined;

/** Every world has rows of its own. The points are ridden once and shared: replace a list, never change it. */
export const seedEarlierRides = (): RideRecord[] =>
  (season ??= [...OWN, ...OTHERS].map(rideOf)).map((ride) => ({ ...ride }));
