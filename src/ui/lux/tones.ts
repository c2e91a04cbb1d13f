import { C } from '../theme';

// Six-digit hex, all of them: tints are made by adding two digits of alpha.
const TONES = { accent: C.acc, gold: C.gold, green: C.grn, violet: C.pur, blue: C.blu };

export type LuxTone = keyof typeof TONES;

/** Outside texts reach this as well: an unknown name is the accent. */
export const toneColor = (tone: LuxTone): string => (Object.hasOwn(TONES, tone) ? TONES[tone] : TONES.accent);

export const ACCENT = TONES.accent;
export const GOLD = TONES.gold;
export const GREEN = TONES.green;
