/*
 * Takes in what arrives as forms: files for posts and stories, and rides imported from GPX. A post
 * needs two steps: its files are sent first and get ids, then finalize names those ids and makes
 * the post. A story brings its media in the same request. An import reads the track points out of
 * the text and hands them to `POST /rides`.
 */
import { createHash } from 'node:crypto';

import { type TrackImportResult } from '@/activity/import/trackImport';
import { type TrackPoint } from '@/recording/records';

import { type Ask, type Family, Refusal } from './http';
import { rides } from './rides';

/** A file that has arrived. The server keeps what it is, not what it holds. */
type UploadedFile = { id: number; ownerId: number; field: string; name: string; type: string; size: number };

/**
 * Ids are the array's length plus one, so rows may only be appended: removing one would give an id
 * out twice.
 */
export const newUploads = () => ({
  uploads: [] as UploadedFile[],
  posts: [] as ({ id: number; ownerId: number; uploads: number[] } & Record<string, unknown>)[],
  stories: [] as ({ id: number; ownerId: number; media: number } & Record<string, unknown>)[],
});

function keepFile({ world, me, files }: Ask, field: string): number {
  const file = files.find((sent) => (sent as File & { field: string }).field === field);
  if (!file) throw new Refusal(400, 'Файл не приложен');
  const id = world.uploads.length + 1;
  const { name, type, size } = file;
  world.uploads.push({ id, ownerId: me.id, field, name, type, size });
  return id;
}

/**
 * `matchAll` throws without the g flag. The lazy group ends each point at its own closing tag
 * instead of the last one in the file.
 */
const POINT = /<trkpt\b([^>]*)>([\s\S]*?)<\/trkpt>/g;
/**
 * Gives NaN when the attribute is missing, since Number(undefined) is NaN.
 */
const attribute = (text: string, name: string) =>
  Number(new RegExp(`\\b${name}=["']([^"']+)`).exec(text)?.[1]);
const element = (text: string, name: string) => new RegExp(`<${name}>([^<]+)`).exec(text)?.[1];

function pointsOf(gpx: string): TrackPoint[] {
  return [...gpx.matchAll(POINT)].map(([, where = '', rest = '']) => {
    const lat = attribute(where, 'lat');
    const lng = attribute(where, 'lon');
    const ele = element(rest, 'ele');
    return {
      ...{ lat, lng, rlat: lat, rlng: lng },
      t: element(rest, 'time') ?? '',
      ele: ele === undefined ? null : Number(ele),
      ...{ acc: null, speedKmh: null, heading: null },
    };
  });
}

/** Whatever comes as a form with files. */
export const uploads: Family = {
  'POST /posts/uploads': (ask) => ({ uploadId: keepFile(ask, 'media') }),

  'POST /posts/finalize'({ world, me, body }) {
    const mine = (id: number) => world.uploads.some((file) => file.id === id && file.ownerId === me.id);
    // The length is checked apart because `every` is true of an empty list.
    if (!body.uploads?.length || !body.uploads.every(mine)) throw new Refusal(400, 'Не все файлы загружены');
    // Published once, however often the answer gets lost.
    const known = world.posts.find((post) => post.uploads[0] === body.uploads[0]);
    if (known) return { post: known };
    // The body is spread first, so an id or ownerId sent by the app cannot replace the server's.
    const post = { ...body, id: world.posts.length + 1, ownerId: me.id, uploads: body.uploads };
    world.posts.push(post);
    return { post };
  },

  'POST /stories/overlay': (ask) => ({ overlayId: keepFile(ask, 'overlay') }),

  'POST /stories'(ask) {
    const { world, me, body } = ask;
    const story = { ...body, id: world.stories.length + 1, ownerId: me.id, media: keepFile(ask, 'media') };
    world.stories.push(story);
    return { story };
  },

  async 'POST /rides/import'(ask): Promise<TrackImportResult> {
    const text = (await ask.files[0]?.text()) ?? '';
    const points = pointsOf(text);
    if (!points.length) throw new Refusal(422, 'В файле нет трека. Этот сервер читает только GPX');
    if (!points[0]!.t) throw new Refusal(422, 'В треке нет времени: это маршрут, а не поездка');
    // The id comes from the text alone: the same file gets the same id at each import.
    const id = `import-${createHash('sha1').update(text).digest('hex').slice(0, 12)}`;
    // Looked up before the ride is handed on, or a first import could find itself. The owner
    // counts too: another rider's import of the same file is no duplicate.
    const dedup = ask.world.rides.some((ride) => ride.id === id && ride.ownerId === ask.me.id);
    const kept = (await rides['POST /rides']!({
      ...ask,
      body: { id, points, source: 'IMPORT' },
    })) as TrackImportResult;
    return { ...kept, dedup, pointCount: points.length };
  },
};
