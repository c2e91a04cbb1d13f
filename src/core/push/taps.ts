import { router } from 'expo-router';
import { AppState } from 'react-native';

import { hasRideScreen, openRide } from '@/core/dock/rideRequest';
import { isAtHost, openWebAddress, webAddress } from '@/core/links/links';
import { swallow } from '@/core/swallow';
import { push } from '@/platform/notices/push';
import { type PushData, type TappedNotice } from '@/platform/notices/push.types';
import { secureStore } from '@/platform/storage/secureStore';
import { API_URL } from '@/settings';

import { syncAppBadge } from './badge';

const HANDLED_KEY = 'push_handled_id';
const SCREEN_AFTER_MS = 500;
const SITE_AFTER_MS = 400;
const CHAT_AFTER_LIST_MS = 60;
const ATTEMPTS = 3;
const NEXT_ATTEMPT_MS = 1000;

const received = new Set<(data: PushData) => void>();

/** Told of each notification that comes while the app runs. Returns the function that ends it. */
export function onPushReceived(listener: (data: PushData) => void): () => void {
  received.add(listener);
  return () => void received.delete(listener);
}

function tellReceived(data: PushData): void {
  for (const listener of [...received]) {
    try {
      listener(data);
    } catch {
      // One screen's trouble must not keep the news from the others.
    }
  }
  syncAppBadge();
}

/** What the phone refuses must keep neither the next step nor the tabs from the rider. */
function step(work: () => unknown): void {
  try {
    work();
  } catch (error) {
    swallow(error, 'push');
  }
}

const opened = new Set<string>();

/** The tap that has started the app comes twice, and again after a reload of its code. */
async function alreadyHandled(id: string | null): Promise<boolean> {
  if (!id) return false;
  if (opened.has(id)) return true;
  opened.add(id);
  if ((await secureStore.read(HANDLED_KEY).catch(() => null)) === id) return true;
  secureStore.write(HANDLED_KEY, id).catch(() => {});
  return false;
}

/** The address to open when it is one of our web site. */
export const ownSite = (url: string): string | null =>
  url.startsWith('https://') && isAtHost(url, new URL(API_URL).hostname) ? webAddress(url) : null;

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

async function navigate(path: string): Promise<void> {
  // Whoever is guided along a route has the ride open already: it comes to the front, not a second one.
  if (path === '/ride') return hasRideScreen() ? openRide() : router.navigate(path);
  if (/^\/chat\/[^/?#]+$/.test(path)) {
    router.navigate('/chats'); // "back" then leads from the chat to the list
    await pause(CHAT_AFTER_LIST_MS);
  }
  router.push(path);
}

/** A tap that has started the app comes before there are screens: hence the pauses. */
async function openScreen(path: string): Promise<void> {
  await pause(SCREEN_AFTER_MS);
  for (let attempt = 1; ; attempt++) {
    try {
      return await navigate(path);
    } catch {
      if (attempt === ATTEMPTS) return;
      await pause(NEXT_ATTEMPT_MS);
    }
  }
}

async function openFromNotification({ id, data }: TappedNotice): Promise<void> {
  const { url } = data;
  if (!url || typeof url !== 'string' || (await alreadyHandled(id))) return;
  step(() => push.forgetLastTapped());
  const site = ownSite(url);
  // The router takes "//host" for an address outside the app.
  if (/^\/(?!\/)/.test(url)) await openScreen(url);
  else if (site) {
    await pause(SITE_AFTER_MS);
    await openWebAddress(site).catch(() => {});
  }
}

let isSetUp = false;

/** Once in the life of the app's code: from now on taps open their screens, and the icon's number follows the server. */
export function setupPushNavigation(): void {
  if (isSetUp) return;
  isSetUp = true;
  step(() => push.onReceived(tellReceived));
  syncAppBadge(true);
  AppState.addEventListener('change', (state) => {
    if (state === 'active' || state === 'background') syncAppBadge(true);
  });
  step(() => push.onTapped(openFromNotification));
  step(() => {
    const first = push.lastTapped();
    if (first) void openFromNotification(first);
  });
}
