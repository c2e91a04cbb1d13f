import { type TextStyle } from 'react-native';
import { Easing } from 'react-native-reanimated';

import { readAppearance, schemeFor } from './appearance';
import { DARK, LIGHT, type Palette, SHADOW } from './palettes';

export { APPEARANCE_KEY, APPEARANCES, readAppearance, schemeFor } from './appearance';
export { DARK, LIGHT, SHADOW } from './palettes';

// One colour scheme for as long as the app's code runs: a change of the setting reloads the app.
export const APPEARANCE = readAppearance();
export const SCHEME = schemeFor(APPEARANCE);

const text = {
  display: { fontSize: 28, lineHeight: 34, fontWeight: '900', letterSpacing: -0.4 },
  title: { fontSize: 20, lineHeight: 26, fontWeight: '800', letterSpacing: -0.2 },
  h1: { fontSize: 17, lineHeight: 22, fontWeight: '800' },
  h2: { fontSize: 15, lineHeight: 20, fontWeight: '700' },
  body: { fontSize: 14, lineHeight: 20, fontWeight: '500' },
  bodySm: { fontSize: 13, lineHeight: 18, fontWeight: '500' },
  caption: { fontSize: 12, lineHeight: 16, fontWeight: '600' },
  /** Muted by itself: what explains, and what stands in place of an empty list. */
  note: { fontSize: 12, lineHeight: 16, fontWeight: '500' },
  label: { fontSize: 11, lineHeight: 14, fontWeight: '700', letterSpacing: 0.6, textTransform: 'uppercase' },
  micro: { fontSize: 10, lineHeight: 13, fontWeight: '700' },
  /** Mixed into another style for counters and times: digits of one width do not dance. */
  num: { fontVariant: ['tabular-nums'] },
} satisfies Record<string, TextStyle>;

const tokensFor = (scheme: 'light' | 'dark') => ({
  color: { ...(scheme === 'light' ? LIGHT : DARK) } as Palette,
  mapTheme: scheme,
  space: { xxs: 2, xs: 4, sm: 8, md: 12, lg: 16, xl: 20, xxl: 24, h1: 32, h2: 40, h3: 56 },
  radius: { sm: 8, md: 12, lg: 16, sheet: 22, pill: 999 },
  text,
  shadow: SHADOW[scheme],
});

/** The design tokens of the appearance in force. */
export const T = tokensFor(SCHEME);
/** For the screens that are dark in both appearances: photo crop, stories, films. */
export const T_DARK = tokensFor('dark');

const shortDark = (color: Palette) => ({
  bg: color.canvas,
  bg2: color.surface,
  bg3: color.raised,
  bg4: color.sunken,
  acc: color.accent,
  accTxt: color.accentTxt,
  onAcc: color.onAccent,
  gold: color.gold,
  onGold: color.onGold,
  text: color.fg,
  mu: color.fgMuted,
  mu2: color.fgSubtle,
  mu3: color.fgDim,
  brd: color.hairline,
  brd2: color.border,
  grn: color.ok,
  blu: color.info,
  red: color.danger,
  pur: color.pro,
});

/** The short palette that most views use. */
export const C = {
  ...shortDark(T.color),
  switchOff: T.color.switchOff,
  bgVigHi: T.color.bgVigHi,
  bgVigLo: T.color.bgVigLo,
  inputOn: T.color.inputOn,
};
export const C_DARK = shortDark(DARK);

export const M = {
  dur: { press: 120, fast: 160, base: 220, sheet: 280 },
  ease: {
    out: Easing.bezier(0.23, 1, 0.32, 1),
    inOut: Easing.bezier(0.77, 0, 0.175, 1),
    breathe: Easing.inOut(Easing.sin),
    sheet: Easing.bezier(0.32, 0.72, 0, 1),
    linear: Easing.linear,
  },
  spring: {
    /** Quick and without a bounce. */
    press: { stiffness: 937, damping: 57, mass: 1 },
    settle: { stiffness: 300, damping: 28, mass: 1 },
  },
};

export const DOCK = { height: 62, gap: 6, fabLift: 22, side: 14, radius: 22 };

/** One of two literals, for a value that no token holds. */
export const tone = <A, B = undefined>(dark: A, light?: B): A | B =>
  SCHEME === 'dark' ? dark : (light as B);

/** Hues that many screens give a state or a kind, beside the palette's own. */
export const HUE = { green: tone('#22c55e', '#167f3d'), blue: tone('#3b82f6', '#2469da') };

/** A colour as a text's, on a surface or on its own tint: the accent, and gold in the sun, are too weak as they are. */
export const readable = (color: string): string =>
  color === C.acc ? C.accTxt : color === C.gold ? tone(color, '#8a5d00') : color;

/** The ink colour, translucent: handles, hairlines, tracks, tints. */
export const ink = (alpha: number): string => `rgba(${T.color.inkRgb},${alpha})`;

/** What scrolled content leaves free below itself for the floating dock. */
export const dockClearance = (insets?: { bottom?: number } | null): number =>
  (insets?.bottom ?? 0) + DOCK.gap + DOCK.height + DOCK.fabLift + 12;

/** What is written on a button of this colour. By day the hues are dark, but for orange and gold. */
export const inkOn = (ground: string): string =>
  ground === C.acc || ground === C.gold ? C.onAcc : tone(C.onAcc, '#ffffff');
