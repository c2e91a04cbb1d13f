import { gpx, kml, tcx } from '@tmcw/togeojson';
import { DOMParser } from '@xmldom/xmldom';
import FitParser from 'fit-file-parser';

import { type TimedPoint } from '@server/world/rides';

import { Refusal } from '../ask';

type Read = { lat?: number; lng?: number; ele?: number | null; t?: string | Date | null; hr?: number | null };
type Geometry = { type: string; coordinates?: unknown[]; geometries?: Geometry[] };

/** A track comes as a line, as several, or as a collection of such. */
function positionsOf(geometry: Geometry | null): number[][] {
  if (geometry?.type === 'LineString') return geometry.coordinates as number[][];
  if (geometry?.type === 'MultiLineString') return geometry.coordinates!.flat() as number[][];
  return geometry?.geometries?.flatMap(positionsOf) ?? [];
}

async function readXml(bytes: Uint8Array): Promise<Read[]> {
  const document = new DOMParser({ onError() {} }).parseFromString(
    new TextDecoder().decode(bytes),
    'text/xml',
  );
  const root = document.documentElement?.localName;
  const { features } = (root === 'gpx' ? gpx : root === 'kml' ? kml : tcx)(document);
  return features.flatMap(({ geometry, properties }) => {
    const { times, heart, heartRates = heart } = { ...properties, ...properties?.coordinateProperties };
    const [moments, pulses] = [[times].flat(2), [heartRates].flat(2)];
    return positionsOf(geometry).map(([lng, lat, ele], i) => ({
      lat,
      lng,
      ele,
      t: moments[i],
      hr: pulses[i],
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
  const isFit = Buffer.from(bytes.subarray(8, 12)).toString() === '.FIT';
  const read = await (isFit ? readFit : readXml)(bytes).catch(() => []);
  const placed = read.filter(({ lat, lng }) => Number.isFinite(lat) && Number.isFinite(lng));
  if (!placed.length) throw new Refusal(422, 'В файле нет трека. Подойдут GPX, FIT, KML и TCX');
  const timed = placed.filter(({ t }) => t && !Number.isNaN(new Date(t).getTime()));
  if (!timed.length) throw new Refusal(422, 'В треке нет времени: это маршрут, а не поездка');
  return timed.map(({ lat, lng, ele, t, hr }) => ({
    lat: lat!,
    lng: lng!,
    ele: ele ?? null,
    t: new Date(t!).toISOString(),
    ...(hr ? { hr } : null),
  }));
}
