import { router } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';

let handed: string | null = null;

/** Any link can open the player's address: it plays only what the app has handed over. */
export function openFilm(url: string): void {
  handed = url;
  router.push(apiPath`/movie?url=${url}`);
}

/** The film's own address when `url`, the screen's parameter, is what the app has just handed over. */
export const handedFilm = (url: string): string | null =>
  handed !== null && url === asParameter(handed) ? handed : null;

/** The router unescapes a parameter once more: "a%2Fb" in a film's address comes as "a/b". */
function asParameter(address: string): string {
  try {
    return decodeURIComponent(address);
  } catch {
    return address;
  }
}
