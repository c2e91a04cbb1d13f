import { router } from 'expo-router';
import { Linking } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { getOwnerId } from '@/core/api/token';
import { readJson, writeJson } from '@/core/state/jsonFile';
import { newestWriter } from '@/core/state/serial';
import { swallow } from '@/core/swallow';
import { isReachable } from '@/platform/network/network';
import { documents } from '@/platform/storage/files';

// Where a marshal stands there may be no network, and then no other way leads to his scanner than the one from here. One
// that is open neither the app nor the system may end for him; one that he has left, he may need again.

const FILE = 'marshal/open.json';
const RACE_DAY_MS = 12 * 3_600_000;

/** Their addresses. A scanner that replaces itself by another is there for a moment longer. */
const open: string[] = [];
/** Where he has last stood, or looked at his posts. */
let event: string | null = null;
type Left = { path: string | null; eventId?: string | null; at: number; by?: string | null };
let marshal: string | null = null;
const write = newestWriter(async (path: string | null) => {
  marshal = (await getOwnerId()) ?? marshal; // signing out closes his scanner, which stays his
  const left: Left = { path, eventId: event, at: Date.now(), by: marshal };
  await writeJson(documents, FILE, left);
});
const save = () => void write(open.at(-1) ?? null).catch((error) => swallow(error, 'open scanner'));

/** Called when a marshal sees his posts: the phone now holds what their scanners go by. */
export function notePosts(eventId: string): void {
  event = eventId;
  save();
}

/** Called when a scanner opens. Returns the function for when it closes. */
export function noteScanner(eventId: string, path: string): () => void {
  open.push(path);
  notePosts(eventId);
  return () => {
    open.splice(open.lastIndexOf(path), 1);
    save();
  };
}

/** Then the app's code must not start over. */
export const isScannerOpen = (): boolean => open.length > 0;

/**
 * After the system has ended the app: to a scanner that was open, or without a network to the posts, for the marshal who
 * was there. A link that has opened the app goes first, as an address does in a browser.
 */
export async function returnToScanner(): Promise<void> {
  const left = await readJson<Left>(documents, FILE).catch(() => null);
  if (!left || Math.abs(Date.now() - left.at) > RACE_DAY_MS) return;
  const { path, eventId, by } = left;
  if (!path && (!eventId || (await isReachable().catch(() => true)))) return;
  const rider = await getOwnerId();
  if (!rider || rider !== (by ?? rider) || (await Linking.getInitialURL())) return;
  // Behind a scanner, too, lies the list of posts.
  if (eventId) router.navigate(apiPath`/marshal/checkpoints?id=${eventId}`);
  if (path) router.navigate(path);
}
