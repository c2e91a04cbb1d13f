/*
 * Turns an invited rider's data into an icon, a short text and a colour. markOf tells what came of
 * the invitation; contactOf needs the live reading and tells about the rider's phone.
 */
import { own } from '@/core/ownKey';
import { type InvitedRider } from '@/events/invite/records';
import { ANSWERS } from '@/events/invite/wording';
import { type IconName } from '@/ui/Icon';
import { C, HUE } from '@/ui/theme';

/**
 * Per cent, inclusive: 30 is low, 31 is not.
 */
const LOW_BATTERY = 30;
const ICONS: Record<string, IconName> = { GOING: 'checkmark', MAYBE: 'help', DECLINED: 'close' };

export type Mark = { icon: IconName; text: string; color: string };

/** What has become of an invitation. */
export function markOf({ live, finished, status }: InvitedRider, unified: boolean): Mark {
  // The order decides: being live outranks a finish, and both outrank the answer.
  if (live) return { icon: 'ellipse', text: 'на треке', color: C.acc };
  if (finished) return { icon: 'flag', text: 'проехал', color: HUE.green };
  const answer = own(ANSWERS, status) ?? { text: unified ? 'нет ответа' : 'не ответил', color: C.mu2 };
  return { ...answer, icon: own(ICONS, status) ?? 'time' };
}

/** How a rider on the track is doing: a dying battery matters most. */
export function contactOf({
  online,
  contactAgeSec,
  battery,
  lowPower,
}: NonNullable<InvitedRider['live']>): Mark {
  // Power saving alone is enough, so this can show 80%.
  if (lowPower || (battery != null && battery <= LOW_BATTERY))
    return { icon: 'battery-dead', text: battery == null ? '' : `${battery}%`, color: C.gold };
  if (online) return { icon: 'radio', text: 'на связи', color: HUE.blue };
  // Rounded before the comparison: 3570 s gives 60 minutes and so reads as 1 hour.
  const minutes = Math.round((contactAgeSec ?? 0) / 60);
  const since = minutes < 60 ? `${minutes} мин` : `${Math.round(minutes / 60)} ч`;
  return { icon: 'cloud-offline', text: contactAgeSec == null ? '' : since, color: C.mu2 };
}
