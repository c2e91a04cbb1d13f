import { saveJpeg } from '@/platform/media/photos';
import { type CropArea } from '@/platform/media/photos.types';
import { videoFiles } from '@/platform/media/videoFiles';
import { type TrimmedVideo } from '@/platform/media/videoFiles.types';

export { photoSize } from '@/platform/media/photos';
export { type CropArea } from '@/platform/media/photos.types';
export { TrimmerUnopened } from '@/platform/media/videoFiles.types';

/** A new JPEG of that area, given in the photo's own pixels. */
export const cropPhoto = (uri: string, crop: CropArea): Promise<string> =>
  saveJpeg(uri, { crop, quality: 0.9 });

/** A JPEG of a video's picture at that moment. Rejects when there is none. */
export const videoFrame = (uri: string, atMs: number, quality = 0.8): Promise<string> =>
  videoFiles.frame(uri, atMs, quality);

/** False in a browser. */
export const canTrimVideo = (): boolean => videoFiles.canTrim();

/** Opens the trimmer. A new MP4, or null when the rider cancels; a failure's message is meant for the rider. */
export const trimVideo = (uri: string, maxSeconds: number): Promise<TrimmedVideo | null> =>
  videoFiles.trim(uri, maxSeconds);
