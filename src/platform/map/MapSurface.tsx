import { lazy } from 'react';

/** The renderer weighs more than all the rest of a screen: it comes with the first map. */
export const MapSurface = lazy(() => import('./MapRenderer'));
