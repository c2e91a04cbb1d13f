/*
 * Words a community's record and its chat preview for the page: the message to share, the call to
 * a guest, the join button and the chat card's line. The functions keep no state, and several
 * fields that may be absent have a fallback.
 */
import { apiPath } from '@/core/api/apiPath';
import { webLink } from '@/core/links/links';
import { dotted } from '@/core/text/names';
import { plural } from '@/core/text/numbers';
import { type IconName } from '@/ui/Icon';

import { whenShort } from '../dates';
import { type TeamRecord } from '../records';
import { labelOf } from '../vocabulary';
import { type ClubChatPreview } from './records';

export const shareMessage = (id: string, { label, name, city }: TeamRecord): string =>
  `${dotted(`${labelOf(label)} «${name ?? ''}»`, city)} — ${webLink(apiPath`/t/${id}`)}`;

/**
 * Without friends inside, only the call remains; with 2 it is preceded by "В составе 2 ваших
 * друга."
 */
export function guestText({ friendsIn: n }: TeamRecord): string {
  const call = 'Вступите — будете в чате, голосованиях и выездах клуба.';
  return n ? `В составе ${n} ${plural(n, 'ваш друг', 'ваших друга', 'ваших друзей')}. ${call}` : call;
}

/**
 * Any visibility other than "open", a missing one included, is worded as a request.
 */
export function joinLabel({ visibility, myRequest }: TeamRecord): string {
  if (visibility === 'open') return 'Вступить';
  return myRequest?.status === 'declined' ? 'Подать заявку снова' : 'Подать заявку';
}

/** The one line of the chat's card: what most wants the member's attention. */
export function chatLine({ poll, last, ride }: ClubChatPreview): {
  icon?: IconName;
  by?: string;
  text: string;
} {
  // The order is the priority: an unanswered poll, then the last message, then the ride. A poll
  // without `voted` counts as unanswered.
  if (poll && !poll.voted) return { icon: 'stats-chart', text: `Голосование: ${poll.question ?? ''}` };
  if (last) return { by: last.mine ? 'Вы: ' : `${last.by ?? ''}: `, text: last.text ?? '' };
  if (ride) return { icon: 'flag', text: dotted(ride.title, whenShort(ride.startsAt)) };
  return { text: 'Напишите первым' };
}
