/*
 * Keeps the photos and clips that a rider adds to a film, and plays out the film's making by the
 * clock. One factory builds the same endpoints for rides and for events; what differs is the text
 * that names the subject. Items and orders lie in world.films, marked with owner, subject and day,
 * and the handlers look their rows up by these marks. A film's state is not stored: it is worked
 * out from the time of the latest order whenever someone asks.
 */
import { RIDE_MEDIA_MAX, type RideMovie } from '@/activity/film/records';
import { type FilmItem } from '@server/world/films';
import { CLIP, mediaUrl } from '@server/world/media';

import { type Ask, type Family, keepUpload, Refusal, remove, rowOf } from '../ask';
import { eventOf } from '../events/records';
import { rideOf } from './records';

// Nothing is rendered here: a film waits, takes its time, and turns out to be the seed's clip.
const QUEUED_MS = 5000;
const RENDERING_MS = 25_000;

/**
 * For example, 17,500 ms after the order, 12,500 of the 25,000 rendering milliseconds have passed,
 * which gives 50 percent. From 30,000 ms on the film is done.
 */
function movieAfter(waitedMs: number): RideMovie {
  if (waitedMs < QUEUED_MS) return { status: 'QUEUED', queuePosition: 1, etaMin: 1 };
  const progress = Math.floor(((waitedMs - QUEUED_MS) / RENDERING_MS) * 100);
  return progress < 100
    ? { status: 'RENDERING', progress, etaMin: 1 }
    : { status: 'DONE', videoUrl: CLIP.url };
}

/** A video's length, as the head of an MP4 tells it. */
function secondsOf(bytes: Uint8Array): number {
  const file = Buffer.from(bytes);
  // The offsets count from the box's name: a version byte at 4, the time scale at 16, the duration
  // at 20. They hold for version 0, as version 1 has wider fields, so another version or a missing
  // box gives 0. A duration of 9000 at a scale of 600 is 15 seconds.
  const head = file.indexOf('mvhd');
  return head < 0 || file[head + 4] !== 0 ? 0 : file.readUInt32BE(head + 20) / file.readUInt32BE(head + 16);
}

/**
 * Takes off the marks used for the lookup, so that they stay out of the answers.
 */
const recordOf = ({ ownerId, of, day, ...item }: FilmItem) => item;

/** The same endpoints stand under a ride and under an event. */
function filmsOf(base: string, subject: (ask: Ask) => string): Family {
  // The day may come in the query or in the body, and the query wins. Null stands for the film
  // without a day, which is a film of its own.
  const filmOf = (ask: Ask) => ({
    ownerId: ask.me.id,
    of: subject(ask),
    day: (ask.query.get('day') ?? ask.body?.day ?? null) as string | null,
  });
  // Does not look at the day: lists and orders are narrowed to it afterwards, while a single item
  // is found by its id whatever its day.
  const own = <Row extends ReturnType<typeof filmOf>>(ask: Ask, rows: Row[]) => {
    const { ownerId, of } = filmOf(ask);
    return rows.filter((row) => row.ownerId === ownerId && row.of === of);
  };
  const itemsOf = (ask: Ask) => own(ask, ask.world.films.items).filter(({ day }) => day === filmOf(ask).day);
  const itemOf = (ask: Ask) => rowOf(own(ask, ask.world.films.items), ask.params.mediaId);
  function movieOf(ask: Ask): RideMovie {
    // The last order counts, so a forced one starts the clock again.
    const order = own(ask, ask.world.films.orders).findLast(({ day }) => day === filmOf(ask).day);
    return order ? movieAfter(Date.now() - order.orderedAt) : { status: 'NONE' };
  }

  return {
    [`GET ${base}/movie`]: movieOf,
    [`POST ${base}/movie`](ask) {
      // Without force, a repeated request leaves a waiting or finished film alone and just reports
      // its state.
      if (ask.body.force || movieOf(ask).status === 'NONE') {
        ask.world.films.orders.push({ ...filmOf(ask), orderedAt: Date.now() });
      }
      return movieOf(ask);
    },
    [`GET ${base}/media`]: (ask) => itemsOf(ask).map(recordOf),
    async [`POST ${base}/media`](ask) {
      // Checked before the upload is kept, so a refused file is not stored. The limit holds for
      // one day's film, not for the whole subject.
      if (itemsOf(ask).length >= RIDE_MEDIA_MAX) throw new Refusal(400, 'В фильме уже десять вставок');
      const { path, type, bytes } = await keepUpload(ask, 'file');
      const url = mediaUrl(path);
      const item: FilmItem = {
        ...filmOf(ask),
        id: ++ask.world.films.lastId,
        kind: 'PHOTO',
        url,
        takenAt: ask.body.takenAt,
      };
      if (type.startsWith('video/')) {
        const srcDur = secondsOf(bytes);
        // The first cut starts at zero and lasts at most five seconds: a 12-second video gives 5,
        // a 3-second one gives 3.
        const clip = { srcUrl: url, srcDur, clipStart: 0, clipDur: Math.min(5, srcDur) };
        Object.assign(item, { kind: 'VIDEO', thumbUrl: CLIP.posterUrl, ...clip });
      }
      ask.world.films.items.push(item);
      return recordOf(item);
    },
    [`PATCH ${base}/media/:mediaId`]: (ask) =>
      recordOf(Object.assign(itemOf(ask), { caption: ask.body.caption })),
    [`PATCH ${base}/media/:mediaId/trim`]: (ask) =>
      recordOf(Object.assign(itemOf(ask), { clipStart: ask.body.start, clipDur: ask.body.dur })),
    [`DELETE ${base}/media/:mediaId`](ask) {
      const gone = itemOf(ask);
      remove(ask.world.films.items, (item) => item === gone);
      return { ok: true };
    },
  };
}

export const films: Family = {
  ...filmsOf('/rides/:id', (ask) => `ride ${rideOf(ask).id}`),
  ...filmsOf('/events/:id', (ask) => `event ${eventOf(ask).id}`),
};
