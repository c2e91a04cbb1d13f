import { own } from '@/core/ownKey';
import { plural, counted } from '@/core/text/numbers';
import { peopleWord } from '@/events/vocabulary';
import { type IconName } from '@/ui/Icon';
import { C, tone } from '@/ui/theme';

// The bright shades cannot be read on a light ground.
export const GREEN = tone('#34d399', C.grn);
export const BLUE = tone('#60a5fa', C.blu);

/** A plain member has no colour, and no word. */
export const ROLE_COLOR: Record<string, string> = {
  OWNER: C.gold,
  ADMIN: C.pur,
  MODERATOR: BLUE,
  TREASURER: GREEN,
  MECHANIC: tone('#fb923c', '#b4530a'),
};

export const ROLE_WORDS: Record<string, string> = {
  OWNER: 'организатор',
  ADMIN: 'админ',
  MODERATOR: 'модератор',
  TREASURER: 'казначей',
  MECHANIC: 'механик',
};

export const roleColor = (role: string | null | undefined) => own(ROLE_COLOR, role);
export const roleWord = (role: string | null | undefined) => own(ROLE_WORDS, role);

export const MERCH_CAT: Record<string, { label: string; icon: IconName }> = {
  TSHIRT: { label: 'футболка', icon: 'shirt-outline' },
  CAP: { label: 'кепка', icon: 'browsers-outline' },
  GEAR: { label: 'экипировка', icon: 'bicycle-outline' },
  STICKER: { label: 'наклейки', icon: 'pricetag-outline' },
  OTHER: { label: 'мерч', icon: 'cube-outline' },
};

export const merchCategory = (key: string | null | undefined) => own(MERCH_CAT, key) ?? MERCH_CAT.OTHER!;

export const labelOf = (label: string | null | undefined): string =>
  label === 'клуб' ? 'Эндуро клуб' : 'команда';

type Named = { name?: string | null; label?: string | null; isPrimary?: boolean | null };

/** What a screen reader says first of a community's tile or row. */
export const spokenName = ({ label, name }: Named): string => `${labelOf(label)} ${name ?? ''}`;
export const starredName = ({ isPrimary, name }: Named): string => `${isPrimary ? '★ ' : ''}${name ?? ''}`;

/** Never broken behind its number. */
export const membersText = (n: number | null | undefined): string => `${n ?? 0}\u00a0${peopleWord(n ?? 0)}`;
/** Of the season's table. */
export const scoreText = (n: number | null | undefined): string => counted(n ?? 0, 'очко', 'очка', 'очков');
export const friendsText = (n: number): string => `${n} ${plural(n, 'друг', 'друга', 'друзей')}`;
