import { serial } from '@/core/state/serial';
import { secureStore } from '@/platform/storage/secureStore';

const KEY = 'token';

// The copy in memory is the truth of this process; the stored one outlives it. Every storage step stands in one line,
// so that a read asked for after a sign-out cannot overtake the delete. The generation tells a read that was under way
// that its answer is out of date.
let memory: string | null = null;
let generation = 0;
const inOrder = serial();
const listeners = new Set<(before: string | null) => void>();

function setMemory(token: string | null): void {
  const before = memory;
  memory = token || null;
  generation++;
  for (const listener of [...listeners]) {
    try {
      listener(before);
    } catch {
      // A listener's fault must not keep anybody signed in or out.
    }
  }
}

/** Told of every sign-in and sign-out. Returns the function that ends it. */
export function onTokenChange(listener: (before: string | null) => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** Told when nobody is signed in any more, by their own wish or by the server's. */
export const onSignInLost = (listener: () => void): (() => void) => onTokenChange(() => memory || listener());

/** Told of every sign-in and sign-out, but not of a new token for the same rider. */
export const onOwnerChange = (listener: () => void): (() => void) =>
  onTokenChange((before) => {
    const owner = ownerOf(memory);
    if (owner === null || owner !== ownerOf(before)) listener();
  });

export async function getToken(): Promise<string | null> {
  if (memory) return memory;
  const asked = generation;
  const stored = await inOrder(() => secureStore.read(KEY)).catch(() => null);
  if (stored && asked === generation) memory = stored;
  return memory;
}

/** Whether a request's token still signs the rider in: since it was sent, somebody may have signed out or in anew. */
export const isCurrent = (sent: string): boolean => memory === sent;

export async function persistToken(token: string): Promise<void> {
  setMemory(token);
  await inOrder(() => secureStore.write(KEY, token));
}

export async function clearToken(): Promise<void> {
  // A token that cannot be deleted is overwritten: it must not sign anybody in at the next start.
  const deleted = inOrder(() => secureStore.remove(KEY).catch(() => secureStore.write(KEY, '')));
  setMemory(null); // only now: a listener that asks for the token has to stand in line behind the delete
  await deleted.catch(() => {});
}

/** Writes the stored token again with today's accessibility. An old installation may have stored it otherwise. */
export async function migrateTokenAccessibility(): Promise<void> {
  const asked = generation;
  const unchanged = () => asked === generation;
  await inOrder(async () => {
    const stored = await secureStore.read(KEY);
    if (!stored || !unchanged()) return;
    memory = stored;
    try {
      await secureStore.write(KEY, stored);
    } catch {
      if (!unchanged()) return;
      await secureStore.remove(KEY);
      if (unchanged()) await secureStore.write(KEY, stored);
    }
  }).catch(() => {});
}

/** The id of the user whom a token names. The server alone decides whether the token is valid. */
export function ownerOf(token: string | null): string | null {
  try {
    const part = token!.split('.')[1]!.replaceAll('-', '+').replaceAll('_', '/');
    const bytes = atob(part.replace(/[^A-Za-z0-9+/]/g, ''));
    const json = decodeURIComponent(
      bytes.replace(/[^]/g, (c) => `%${c.charCodeAt(0).toString(16).padStart(2, '0')}`),
    );
    const { userId } = JSON.parse(json) as { userId?: string | number | null };
    return userId == null ? null : String(userId);
  } catch {
    return null;
  }
}

export const getOwnerId = async (): Promise<string | null> => ownerOf(await getToken());
