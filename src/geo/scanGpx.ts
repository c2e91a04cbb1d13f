import { type LatLng } from './distance';

// Files from navigators are often no well-formed XML, and may be tens of megabytes: they are scanned, not parsed.

/**
 * "track": an organiser's course. Only `trkpt` with `lat` and `lon` as its first attributes, taken as they stand: a
 * value that is no number gives NaN.
 * "anyPoint": a route to follow. `trkpt`, `rtept` and `wpt` in any case, and only places that exist on Earth.
 */
export type GpxRule = 'track' | 'anyPoint';

const TRACK_POINT = /<trkpt\s+lat="([^"]+)"\s+lon="([^"]+)"/g;

// No search leaves its tag, and only its first `lat` is tried: a broken file takes no longer to
// scan than a sound one.
const ANY_POINT =
  /<(?:trkpt|rtept|wpt)(?=\s)(?:(?!\slat=")[^<>])*\slat="([-\d.]+)"[^<>]*?\slon="([-\d.]+)"/gi;

/** The points of a GPX file in its order. By either rule the values stand in double quotes, `lat` before `lon`. */
export function scanGpx(text: string, rule: GpxRule): LatLng[] {
  const isTrack = rule === 'track';
  const tag = new RegExp(isTrack ? TRACK_POINT : ANY_POINT);
  const points: LatLng[] = [];
  for (let found = tag.exec(text); found; found = tag.exec(text)) {
    const lat = parseFloat(found[1]!);
    const lng = parseFloat(found[2]!);
    if (isTrack || (Math.abs(lat) <= 90 && Math.abs(lng) <= 180)) points.push({ lat, lng });
  }
  return points;
}
