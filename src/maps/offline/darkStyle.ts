import { rewriteMap } from '@/core/api/mediaHosts';
import { serial } from '@/core/state/serial';
import { documents } from '@/platform/storage/files';

import { MAP_STYLE_DARK_URL } from '../mapStyles';
import { type StyleDocument } from './styleDocument';

// Packs carry the light style only. One copy of the dark one serves them all.

const FILE = 'style-dark.json';
const FRESH_MS = 86_400_000;
const LIMIT_MS = 8000;

const inOrder = serial();

async function refresh(): Promise<boolean> {
  const writtenAt = await documents.modifiedAt(FILE);
  if (writtenAt !== null && Date.now() - writtenAt < FRESH_MS) return true;
  const response = await fetch(MAP_STYLE_DARK_URL, { signal: AbortSignal.timeout(LIMIT_MS) });
  if (!response.ok) return writtenAt !== null;
  const text = await response.text();
  JSON.parse(text); // a public Wi-Fi's page must not replace the copy
  await documents.write(`${FILE}.tmp`, text);
  await documents.move(`${FILE}.tmp`, FILE);
  return true;
}

/** Renews the copy once a day. Never fails. */
export const cacheDarkStyle = (): Promise<boolean> => inOrder(refresh).catch(() => false);

export async function readDarkStyle(): Promise<StyleDocument | null> {
  try {
    const text = await documents.read(FILE);
    return text ? (JSON.parse(rewriteMap(text)) as StyleDocument) : null;
  } catch {
    return null;
  }
}
