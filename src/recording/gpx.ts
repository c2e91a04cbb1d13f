/*
 * Turns a title and recorded points into the text of a GPX document with a single track.
 */
import { type TrackPoint } from './records';

/**
 * The ampersand goes first: later it would spoil the entities that the other two replacements put
 * in.
 */
const escaped = (text: string) =>
  text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;');

type GpxPoint = Pick<TrackPoint, 'lat' | 'lng' | 'ele' | 't' | 'brk'>;

/** A track as GPX 1.1. After every break a new segment begins: nobody rode the line in between. */
export function gpxOf(title: string, points: GpxPoint[]): string {
  const lines = points.map(({ lat, lng, ele, t, brk }, i) => {
    const height = Number.isFinite(ele) ? `<ele>${ele}</ele>` : '';
    const time = t ? `<time>${t}</time>` : '';
    // A break on the first point opens nothing, because the header has already begun a segment.
    const newSegment = i > 0 && brk ? '</trkseg><trkseg>\n' : '';
    return `${newSegment}<trkpt lat="${lat}" lon="${lng}">${height}${time}</trkpt>`;
  });
  return [
    '<?xml version="1.0" encoding="UTF-8"?>',
    '<gpx version="1.1" creator="OSTRA.VELUND" xmlns="http://www.topografix.com/GPX/1/1">',
    `<trk><name>${escaped(title)}</name><trkseg>`,
    lines.join('\n'),
    '</trkseg></trk></gpx>',
  ].join('\n');
}
