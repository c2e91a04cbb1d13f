import { type Id, sameId, type Sent } from '@/core/api/record';
import { rebased } from '@/core/state/rebased';
import { dotted } from '@/core/text/names';
import { plural } from '@/core/text/numbers';
import { addDays } from '@/core/time/civilDay';
import { MONTHS_SHORT } from '@/core/time/names';

// Who sleeps where. Every change makes a new plan, and keeps the fields that this version does not know.

export type Room = { id: string; name: string; beds: number; guests: Id[] };
/** Night i follows day i + 1. Without nights, a stay is for every night. */
export type Stay = { id: string; title: string; nights: number[]; rooms: Room[] };
export type RoomingPlan = { published: boolean; stays: Stay[] };

export type RoomingPerson = { userId: Id } & Sent<{
  name: string;
  avatarUrl: string;
  /** "ADMITTED", or "PENDING" while the booking waits. */
  status: string;
  bike: string;
  extras: string[];
  note: string;
}>;
export type RoomingAnswer = Sent<{
  rooming: RoomingPlan;
  people: RoomingPerson[];
  canEdit: boolean;
  days: number;
}>;

export const newId = () => Math.random().toString(36).slice(2, 10);

/** The plan of an answer, with every list in its place. */
export const wholePlan = (sent: Partial<RoomingPlan> | null | undefined): RoomingPlan => ({
  ...sent,
  published: Boolean(sent?.published),
  stays: (sent?.stays ?? []).map((stay) => ({
    ...stay,
    nights: stay.nights ?? [],
    rooms: (stay.rooms ?? []).map((room) => ({ ...room, guests: room.guests ?? [] })),
  })),
});

export const nightsOf = (days: number | null | undefined): number[] =>
  Array.from({ length: Math.max(1, days ?? 1) }, (_, i) => i);

export function nightLabel(firstDay: string, night: number): string {
  if (!firstDay) return `ночь ${night + 1}`;
  const [, month, day] = addDays(firstDay, night).split('-').map(Number);
  return `${day} ${MONTHS_SHORT[month! - 1]}`;
}

export function stayLine({ nights, rooms }: Stay, firstDay: string, nightCount: number): string {
  const known = nights.filter((night) => night < nightCount); // the tour may have become shorter since
  const isEvery = nights.length === 0 || known.length === nightCount;
  const when = isEvery ? 'все ночи' : known.map((night) => nightLabel(firstDay, night)).join(', ');
  return dotted(when, `${rooms.length} ${plural(rooms.length, 'номер', 'номера', 'номеров')}`);
}

export const freeBeds = ({ beds, guests }: Room): number => Math.max(0, beds - guests.length);

export function occupancy({ rooms }: Stay, people: readonly RoomingPerson[]) {
  const placed = new Set(rooms.flatMap(({ guests }) => guests.map(String)));
  return {
    placed: placed.size,
    unplaced: people.filter(({ userId }) => !placed.has(String(userId))),
    free: Math.max(0, rooms.reduce((sum, { beds }) => sum + beds, 0) - placed.size),
  };
}

const mapRooms = (stay: Stay, change: (room: Room) => Room): Stay => ({
  ...stay,
  rooms: stay.rooms.map(change),
});

export const unassign = (stay: Stay, userId: Id): Stay =>
  mapRooms(stay, (room) => ({ ...room, guests: room.guests.filter((id) => !sameId(id, userId)) }));

/** Nothing, when no bed is left there: somebody else may have placed a guest meanwhile. */
export function assign(stay: Stay, userId: Id, roomId: string): Stay {
  const others = unassign(stay, userId);
  if (!others.rooms.some((room) => room.id === roomId && freeBeds(room) > 0)) return stay;
  return mapRooms(others, (room) =>
    room.id === roomId ? { ...room, guests: [...room.guests, userId] } : room,
  );
}

