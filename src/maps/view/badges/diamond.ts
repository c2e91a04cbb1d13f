import { type BadgeCorner, type MapSpotBadge } from '../types';

// The diamond badges: their measures in pixels, and what a screen reader says of them.

const CHIP = 16;

export function diamondSize({ sq, count, corners }: MapSpotBadge) {
  const isBig = (sq === 'count' || sq === 'num') && (count ?? 0) >= 100;
  const side = isBig ? 32 : 28;
  const forChips = corners?.length ? 14 : 0;
  const box = Math.round(1.42 * side) + 4 + forChips;
  // The chips stand on the middles of the four edges.
  const quarter = (box - forChips) / 4;
  const near = box / 2 - quarter - 10;
  const far = box / 2 + quarter - 6;
  const chips: Record<BadgeCorner, { left: number; top: number }> = {
    lodging: { left: far, top: near },
    service: { left: far, top: far },
    guide: { left: near, top: far },
    base: { left: near, top: near },
  };
  return { side, box, chip: CHIP, chips };
}

const CORNERS: Record<BadgeCorner, string> = {
  lodging: 'есть проживание',
  service: 'есть сервис',
  guide: 'есть гид',
  base: 'есть прокат или обучение',
};

/** A group of riding locations counts its trails. Other groups say their count in their name: "3 гида". */
export function diamondLabel({ sq, group, name, count, date, corners = [] }: MapSpotBadge): string {
  if (sq === 'count' && group) return `${name}: троп ${count}`;
  return [name, date, ...corners.map(({ key }) => CORNERS[key])].filter(Boolean).join(', ');
}
