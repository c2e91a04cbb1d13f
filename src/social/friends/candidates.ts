import { noConnection } from '@/core/api/error';
import { type Id, sameId, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { plural } from '@/core/text/numbers';

import { firstTwo } from './friends';
import { type Relation, type RiderCandidate } from './records';

export const NAMELESS = 'Без имени';

export function personSub({ name, bookName, mutualCount, sharedClub, bike, city }: RiderCandidate): string {
  if (bookName && !name) return 'в вашей книге · в приложении без имени';
  const mutual = mutualCount ?? 0;
  const ties = [
    bookName && bookName !== name && `в книге: ${bookName}`,
    mutual > 0 && `${mutual} ${plural(mutual, 'общий друг', 'общих друга', 'общих друзей')}`,
    sharedClub,
  ];
  return firstTwo(...(ties.some(Boolean) ? ties : [bike]), city);
}

export const isAddable = ({ status }: RiderCandidate): boolean => status === 'none' || status === 'incoming';

export const withRelation = (people: RiderCandidate[], id: Id, status: Relation): RiderCandidate[] =>
  people.map((person) => (sameId(person.id, id) ? { ...person, status } : person));

/** A request against a waiting opposite one makes friends at once. */
export const relationAfter = (reply: Sent<{ status: string }>): Relation =>
  reply.status === 'ACCEPTED' ? 'friend' : 'outgoing';

export async function askFriendship(whom: Sent<{ ostraId: string; phone: string }>): Promise<Relation> {
  const reply = await write.post<Sent<{ status: string }> | null>('/friends/request', whom);
  if (!reply) throw noConnection(); // a public Wi-Fi's page has asked nobody
  return relationAfter(reply);
}
