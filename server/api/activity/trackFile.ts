/*
 * Turns the bytes of a recorded track into timed points. `readFit` and `readXml` bring the formats
 * to one loose shape, `Read`, and `readTrackFile` then drops points without a position, next those
 * without a time, and marks pauses. If either step leaves nothing, it refuses with 422 and a
 * reason of its own.
 */
import { gpx, kml, tcx } from '@tmcw/togeojson';
import { DOMParser } from '@xmldom/xmldom';
import FitParser from 'fit-file-parser';

import { type TimedPoint } from '@server/world/rides';

import { Refusal } from '../ask';

/**
 * Nothing here is certain to be present or valid until `readTrackFile` has filtered it. `segment`
 * is compared by identity, so it must be the same object for all points of a segment.
 */
type Read = {
  lat?: number;
  lng?: number;
  ele?: number | null;
  t?: string | Date | null;
  hr?: number | null;
  segment?: object;
};
type Geometry = { type: string; coordinates?: unknown[]; geometries?: Geometry[] };

/** Between two segments further apart the recorder was off. A new lap is a segment, too. */
const LONGEST_GAP_MS = 60_000;

/** A track comes as a line, as several, or as a collection of such. */
function segmentsOf(geometry: Geometry | null): number[][][] {
  if (geometry?.type === 'LineString') return [geometry.coordinates as number[][]];
  if (geometry?.type === 'MultiLineString') return geometry.coordinates as number[][][];
  return geometry?.geometries?.flatMap(segmentsOf) ?? [];
}

/**
 * A root that is neither gpx nor kml is read as TCX. Features without usable geometry add no
 * points.
 */
async function readXml(bytes: Uint8Array): Promise<Read[]> {
  const document = new DOMParser({ onError() {} }).parseFromString(
    new TextDecoder().decode(bytes),
    'text/xml',
  );
  const root = document.documentElement?.localName;
  const { features } = (root === 'gpx' ? gpx : root === 'kml' ? kml : tcx)(document);
  return features.flatMap(({ geometry, properties }) => {
    const { times, heart, heartRates = heart } = { ...properties, ...properties?.coordinateProperties };
    // Times and pulses come flat for one line and nested for several. Flattening both gives lists
    // that run in step with `positions`, so index `i` fits all three; a missing list yields
    // undefined values.
    const [moments, pulses] = [[times].flat(2), [heartRates].flat(2)];
    const positions = segmentsOf(geometry).flatMap((segment) => segment.map((place) => ({ place, segment })));
    return positions.map(({ place: [lng, lat, ele], segment }, i) => ({
      lat,
      lng,
      ele,
      t: moments[i],
      hr: pulses[i],
      segment,
    }));
  });
}

async function readFit(bytes: Uint8Array): Promise<Read[]> {
  const { records = [] } = await new FitParser({ mode: 'list' }).parseAsync(Buffer.from(bytes));
  return records.map((record) => ({
    lat: record.position_lat,
    lng: record.position_long,
    t: record.timestamp,
    ele: record.enhanced_altitude ?? record.altitude,
    hr: record.heart_rate,
  }));
}

/** The points of a GPX, FIT, KML or TCX file, which is told by what it holds. */
export async function readTrackFile(bytes: Uint8Array): Promise<TimedPoint[]> {
  // A FIT header carries this mark in bytes 8 to 11. Whatever lacks it is tried as XML.
  const isFit = Buffer.from(bytes.subarray(8, 12)).toString() === '.FIT';
  // Both readers are async, so even an error thrown at once becomes a rejection and ends as an
  // empty list, and then as the first refusal below.
  const read = await (isFit ? readFit : readXml)(bytes).catch(() => []);
  // At 0, 0 is what a device without a position says.
  const placed = read.filter(({ lat, lng }) => Number.isFinite(lat) && Number.isFinite(lng) && (lat || lng));
  if (!placed.length) throw new Refusal(422, 'В файле нет трека. Подойдут GPX, FIT, KML и TCX');
  // `new Date(null)` would be the start of 1970, a valid time. NaN makes a missing time invalid,
  // so that the filter drops it.
  const momentOf = ({ t }: Read) => new Date(t ?? NaN).getTime();
  const timed = placed.filter((point) => !Number.isNaN(momentOf(point)));
  if (!timed.length) throw new Refusal(422, 'В треке нет времени: это маршрут, а не поездка');
  return timed.map((point, i) => {
    const { lat, lng, ele, hr, segment } = point;
    const before = timed[i - 1];
    // Both conditions are needed: a new segment 5 seconds later is no pause, one 61 seconds later
    // is. FIT points have no segment, so they never get the mark.
    const wasOff =
      before && segment !== before.segment && momentOf(point) - momentOf(before) > LONGEST_GAP_MS;
    return {
      lat: lat!,
      lng: lng!,
      ele: ele ?? null,
      t: new Date(momentOf(point)).toISOString(),
      ...(hr ? { hr } : null),
      ...(wasOff && { brk: 'pause' as const }),
    };
  });
}
