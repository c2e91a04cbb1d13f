import { own } from '@/core/ownKey';

import { type MapMarker } from './types';

/** The server calls the ends of a course by their types. */
const ENDS = { START: 'Старт', FINISH: 'Финиш' };

export function markerName({ name, type }: MapMarker): string {
  const given = name || type || '';
  return own(ENDS, given) ?? given;
}
