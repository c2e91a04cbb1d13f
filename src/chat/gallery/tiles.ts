import { type ChatAttachment, type ChatMediaKind } from '../records';

// How the photos and videos of one message share the width of its bubble.

export const MEDIA_WIDTH = 236;
export const TILE_GAP = 4;
const CELL = (MEDIA_WIDTH - TILE_GAP) / 2;
const WIDE_CELL_HEIGHT = 150;

export type TileSize = { width: number; height: number };

export const isVisual = ({ kind }: { kind?: ChatMediaKind | null }): boolean =>
  kind === 'image' || kind === 'video';

/** A single picture keeps its shape within bounds; of an odd number, the first takes a whole row. */
export function tileSizes(pictures: Pick<ChatAttachment, 'w' | 'h'>[]): TileSize[] {
  return pictures.map(({ w, h }, i) => {
    if (pictures.length === 1) {
      const ratio = w && h ? Math.min(1.6, Math.max(0.62, h / w)) : 0.75;
      return { width: MEDIA_WIDTH, height: Math.round(MEDIA_WIDTH * ratio) };
    }
    const isWide = i === 0 && pictures.length % 2 === 1;
    return isWide ? { width: MEDIA_WIDTH, height: WIDE_CELL_HEIGHT } : { width: CELL, height: CELL };
  });
}
