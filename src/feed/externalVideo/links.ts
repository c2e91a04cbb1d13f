import { own } from '@/core/ownKey';

// A post may lead to its whole video on one of three outside services.

export type ExtKind = 'VK' | 'RUTUBE' | 'YOUTUBE';

export const EXT_LABEL: Record<ExtKind, string> = { VK: 'VK Видео', RUTUBE: 'Rutube', YOUTUBE: 'YouTube' };

export const EXT_SERVICES: Record<ExtKind, { label: string; color: string }> = {
  YOUTUBE: { label: EXT_LABEL.YOUTUBE, color: '#ff0033' },
  VK: { label: EXT_LABEL.VK, color: '#0077ff' },
  RUTUBE: { label: EXT_LABEL.RUTUBE, color: '#100943' },
};

export const EXT_HOSTS: Record<string, ExtKind> = {
  'vk.com': 'VK',
  'm.vk.com': 'VK',
  'vk.ru': 'VK',
  'vkvideo.ru': 'VK',
  'm.vkvideo.ru': 'VK',
  'rutube.ru': 'RUTUBE',
  'youtube.com': 'YOUTUBE',
  'm.youtube.com': 'YOUTUBE',
  'youtu.be': 'YOUTUBE',
};

/** The server may name a service that this version does not know. */
export const serviceOf = (kind: string | null | undefined) => own(EXT_SERVICES, kind);

/** Which service a typed link leads to; null for no link. Only its host decides. */
export function extKindOf(text: string | null | undefined): ExtKind | 'BAD' | null {
  const link = (text ?? '').trim();
  if (!link) return null;
  const authority = /^https?:\/\/([^/?#]*)/i.exec(link)?.[1];
  // "youtube.com:x@evil.example" is a name and a password for another host.
  if (!authority || /[@\\]/.test(authority)) return 'BAD';
  const host = authority.split(':')[0]!.toLowerCase();
  return own(EXT_HOSTS, host.replace(/^www\./, '')) ?? 'BAD';
}
