import { diffColorOf, diffOf, surfaceLabel } from '@/maps/difficulty';
import { type MapLine } from '@/maps/view/types';
import { C } from '@/ui/theme';

import { type CommunityTrack, type CommunityTrackDetail } from '../records';
import { pageKm } from '../words';

export const hasLine = ({ points }: Pick<CommunityTrack, 'points'>): boolean => (points?.length ?? 0) > 1;

type Drawn = Pick<CommunityTrack, 'points' | 'route' | 'difficulty'>;

export function trackLines({ points, route, difficulty }: Drawn): MapLine[] {
  if (!hasLine({ points })) return [];
  const color = diffOf(difficulty)?.color ?? C.acc;
  if (!route?.length) return [{ id: 't', points, color }];
  return route.map((piece, i) => ({ id: `t${i}`, points: piece, color }));
}

export function durationText(seconds?: number | null): string {
  const minutes = Math.floor(Math.max(0, seconds ?? 0) / 60);
  return minutes < 60 ? `${minutes} мин` : `${Math.floor(minutes / 60)} ч ${minutes % 60} мин`;
}

export const trackFigures = ({ distanceM, durationS, surface, vehicleType }: CommunityTrack) => [
  { label: 'км', value: pageKm(distanceM) },
  { label: 'время', value: durationText(durationS) },
  { label: 'покрытие', value: surfaceLabel(surface) ?? '—' },
  { label: 'техника', value: vehicleType === 'quad' ? 'Квадро' : 'Мото' },
];

/** The level nearest to the reviewers' mean. */
export function feltDifficulty(mean: number): { text: string; color: string } {
  const level = Math.round(mean);
  return { text: `сложность ${diffOf(level)?.label ?? mean.toFixed(1)}`, color: diffColorOf(level) };
}

/** Each level with its share of the most votes. Without a vote there is nothing to show. */
export function difficultySpread(votes: CommunityTrackDetail['difficultyDist']) {
  if (!Array.isArray(votes)) return [];
  const most = Math.max(0, ...votes.map(({ count }) => count));
  return most > 0 ? votes.map((level) => ({ ...level, share: level.count / most })) : [];
}

export function spotOffer({ providers, tracks }: NonNullable<CommunityTrackDetail['spot']>): string {
  if (providers) return `Гиды и услуги локации · ${providers}`;
  return `Локация · ещё треки${tracks && tracks > 1 ? ` (${tracks})` : ''} и услуги`;
}
