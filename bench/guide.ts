// The guide looks at every fix of a ride that lasts ten hours, so a fix may not cost more on a long route than on a
// short one.
import { createGuide } from '@/recording/guide/follow';

import { against } from './fixes';
import { type Ratio } from './ratio';

const FIXES = 900;

/** A winding trail with a point every 8 m. */
function trail(points: number) {
  let [lat, lng] = [56, 60];
  return Array.from({ length: points }, (_, i) => {
    const heading = Math.sin(i / 37) + Math.sin(i / 1900);
    return { lat: (lat += 7.2e-5 * Math.cos(heading)), lng: (lng += 1.28e-4 * Math.sin(heading)) };
  });
}

/** Times one stretch after another, `aside` degrees north of the route. */
function rider(points: ReturnType<typeof trail>, aside: number) {
  let guide = createGuide(points)!;
  let at = 0;
  return () => {
    if (at + FIXES > points.length) [guide, at] = [createGuide(points)!, 0];
    const started = performance.now();
    for (const end = at + FIXES; at < end; at++)
      guide.update(points[at]!.lat + aside, points[at]!.lng, at * 1000);
    return performance.now() - started;
  };
}

const longAgainstShort = (aside: number) => against(rider(trail(100_000), aside), rider(trail(1000), aside));

export const measure = async (): Promise<Ratio[]> => [
  { name: 'guide update, 100 000 against 1 000 points', ratio: await longAgainstShort(3e-5), atMost: 1.5 },
  { name: 'the same 300 m off the route', ratio: await longAgainstShort(27e-4), atMost: 1.5 },
];
