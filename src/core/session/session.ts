import { router } from 'expo-router';
import { useEffect } from 'react';

import { swallow } from '@/core/swallow';

import { clearToken, getToken, persistToken } from '../api/token';

type Handler = () => Promise<unknown> | void;
const signedIn = new Set<Handler>();
const signedOut = new Set<Handler>();

const run = (handlers: Set<Handler>, where: string) =>
  Promise.all(
    [...handlers].map(async (handler) => handler()).map((end) => end.catch((e) => swallow(e, where))),
  );

/** What other floors do when somebody has signed in: track delivery sends what waited for it. */
export const onSignedIn = (handler: Handler): void => void signedIn.add(handler);
/** … and when the rider has signed out: the app's icon loses its badge. */
export const onSignedOut = (handler: Handler): void => void signedOut.add(handler);

export async function saveToken(token: string): Promise<void> {
  await persistToken(token);
  void run(signedIn, 'signed in');
}

export async function removeToken(): Promise<void> {
  await clearToken();
  await run(signedOut, 'signed out');
}

/** Sends a screen that was opened without a token to the sign-in screen. */
export function useRequireAuth(): void {
  useEffect(() => {
    void getToken().then((token) => {
      if (!token) router.replace('/auth');
    });
  }, []);
}
