/*
 * Splits badges into the unearned, ranked by progress with the smaller goal first on a tie, and
 * the earned, latest first.
 */
import { type Badge, progressOf } from '@/passport/badges/badge';

type Counted = Pick<Badge, 'earned' | 'value' | 'goal'>;

/** What is still to earn, the nearest first. */
export const nextAwards = <Award extends Counted>(awards: readonly Award[]): Award[] =>
  awards
    .filter(({ earned }) => !earned)
    .sort((a, b) => progressOf(b) - progressOf(a) || (a.goal ?? 0) - (b.goal ?? 0));

/**
 * A missing or unreadable date counts as 0, which puts the badge last.
 */
const earnedAt = (badge: Badge) => Date.parse(badge.earnedAt ?? '') || 0;

export const earnedBadges = (badges: readonly Badge[]): Badge[] =>
  badges.filter(({ earned }) => earned).sort((a, b) => earnedAt(b) - earnedAt(a));
