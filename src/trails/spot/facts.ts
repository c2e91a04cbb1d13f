import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { counted } from '@/core/text/numbers';
import { diffOf } from '@/maps/difficulty';
import { type MapLine } from '@/maps/view/types';
import { type ProviderRecord } from '@/service/provider/records';
import { SERVICE_TYPES } from '@/service/provider/vocabulary';
import { C } from '@/ui/theme';

import { type CommunityTrack, type Spot } from '../records';
import { COUNTRIES, pageKm, rodeText, starsText } from '../words';

export const previewLines = (tracks: readonly CommunityTrack[]): MapLine[] =>
  tracks
    .filter(({ preview }) => preview && preview.length > 1)
    .map(({ id, preview, difficulty }) => ({
      id: String(id),
      points: preview,
      color: diffOf(difficulty)?.color ?? C.acc,
    }));

export const regionText = ({ name, region, country }: Spot): string =>
  dotted(region !== name && region, own(COUNTRIES, country)?.name ?? country);

export const ridesText = (n: number): string => counted(n, 'поездка', 'поездки', 'поездок');

export const trackLine = ({ distanceM, difficulty, aggRating, rides }: CommunityTrack): string =>
  dotted(
    `${pageKm(distanceM)} км`,
    diffOf(difficulty)?.label ?? '—',
    starsText(aggRating),
    rides && rodeText(rides),
  );

/** Each kind once. */
export const serviceChips = ({ services }: ProviderRecord): string[] => [
  ...new Set((services ?? []).flatMap(({ type }) => own(SERVICE_TYPES, type) ?? [])),
];

/** "4.7 (3)" */
export const ratingWithCount = ({ rating, reviews }: ProviderRecord): string =>
  rating ? rating.toFixed(1) + (reviews ? ` (${reviews})` : '') : '';
