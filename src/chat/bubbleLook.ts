// What everything inside a bubble has in common.

/** The accent, deep enough for white text. */
export const OWN_BUBBLE = '#c7431a';
export const ON_OWN = '#ffffff';
export const ON_OWN_MUTED = 'rgba(255,255,255,0.86)';

export const LONG_PRESS_MS = 280;
