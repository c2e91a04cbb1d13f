/** From a row's key to its place, 0 at the top. Replaced, never changed: every row must see a whole map. */
export type Slots = Readonly<Record<string, number>>;

export const toMap = (keys: readonly string[]): Slots => Object.fromEntries(keys.map((key, i) => [key, i]));

export const keysInOrder = (slots: Slots): string[] =>
  Object.keys(slots).sort((a, b) => slots[a]! - slots[b]!);

/** The row in place `from` goes to `to`; those in between make room. */
export function move(slots: Slots, from: number, to: number): Slots {
  'worklet';
  const moved: Record<string, number> = {};
  for (const key in slots) {
    const slot = slots[key]!;
    if (slot === from) moved[key] = to;
    else if (slot > from && slot <= to) moved[key] = slot - 1;
    else if (slot < from && slot >= to) moved[key] = slot + 1;
    else moved[key] = slot;
  }
  return moved;
}

/** Where a held row stands: with the finger, but hardly beyond the ends of the list. */
export function heldTop(top: number, step: number, count: number): number {
  'worklet';
  const beyond = 0.3 * step;
  return Math.min(Math.max(top, -beyond), (count - 1) * step + beyond);
}

export function slotAt(top: number, step: number, count: number): number {
  'worklet';
  return Math.min(Math.max(Math.round(top / step), 0), count - 1);
}
