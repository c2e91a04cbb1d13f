import { type LatLng } from './distance';

// Files from navigators are often no well-formed XML, and may be tens of megabytes: they are scanned, not parsed.

/**
 * "track": an organiser's course. Only `trkpt` with `lat` and `lon` as its first attributes, taken as they stand: a
 * value that is no number gives NaN.
 * "anyPoint": a route to follow. The track, else the route, else every point, `wpt` too: marked places lie beside the
 * way, and come first. In any case of letters, and only places that exist on Earth.
 */
export type GpxRule = 'track' | 'anyPoint';

const TRACK_POINT = /<trkpt\s+lat="([^"]+)"\s+lon="([^"]+)"/g;

// No search leaves its tag, and only its first `lat` is tried: a broken file takes no longer to
// scan than a sound one.
const ANY_POINT = /<(trkpt|rtept|wpt)(?=\s)(?:(?!\slat=")[^<>])*\slat="([-\d.]+)"[^<>]*?\slon="([-\d.]+)"/gi;

const isOnEarth = ({ lat, lng }: LatLng) => Math.abs(lat) <= 90 && Math.abs(lng) <= 180;

/** The points of a GPX file in its order. By either rule the values stand in double quotes, `lat` before `lon`. */
export function scanGpx(text: string, rule: GpxRule): LatLng[] {
  const pointOf = (lat: string, lng: string) => ({ lat: parseFloat(lat), lng: parseFloat(lng) });
  if (rule === 'track') return Array.from(text.matchAll(TRACK_POINT), ([, lat, lng]) => pointOf(lat!, lng!));

  const all: LatLng[] = [];
  const [track, route]: LatLng[][] = [[], []];
  const kinds: Record<string, LatLng[] | undefined> = { t: track, T: track, r: route, R: route };
  for (const [, tag, lat, lng] of text.matchAll(ANY_POINT)) {
    const point = pointOf(lat!, lng!);
    if (!isOnEarth(point)) continue;
    all.push(point);
    kinds[tag![0]!]?.push(point);
  }
  return [track!, route!].find((points) => points.length > 1) ?? all;
}
