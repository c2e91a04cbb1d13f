import { canCompressVideo, fileSizeOf, prepVideo } from '@/media/mediaPrep';

import { type DraftFile, type Limits, MB } from './draftFile';
import { type Attempt } from './publication';

/**
 * The address of the video that is to be sent. A light one goes as it is. So does any other while the app is in the
 * background, unless it is too big for the server: that one is compressed to the end, whatever happens.
 */
export async function compressed(video: DraftFile, limits: Limits, attempt: Attempt, label: string) {
  const sizeBytes = video.fileSize ?? (await fileSizeOf(video.uri));
  const isBig = sizeBytes !== null && sizeBytes > limits.maxMb * MB;
  const isLight = sizeBytes !== null && sizeBytes <= limits.lightMb * MB;
  if (isLight || !canCompressVideo() || (attempt.inBackground && !isBig)) return video.uri;

  attempt.setStatus(`${label}…`);
  const uri = await prepVideo(video.uri, {
    sizeBytes,
    durationSec: video.durationSec,
    onExpired: () => (attempt.inBackground = true),
    abortRef: isBig ? undefined : attempt.abortRef,
    onProgress: (fraction) => attempt.setStatus(`${label} · ${Math.round(fraction * 100)}%`),
  });
  return uri || video.uri;
}
