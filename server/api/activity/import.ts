/*
 * Turns an uploaded track file into a ride of the signed-in rider. The bytes come from the request
 * or from an earlier upload, are read into points and summed up, and then either become a new ride
 * or meet one that the rider already has. A recording with more points replaces the track of the
 * known ride, and any other repeat leaves that track alone. Both endpoints share this path; the
 * event's one also binds the ride.
 */
import { createHash } from 'node:crypto';

import { type TrackImportResult } from '@/activity/import/trackImport';
import { type RideRecord } from '@server/world/rides';
import { totalsOf } from '@server/world/rides/season';
import { dayAt } from '@server/world/time';

import { type Ask, type Family, Refusal } from '../ask';
import { eventOf } from '../events/records';
import { takesPart } from '../people/records';
import { dayOfRide, ownRides } from './records';
import { readTrackFile } from './trackFile';

const SHORTEST_RIDE_M = 50;
/** Two recordings that begin and end so close to each other are of one ride. */
const SAME_RIDE_MS = 600_000;

/** This server reaches no other: a link has to name a file that was uploaded to it. */
async function bytesOf({ world, files, body }: Ask): Promise<Uint8Array> {
  if (files[0]) return new Uint8Array(await files[0].arrayBuffer());
  const upload = world.uploads.find(({ path }) => String(body.url).endsWith(`/${path}`));
  if (!upload) throw new Refusal(422, 'По ссылке нет трека. Скачайте файл и загрузите его');
  return upload.bytes;
}

/**
 * The rider's latest HEALTH consent decides, and having none counts as a refusal.
 */
const keepsPulse = ({ world, me }: Ask) =>
  world.consents.findLast(({ ownerId, scope }) => ownerId === me.id && scope === 'HEALTH')?.granted === true;

function eventThatDay({ world, me }: Ask, ride: RideRecord) {
  const event = world.events.rows.find(
    (row) =>
      takesPart(world, row, me.id) && row.startDate && dayAt(Date.parse(row.startDate)) === dayOfRide(ride),
  );
  // A ride that is already bound gets no suggestion, so this has to run after the binding is set.
  return event && !ride.eventId ? { id: String(event.id), title: event.title ?? '' } : null;
}

async function importRide(ask: Ask, eventId: string | null): Promise<TrackImportResult> {
  const bytes = await bytesOf(ask);
  const read = await readTrackFile(bytes);
  const hasPulse = read.some(({ hr }) => hr);
  const hrDropped = hasPulse && !keepsPulse(ask);
  // The pulse is taken out before the totals are made, so without consent it reaches neither the
  // points nor anything derived from them.
  const totals = totalsOf(hrDropped ? read.map(({ hr, ...point }) => point) : read);
  if (totals.distanceM < SHORTEST_RIDE_M) return { saved: false };

  // The same bytes from the same rider give the same id. Repeats are recognised by time, though,
  // so that another format of the same ride is caught as well.
  const id = `import-${ask.me.id}-${createHash('sha1').update(bytes).digest('hex').slice(0, 12)}`;
  const near = (a: string, b: string) => Math.abs(Date.parse(a) - Date.parse(b)) < SAME_RIDE_MS;
  // Both ends have to be near. A ride that starts five minutes off but ends twenty minutes later
  // is a different one.
  const known = ownRides(ask).find(
    ({ startedAt, endedAt }) => near(startedAt, totals.startedAt) && near(endedAt, totals.endedAt),
  );
  const upgraded = known !== undefined && read.length > known.points.length;
  const track = { ...totals, ...(hasPulse && !hrDropped && { hrSource: 'watch' as const }) };
  const ride: RideRecord = known ?? {
    id,
    ownerId: ask.me.id,
    eventId,
    note: null,
    movingTimeS: null,
    source: 'IMPORT',
    device: null,
    ...track,
  };
  if (!known) ask.world.rides.push(ride);
  // The new track goes over the old one, while id, note and source stay, so links to the ride keep
  // working.
  if (upgraded) Object.assign(ride, track);
  // An event named by the path wins; a plain import leaves an existing binding as it is.
  ride.eventId = eventId ?? ride.eventId;
  // The count and the distance describe the file just sent, which for a duplicate may differ from
  // the stored ride.
  return {
    saved: true,
    id: ride.id,
    dedup: known !== undefined && !upgraded,
    upgraded,
    hrDropped,
    pointCount: read.length,
    distanceM: totals.distanceM,
    suggestEvent: eventThatDay(ask, ride),
  };
}

export const trackImport: Family = {
  'POST /rides/import': (ask) => importRide(ask, null),
  'POST /events/:id/participant-track/import': (ask) => importRide(ask, String(eventOf(ask).id)),
};
