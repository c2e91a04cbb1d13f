/** A piece of a text. A link has `url`, which is the same text. */
export type TextPiece = { t: string; url?: string };

const LINK = /https?:\/\/[^\s<>"'«»]*/gi;
/** What ends the sentence rather than the address. */
const TRAILING = new Set('.,;:!?»)]');

function cut(match: string): string {
  let end = match.length;
  while (TRAILING.has(match.charAt(end - 1))) end--;
  return match.slice(0, end);
}

export function linkParts(text: string | null | undefined): TextPiece[] {
  const whole = text ?? '';
  const pieces: TextPiece[] = [];
  let from = 0;
  for (const match of whole.matchAll(LINK)) {
    const url = cut(match[0]);
    if (match.index > from) pieces.push({ t: whole.slice(from, match.index) });
    pieces.push({ t: url, url });
    from = match.index + url.length;
  }
  if (from < whole.length) pieces.push({ t: whole.slice(from) });
  return pieces;
}

/** The first link in its normal form; null when that one is no address, whatever follows it. */
export function firstUrl(text: string | null | undefined): string | null {
  const link = linkParts(text).find((piece) => piece.url)?.url;
  try {
    return link ? new URL(link).href : null;
  } catch {
    return null;
  }
}
