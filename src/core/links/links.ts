import { Linking } from 'react-native';

import { WEB_ORIGIN } from '@/settings';

/** The address to open for a text that somebody typed or sent, or null when it is no web address. */
export function webAddress(text: string): string | null {
  const typed = text.trim();
  const hasScheme = /^[a-z][a-z0-9+.-]*:(?!\d)/i.test(typed); // "club.ru:8080" has a port, not a scheme
  try {
    const { protocol, href } = new URL(hasScheme ? typed : `https://${typed}`);
    return protocol === 'http:' || protocol === 'https:' ? href : null;
  } catch {
    return null;
  }
}

/** Whether the address leads to the host or one below it. What only looks so does not: "https://site@evil.example". */
export function isAtHost(text: string, host: string): boolean {
  const address = webAddress(text);
  if (!address) return false;
  const { hostname } = new URL(address);
  // A browser may end the host at a ";" or a full-width slash: "https://evil.example;.site".
  if (!/^[a-z0-9.-]+$/.test(hostname)) return false;
  return hostname === host || hostname.endsWith(`.${host}`);
}

/** Opens a web address outside the app. Throws when the text is none, or when nothing opens it. Screens use openExternal. */
export async function openWebAddress(text: string): Promise<void> {
  const address = webAddress(text);
  if (!address) throw new Error('Ссылка не открывается');
  await Linking.openURL(address);
}

/** The address under which others open a screen of the app: `webLink(apiPath\`/e/${id}\`)`. */
export const webLink = (path: string): string => WEB_ORIGIN + path;

/** Hands a number to the phone's dialer. Where there is none, nothing happens: the number can be dialled by hand. */
export function dial(phone: string): void {
  Linking.openURL(`tel:${phone}`).catch(() => {});
}
