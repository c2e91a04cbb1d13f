// Shrinks photos and videos before they are sent. New files lie in the cache, which the system empties.
import { AppState } from 'react-native';

import { ApiError } from '@/core/api/error';
import { fileSizeOf } from '@/platform/media/mediaFiles';
import { photoSize, saveJpeg } from '@/platform/media/photos';
import { videoFiles } from '@/platform/media/videoFiles';

export { fileSizeOf } from '@/platform/media/mediaFiles';

const PHOTO = { maxSide: 2048, quality: 0.82 };
/** Without a status, a failure is told as a missing connection. */
const NOT_THE_NETWORK = 200;
const LIGHT_PHOTO_BYTES = 1024 * 1024;
const VIDEO_SIDE = 1280;
/** About what the compression itself makes of 720p: a leaner video would only lose quality. */
const LEAN_BITS_A_SECOND = 2_000_000;

async function isSmallJpeg(uri: string): Promise<boolean> {
  if (!/\.jpe?g$/i.test(uri)) return false;
  const bytes = await fileSizeOf(uri);
  if (bytes === null || bytes > LIGHT_PHOTO_BYTES) return false;
  const { width, height } = await photoSize(uri);
  return Math.max(width, height) <= PHOTO.maxSide;
}

/** Rejects with words for the rider: the phone's own are English. */
const told = (photo: Promise<string>): Promise<string> =>
  photo.catch(() => {
    throw new ApiError('Не удалось подготовить фото — выберите другое.', NOT_THE_NETWORK);
  });

async function prepared(uri: string, type: string): Promise<string> {
  return /jpe?g$/i.test(type) && (await isSmallJpeg(uri)) ? uri : saveJpeg(uri, PHOTO);
}

/**
 * A JPEG fit to be sent: a new file, or `uri` itself. The gallery names a photo of a kind that it does not know ".jpeg"
 * as well: only its `type` tells.
 */
export const prepPhoto = (uri: string, type = 'image/jpeg'): Promise<string> => told(prepared(uri, type));

/** A new JPEG of the same size, which does not tell where the photo was taken: a document's, or a face's, often at home. */
export const withoutPlace = (uri: string): Promise<string> => told(saveJpeg(uri, { quality: 0.9 }));

export const canCompressVideo = (): boolean => videoFiles.canCompress();

export type VideoPrepOptions = {
  sizeBytes?: number | null;
  durationSec?: number | null;
  /** Rises from 0 to 1. */
  onProgress?: (fraction: number) => void;
  /** The compression could not go on while the app was in the background. */
  onExpired?: () => void;
  /** Holds, while the compression runs, the function that stops it. */
  abortRef?: { current: (() => void) | null };
};

/** A smaller MP4, or `uri` itself: when nothing would be gained, and at once after a stop. Rejects when it fails. */
export async function prepVideo(uri: string, options: VideoPrepOptions = {}): Promise<string> {
  const { sizeBytes, durationSec, onProgress, onExpired, abortRef } = options;
  const isLean = sizeBytes && durationSec && (sizeBytes * 8) / durationSec <= LEAN_BITS_A_SECOND;
  if (isLean || !canCompressVideo()) return uri;

  let isOver = false;
  let done = 0;
  const compression = videoFiles.compress(uri, VIDEO_SIDE, (fraction) => {
    if (!isOver && fraction > done) onProgress?.((done = Math.min(1, fraction)));
  });
  let abort = () => {};
  const stopped = new Promise<string>((resolve) => {
    abort = () => {
      resolve(uri);
      compression.stop();
    };
  });
  if (abortRef) abortRef.current = abort;

  try {
    return await Promise.race([stopped, compression.result.then((made) => smaller(uri, made, sizeBytes))]);
  } catch (error) {
    // Android gives no time limit, but takes the encoder away from an app in the background when another wants it.
    if (AppState.currentState !== 'background') throw error;
    onExpired?.();
    return uri;
  } finally {
    isOver = true;
    if (abortRef?.current === abort) abortRef.current = null;
  }
}

async function smaller(original: string, made: string, originalBytes?: number | null): Promise<string> {
  const [before, after] = [originalBytes ?? (await fileSizeOf(original)), await fileSizeOf(made)];
  return after && (!before || after < before) ? made : original;
}
