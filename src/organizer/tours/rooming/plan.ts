import { type Id, sameId, type Sent } from '@/core/api/record';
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
  const isPartial = nights.length > 0 && nights.length !== nightCount;
  const when = isPartial ? nights.map((night) => nightLabel(firstDay, night)).join(', ') : 'все ночи';
  return `${when} · ${rooms.length} ${plural(rooms.length, 'номер', 'номера', 'номеров')}`;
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

/** One for each id. */
export const addRooms = (stay: Stay, ids: readonly string[], beds: number): Stay => ({
  ...stay,
  rooms: [...stay.rooms, ...ids.map((id, i) => ({ id, name: nextRoomName(stay, i), beds, guests: [] }))],
});

export type RoomDraft = { id?: string; name: string; beds: number };

/** Guests for whom no bed is left lose their room. */
export function putRoom(stay: Stay, { id, name, beds }: Required<RoomDraft>): Stay {
  if (!stay.rooms.some((room) => room.id === id)) {
    const room = { id, name: name.trim() || nextRoomName(stay), beds, guests: [] };
    return { ...stay, rooms: [...stay.rooms, room] };
  }
  return mapRooms(stay, (room) =>
    room.id === id
      ? { ...room, name: name.trim() || room.name, beds, guests: room.guests.slice(0, beds) }
      : room,
  );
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
export function begin(
  plan: RoomingPlan,
  nights: number[],
  ids: readonly string[],
  beds: number,
): RoomingPlan {
  const [stay = { id: `stay-${ids[0]}`, title: 'Проживание', nights, rooms: [] }, ...others] = plan.stays;
  return { ...plan, stays: [addRooms(stay, ids, beds), ...others] };
}

export type StayDraft = { id?: string; title: string; nights: number[] };

/** A new stay begins with the rooms of `like`, empty. */
export function putStay(
  plan: RoomingPlan,
  { id, title, nights }: Required<StayDraft>,
  like: Stay,
): RoomingPlan {
  if (plan.stays.some((stay) => stay.id === id))
    return changeStay(plan, id, (stay) => ({ ...stay, title: title.trim() || stay.title, nights }));
  const rooms = like.rooms.map(({ name, beds }, i) => ({ id: `${id}-${i}`, name, beds, guests: [] }));
  const stay = { id, title: title.trim() || `Ночёвка ${plan.stays.length + 1}`, nights, rooms };
  return { ...plan, stays: [...plan.stays, stay] };
}

export const removeStay = (plan: RoomingPlan, id: string): RoomingPlan => ({
  ...plan,
  stays: plan.stays.filter((stay) => stay.id !== id),
});
