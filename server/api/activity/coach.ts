/*
 * Plays the coach for one ride or for an event's rides: a report made from the figures, and a chat
 * whose replies are picked by pattern. The handlers first find the ride meant by the request,
 * joining several into one. The report is computed anew for each request, while the chat is kept
 * in the world's coachTalks, where later requests find it.
 */
import { type CoachMessage } from '@/activity/outing/coach/coach';
import { deriveStats } from '@/activity/stats/rideStats';
import { kmSplits } from '@/activity/stats/splits';
import { type RideRecord } from '@server/world/rides';

import { type Ask, type Family, Refusal } from '../ask';
import { joined } from './outings';
import { dayOfRide, ownRides } from './records';

// A coach without a mind: it reads the ride's figures aloud, and knows three answers.

type Named = { rideId?: string; eventId?: string; day?: string };

/**
 * A rideId outranks the other two fields. Without it, all of the rider's rides bound to the event
 * are joined, or those of one day when a day is given; no match is a 404.
 */
function rideNamed(ask: Ask, { rideId, eventId, day }: Named): RideRecord {
  const isMeant = (ride: RideRecord) =>
    rideId ? ride.id === rideId : ride.eventId === eventId && (!day || dayOfRide(ride) === day);
  const ride = joined(ownRides(ask).filter(isMeant));
  if (!ride) throw new Refusal(404, 'Поездка не найдена');
  return ride;
}

function talkAbout(ask: Ask, named: Named): CoachMessage[] {
  // A joined ride carries the id of its first part, so the talk about an event's rides shares its
  // key with the talk about that first ride.
  const key = `${ask.me.id} ${rideNamed(ask, named).id}`;
  return (ask.world.coachTalks[key] ??= []);
}

function reportOf(ride: RideRecord): string {
  const stats = deriveStats(ride.points, ride);
  const { gain, movingSec, maxKmh, avgHr, maxHr } = stats;
  // Slowest kilometre first, so the two ends of the list give both figures. Without splits both
  // stay undefined, and the filter below drops that paragraph, as it does the pulse paragraph when
  // there is no average.
  const bySpeed = kmSplits(stats)?.toSorted((a, b) => a.kmh - b.kmh);
  const [slowest, fastest] = [bySpeed?.[0], bySpeed?.at(-1)];
  return [
    `${(ride.distanceM / 1000).toFixed(1)} км, ${Math.round(movingSec / 60)} мин в движении, набор ${gain} м. Максимум — ${maxKmh} км/ч.`,
    slowest &&
      `Лучше всего шёл ${fastest!.km}-й километр: ${Math.round(fastest!.kmh)} км/ч. Больше всего времени ушло на ${slowest.km}-м — ${Math.round(slowest.sec / 60)} мин. Откройте его на карте и вспомните, что мешало.`,
    avgHr &&
      `Средний пульс ${avgHr}, на подъёмах до ${maxHr}. Перед крутым участком дайте себе полминуты ровного хода.`,
    'К следующему заезду: десять минут медленной езды в стойке перед стартом, взгляд на два поворота вперёд.',
  ]
    .filter(Boolean)
    .join('\n\n');
}

/**
 * The order matters: the first pattern that fits wins. The last one fits any text, so it has to
 * stay last, and it is what lets the lookup in the chat go without a check for no answer.
 */
const ANSWERS: [RegExp, string][] = [
  [
    /шпильк|поворот/i,
    'Поставьте два конуса в пяти метрах и катайте восьмёрку стоя: вес на внешней подножке, сцепление в работе. По десять раз в каждую сторону.',
  ],
  [
    /устал/i,
    'Если темп падает к концу на похожем рельефе — это усталость. Если только на одних и тех же участках — техника.',
  ],
  [/^/, 'Сравните самый медленный километр с самым быстрым: разница обычно в остановках, а не в скорости.'],
];

export const coach: Family = {
  'POST /ai/track-report': (ask) => ({ report: reportOf(rideNamed(ask, ask.body)) }),

  'GET /ai/track-chat': (ask) => ({ messages: talkAbout(ask, Object.fromEntries(ask.query)) }),

  'POST /ai/track-chat'(ask) {
    const { question } = ask.body;
    const [, answer] = ANSWERS.find(([about]) => about.test(question))!;
    // Both lines go in with one push, question before answer. An unknown ride throws before that,
    // so nothing is stored for it.
    talkAbout(ask, ask.body).push({ role: 'user', text: question }, { role: 'assistant', text: answer });
    return { answer };
  },
};
