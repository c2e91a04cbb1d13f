import { listOf } from '@/core/api/record';

import { type OutingRecord } from '../records';
import { axisOf } from '../stats/axis';
import { hrZoneTime } from '../stats/hrZones';
import { buildElevChart } from '../stats/profile';
import { deriveStats } from '../stats/rideStats';
import { type TechByKm, type TrackMode } from '../stats/scales';
import { kmSplits } from '../stats/splits';

export type ModeChoice = { mode: TrackMode; label: string };

/** Everything that follows from a ride's points, whatever the rider does on the screen. */
export function analyse({
  points: sent,
  hrMaxAge,
  score,
  source,
  eleSource,
}: Pick<OutingRecord, 'points' | 'hrMaxAge' | 'score' | 'source' | 'eleSource'>) {
  const points = listOf(sent);
  const axis = axisOf(points);
  const stats = deriveStats(points, { source, eleSource }, axis);
  const hrMax = hrMaxAge || stats.maxHr;
  const times = hrZoneTime(stats.hrPts, hrMax);
  const byKm = listOf(score?.поКм);
  const techByKm: TechByKm | null = byKm.length >= 2 ? Object.fromEntries(byKm) : null;

  const modes: ModeChoice[] = [
    { mode: null, label: 'Трек' },
    { mode: 'speed', label: 'Скорость' },
    { mode: 'grade', label: 'Уклон' },
  ];
  if (times) modes.push({ mode: 'hr', label: 'Пульс' });
  if (techByKm) modes.push({ mode: 'tech', label: 'Сложность' });

  return {
    points,
    axis,
    stats,
    hrMax,
    techByKm,
    modes,
    zones: times && { ...times, byAge: Boolean(hrMaxAge) },
    elevChart: buildElevChart(stats.elevPts),
    splits: kmSplits(stats),
    hasTrack: points.length >= 2,
    hasCoach: points.length > 10,
  };
}

export type Analysis = ReturnType<typeof analyse>;
