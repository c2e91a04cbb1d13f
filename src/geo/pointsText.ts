import { counted } from '@/core/text/numbers';

/** How long a track is, in its points: "1520 точек". */
export const pointsText = (n: number): string => counted(n, 'точка', 'точки', 'точек');
