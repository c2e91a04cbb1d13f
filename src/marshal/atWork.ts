import { router } from 'expo-router';
import { Linking } from 'react-native';

import { getOwnerId } from '@/core/api/token';
import { readJson, writeJson } from '@/core/state/jsonFile';
import { newestWriter } from '@/core/state/serial';
import { swallow } from '@/core/swallow';
import { documents } from '@/platform/storage/files';

// A scanner is open until its marshal leaves it. Where he stands there may be no network, and then no other way leads
// back to it: neither the app nor the system may end it for him.

const FILE = 'marshal/open.json';
const RACE_DAY_MS = 12 * 3_600_000;

/** Their addresses. A scanner that replaces itself by another is there for a moment longer. */
const open: string[] = [];
type Left = { path: string | null; at: number; by?: string | null };
const write = newestWriter(async (path: string | null) => {
  const left: Left = { path, at: Date.now(), by: await getOwnerId() };
  await writeJson(documents, FILE, left);
});
const save = () => void write(open.at(-1) ?? null).catch((error) => swallow(error, 'open scanner'));

/** Called when a scanner opens. Returns the function for when it closes. */
export function noteScanner(path: string): () => void {
  open.push(path);
  save();
  return () => {
    open.splice(open.lastIndexOf(path), 1);
    save();
  };
}

/** Then the app's code must not start over. */
export const isScannerOpen = (): boolean => open.length > 0;

/** After the system has ended the app, and for the marshal who has opened it. A link that has opened it goes first, as an address does in a browser. */
export async function returnToScanner(): Promise<void> {
  const left = await readJson<Left>(documents, FILE).catch(() => null);
  if (!left?.path || Math.abs(Date.now() - left.at) > RACE_DAY_MS) return;
  const rider = await getOwnerId();
  if (rider && rider === (left.by ?? rider) && !(await Linking.getInitialURL())) router.navigate(left.path);
}
