import { type Box } from '../layout/boxes';
import { BARS, phone } from '../phone';
import { placeOf } from './views';

// What lies well in a browser, and not on the phone.

/** The part of the window in which a view can be seen, or be scrolled to. */
type Sight = { left: number; top: number; right: number; bottom: number };

/** Sizes are rounded to the screen's pixels. */
const SLACK = 1.5;
/** A line is higher than its letters. */
const BAR_SLACK = 4;
const A_WORD = /[\p{L}\d]/u; // an icon is a text, too

const wordsIn = ({ text, inside }: Box): string =>
  text
    ? text.lines.flatMap(({ runs }) => runs.map((run) => run.text)).join('')
    : inside.map(wordsIn).filter(Boolean).join(' | ');

function sightIn({ view, style, width, height }: Box, left: number, top: number, around: Sight): Sight {
  if (/ScrollView$/.test(view.type)) {
    return view.props.horizontal
      ? { ...around, left: -Infinity, right: Infinity }
      : { ...around, top: -Infinity, bottom: Infinity };
  }
  const own = { left, top, right: left + width, bottom: top + height };
  // Drawn beyond the window on purpose: it becomes a picture.
  if (style.position === 'absolute' && own.right <= 0) return own;
  if (style.overflow !== 'hidden') return around;
  return {
    left: Math.max(around.left, own.left),
    top: Math.max(around.top, own.top),
    right: Math.min(around.right, own.right),
    bottom: Math.min(around.bottom, own.bottom),
  };
}

function textFaults(
  { view, style, text, width, height }: Box,
  isInRow: boolean,
  left: number,
  top: number,
  sight: Sight,
  scrolls: boolean,
): string[] {
  const { lines, broken } = text!;
  const needed = lines.reduce((sum, line) => sum + line.height, 0);
  const right = left + Math.min(width, Math.max(...lines.map((line) => line.width)));
  const isField = view.type === 'TextInput'; // it scrolls
  const isBroken = broken.length > 0 && view.props.numberOfLines !== 1; // one line ends in an ellipsis
  const canShrink = style.position !== 'absolute' && (style.flexShrink > 0 || style.flex > 0);
  return [
    !isField && !isInRow && canShrink && 'becomes lower than its lines where a column has no room',
    width < 1 && 'has no room at all',
    !isField && isBroken && `is broken within ${broken.join(', ')}`,
    !isField &&
      needed > height + SLACK &&
      `has ${Math.round(height)} of the ${needed} that its lines are high`,
    (left < sight.left - SLACK || right > sight.right + SLACK) && 'is cut off at the side',
    !scrolls &&
      (top < BARS.top - BAR_SLACK || top + height > phone.size.height - BARS.bottom + BAR_SLACK) &&
      "lies under the system's bar",
    (top < sight.top - SLACK || top + height > sight.bottom + SLACK) && 'is cut off above or below',
  ].filter((fault) => fault !== false);
}

/** A sheet that has slid in still has its transform, by nothing. */
const isShifted = ({ transform }: Box['style']) =>
  Array.isArray(transform) &&
  transform.some((by) =>
    Object.entries(by).some(([name, value]) => name.startsWith('translate') && parseFloat(String(value))),
  );

const isRow = ({ style }: Box) => /^row/.test(style.flexDirection);

/** How far a row's views reach beyond it, unless a negative margin wants it so. */
function excess(box: Box): number {
  if (!isRow(box)) return 0;
  const ends = box.inside
    .filter((child) => child.style.position !== 'absolute')
    .map(({ x, width, style: { marginRight = 0 } }) => x + width + Math.min(0, marginRight));
  return Math.max(0, ...ends) - box.width;
}

function faultsIn(
  box: Box,
  isInRow: boolean,
  x: number,
  y: number,
  around: Sight,
  isMoved = false,
): string[] {
  const words = wordsIn(box).trim();
  if (box.style.display === 'none' || box.style.opacity === 0 || !A_WORD.test(words)) return [];
  const left = x + box.x;
  const top = y + box.y;
  const tell = (fault: string) =>
    `"${words.slice(0, 80)}" ${fault} (${placeOf(box.view.internalInstanceHandle)})`;
  if (box.text) return textFaults(box, isInRow, left, top, around, isMoved).map(tell);

  const sight = sightIn(box, left, top, around);
  /** What scrolls may lie anywhere, as a map's signs do, and what a transform moves. */
  const moves = isMoved || /(ScrollView|MarkerView)$/.test(box.view.type) || isShifted(box.style);
  const isTooWide = sight.right < Infinity && excess(box) > SLACK;
  return [
    ...(isTooWide ? [tell(`is a row, and reaches ${Math.round(excess(box))} beyond its end`)] : []),
    ...box.inside.flatMap((child) => faultsIn(child, isRow(box), left, top, sight, moves)),
  ];
}

export function layoutFaults(windows: Box[]): string[] {
  const { width: right, height: bottom } = phone.size;
  return windows.flatMap((window) => faultsIn(window, false, 0, 0, { left: 0, top: 0, right, bottom }));
}
