import { applicationId } from 'expo-application';
import * as Fs from 'expo-file-system/legacy';
import { clearSharedPayloads, getSharedPayloads, type SharePayload } from 'expo-sharing';

import { newUuid } from '../device/uuid';
import { sharedName } from './sharedName';
import { type SharedFile, type ShareIntake } from './shareIntake.types';

const firstBytes = (uri: string) =>
  Fs.readAsStringAsync(uri, { encoding: 'base64', position: 0, length: 2048 }).then(atob, () => '');

/** Another app may name a file of ours by one of our own providers. "10@" before it would be the phone's user. */
function isOurs(uri: string): boolean {
  const authority = decodeURIComponent(/^content:\/\/([^/\\?#]*)/.exec(uri)?.[1] ?? '');
  return `${authority.split('@').at(-1)}.`.startsWith(`${applicationId}.`);
}

// Not the package's `getResolvedSharedPayloadsAsync`: `clear` deletes its copies, and a composer still needs them.
// Never under the sender's file name: "../files/tracks/…" would overwrite a ride.
async function copied({ value, mimeType: type }: SharePayload): Promise<SharedFile> {
  const mimeType = type ?? null;
  // Anything else is a text, or a "file:" address, which could name one of the app's own files.
  if (!value.startsWith('content://') || isOurs(value)) return { path: '', mimeType, fileName: null };
  const path = `${Fs.cacheDirectory}shared-${newUuid()}`;
  await Fs.copyAsync({ from: value, to: path });
  return { path, mimeType, fileName: sharedName(value, mimeType, await firstBytes(path)) };
}

export const shareIntake: ShareIntake | null = {
  async waiting() {
    const shared = getSharedPayloads();
    return shared.length ? Promise.all(shared.map(copied)) : null;
  },
  clear: clearSharedPayloads,
};
