import { saveJpeg } from './photos.web';
import { FRAME_SIDE, type VideoFiles } from './videoFiles.types';

const happens = (video: HTMLVideoElement, event: 'loadeddata' | 'seeked') =>
  new Promise<void>((resolve, reject) => {
    video.addEventListener(event, () => resolve(), { once: true });
    video.onerror = () => reject(new Error(video.error?.message || 'the video cannot be read'));
  });

function absent(): never {
  throw new Error('Не удалось обработать видео');
}

export const videoFiles: VideoFiles = {
  async frame(uri, atMs, quality) {
    const video = Object.assign(document.createElement('video'), {
      muted: true,
      preload: 'auto',
      crossOrigin: 'anonymous',
      src: uri,
    });
    try {
      await happens(video, 'loadeddata');
      if (atMs > video.duration * 1000) throw new Error('past the end of the video');
      video.currentTime = atMs / 1000;
      await happens(video, 'seeked');
      return await saveJpeg(video, { quality, maxSide: FRAME_SIDE });
    } finally {
      video.removeAttribute('src');
      video.load(); // gives the decoder back
    }
  },
  // Both would take a megabyte of code, and longer than sending the video as it is.
  canCompress: () => false,
  compress: absent,
  canTrim: () => false,
  trim: absent,
};
