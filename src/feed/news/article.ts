/*
 * Chooses an article's pictures and text, falling back to the single picture or the summary.
 */
import { listOf } from '@/core/api/record';

import { type NewsItem } from '../records';

export function picturesOf({ images, imageUrl }: NewsItem): string[] {
  const all = listOf(images);
  return all.length > 0 ? all : imageUrl ? [imageUrl] : [];
}

/**
 * Blank lines vanish: "a\r\n\r\n b" gives "a" and "b".
 */
export const paragraphsOf = ({ fullText, summary }: NewsItem): string[] =>
  (fullText || summary || '')
    .split(/[\r\n]+/)
    .map((paragraph) => paragraph.trim())
    .filter(Boolean);
