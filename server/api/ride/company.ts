/*
 * Shows an entered rider where the others at the event are. Seeded companions, whose places are
 * worked out from the clock with nothing stored, are joined with the positions real phones have
 * sent.
 */
import { type LivePosition } from '@/maps/view/types';
import { trail } from '@server/world/valley';

import { type Ask, type Family, Refusal, rowOf } from '../ask';
import { entryOf, eventOf } from '../events/records';
import { positionsAt } from '../recording/live';

const SECONDS_A_POINT = 5;

/** They ride the trail one behind the other. The third has stopped, and the fourth is out of reach. */
function seeded(ask: Ask): LivePosition[] {
  const { points } = trail('Медвежья петля');
  return (ask.world.live.company[ask.params.id!] ?? []).map((id, place) => {
    const { name, avatarUrl } = rowOf(ask.world.accounts, id);
    const [stands, isLost] = [place === 2, place === 3];
    // The moving ones advance one point every 5 seconds; the stopped and the lost stay at their
    // starting offset.
    const ridden = stands || isLost ? 0 : Math.floor(Date.now() / 1000 / SECONDS_A_POINT);
    // The remainder leads them round the trail again. On 100 points with 207 ridden, place 0 is at
    // point 7 and place 1 at 11.
    const { lat, lng } = points[(ridden + place * 4) % points.length]!;
    return {
      subject_id: id,
      rider_name: name,
      avatarUrl,
      lat,
      lng,
      online: !isLost,
      age_sec: isLost ? 420 : 3,
      ...(stands ? { mv: 0, stop_min: 6 } : { mv: 1, speed: 6 + (place % 4) }),
    };
  });
}

export const company: Family = {
  'GET /events/:id/peers'(ask) {
    if (!entryOf(ask, eventOf(ask))) throw new Refusal(403, 'Позиции видят только участники');
    const all = [...seeded(ask), ...positionsAt(ask.world, ask.params.id!)];
    // Phone positions come later in the list, so they win over a seeded one for the same rider.
    const byRider = new Map(all.map((position) => [position.subject_id, position]));
    byRider.delete(ask.me.id);
    return { positions: [...byRider.values()] };
  },
};