/** Those who are in the tour come before those whose booking still waits. */
export function autoFill(stay: Stay, people: readonly RoomingPerson[]): Stay {
  const { unplaced } = occupancy(stay, people);
  const queue = [
    ...unplaced.filter(({ status }) => status === 'ADMITTED'),
    ...unplaced.filter(({ status }) => status !== 'ADMITTED'),
  ].map(({ userId }) => userId);
  return mapRooms(stay, (room) => ({
    ...room,
    guests: [...room.guests, ...queue.splice(0, freeBeds(room))],
  }));
}

export const nextRoomName = (stay: Stay, further = 0): string => `Номер ${stay.rooms.length + 1 + further}`;

/** One for each id. Those that an earlier try has brought, though its answer was lost, are there already. */
export function addRooms(stay: Stay, ids: readonly string[], beds: number): Stay {
  const added = ids
    .filter((id) => !stay.rooms.some((room) => room.id === id))
    .map((id, i) => ({ id, name: nextRoomName(stay, i), beds, guests: [] }));
  return { ...stay, rooms: [...stay.rooms, ...added] };
}

export type RoomDraft = { id?: string; name: string; beds: number };

/** `filled` is what its form began with. Guests for whom no bed is left lose their room. */
export function putRoom(stay: Stay, draft: Required<RoomDraft>, filled?: RoomDraft): Stay {
  const { id } = draft;
  if (!stay.rooms.some((room) => room.id === id)) {
    const room = { id, name: draft.name.trim() || nextRoomName(stay), beds: draft.beds, guests: [] };
    return { ...stay, rooms: [...stay.rooms, room] };
  }
  const fieldsOf = ({ name, beds }: RoomDraft) => ({ name, beds });
  return mapRooms(stay, (room) => {
    if (room.id !== id) return room;
    const { name, beds } = filled ? rebased(fieldsOf(filled), fieldsOf(draft), fieldsOf(room)) : draft;
    return { ...room, name: name.trim() || room.name, beds, guests: room.guests.slice(0, beds) };
  });
}

export const removeRoom = (stay: Stay, id: string): Stay => ({
  ...stay,
  rooms: stay.rooms.filter((room) => room.id !== id),
});

export const changeStay = (plan: RoomingPlan, id: string, change: (stay: Stay) => Stay): RoomingPlan => ({
  ...plan,
  stays: plan.stays.map((stay) => (stay.id === id ? change(stay) : stay)),
});

/** The first rooms of a tour. A co-organiser may have begun, too: then they join his. */
export function begin(plan: RoomingPlan, ids: readonly string[], beds: number): RoomingPlan {
  const [stay = { id: `stay-${ids[0]}`, title: 'Проживание', nights: [], rooms: [] }, ...others] = plan.stays;
  return { ...plan, stays: [addRooms(stay, ids, beds), ...others] };
}

export type StayDraft = { id?: string; title: string; nights: number[] };

/** A new stay begins with the rooms of `like`, empty. `filled` is what its form began with. */
export function putStay(
  plan: RoomingPlan,
  draft: Required<StayDraft>,
  like: Stay,
  filled?: StayDraft,
): RoomingPlan {
  const { id, title, nights } = draft;
  if (plan.stays.some((stay) => stay.id === id)) {
    const fieldsOf = (one: StayDraft) => ({ title: one.title, nights: one.nights });
    return changeStay(plan, id, (stay) => {
      const now = filled ? rebased(fieldsOf(filled), fieldsOf(draft), fieldsOf(stay)) : draft;
      return { ...stay, title: now.title.trim() || stay.title, nights: now.nights };
    });
  }
  const rooms = like.rooms.map(({ name, beds }, i) => ({ id: `${id}-${i}`, name, beds, guests: [] }));
  const stay = { id, title: title.trim() || `Ночёвка ${plan.stays.length + 1}`, nights, rooms };
  return { ...plan, stays: [...plan.stays, stay] };
}

export const removeStay = (plan: RoomingPlan, id: string): RoomingPlan => ({
  ...plan,
  stays: plan.stays.filter((stay) => stay.id !== id),
});
