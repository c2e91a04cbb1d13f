import { listOf, type Sent } from '@/core/api/record';

import { cpOrderKey } from '../cpTitle';
import { type SavedPlaces } from '../queue/saved';
import { isOffPhase, type Phase, phaseNote } from '../racePhase';
import { type MarshalAssignment } from '../records';

/** Of `GET /events/:id/my-role`. */
export type RoleAnswer = Sent<{ role: string; checkpoints: MarshalAssignment[] }>;

/**
 * Without an answer, the posts that were last seen; undefined when none were. So, too, for an organiser: he takes the
 * place of any marshal, and has none of his own.
 */
export function postsOf(
  answer: RoleAnswer | undefined,
  saved: SavedPlaces | null,
): MarshalAssignment[] | undefined {
  const own = answer && listOf(answer.checkpoints);
  const areAll = own?.length || (answer && answer.role !== 'ORGANIZER');
  return areAll ? own : (saved?.checkpoints ?? own);
}

export type PostGroup = { isQual: boolean; isOff: boolean; label: string | null; posts: MarshalAssignment[] };

/** What runs now comes first. A single group needs no label. */
export function groupsOf(all: MarshalAssignment[], phase: Phase | null): PostGroup[] {
  const groups = (phase === 'qual' ? [true, false] : [false, true])
    .map((isQual) => ({
      isQual,
      isOff: isOffPhase(phase, isQual),
      posts: all
        .filter((post) => Boolean(post.isQual) === isQual)
        .sort((a, b) => cpOrderKey(a) - cpOrderKey(b)),
    }))
    .filter(({ posts }) => posts.length);
  return groups.map((group) => ({
    ...group,
    label:
      groups.length > 1
        ? `${group.isQual ? 'Квалификация' : 'Гонка'}${phaseNote(phase, group.isQual)}`
        : null,
  }));
}
