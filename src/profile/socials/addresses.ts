import { type SocialLink } from '../records';
import { socialOf } from './socials';

const SCHEME = /^https?:\/\//i;
const LONGEST_HANDLE = 30;

/** The address for what the rider typed; null when it gives none. */
export function buildSocialUrl(platform: string, text: string | null | undefined): string | null {
  const social = socialOf(platform);
  const typed = (text ?? '').trim();
  if (!social) return null;
  if (SCHEME.test(typed)) return typed;
  if (/^www\./i.test(typed)) return `https://${typed}`;
  const noise = platform === 'whatsapp' ? /\D/g : platform === 'site' ? /^\/+/ : /^@*\/*/;
  const handle = typed.replace(noise, '');
  return handle ? social.base + handle : null;
}

export function shortHandle(platform: string, url: string | null | undefined): string {
  const start = platform === 'site' ? SCHEME : /^https?:\/\/[^/]*\//i;
  const rest = (url ?? '').replace(start, '').replace(/\/$/, '');
  const withAt = platform === 'telegram' || socialOf(platform)?.base.includes('@');
  return rest && withAt ? `@${rest.replace(/^@/, '')}` : rest;
}

export function prettyHandle({ platform, handle, url }: SocialLink): string {
  const text = handle?.trim() || shortHandle(platform, url) || '—';
  return text.length > LONGEST_HANDLE ? `${text.slice(0, LONGEST_HANDLE - 1)}…` : text;
}

/** The list as it is saved. A link of a network that this app does not know goes back as it came. */
export const linksToSend = (links: readonly SocialLink[]): SocialLink[] =>
  links.flatMap((link) => {
    const { platform } = link;
    if (!socialOf(platform)) return [link];
    const handle = link.handle?.trim() || null;
    const url = buildSocialUrl(platform, handle) ?? buildSocialUrl(platform, link.url);
    return url ? [{ platform, handle, url, isPublic: link.isPublic !== false }] : [];
  });
