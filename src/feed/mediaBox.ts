import { useWindowDimensions } from 'react-native';

import { type Sent } from '@/core/api/record';

const WIDEST = 1 / 1.91;
const TALLEST = 1.25;
const ON_A_DESK = 440;

export type PixelSize = Sent<{ width: number; height: number }>;

export const hasSize = (
  picture: PixelSize | null | undefined,
): picture is { width: number; height: number } => (picture?.width ?? 0) > 0 && (picture?.height ?? 0) > 0;

/** The height of all the slides of a post, by its first picture. Without a size it is a square. */
export function boxHeight(width: number, first: PixelSize | null | undefined): number {
  const ratio = hasSize(first) ? first.height / first.width : 1;
  return Math.round(width * Math.min(TALLEST, Math.max(WIDEST, ratio)));
}

/** The window's. Only a browser's window lies on its side: a post as wide as that would never fit into it. */
export function useBoxWidth(): number {
  const { width, height } = useWindowDimensions();
  return width > height ? Math.min(width, ON_A_DESK) : width;
}
