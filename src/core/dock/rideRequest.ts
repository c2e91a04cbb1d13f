import { router } from 'expo-router';

import { isRideInMapOn } from '../session/unifiedMap';

// The one way to the ride screen: a screen of its own, or the ride view that the map tab holds.

/**
 * What the ride screen is told when it opens. The dock sets `autostart`; every other name passes through. An address
 * that says it must have `notePress` before it.
 */
export type RideLaunchParams = {
  autostart?: 1;
  [name: string]: string | number | boolean | null | undefined;
};

/** `_k` tells one request from the next. */
export type RideRequest = RideLaunchParams & { _k: number };

type RideScreen = { inMap: boolean; take: (params: RideLaunchParams) => void };
/** The ride's screens that are there, perhaps below others. The newest is the last one. */
const screens: RideScreen[] = [];

let pending: RideRequest | null = null;
const listeners = new Set<() => void>();

const queryOf = (params: RideLaunchParams): string =>
  Object.entries(params)
    .filter(([, value]) => value !== null && value !== undefined && value !== '')
    .map(([name, value]) => `${name}=${encodeURIComponent(String(value))}`)
    .join('&');

const PRESS_MS = 15_000;
let pressedAt = -Infinity;

/**
 * Any web page, notice or other app can open the ride's address. Whoever opens it for a press in the app notes that
 * first: only then does the address start a recording and name an event.
 */
export const notePress = (): void => void (pressedAt = Date.now());
export const wasPressed = (): boolean => Math.abs(Date.now() - pressedAt) < PRESS_MS;
/** One press counts for one screen. */
export const forgetPress = (): void => void (pressedAt = -Infinity);

/** Leads to the ride's screen that is there, and tells it what is wanted: a second one would know nothing of its route. */
export function openRide(params: RideLaunchParams = {}): void {
  const screen = screens.at(-1);
  screen?.take(params);
  if (screen && !screen.inMap) return router.dismissTo('/ride');
  if (!screen && !isRideInMapOn()) {
    const query = queryOf(params);
    notePress();
    router.push(query ? `/ride?${query}` : '/ride');
    return;
  }
  pending = { ...params, _k: Date.now() };
  for (const listener of [...listeners]) attempt(listener);
  attempt(showMapTab); // should it fail, the map tab finds the request when it opens
}

/**
 * From a screen above the tabs, "navigate" would lay a second map over the one that has taken the ride. From a tab that
 * itself lies over a screen, as after a link, "dismiss" leads nowhere.
 */
function showMapTab(): void {
  if (router.canDismiss()) router.dismissTo('/map');
  router.navigate('/map');
}

function attempt(work: () => void): void {
  try {
    work();
  } catch {
    // The request waits for whoever takes it.
  }
}

/** The map tab takes each request once; a newer one replaces one that nobody took. */
export function takeRideRequest(): RideRequest | null {
  const taken = pending;
  pending = null;
  return taken;
}

export function subscribeRideRequest(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

const DOUBLE_TAP_MS = 400;
let leftAt = 0;

/** The rider has left the ride screen. Its button lies over the dock's: the second tap of a double one must not return. */
export const noteRideLeft = (): void => void (leftAt = Date.now());
export const hasJustLeftRide = (): boolean => Date.now() - leftAt < DOUBLE_TAP_MS;

/** Called by a ride's screen for as long as it is there. Returns the function that ends it. */
export function holdRideScreen(screen: RideScreen): () => void {
  screens.push(screen);
  return () => void screens.splice(screens.indexOf(screen), 1);
}
export const hasRideScreen = (): boolean => screens.length > 0;
