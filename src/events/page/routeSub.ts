import { dotted } from '@/core/text/names';

/** «1520 точек · 42,3 км» */
export const routeSub = (points: number, km?: number | null): string =>
  dotted(`${points} точек`, Boolean(km) && `${String(km).replace('.', ',')} км`);
