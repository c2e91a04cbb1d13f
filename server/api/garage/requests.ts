/*
 * Lets an owner choose who services a vehicle, send that executor a request and list the requests
 * sent or received. mechanicsOf and workshopsOf define who can be chosen, and addressed checks a
 * body against those same lists, so the options offered and the ones accepted agree. requestRecord
 * turns a stored row into what the asker sees, from either side.
 */
import { sameId } from '@/core/api/record';
import { type ServiceOptions } from '@/garage/request/executors';
import { type ServiceRequestPayload } from '@/garage/request/requestForm';
import { isOpen, REASONS, type ServiceRequest } from '@/garage/serviceRequest';
import { bikeName } from '@/garage/vehicles';
import { clubsOf } from '@server/world/clubs';
import { hoursOf, ofVehicle } from '@server/world/garage/book';
import { type Executor, nextId, type RequestRow } from '@server/world/garage/rows';
import { now } from '@server/world/time';

import { type Ask, type Family, Refusal, rowOf } from '../ask';
import { vehicleOf } from './records';
import { isExecutor } from './vehicles';

const PER_DAY = 5;

/**
 * A mechanic who shares two clubs with the asker is listed once for each club. The asker is left
 * out.
 */
const mechanicsOf = ({ world, me }: Ask) =>
  clubsOf(world, me.id).flatMap((club) =>
    world.accounts
      .filter(({ id }) => id !== me.id && club.members[id] === 'MECHANIC')
      .map(({ id, name, city }) => ({ userId: id, name, city, teamName: club.name })),
  );

const workshopsOf = ({ world }: Ask) =>
  world.providers.rows
    .filter(({ role, claimed }) => role === 'SERVICE' && claimed)
    .map(({ id, name, city }) => ({ providerId: id, name, city }));

/** The executor that a body names, if the asker may address him. */
function addressed(ask: Ask): Executor | null {
  // A mechanic wins when the body names both. Null means that nobody named is on the asker's
  // lists.
  const mechanic = mechanicsOf(ask).find(({ userId }) => sameId(userId, ask.body.mechanicUserId));
  const workshop = workshopsOf(ask).find(({ providerId }) => sameId(providerId, ask.body.providerId));
  return mechanic
    ? { mechanicUserId: mechanic.userId }
    : workshop
      ? { providerId: workshop.providerId }
      : null;
}

/**
 * A missing mechanicUserId selects the workshop, whose userId is the account that owns it.
 */
function executorOf({ world }: Ask, { mechanicUserId: userId, providerId }: Executor) {
  if (userId === undefined) {
    const { name, city, ownerId } = rowOf(world.providers.rows, providerId);
    return { kind: 'service', providerId, userId: ownerId, name, city };
  }
  const club = world.clubs.find(({ members }) => members[userId] === 'MECHANIC');
  return { kind: 'mechanic', userId, name: rowOf(world.accounts, userId).name, teamName: club?.name };
}

/**
 * Counts the asker's requests for every vehicle and in every status, by the date part of
 * createdAt. Four sent today leave 1, and the result never drops below 0.
 */
function leftToday({ world, me }: Ask): number {
  const today = now().slice(0, 10);
  const sent = world.garage.requests.filter(
    ({ ownerId, createdAt }) => ownerId === me.id && createdAt?.startsWith(today),
  );
  return Math.max(0, PER_DAY - sent.length);
}

/** A request as the asker sees it. */
export function requestRecord(ask: Ask, row: RequestRow): ServiceRequest {
  const { motoId, ownerId, reason, unseenBy, mechanicUserId, providerId, ...record } = row;
  const vehicle = rowOf(ask.world.garage.vehicles, motoId);
  const { vehicle_type: type, year, vin } = vehicle;
  const { name, phone } = rowOf(ask.world.accounts, ownerId);
  // Whoever is not the owner is shown as the executor, so callers must already know that the asker
  // is one of the two.
  return {
    ...record,
    role: ownerId === ask.me.id ? 'owner' : 'executor',
    unseen: unseenBy.includes(ask.me.id),
    moto: { id: motoId, title: bikeName(vehicle), type, year, vin, hours: hoursOf(vehicle) },
    owner: { name, phone },
    executor: executorOf(ask, row),
    reasonTitle: REASONS.find(([code]) => code === reason)?.[1],
  };
}

export const requests: Family = {
  'GET /garage/:id/service-options'(ask): ServiceOptions {
    const { preferred } = vehicleOf(ask);
    return {
      mechanics: mechanicsOf(ask),
      services: workshopsOf(ask),
      preferred: preferred ? executorOf(ask, preferred) : null,
      limit: { left: leftToday(ask), perDay: PER_DAY },
    };
  },
  'PUT /garage/:id/preferred-executor'(ask) {
    // A body that names nobody on the lists clears the preference, since addressed returns null.
    vehicleOf(ask).preferred = addressed(ask);
    return { ok: true };
  },

  'POST /garage/:id/service-request'(ask) {
    const { garage } = ask.world;
    const vehicle = vehicleOf(ask);
    const { reason, workIds, comment, partsMode, plannedAt, makePreferred } =
      ask.body as ServiceRequestPayload;
    // The checks and lookups from here on come before the push, so a refusal leaves no half-made
    // request.
    const executor = addressed(ask);
    if (!executor) throw new Refusal(400, 'Этот исполнитель не принимает заявки', { field: 'executor' });
    if (!leftToday(ask)) throw new Refusal(429, 'Слишком много заявок за день');
    const { name, userId } = executorOf(ask, executor);
    // Each id must be among this vehicle's works. The title is copied, so the request keeps it
    // even if the work changes later.
    const works = workIds.map((id) => ({ id, title: rowOf(ofVehicle(garage.works, vehicle), id).title }));
    const id = nextId(garage);
    // The number is one above the last row's: after 7 comes 8, and an empty list starts at 1. The
    // executor's account goes into unseenBy, which marks the request as new to him.
    garage.requests.push({
      id,
      number: Number(garage.requests.at(-1)?.number ?? 0) + 1,
      status: 'NEW',
      createdAt: now(),
      motoId: vehicle.id,
      ownerId: ask.me.id,
      ...executor,
      unseenBy: userId ? [userId] : [],
      reason,
      works,
      comment,
      partsMode,
      plannedAt,
      events: [{ status: 'NEW', at: now(), by: 'owner' }],
    });
    if (makePreferred) vehicle.preferred = executor;
    return { id, targetName: name };
  },

  // The open ones first, and of those the newest.
  'GET /service/requests'(ask) {
    const { world, me, query } = ask;
    const isInBox = (row: RequestRow) =>
      query.get('box') === 'mine' ? row.ownerId === me.id : isExecutor(ask, row);
    // filter makes a new array, so reverse does not disturb the stored order. The sort is stable
    // and keeps the newest first within the open ones and within the rest.
    const rows = world.garage.requests
      .filter((row) => isInBox(row) && (!query.has('moto') || row.motoId === query.get('moto')))
      .reverse()
      .sort((a, b) => Number(isOpen(b.status)) - Number(isOpen(a.status)));
    // The counts run over the whole list, so the box and moto filters do not change them.
    const all = world.garage.requests;
    const counts = {
      answers: all.filter(({ ownerId, unseenBy }) => ownerId === me.id && unseenBy.includes(me.id)).length,
      incoming: all.filter((row) => row.status === 'NEW' && isExecutor(ask, row)).length,
      isExecutor:
        me.roles.includes('MECHANIC') || world.providers.rows.some(({ ownerId }) => ownerId === me.id),
    };
    return { requests: rows.map((row) => requestRecord(ask, row)), counts };
  },
};
