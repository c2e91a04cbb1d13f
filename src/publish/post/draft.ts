import { type PostDraft } from '@/feed/post/edit';
import { type Visibility } from '@/feed/records';
import { type CommunitySummary } from '@/people/records';

import { type DraftFile, type Limits } from '../draftFile';
import { type PostAsset } from './upload';

export const MAX_FILES = 20;

export const POST_LIMITS: Limits = {
  maxSec: 300,
  maxMb: 250,
  lightMb: 15,
  longest: '5 мин',
  advice: 'Обрежьте его в галерее и попробуйте снова.',
};

/** `key` stays while its file is replaced and its neighbours are removed. */
export type PostDraftAsset = DraftFile & Pick<PostAsset, 'thumbTime' | 'uploadId'> & { key: number };

export type NewPost = PostDraft & { place: string };

/** The query of the address that has opened the composer. */
export type PostParams = Record<string, string | string[] | undefined>;

export type PostMeta = {
  caption?: string;
  placeName?: string;
  visibility: Visibility;
  clubTeamId?: string;
  clubTeamIds?: string[];
  externalUrl?: string;
  eventId?: string;
  rideId?: string;
  motorcycleId?: string;
};

/** What the address says of the post's subject. */
export const subjectOf = ({ clubTeamId, eventId, rideId, motorcycleId }: PostParams): PostParams => ({
  clubTeamId,
  eventId,
  rideId,
  motorcycleId,
});

const valueOf = (param: PostParams[string]) => [param].flat()[0] || undefined;

/** What stands in every field that the rider has not touched. A club's page opens it for that club. */
export function untouchedPost(params: PostParams, teams: readonly CommunitySummary[]): NewPost {
  const ids = teams.map(({ id }) => String(id));
  const named = ids.find((id) => id === valueOf(params.clubTeamId));
  return {
    caption: '',
    place: '',
    link: '',
    audience: named ? 'CLUB' : 'ALL',
    teamIds: named ? [named] : ids.slice(0, 1),
  };
}

export const metaOf = (
  { caption, place, link, audience, teamIds }: NewPost,
  params: PostParams,
): PostMeta => ({
  caption: caption.trim() || undefined,
  placeName: place.trim() || undefined,
  visibility: audience,
  ...(audience === 'CLUB' && { clubTeamId: teamIds[0], clubTeamIds: teamIds }),
  externalUrl: link.trim() || undefined,
  eventId: valueOf(params.eventId),
  rideId: valueOf(params.rideId),
  motorcycleId: valueOf(params.motorcycleId),
});
