import { createHash } from 'node:crypto';

import { type TrackImportResult } from '@/activity/import/trackImport';
import { type TrackPoint } from '@/recording/records';

import { type Family, Refusal } from '../ask';
import { rides } from '../recording/rides';

const POINT = /<trkpt\b([^>]*)>([\s\S]*?)<\/trkpt>/g;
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

export const trackImport: Family = {
  async 'POST /rides/import'(ask): Promise<TrackImportResult> {
    const text = (await ask.files[0]?.text()) ?? '';
    const points = pointsOf(text);
    if (!points.length) throw new Refusal(422, 'В файле нет трека. Этот сервер читает только GPX');
    if (!points[0]!.t) throw new Refusal(422, 'В треке нет времени: это маршрут, а не поездка');
    const id = `import-${createHash('sha1').update(text).digest('hex').slice(0, 12)}`;
    const dedup = ask.world.rides.some((ride) => ride.id === id && ride.ownerId === ask.me.id);
    const kept = (await rides['POST /rides']!({
      ...ask,
      body: { id, points, source: 'IMPORT' },
    })) as TrackImportResult;
    return { ...kept, dedup, pointCount: points.length };
  },
};
