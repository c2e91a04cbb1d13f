import { clearSharedPayloads, getResolvedSharedPayloadsAsync, getSharedPayloads } from 'expo-sharing';

import { type ShareIntake } from './shareIntake.types';

export const shareIntake: ShareIntake | null = {
  async waiting() {
    if (getSharedPayloads().length === 0) return null;
    const files = await getResolvedSharedPayloadsAsync();
    return files.map(({ contentUri, contentMimeType, originalName }) => ({
      // The package writes "file:/data/…", which the readers of files do not take.
      path: contentUri?.startsWith('file:') ? contentUri.replace(/^file:\/*/, 'file:///') : '',
      mimeType: contentMimeType,
      fileName: originalName,
    }));
  },
  clear: clearSharedPayloads,
};
