/*
 * Reads the stored choice of appearance and turns it into a light or dark scheme.
 */
import { Appearance } from 'react-native';

import { secureStore } from '@/platform/storage/secureStore';

export const APPEARANCE_KEY = 'appearance';
export const APPEARANCES = ['system', 'light', 'dark'] as const;
export type AppearanceSetting = (typeof APPEARANCES)[number];
export type Scheme = 'light' | 'dark';

/** Read at once: the colours must be known before the first drawing. */
export function readAppearance(): AppearanceSetting {
  try {
    const stored = secureStore.readNow(APPEARANCE_KEY);
    // A stored value outside the list, or none, matches nothing and gives 'dark'.
    return APPEARANCES.find((setting) => setting === stored) ?? 'dark';
  } catch {
    return 'dark';
  }
}

export function schemeFor(appearance: AppearanceSetting): Scheme {
  if (appearance !== 'system') return appearance;
  try {
    // The system may report no preference, which counts as dark.
    return Appearance.getColorScheme() === 'light' ? 'light' : 'dark';
  } catch {
    return 'dark';
  }
}
