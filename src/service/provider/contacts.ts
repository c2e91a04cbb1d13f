import { SOCIAL_HOSTS } from '@/settings';
import { type IconName } from '@/ui/Icon';

import { type ProviderContacts } from './records';

export type ContactLink = { icon: IconName; label: string; url: string };

/** A value that is a web address already is the link. */
const linkOf = (value: string, otherwise: string) =>
  /^https?:/.test(value) ? value : `https://${otherwise}`;

export const siteLink = (site: string): string => linkOf(site, site);

export function contactLinks(contacts: ProviderContacts | null | undefined): ContactLink[] {
  const { telegram, vk, whatsapp, phone, site } = contacts ?? {};
  const links: (ContactLink | '' | null | undefined)[] = [
    telegram && {
      icon: 'paper-plane',
      label: 'Telegram',
      url: linkOf(telegram, `${SOCIAL_HOSTS.telegram}/${telegram.replace(/^@/, '')}`),
    },
    vk && { icon: 'logo-vk', label: 'VK', url: linkOf(vk, `${SOCIAL_HOSTS.vk}/${vk}`) },
    whatsapp && {
      icon: 'logo-whatsapp',
      label: 'WhatsApp',
      url: linkOf(whatsapp, `${SOCIAL_HOSTS.whatsapp}/${whatsapp.replace(/\D/g, '')}`),
    },
    phone && { icon: 'call', label: phone, url: `tel:${phone}` },
    site && { icon: 'globe-outline', label: 'Сайт', url: siteLink(site) },
  ];
  return links.flatMap((link) => link || []);
}
