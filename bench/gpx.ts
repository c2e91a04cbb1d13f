// A navigator's file of a whole tour is opened on the phone while the rider waits.
import { gpxOf } from '@/geo/gpx';
import { scanGpx } from '@/geo/scanGpx';

import { against } from './fixes';
import { type Ratio, timeOf } from './ratio';

const POINTS = 100_000;

export async function measure(): Promise<Ratio[]> {
  const points = Array.from({ length: POINTS }, (_, i) => ({
    lat: Number((55 + Math.sin(i / 900) / 10).toFixed(6)),
    lng: Number((60 + Math.cos(i / 1300) / 10).toFixed(6)),
  }));
  const json = JSON.stringify(points);
  const gpx = gpxOf(
    'Тур',
    points.map((point, i) => ({ ...point, ele: 300, t: new Date(i * 1000).toISOString() })),
  );
  const ratios: Ratio[] = [];
  for (const rule of ['track', 'anyPoint'] as const) {
    const scan = () => timeOf(() => scanGpx(gpx, rule), 1);
    ratios.push({
      name: `scanning a GPX of ${POINTS} points for "${rule}", against JSON.parse`,
      ratio: await against(scan, () => timeOf(() => JSON.parse(json), 1), 12),
      atMost: 3,
    });
  }
  return ratios;
}
