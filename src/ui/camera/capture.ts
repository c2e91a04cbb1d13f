import { type Flash } from '@/platform/camera/camera.types';
import { type MediaFile } from '@/platform/media/mediaFiles';

/** What the camera hands back: shaped like a file from the photo library, so that callers treat both alike. */
export type CameraCapture = MediaFile;

export const NEXT_FLASH: Record<Flash, Flash> = { off: 'on', on: 'auto', auto: 'off' };

/** Some cameras report a bare path. */
export const fileAddress = (path: string): string => (/^[a-z]+:/i.test(path) ? path : `file://${path}`);

/** Milliseconds; null when the camera does not know the video's length. */
export const videoLength = (seconds: number): number | null =>
  seconds > 0 ? Math.round(seconds * 1000) : null;

// A tenth of the reach is about where the lens starts: from there a pinch to twice the width doubles the picture.
const LENS_START = 0.1;

export function pinched(zoom: number, scale: number): number {
  'worklet';
  const wanted = Math.min(1, Math.max(zoom, LENS_START) * scale);
  return wanted <= LENS_START ? 0 : Math.round(wanted * 100) / 100;
}
