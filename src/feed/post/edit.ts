import { type CommunitySummary } from '@/people/records';

import { extKindOf } from '../externalVideo/links';
import { type Post, type Visibility } from '../records';

/** What an author writes of a post, new or published. `teamIds` stand in the order in which they were ticked. */
export type PostDraft = { caption: string; link: string; audience: Visibility; teamIds: string[] };

export const draftOf = ({ caption, externalUrl, visibility, clubTeamIds, clubTeamId }: Post): PostDraft => ({
  caption: caption ?? '',
  link: externalUrl ?? '',
  audience: visibility || 'ALL',
  teamIds: (clubTeamIds?.length ? clubTeamIds : clubTeamId ? [clubTeamId] : []).map(String),
});

/** Why it cannot be sent, in the words of the toast. */
export function draftFault({ link, audience, teamIds }: PostDraft): string | null {
  if (extKindOf(link) === 'BAD') return 'Ссылка на видео. Поддерживаются только VK Видео, Rutube и YouTube';
  return audience === 'CLUB' && teamIds.length === 0 ? 'Клуб. Выберите клуб или команду' : null;
}

/** An empty link removes the post's. */
export const editBody = ({ caption, link, audience, teamIds }: PostDraft) => ({
  caption: caption.trim(),
  visibility: audience,
  ...(audience === 'CLUB' && { clubTeamId: teamIds[0], clubTeamIds: teamIds }),
  externalUrl: link.trim(),
});

/** The fields of the post once the server has taken the draft. */
export function savedChanges(draft: PostDraft, teams: readonly CommunitySummary[]): Partial<Post> {
  const clubs = draft.audience === 'CLUB' ? teams.filter(({ id }) => draft.teamIds.includes(String(id))) : [];
  const clubTeamIds = clubs.map(({ id }) => String(id));
  return {
    caption: draft.caption.trim() || null,
    visibility: draft.audience,
    clubTeamId: clubTeamIds[0] ?? null,
    clubTeamIds,
    clubName: clubs.map(({ name }) => name).join(', ') || null,
    clubLogoUrls: clubs.map(({ logoUrl }) => logoUrl),
    externalUrl: draft.link.trim() || null,
    externalKind: extKindOf(draft.link),
  };
}

/** Saved without the list of clubs, a club's post keeps its own: else the next edit would move it to the first club. */
export function withChanges(post: Post, changes: Partial<Post>): Post {
  const { clubTeamId, clubTeamIds, clubName, clubLogoUrls, ...rest } = changes;
  return { ...post, ...(changes.visibility === 'CLUB' && !clubTeamIds?.length ? rest : changes) };
}
