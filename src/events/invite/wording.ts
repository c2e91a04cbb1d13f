import { listOf } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { twoDigits } from '@/core/time/civilDay';
import { C, HUE } from '@/ui/theme';

import { answerOf, type InviteState, isClubInvited, isInvited } from './invitations';
import { type InviteCandidate, type InviteClub } from './records';

/** A friendly ride is answered; the others have `booking`, since the friend has to enter by himself. */
export type Wording = {
  title: string;
  to: string;
  booking?: { hint: string; event: string; booked: string };
};

const FRIENDLY: Wording = { title: 'Приглашение на выезд', to: 'на выезд' };
const KINDS: Record<string, Wording> = {
  TOUR: {
    title: 'Приглашение в тур',
    to: 'в тур',
    booking: {
      hint: 'Друг получит уведомление и откроет тур. Место бронирует сам.',
      event: 'Тур',
      booked: 'забронировал',
    },
  },
  TRAINING: {
    title: 'Приглашение на тренировку',
    to: 'на тренировку',
    booking: {
      hint: 'Друг получит уведомление и откроет тренировку. Записывается сам.',
      event: 'Тренировка',
      booked: 'записался',
    },
  },
  RACE: {
    title: 'Приглашение на гонку',
    to: 'на гонку',
    booking: {
      hint: 'Друг получит уведомление и откроет гонку. Регистрируется сам.',
      event: 'Гонка',
      booked: 'зарегистрирован',
    },
  },
};
export const wordingOf = (kind: string | undefined): Wording => own(KINDS, kind) ?? FRIENDLY;

type Line = { text: string; color: string };

export const ANSWERS: Record<string, Line> = {
  GOING: { text: 'поедет', color: HUE.green },
  MAYBE: { text: 'может быть', color: C.gold },
  DECLINED: { text: 'не поедет', color: C.mu2 },
};

function answerLine(now: InviteState, person: InviteCandidate, { booking }: Wording, accent: string): Line {
  if (booking)
    return person.booked ? { text: booking.booked, color: accent } : { text: 'приглашён', color: C.mu };
  const answer = answerOf(now, person);
  if (!answer) return { text: 'приглашён', color: HUE.green };
  return own(ANSWERS, answer.status) ?? { text: 'приглашён — не ответил', color: C.mu };
}

/** What stands under a friend's name. */
export function personLine(
  now: InviteState,
  person: InviteCandidate,
  wording: Wording,
  accent: string,
): Line {
  if (isInvited(now, person)) {
    const { text, color } = answerLine(now, person, wording, accent);
    return { text: dotted(text, person.bike, person.team), color };
  }
  const text = person.clubInvited
    ? `Клуб «${person.clubInvited}» приглашён`
    : dotted(person.bike, person.team);
  return { text, color: C.mu2 };
}

export function clubLine(now: InviteState, club: InviteClub, { booking }: Wording): string {
  const members = listOf(club.members);
  if (isClubInvited(now, club)) {
    if (booking || !club.invitedInfo) return `Приглашено: ${members.length}`;
    const { at, by, answered, members: reached } = club.invitedInfo;
    const day = new Date(at ?? NaN);
    const when = Number.isNaN(day.getTime())
      ? ''
      : ` ${twoDigits(day.getDate())}.${twoDigits(day.getMonth() + 1)}`;
    return dotted(`Приглашён${when}`, by, `ответили ${answered ?? 0} из ${reached ?? 0}`);
  }
  if (!club.canInviteClub) return 'Пригласить клуб может админ сообщества';
  const left = members.filter(({ invited }) => !invited).length;
  return left > 0 ? `Можно пригласить: ${left}` : 'Все участники уже приглашены лично';
}
