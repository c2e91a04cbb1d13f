/*
 * Wraps the seed's media files as chat attachments and makes the card for a link. Addresses, sizes
 * and lengths come from the media module, so they are kept in one place. The ids are fixed: the
 * same file sent in two messages has the same id in both.
 */
import { type ChatMediaItem, type LinkPreview } from '@/chat/records';

import { CLIP, PDF, photo, type PhotoName, ROUND_CLIP, VOICE } from '../media';

// The seed's files as messages carry them.

export function picture(name: PhotoName): ChatMediaItem {
  const { url, width, height } = photo(name);
  return { id: name, kind: 'image', url, thumbUrl: url, name: `${name}.jpg`, w: width, h: height };
}

export const clip = (): ChatMediaItem => ({
  id: 'clip',
  kind: 'video',
  url: CLIP.url,
  thumbUrl: CLIP.posterUrl,
  name: 'clip.mp4',
  w: CLIP.width,
  h: CLIP.height,
  durationS: CLIP.seconds,
});

export const roundClip = (): ChatMediaItem => ({
  id: 'round',
  kind: 'video',
  round: true,
  url: ROUND_CLIP.url,
  thumbUrl: CLIP.posterUrl,
  name: 'round.mp4',
  durationS: ROUND_CLIP.seconds,
});

/** Stands in for the levels that a real server measures. */
export const someWave = (): number[] =>
  Array.from({ length: 48 }, (_, i) => Math.round(4 + 27 * Math.abs(Math.sin(i * 0.9) * Math.cos(i * 0.23))));

/**
 * The wave depends on nothing but the index, so each call gives the same 48 levels, from 4 up to
 * at most 31.
 */
export const voice = (): ChatMediaItem => ({
  id: 'voice',
  kind: 'voice',
  url: VOICE.url,
  name: 'voice.m4a',
  durationS: VOICE.seconds,
  wave: someWave(),
});

export const regulation = (): ChatMediaItem => ({ id: 'regulation', kind: 'file', ...PDF, size: 184_320 });

/** This server fetches no page: every address gets the same card. */
export function previewOf(url: string | null): LinkPreview | undefined {
  // `new URL` throws on text that is not a full address, so such text, like null or an empty
  // string, ends here without a card.
  if (!url || !URL.canParse(url)) return undefined;
  const { host } = new URL(url);
  const { url: image, width, height } = photo('ford');
  return {
    url,
    host,
    siteName: 'Уральские тропы',
    title: 'Броды Юрмаша: где переезжать после дождей',
    description: 'Уровень воды, дно и объезды — с фотографиями и координатами каждого брода.',
    image: { url: image, w: width, h: height },
  };
}
