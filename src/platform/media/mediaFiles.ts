import * as Fs from 'expo-file-system/legacy';

import { type FileSizeOf } from './mediaFiles.types';

export { type MediaFile } from './mediaFiles.types';

export const fileSizeOf: FileSizeOf = async (uri) => {
  try {
    const info = await Fs.getInfoAsync(uri);
    return info.exists ? info.size : null;
  } catch {
    return null;
  }
};
