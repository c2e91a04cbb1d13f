import { API_URL } from '@/settings';

/** The screens that a code may open: a passport, a club, an event, a chat's invitation, a post. */
const OPENS = new Set(['passport', 't', 'team', 'e', 'event', 'c', 'p', 'posts']);

/** A router resolves these: "/p/../admin" would lead anywhere. */
function leadsElsewhere(segment: string): boolean {
  try {
    return /^\.\.?$|[/\\]/.test(decodeURIComponent(segment));
  } catch {
    return true;
  }
}

/** The screen that a scanned text leads to, with its query. null for any code that is not the app's own. */
export function qrToRoute(text: string | null | undefined): string | null {
  const host = new URL(API_URL).host.replace(/[.[\]]/g, '\\$&');
  const link = new RegExp(`^(?:(?:https?://)?(?:www\\.)?${host}(?:/en)?/|ostra://)/*([^\\s#]*)$`, 'i');
  const path = link.exec((text ?? '').trim())?.[1];
  if (!path) return null;
  const segments = path.split('?')[0]!.split('/');
  return OPENS.has(segments[0]!) && segments[1] && !segments.some(leadsElsewhere) ? `/${path}` : null;
}
