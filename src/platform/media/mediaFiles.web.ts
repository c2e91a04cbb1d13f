import { type FileSizeOf } from './mediaFiles.types';

export { type MediaFile } from './mediaFiles.types';

/** Files of a page are blob: addresses. */
export const fileSizeOf: FileSizeOf = async (uri) => {
  try {
    // eslint-disable-next-line no-restricted-globals -- reads the page's own memory, not a server
    return (await (await fetch(uri)).blob()).size;
  } catch {
    return null;
  }
};
