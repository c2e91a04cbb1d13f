import { cpOrderKey } from '../cpTitle';
import { isOffPhase, type Phase, phaseNote } from '../racePhase';
import { type MarshalAssignment } from '../records';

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
