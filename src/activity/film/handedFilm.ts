import { router } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';

let handed: string | null = null;

/** Any link can open the player's address: it plays only what the app has handed over. */
export function openFilm(url: string): void {
  handed = url;
  router.push(apiPath`/movie?url=${url}`);
}

export const isHandedFilm = (url: string): boolean => url === handed;
