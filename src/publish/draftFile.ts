import { videoFrame } from '@/media/edit';
import { canCompressVideo, fileSizeOf } from '@/media/mediaPrep';
import { type MediaFile } from '@/media/pick';
import { openInfo, showToast } from '@/ui/sheets';

export const MB = 1024 * 1024;

/** A photo or a video on its way into a post or a story. Publishing writes into it: a retry skips what is done. */
export type DraftFile = {
  uri: string;
  isVideo: boolean;
  thumbUri?: string | null;
  durationSec?: number | null;
  /** Bytes, as the picker told them. */
  fileSize?: number | null;
  /** `uri` is what will be sent. */
  prepped?: boolean;
};

export type Limits = {
  maxSec: number;
  maxMb: number;
  /** A video up to this size is not worth compressing. */
  lightMb: number;
  /** `maxSec` in words. */
  longest: string;
  /** What to do about a video that is too heavy. */
  advice: string;
};

export const wholeSeconds = (ms: number | null | undefined): number | null =>
  ms == null ? null : Math.round(ms / 1000);

/** So long a server surely keeps what was sent and not published. */
const SENT_MS = 86_400_000;

/**
 * What is left of a file after the app's end. null when it is gone: the system empties its cache, and a page's files go
 * with the page.
 */
export async function revived<File extends DraftFile & { overlayUri?: string | null }>(
  file: File,
  triedAt = 0,
): Promise<File | null> {
  const uris = [file.uri, file.thumbUri, file.overlayUri].filter((uri) => typeof uri === 'string');
  if ((await Promise.all(uris.map(fileSizeOf))).includes(null)) return null;
  return Date.now() - triedAt < SENT_MS ? file : { ...file, uploadId: null, overlayId: null };
}

/** null when the video has no picture at that moment. */
export const posterOf = (uri: string, atMs = 500): Promise<string | null> =>
  videoFrame(uri, atMs).catch(() => null);

/** What is wrong with a picked file. What is unknown about it is never held against it. */
export function faultOf(file: MediaFile, { maxSec, maxMb }: Limits, canCompress: boolean) {
  const isHeavy = (file.fileSize ?? 0) > maxMb * MB;
  if (file.type !== 'video') return isHeavy ? 'heavyPhoto' : null;
  if ((wholeSeconds(file.duration) ?? 0) > maxSec) return 'longVideo';
  return isHeavy && !canCompress ? 'heavyVideo' : null;
}

/** A picked file as a draft's; null, with the reason shown, when it is beyond the limits. */
export async function admit(file: MediaFile, limits: Limits): Promise<DraftFile | null> {
  const { uri, fileSize } = file;
  switch (faultOf(file, limits, canCompressVideo())) {
    case 'heavyPhoto':
      showToast({ text: `Файл слишком большой. Максимум ${limits.maxMb} МБ`, tone: 'danger' });
      return null;
    case 'longVideo':
      showToast({ text: `Слишком длинное видео. Максимум ${limits.longest}`, tone: 'danger' });
      return null;
    case 'heavyVideo':
      openInfo({
        title: 'Видео слишком тяжёлое',
        body: `Ролик весит ${Math.round(fileSize! / MB)} МБ, максимум ${limits.maxMb} МБ. ${limits.advice}`,
      });
      return null;
  }
  if (file.type !== 'video') return { uri, isVideo: false, fileSize };
  return {
    uri,
    isVideo: true,
    fileSize,
    durationSec: wholeSeconds(file.duration),
    thumbUri: await posterOf(uri),
  };
}

export const tellTrimFailed = (error: unknown): void =>
  openInfo({ title: 'Видео', body: (error as Error | null)?.message || 'Не удалось обработать видео' });
