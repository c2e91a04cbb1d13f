/*
 * Turns a chat's member list into the flat rows of a list with headings, and words each person's
 * role and state. `memberRows` filters by name first and then splits by role and ban, so the
 * counts in the headings are of the people found, not of the whole chat.
 */
import { own } from '@/core/ownKey';
import { dotted, matches } from '@/core/text/names';

import { type ChatMember } from '../infoRecords';
import { lastSeenLabel } from '../times';

const EVENT_ROLES = {
  owner: 'организатор',
  coorg: 'со-организатор',
  admin: 'админ',
  moderator: 'модератор',
  marshal: 'маршал',
  guide: 'гид',
  tech: 'техпомощь',
  guest: 'гость',
};
const CLUB_ROLES = { owner: 'владелец', admin: 'администратор', moderator: 'модератор', guest: 'гость' };

/**
 * "member" is in neither table, so an ordinary participant gets no label, and neither does a role
 * the tables do not know.
 */
export const roleLabel = ({ role }: ChatMember, inClub: boolean): string | undefined =>
  own<string>(inClub ? CLUB_ROLES : EVENT_ROLES, role) ?? undefined;

/**
 * A ban hides presence altogether. Somebody who has not opened the chat gets both facts, "в сети ·
 * ещё не открывал(а) чат", or the second alone when presence is empty.
 */
export function memberLine({ banned, me, seen, joined }: ChatMember): string {
  if (banned) return 'отстранён(а): читает, но не пишет';
  const presence = me ? 'в сети' : lastSeenLabel(seen);
  return joined ? presence || 'в чате' : dotted(presence, 'ещё не открывал(а) чат');
}

export type MemberRow = { key: string } & (
  { kind: 'head' | 'note'; text: string } | { kind: 'member'; member: ChatMember }
);

/**
 * The text can be the key because the notes that may stand in one list differ from each other.
 */
const note = (text: string): MemberRow => ({ key: text, kind: 'note', text });

function group(title: string, people: ChatMember[], remark?: string): MemberRow[] {
  return [
    { key: title, kind: 'head', text: `${title} · ${people.length}` },
    ...(remark ? [note(remark)] : []),
    ...people.map((member) => ({ key: `${title}:${member.id}`, kind: 'member' as const, member })),
  ];
}

export function memberRows(everybody: ChatMember[], search: string, inClub: boolean): MemberRow[] {
  // A search of spaces alone counts as none, so the full list with its remarks is shown.
  const isSearched = Boolean(search.trim());
  const found = everybody.filter(({ name }) => matches(search, name));
  if (isSearched && !found.length) return [note('Никого не нашлось. Поиск идёт по имени.')];

  // Defined by exclusion: a role added on the server later shows up among the staff rather than
  // vanishing.
  const staff = found.filter(({ role }) => role !== 'member' && role !== 'guest');
  const members = found.filter(({ role, banned }) => role === 'member' && !banned);
  const guests = found.filter(({ role, banned }) => role === 'guest' && !banned);
  const banned = found.filter((member) => member.banned);
  const nobody = inClub ? 'В клубе пока никого, кроме администрации.' : 'Пока никто не записался.';
  const onGuests = inClub ? 'Позваны в чат, в клуб не вступали.' : 'Позваны в чат, на событие не записаны.';
  // The members' heading stays at 0 without a search, to carry the remark that nobody is there.
  // During a search empty groups are left out: "ив" gives "Участники · 1" and Иван, nothing else.
  return [
    ...(staff.length ? group(inClub ? 'Администрация клуба' : 'Команда события', staff) : []),
    ...(members.length || !isSearched
      ? group('Участники', members, members.length ? undefined : nobody)
      : []),
    ...(guests.length ? group('Гости', guests, onGuests) : []),
    ...(banned.length ? group('Отстранены', banned) : []),
  ];
}
