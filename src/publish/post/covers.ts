import { videoFrame } from '@/media/edit';

export const FRAMES = 8;

export type Frame = { sec: number; uri: string };
export type Cover = { thumbUri: string; thumbTime: number };

/** Milliseconds: the middles of eight equal parts, or a guess when the length is unknown. */
export const frameTimes = (durationSec?: number | null): number[] =>
  Array.from({ length: FRAMES }, (_, i) =>
    Math.round(1000 * (durationSec ? ((i + 0.5) / FRAMES) * durationSec : 0.5 + 1.5 * i)),
  );

/** Of two that are equally near, the earlier. */
export const nearestFrame = (frames: readonly Frame[], sec: number): Frame =>
  frames.reduce((best, frame) => (Math.abs(frame.sec - sec) < Math.abs(best.sec - sec) ? frame : best));

/** Takes the frames one after another, and tells all that it has after each. */
export function findFrames(
  uri: string,
  durationSec: number | null | undefined,
  onFound: (frames: Frame[], isAll: boolean) => void,
): () => void {
  let isStopped = false;
  async function search() {
    let frames: Frame[] = [];
    for (const ms of frameTimes(durationSec)) {
      const picture = await videoFrame(uri, ms, 0.5).catch(() => null);
      if (isStopped) return;
      if (!picture && !durationSec) break; // the video is shorter than that
      if (picture) onFound((frames = [...frames, { sec: Math.round(ms / 10) / 100, uri: picture }]), false);
    }
    onFound(frames, true);
  }
  void search();
  return () => void (isStopped = true);
}
