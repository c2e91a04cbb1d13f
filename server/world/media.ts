/*
 * Gives the seed photos, clips, voice and PDF their addresses, all under `/cdn/` of `ORIGIN`.
 */
import { ORIGIN } from '../http/api';
import PHOTOS from '../media/seed/photos.json';

/** The address of a file of server/media, or of an upload. */
export const mediaUrl = (path: string): string => `${ORIGIN}/cdn/${path}`;

export type PhotoName = keyof typeof PHOTOS;

/**
 * The photo's record in photos.json is spread last, so a `url` there would replace the built one.
 * `peaks` leads to `seed/peaks.jpg`.
 */
export const photo = (name: PhotoName) => ({ url: mediaUrl(`seed/${name}.jpg`), ...PHOTOS[name] });

export const CLIP = {
  url: mediaUrl('seed/clip.mp4'),
  hlsUrl: mediaUrl('seed/hls/clip.m3u8'),
  posterUrl: mediaUrl('seed/clip.jpg'),
  width: 540,
  height: 960,
  seconds: 6,
};
export const ROUND_CLIP = { url: mediaUrl('seed/round.mp4'), seconds: 4 };
export const VOICE = { url: mediaUrl('seed/voice.m4a'), seconds: 5 };
export const PDF = { url: mediaUrl('seed/regulation.pdf'), name: 'Регламент.pdf' };
