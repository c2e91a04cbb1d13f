/*
 * Breaks text of mixed styles into lines for a given width. wordsOf cuts the joined text where a
 * line may end and shares the runs out among the words; linesOf then sets the words one after
 * another until the width is used up. Faces measure in sizes of the font, so widths and natural
 * heights are multiplied by the font size here. linesOf leaves its words unchanged, so one list
 * can be laid out again for another width.
 */
import { type TextStyle } from 'react-native';

import { faceOf } from './letters';

/** Letters of one style. */
export type Run = { text: string; style: TextStyle };
type Word = { runs: Run[]; text: string; width: number; spaces: number };
export type Line = { runs: Run[]; width: number; height: number };

/** A line may end after spaces, in "Санкт-|Петербург" and in "5 –|10", but not in "-5" or "12-14". */
const BREAK = /(?<=[ \u200b])(?![ \n])|(?<=\n)|(?<=\p{L}[-/])(?=\p{L})|(?<=[–—])(?=[^\s–—])/u;

const sizeOf = ({ fontSize = 14 }: TextStyle) => fontSize;
const widthOf = ({ text, style }: Run) =>
  faceOf(style).width(text) * sizeOf(style) + (style.letterSpacing ?? 0) * text.length;
export const lineHeightOf = (style: TextStyle): number =>
  style.lineHeight ?? faceOf(style).height * sizeOf(style);

function wordOf(runs: Run[]): Word {
  const text = runs.map((run) => run.text).join('');
  const last = runs.at(-1)!;
  // Only blanks at the end of the last run count, and a newline has no width: "go \n" is as wide
  // as "go ", of which one blank is `spaces`.
  const spaces = last.text.slice(last.text.trimEnd().length).replaceAll('\n', '');
  const printed = runs.map((run) => ({ ...run, text: run.text.replaceAll('\n', '') }));
  return {
    runs: printed,
    text,
    width: printed.reduce((sum, run) => sum + widthOf(run), 0),
    spaces: widthOf({ ...last, text: spaces }),
  };
}

/** What stays on one line together. It may be of several styles. */
export function wordsOf(runs: Run[]): Word[] {
  const text = runs.map((run) => run.text).join('');
  // Copies, because the loop below shortens each run's text as it is used up.
  const left = runs.filter((run) => run.text).map((run) => ({ ...run }));
  return (text ? text.split(BREAK) : []).map((word) => {
    const pieces: Run[] = [];
    // A word can span runs: "ab" and "cd e" give the words "abcd " and "e". The first takes "ab",
    // which leaves three letters missing, then "cd " from the second run.
    for (let missing = word.length; missing > 0; missing -= pieces.at(-1)!.text.length) {
      const run = left[0]!;
      pieces.push({ ...run, text: run.text.slice(0, missing) });
      run.text = run.text.slice(missing);
      if (!run.text) left.shift();
    }
    return wordOf(pieces);
  });
}

/** Fills the lines as Android does: a word that is wider than the text is broken wherever the line ends. */
export function linesOf(words: Word[], maxWidth: number): { lines: Line[]; broken: string[] } {
  const lines: Line[] = [];
  const broken: string[] = [];
  let line: Line = { runs: [], width: 0, height: 0 };
  let pen = 0;

  const endLine = () => {
    lines.push(line);
    // The next line inherits the height, so that an empty one after a final newline still takes up
    // room. `put` resets it with the first run.
    line = { runs: [], width: 0, height: line.height };
    pen = 0;
  };
  const put = ({ runs, width, spaces }: Word) => {
    // Blanks at the end may hang over the edge. With a width of 100 and the pen at 60, a word of
    // 44 with 4 of blanks still fits.
    if (pen > 0 && pen + width - spaces > maxWidth) endLine();
    if (!line.runs.length) line.height = 0;
    line.runs.push(...runs);
    line.width = pen + width - spaces;
    line.height = Math.max(line.height, ...runs.map(({ style }) => lineHeightOf(style)));
    pen += width;
  };

  for (const word of words) {
    if (word.width - word.spaces <= maxWidth) put(word);
    else {
      broken.push(word.text.trim());
      // A broken word starts on a line of its own, and its letters then go through `put` as if
      // each were a word.
      if (pen > 0) endLine();
      for (const { text, style } of word.runs)
        for (const letter of text) put(wordOf([{ text: letter, style }]));
    }
    if (word.text.endsWith('\n')) endLine();
  }
  // Pushed even when empty, so there is at least one line, of height 0 for no text.
  lines.push(line);
  return { lines, broken };
}
