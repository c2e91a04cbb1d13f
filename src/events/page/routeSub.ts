import { dotted } from '@/core/text/names';
import { pointsText } from '@/geo/pointsText';

/** «1520 точек · 42,3 км» */
export const routeSub = (points: number, km?: number | null): string =>
  dotted(pointsText(points), Boolean(km) && `${String(km).replace('.', ',')} км`);
