import { type LatLng } from './distance';
import { isBrk, type LinePoint } from './track';

/** Lines are joined in portions: a hundred thousand half-made ones at a time are slow to clean up after. */
const PORTION = 500;

/** XML has no way to write control characters and halves of an emoji: a reader would refuse the whole file. */
const NOT_XML = /[^\t\n\r\x20-\uD7FF\uE000-\uFFFD\u{10000}-\u{10FFFF}]/gu;

const escaped = (text: string) =>
  text.replace(NOT_XML, '').replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;');

type GpxPoint = LinePoint & { ele?: number | null; t?: string | null };

function lineOf({ lat, lng, ele, t, brk }: GpxPoint, i: number): string {
  const height = Number.isFinite(ele) ? `<ele>${ele}</ele>` : '';
  const time = t ? `<time>${t}</time>` : '';
  const newSegment = i > 0 && isBrk({ brk }) ? '</trkseg><trkseg>\n' : '';
  return `${newSegment}<trkpt lat="${lat}" lon="${lng}">${height}${time}</trkpt>`;
}

/** A track as GPX 1.1. After every break a new segment begins: nobody rode the line in between. */
export function gpxOf(title: string, points: GpxPoint[]): string {
  const portions: string[] = [];
  for (let from = 0; from < points.length; from += PORTION) {
    const portion = points.slice(from, from + PORTION);
    portions.push(portion.map((point, i) => lineOf(point, from + i)).join('\n'));
  }
  return [
    '<?xml version="1.0" encoding="UTF-8"?>',
    '<gpx version="1.1" creator="OSTRA.VELUND" xmlns="http://www.topografix.com/GPX/1/1">',
    `<trk><name>${escaped(title)}</name><trkseg>`,
    portions.join('\n'),
    '</trkseg></trk></gpx>',
  ].join('\n');
}

/** The least that a course needs: places alone, in one segment. */
export const courseGpxOf = (title: string, points: readonly LatLng[]): string =>
  [
    '<?xml version="1.0" encoding="UTF-8"?>',
    '<gpx version="1.1" creator="OSTRA.VELUND">',
    `  <trk><name>${escaped(title)}</name><trkseg>`,
    ...points.map(({ lat, lng }) => `    <trkpt lat="${lat}" lon="${lng}"></trkpt>`),
    '  </trkseg></trk>',
    '</gpx>',
  ].join('\n');
