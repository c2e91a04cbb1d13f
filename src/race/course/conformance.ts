import { listOf } from '@/core/api/record';
import { boxOfList } from '@/geo/bounds';
import { type LatLng } from '@/geo/distance';
import { type MapLine } from '@/maps/view/types';
import { C } from '@/ui/theme';

import { type CandidateType, type ConformanceMap } from './records';

// A rider's track against the reference, as the rider and the organiser both see it.

export type Layer = 'ok' | 'miss' | 'off' | 'part';
export type Layers = Record<Layer, boolean>;

export const LINE_COLOR = { ok: '#22c55e', miss: '#ff2d55', off: C.gold, part: C.acc, ref: '#3b82f6' };

export const isCompared = (map: ConformanceMap): boolean =>
  listOf(map.refCovered).length + listOf(map.refMissed).length > 0;

export const candidatesOf = (map: ConformanceMap, type: CandidateType) =>
  listOf(map.candidates).filter((candidate) => candidate.type === type);

const isLine = (points: LatLng[] | null | undefined): points is LatLng[] => listOf(points).length > 1;

/** Later lines lie on top. */
export function conformanceLines(map: ConformanceMap, on: Layers): MapLine[] {
  const pieces = (layer: Layer, lines: LatLng[][] | null | undefined, width: number) =>
    listOf(on[layer] ? lines : null).map((points, i) => ({
      id: `${layer}-${i}`,
      points,
      color: LINE_COLOR[layer],
      width,
    }));
  const strayed = candidatesOf(map, 'OFF_ROUTE').filter(({ line }) => on.off && isLine(line));
  return [
    ...pieces('ok', map.refCovered, 4),
    ...(!isCompared(map) && isLine(map.ref)
      ? [{ id: 'ref', points: map.ref, color: LINE_COLOR.ref, width: 3, dashed: true }]
      : []),
    ...strayed.map(({ id, line }) => ({ id: `off-${id}`, points: line, color: LINE_COLOR.off, width: 4 })),
    ...pieces('miss', map.refMissed, 6),
    ...(on.part && isLine(map.part)
      ? [{ id: 'part', points: map.part, color: LINE_COLOR.part, width: 2 }]
      : []),
  ];
}

/** Without a margin; null for what is no line. */
export const lineBounds = (points: LatLng[] | null | undefined) =>
  isLine(points) ? boxOfList(points) : null;

/** "940 м", "1 км", "2.3 км" */
export function fmtLen(metres: number | null | undefined): string {
  const length = metres ?? 0;
  return length >= 950 ? `${Math.round(length / 100) / 10} км` : `${Math.round(length / 10) * 10} м`;
}
