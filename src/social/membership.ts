import { apiPath } from '@/core/api/apiPath';
import { dropCache } from '@/core/api/client';
import { noConnection } from '@/core/api/error';
import { type Id } from '@/core/api/record';
import { write } from '@/core/api/write';
import { type TeamRole } from '@/people/records';
import { openPrompt } from '@/ui/sheets';

import { teamPath } from './team';

// Every change of who belongs to a community goes through here.

/**
 * A cached record would show the gate and the chat to one who has just left. All communities are dropped: an offer of
 * ownership does not name its own, and the lists tell of membership too.
 */
async function changing<Reply>(write: Promise<Reply>): Promise<Reply> {
  const reply = await write;
  dropCache('/teams');
  return reply;
}

/** True when the rider is a member now; false when a request waits. */
export async function joinTeam(id: Id): Promise<boolean> {
  const reply = await changing(write.post<{ joined?: boolean } | null>(teamPath(id, '/join')));
  if (!reply) throw noConnection(); // a public Wi-Fi's page has filed no request
  return Boolean(reply.joined);
}

export const leaveTeam = (id: Id) => changing(write.post(teamPath(id, '/leave')));
export const disbandTeam = (id: Id) => changing(write.delete(teamPath(id)));

const memberPath = (id: Id, userId: Id) => apiPath`/teams/${id}/members/${userId}`;
export const setMemberRole = (id: Id, userId: Id, role: TeamRole) =>
  changing(write.patch(memberPath(id, userId), { role }));
export const removeMember = (id: Id, userId: Id) => changing(write.delete(memberPath(id, userId)));

export const offerOwnership = (id: Id, userId: Id) =>
  changing(write.post(teamPath(id, '/transfer'), { userId }));
export const answerTransfer = (offerId: Id, accept: boolean) =>
  changing(write.post(apiPath`/team-transfers/${offerId}/${accept ? 'accept' : 'decline'}`));

/** An invitation and a request to join are answered alike. */
export const acceptRequest = (requestId: Id) =>
  changing(write.post(apiPath`/team-requests/${requestId}/accept`));
export const declineRequest = (requestId: Id, reason?: string | null) =>
  changing(write.post(apiPath`/team-requests/${requestId}/decline`, reason ? { reason } : {}));

export const askWhyDeclined = (onConfirm: (reason: string | null) => unknown): void =>
  openPrompt({
    title: 'Отклонить заявку?',
    body: 'Причину увидит райдер — так понятнее, чем молчание.',
    placeholder: 'Например: сейчас не набираем состав',
    confirmLabel: 'Отклонить',
    tone: 'danger',
    onConfirm,
  });
