import { haptic } from '@/platform/device/haptics';
import { C, HUE, tone } from '@/ui/theme';

/** The accent of tours, and what is drawn on it. */
export const ACC = C.pur;
export const ACC_INK = tone('#140d2a', '#ffffff');

export const OK = HUE.green;
export const WARN = C.gold;
export const BAD = C.red;
export const INFO = tone('#60a5fa', '#216cc9');

export const tick = (): void => haptic('selection');
