import { sendFiles, UploadError, type UploadOptions } from '@/core/upload/sendFiles';

const OVERLAY_MS = 120_000;

/** Sends what was drawn over a video, a PNG picture. Resolves with the id that the story names it by. */
export async function uploadStoryOverlay({
  fileUri,
  token,
}: Pick<UploadOptions, 'token'> & { fileUri: string }): Promise<string | number> {
  const { overlayId } = await sendFiles<{ overlayId?: string | number }>(
    '/stories/overlay',
    { overlay: { uri: fileUri, name: 'overlay.png', type: 'image/png' } },
    { timeoutMs: OVERLAY_MS, token },
  );
  if (!overlayId) throw new UploadError('Не удалось загрузить оформление', 200);
  return overlayId;
}

type StoryUpload = Pick<UploadOptions, 'onProgress' | 'onTask' | 'token'> & {
  fileUri: string;
  mimeType?: string | null;
  mediaType?: 'IMAGE' | 'VIDEO';
  caption?: string | null;
  durationSec?: number | null;
  /** The video's poster. */
  thumbUri?: string | null;
  /** JSON texts. */
  layers?: string | null;
  fx?: string | null;
  overlayId?: string | number | null;
};

/** Publishes a story: one request carries it all. */
export const uploadStoryX = <T = any>({
  fileUri,
  mimeType,
  mediaType = 'IMAGE',
  caption,
  durationSec,
  thumbUri,
  layers,
  overlayId,
  fx,
  ...options
}: StoryUpload): Promise<T> =>
  sendFiles<T>(
    '/stories',
    {
      media: {
        uri: fileUri,
        name: mediaType === 'VIDEO' ? 'story.mp4' : 'story.jpg',
        type: mimeType || 'image/jpeg',
      },
      thumb: thumbUri ? { uri: thumbUri, name: 'thumb.jpg', type: 'image/jpeg' } : null,
      mediaType,
      caption,
      durationSec: durationSec || null,
      layers,
      overlayId,
      fx,
    },
    options,
  );
