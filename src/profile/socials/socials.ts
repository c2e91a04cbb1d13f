import { isAtHost } from '@/core/links/links';
import { own } from '@/core/ownKey';
import { SOCIAL_HOSTS } from '@/settings';
import { C, tone } from '@/ui/theme';

import { type SocialLink } from '../records';

export type SocialKey = keyof typeof SOCIAL_HOSTS | 'site';

export type Social = {
  key: SocialKey;
  label: string;
  /** Six-digit hex. */
  color: string;
  /** A handle is appended to it. */
  base: string;
  hint: string;
};

const network = (
  key: keyof typeof SOCIAL_HOSTS,
  label: string,
  color: string,
  path: string,
  hint: string,
): Social => ({
  key,
  label,
  color,
  base: `https://${SOCIAL_HOSTS[key]}${path}`,
  hint,
});

export const SOCIALS: readonly Social[] = [
  network('telegram', 'Telegram', tone('#29a9eb', '#1b74a3'), '/', '@ник или ссылка'),
  network('max', 'MAX', tone('#2b7fff', '#2369d4'), '/', '@ник или ссылка'),
  network('whatsapp', 'WhatsApp', tone('#25d366', '#167c3c'), '/', 'номер телефона'),
  network('vk', 'ВКонтакте', tone('#0077ff', '#206dc5'), '/', 'ник или ссылка'),
  network('ok', 'Одноклассники', tone('#ee8208', '#9f601a'), '/', 'ник или ссылка'),
  network('youtube', 'YouTube', tone('#ff0000', '#d72323'), '/@', '@канал или ссылка'),
  network('rutube', 'Rutube', tone('#00a0ff', '#1b73a7'), '/channel/', 'ссылка на канал'),
  network('vkvideo', 'VK Видео', tone('#4d8eff', '#2467db'), '/@', '@канал или ссылка'),
  network('dzen', 'Дзен', C.text, '/', 'ник или ссылка'),
  network('tiktok', 'TikTok', C.text, '/@', '@ник или ссылка'),
  network('instagram', 'Instagram*', tone('#e4405f', '#d42244'), '/', 'ник или ссылка'),
  { key: 'site', label: 'Сайт', color: C.mu, base: 'https://', hint: 'адрес сайта' },
];

export const SOCIAL_MAP: Record<string, Social> = Object.fromEntries(
  SOCIALS.map((social) => [social.key, social]),
);

/** Nothing for a network that only the server knows. */
export const socialOf = (platform: string): Social | undefined => own(SOCIAL_MAP, platform);

/** Any address can stand under a network's name: one that leads elsewhere is shown as a plain site. */
export function signOf({ platform, url }: SocialLink): Social | undefined {
  const social = socialOf(platform);
  const host = own(SOCIAL_HOSTS, platform)?.replace(/^www\./, '');
  return social && host && !isAtHost(url, host) ? SOCIAL_MAP.site : social;
}

export const socialLabel = (platform: string): string => socialOf(platform)?.label ?? platform;

/** What the law wants said wherever the network is named. */
export const RESTRICTED: Record<string, string> = {
  instagram:
    '* Instagram принадлежит компании Meta Platforms Inc., признанной в России экстремистской организацией; её деятельность на территории РФ запрещена.',
};

export function restrictionNotes(items?: readonly (SocialLink | string)[] | null): string[] {
  const keys = new Set(items?.map((item) => (typeof item === 'string' ? item : item.platform)));
  return [...keys].flatMap((key) => own(RESTRICTED, key) ?? []);
}
