import { type LatLng } from './distance';
import { isOnEarth } from './place';

// Files from navigators are often no well-formed XML, and may be tens of megabytes: they are scanned, not parsed.

/**
 * Places that exist on Earth alone.
 * "track": an organiser's course. Only `trkpt` with `lat` and `lon` as its first attributes.
 * "anyPoint": a route to follow. The track, else the route, else every point, `wpt` too: marked places lie beside the
 * way, and come first. In any case of letters.
 */
export type GpxRule = 'track' | 'anyPoint';

const TRACK_POINT = /<trkpt\s+lat="([^"]+)"\s+lon="([^"]+)"/g;

// No search leaves its tag, and only its first `lat` is tried: a broken file takes no longer to
// scan than a sound one.
const pointOf = (tag: string) =>
  new RegExp(`<(?:${tag})(?=\\s)(?:(?!\\slat=")[^<>])*\\slat="([-\\d.]+)"[^<>]*?\\slon="([-\\d.]+)"`, 'gi');

function scan(text: string, tag: RegExp): LatLng[] {
  const points: LatLng[] = [];
  for (let found = tag.exec(text); found; found = tag.exec(text)) {
    const point = { lat: parseFloat(found[1]!), lng: parseFloat(found[2]!) };
    if (isOnEarth(point)) points.push(point);
  }
  return points;
}

/** The points of a GPX file in its order. By either rule the values stand in double quotes, `lat` before `lon`. */
export function scanGpx(text: string, rule: GpxRule): LatLng[] {
  if (rule === 'track') return scan(text, new RegExp(TRACK_POINT));
  for (const tag of ['trkpt', 'rtept']) {
    const points = scan(text, pointOf(tag));
    if (points.length > 1) return points;
  }
  return scan(text, pointOf('trkpt|rtept|wpt'));
}
