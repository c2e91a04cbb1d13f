import { router } from 'expo-router';

import { isRideInMapOn } from '../session/unifiedMap';

// The one way to the ride screen: a screen of its own, or the ride view that the map tab holds.

/** What the ride screen is told when it opens. The dock sets `autostart`; every other name passes through. */
export type RideLaunchParams = {
  autostart?: 1;
  [name: string]: string | number | boolean | null | undefined;
};

/** `_k` tells one request from the next. */
export type RideRequest = RideLaunchParams & { _k: number };

let pending: RideRequest | null = null;
let mounted = false;
const listeners = new Set<() => void>();

const queryOf = (params: RideLaunchParams): string =>
  Object.entries(params)
    .filter(([, value]) => value !== null && value !== undefined && value !== '')
    .map(([name, value]) => `${name}=${encodeURIComponent(String(value))}`)
    .join('&');

export function openRide(params: RideLaunchParams = {}): void {
  if (!isRideInMapOn()) {
    const query = queryOf(params);
    router.push(query ? `/ride?${query}` : '/ride');
    return;
  }
  pending = { ...params, _k: Date.now() };
  for (const listener of [...listeners]) attempt(listener);
  attempt(showMapTab); // should it fail, the map tab finds the request when it opens
}

/** From a screen above the tabs, "navigate" would lay a second map over the one that has taken the ride. */
const showMapTab = () => (router.canDismiss() ? router.dismissTo('/map') : router.navigate('/map'));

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

/** Whether the map tab holds the ride view right now. */
export const setRideInMapMounted = (now: boolean): void => void (mounted = now);
export const isRideInMapMounted = (): boolean => mounted;
