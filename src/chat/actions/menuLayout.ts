/** In window coordinates. */
export type Frame = { x: number; y: number; w: number; h: number };

export const MENU = { pill: 52, gap: 8, status: 42, row: 46, padding: 12, width: 284 };
const MARGIN = 8;
const SHORTEST_BUBBLE = 56;

type Stack = { rect: Frame; own: boolean; rows: number; hasReactions: boolean; hasStatus: boolean };
type Room = { width: number; height: number; top: number; bottom: number };

/**
 * The reactions, the bubble's copy and the menu, one below the other. With room to spare the copy lies exactly over
 * the message; else the stack moves into the window, and a tall bubble is cut off.
 */
export function menuLayout({ rect, own, rows, hasReactions, hasStatus }: Stack, room: Room) {
  const pill = hasReactions ? MENU.pill + MENU.gap : 0;
  const menu = (hasStatus ? MENU.status : 0) + rows * MENU.row + MENU.padding;
  const highest = room.top + MARGIN;
  const lowest = room.height - Math.max(room.bottom, MARGIN) - MARGIN;
  const bubbleHeight = Math.min(rect.h, Math.max(SHORTEST_BUBBLE, lowest - highest - pill - menu - MENU.gap));
  const top = Math.max(highest, Math.min(rect.y - pill, lowest - (pill + bubbleHeight + MENU.gap + menu)));
  return {
    top,
    bubbleHeight,
    menuWidth: Math.min(MENU.width, room.width - 32),
    edge: own
      ? { right: Math.max(MARGIN, room.width - (rect.x + rect.w)) }
      : { left: Math.max(MARGIN, rect.x) },
  };
}
