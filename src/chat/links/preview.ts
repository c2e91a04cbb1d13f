import { type LinkPreview } from '../records';

const plain = (text: string) => text.trim().toLowerCase();

/** What a link's card shows: nothing is said twice. `ratio` is the picture's height to its width. */
export function cardOf({ host, siteName, title, image }: LinkPreview) {
  const site = siteName || host;
  return {
    site,
    title: title && plain(title) !== plain(site) ? title : null,
    host: siteName && siteName.toLowerCase().replace(/^www\./, '') !== host ? host : null,
    ratio: image?.w && image.h ? Math.min(1, Math.max(0.4, image.h / image.w)) : 0.52,
  };
}
