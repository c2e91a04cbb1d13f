import { type Id, listOf, type Sent } from '@/core/api/record';
import { daysOf } from '@/events/dates';
import { type Marshal } from '@/race/course/records';

import { type Race } from './readRace';
import { type BlockStatus, checkpointsOf, entriesOf } from './setup';

const PHASES = ['гоночный день', 'день 2', 'квалификация'] as const;

type Point = { id: Id } & Sent<{ lat: number; lng: number }>;
type Post = { phase: (typeof PHASES)[number]; place: string };
type MarshalOverviewEntry = { name: string; phone: string; posts: Post[] };

/** A start and a finish under one arch are one place. */
const placeOf = ({ id, lat, lng }: Point) =>
  lat && lng ? `${Number(lat).toFixed(4)},${Number(lng).toFixed(4)}` : String(id);

/** Each marshal once, by the phone number, with all of their posts. */
export function marshalsOf(race: Race): MarshalOverviewEntry[] {
  const byPhone = new Map<string, MarshalOverviewEntry>();
  function add({ name, phone }: Marshal, phase: Post['phase'], point: Point) {
    if (!phone) return;
    if (!byPhone.has(phone)) byPhone.set(phone, { name: name || phone, phone, posts: [] });
    byPhone.get(phone)!.posts.push({ phase, place: placeOf(point) });
  }
  for (const day of daysOf(race.event) >= 2 ? ([1, 2] as const) : ([1] as const))
    for (const point of checkpointsOf(race, day))
      for (const { marshal } of listOf(point.marshals)) add(marshal ?? {}, PHASES[day - 1]!, point);
  for (const point of race.qualification.points)
    if (point.marshal_user_id)
      add({ name: point.marshal_name, phone: point.marshal_phone }, 'квалификация', point);
  return [...byPhone.values()];
}

function overbooked({ name, posts }: MarshalOverviewEntry): string[] {
  const phases = PHASES.flatMap((phase) => {
    const places = posts.filter((post) => post.phase === phase).map(({ place }) => place);
    return new Set(places).size > 1 ? `${phase}: ${places.length} КП` : [];
  });
  return phases.length > 0
    ? [`${name} назначен на несколько КП в одном дне (${phases.join(', ')}) — везде успеть будет сложно`]
    : [];
}

export function staffStateOf(race: Race): { status: BlockStatus; hints: string[] } {
  const hasModerator =
    Boolean(race.event.moderator) || race.staff.some(({ role }) => role === 'MODERATOR' || role === 'BOTH');
  const hints = [
    ...(!hasModerator && entriesOf(race).awaitsModerator
      ? ['Назначьте модератора — он проверит документы и подтвердит оплаты, или проверьте самостоятельно']
      : []),
    ...marshalsOf(race).flatMap(overbooked),
  ];
  return { hints, status: hints.length > 0 ? 'attention' : hasModerator ? 'ok' : 'wait' };
}
