import { useEffect, useState } from 'react';

import { locationService } from '@/platform/location/location';
import { applyDeg } from '@/ride/map/course';
import { ifAllowed } from '@/ride/map/useOwnPlace';
import { useLive } from '@/ride/useLive';

const JITTER_DEGREES = 5;

/** Where the phone points, in whole degrees. Watched only while the rider can see the arrow. */
export function useCompass(wanted: boolean): number | null {
  const [heading, setHeading] = useState<number | null>(null);
  const watches = useLive().live && wanted;
  useEffect(() => {
    if (!watches) return;
    const turn = (degrees: number) => {
      if (Number.isFinite(degrees)) setHeading((last) => Math.round(applyDeg(degrees, last, JITTER_DEGREES)));
    };
    return ifAllowed(() => locationService.watchHeading(turn));
  }, [watches]);
  return heading;
}
