import { sameId } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { plural } from '@/core/text/numbers';
import { type CommunitySummary } from '@/people/records';

import { instantOf } from '../dates';
import { membersText, roleWord } from '../vocabulary';

const MOST_TILES = 8;

/** The two lists name the date differently. A ride without a readable one comes after all others. */
const nextRideAt = ({ nextRide }: CommunitySummary) =>
  instantOf(nextRide?.date ?? nextRide?.startDate) || Number.MAX_SAFE_INTEGER;

/** The community that gets the quick card: the one that rides next, else the main one, else the first. */
export function quickTeam(teams: readonly CommunitySummary[]): CommunitySummary | undefined {
  const riding = teams.filter(({ nextRide }) => nextRide);
  // Not by sorting: the phone's engine does not keep the order of equals.
  if (riding.length)
    return riding.reduce((first, team) => (nextRideAt(team) < nextRideAt(first) ? team : first));
  return teams.find(({ isPrimary }) => isPrimary) ?? teams[0];
}

export const toDiscover = (all: readonly CommunitySummary[], mine: readonly CommunitySummary[]) =>
  all.filter((team) => !mine.some(({ id }) => sameId(id, team.id))).slice(0, MOST_TILES);

export const standingLine = ({ memberCount, role }: CommunitySummary): string =>
  dotted(membersText(memberCount), roleWord(role));

export const signedUpLine = (riders: number): string =>
  riders > 0
    ? `${riders} ${plural(riders, 'участник уже', 'участника уже', 'участников уже')} записалось`
    : 'запись открыта';
