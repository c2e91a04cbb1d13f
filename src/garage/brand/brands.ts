import { type ImageSourcePropType } from 'react-native';

import { own } from '@/core/ownKey';

import DRAWINGS from './drawings.json';

export type BrandKey = 'ktm' | 'husqvarna' | 'gasgas' | 'beta' | 'suzuki' | 'yamaha' | 'honda' | 'canam';

/** The first one that is found wins. */
const NEEDLES: [needle: string, key: BrandKey][] = [
  ['ktm', 'ktm'],
  ['husqvarna', 'husqvarna'],
  ['gasgas', 'gasgas'],
  ['gas gas', 'gasgas'],
  ['beta', 'beta'],
  ['suzuki', 'suzuki'],
  ['yamaha', 'yamaha'],
  ['honda', 'honda'],
  ['can-am', 'canam'],
  ['canam', 'canam'],
  ['outlander', 'canam'],
];

export function brandKeyOf(brand?: string | null, model?: string | null): BrandKey | null {
  const text = `${brand ?? ''} ${model ?? ''}`.toLowerCase();
  return NEEDLES.find(([needle]) => text.includes(needle))?.[1] ?? null;
}

const GROUNDS = { ktm: '#f27620', gasgas: '#cb0d25', husqvarna: '#0a2a5e', canam: '#1a1a1a' };
export const brandGround = (key: BrandKey): string => own(GROUNDS, key) ?? '#f5f3ef';

type Drawing = { ratio: number; viewBox: string; shapes: { d: string; fill: string }[] };
type Picture = { ratio: number; source: ImageSourcePropType };

// Both kinds of art are made by tools/brand/make.mjs.
const PICTURES: Record<string, Picture> = {
  husqvarna: { ratio: 1.226, source: require('../../../assets/brand/husqvarna.png') },
  canam: { ratio: 1.062, source: require('../../../assets/brand/canam.png') },
};

export const artOf = (key: string): Drawing | Picture | undefined =>
  own<Drawing>(DRAWINGS, key) ?? own(PICTURES, key);

/** Width to height. */
export const brandRatio = (key: string): number | undefined => artOf(key)?.ratio;

export const LOGO_RADIUS = (size: number): number => Math.round(size * 0.28);

/** A side of a logo: no thinner than can be seen. */
export const artSide = (exact: number): number => Math.max(8, Math.round(exact));

/** How large the logo is on a tile of that size. */
export function artOnTile(key: BrandKey, size: number) {
  const ratio = brandRatio(key) ?? 1;
  const inner = size - 2 * Math.round(size * 0.14);
  return ratio >= 1
    ? { width: inner, height: artSide(inner / ratio) }
    : { width: artSide(inner * ratio), height: inner };
}
