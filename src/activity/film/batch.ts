/*
 * Sends picked files to a film one at a time and tells each step as text. A video is compressed
 * first, then the size is checked, then the file is uploaded; an error at any of these steps
 * counts as one failure and the loop goes on.
 */
import { fileSizeOf, prepVideo } from '@/media/mediaPrep';
import { type PickedMedia } from '@/media/pick';

import { type FilmOwner, type RideMediaItem } from './records';
import { uploadRideMedia } from './rideMedia';

const MOST_BYTES = 80 * 1024 * 1024;

const percent = (fraction: number) => `${Math.round(fraction * 100)}%`;

type Film = FilmOwner & { before?: readonly RideMediaItem[] | null };

async function sendOne(film: Film, picked: PickedMedia, tell: (step: string) => void): Promise<void> {
  let { uri } = picked;
  if (picked.type === 'video') {
    tell('сжатие…');
    uri = await prepVideo(uri, {
      sizeBytes: picked.fileSize,
      durationSec: picked.duration ? picked.duration / 1000 : null,
      onProgress: (fraction) => tell(`сжатие ${percent(fraction)}`),
    }).catch(() => picked.uri); // as picked, it may still be small enough
  }
  // Measured after compression, as this is what will be sent. An unknown size counts as 0 and
  // passes; exactly 83 886 080 bytes still passes too.
  if (((await fileSizeOf(uri).catch(() => null)) ?? 0) > MOST_BYTES) throw new Error('Файл слишком большой');
  tell(percent(0));
  // A changed uri can only come from prepVideo; an untouched file keeps the type it was picked
  // with.
  const mimeType = uri === picked.uri ? picked.mimeType : 'video/mp4';
  await uploadRideMedia({
    ...film,
    asset: { ...picked, uri, mimeType },
    onProgress: (fraction) => tell(percent(fraction)),
  });
}

/** One file after the other; one that fails does not stop the rest. Answers how many have failed. */
export async function sendBatch(
  film: Film,
  files: readonly PickedMedia[],
  onProgress: (text: string) => void,
): Promise<number> {
  let failures = 0;
  for (const [i, file] of files.entries()) {
    await sendOne(film, file, (step) => onProgress(`Файл ${i + 1} из ${files.length} · ${step}`)).catch(
      () => failures++,
    );
  }
  return failures;
}
