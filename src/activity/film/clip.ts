import { isVideo, type RideMediaItem } from './records';

/** The piece of a video that goes into the film, in seconds of the whole. */
export type Clip = { start: number; end: number };
export type Grip = 'start' | 'end' | 'window';

const TRIM_MIN = 2;
const TRIM_MAX = 8;
const USUAL_SEC = 5;
/** Less is a finger that rested on the bar. */
const NOTICED_SEC = 0.05;

export const sourceLength = ({ srcDur }: RideMediaItem): number => Number(srcDur) || 0;
const storedStart = ({ clipStart }: RideMediaItem) => Number(clipStart) || 0;
const storedLength = ({ clipDur }: RideMediaItem) => Number(clipDur) || USUAL_SEC;

export const canTrim = (item: RideMediaItem): boolean =>
  isVideo(item) && sourceLength(item) > TRIM_MIN && Boolean(item.srcUrl);

export const clipOf = (item: RideMediaItem): Clip => ({
  start: storedStart(item),
  end: Math.min(storedStart(item) + storedLength(item), sourceLength(item) || USUAL_SEC),
});

/** The clip after one of its grips has been dragged by so many seconds. */
export function dragged({ start, end }: Clip, grip: Grip, seconds: number, total: number): Clip {
  'worklet';
  if (grip === 'start') {
    return { start: Math.max(0, Math.min(end - TRIM_MIN, Math.max(end - TRIM_MAX, start + seconds))), end };
  }
  if (grip === 'end') {
    return {
      start,
      end: Math.min(total, Math.min(start + TRIM_MAX, Math.max(start + TRIM_MIN, end + seconds))),
    };
  }
  const moved = Math.max(0, Math.min(total - (end - start), start + seconds));
  return { start: moved, end: moved + end - start };
}

export function readout({ start, end }: Clip, total: number): string {
  'worklet';
  return `${(end - start).toFixed(1)} с · ${start.toFixed(1)}–${end.toFixed(1)} из ${Math.round(total)} с`;
}

/** Whether the preview has left the clip. A seek may land a little early. */
export const isOutside = ({ start, end }: Clip, position: number): boolean =>
  position < start - 0.35 || position > end + 0.05;

/** What the server has to cut anew; null when the clip is as it was. */
export function newCut(item: RideMediaItem, { start, end }: Clip): { start: number; dur: number } | null {
  const isMoved =
    Math.abs(start - storedStart(item)) > NOTICED_SEC ||
    Math.abs(end - start - storedLength(item)) > NOTICED_SEC;
  return canTrim(item) && isMoved
    ? { start: Number(start.toFixed(1)), dur: Number((end - start).toFixed(1)) }
    : null;
}
