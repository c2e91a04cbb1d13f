import * as Fs from 'expo-file-system/legacy';
import { Asset, requestPermissionsAsync } from 'expo-media-library';
import { isAvailableAsync, shareAsync } from 'expo-sharing';

import { cache } from '../storage/files';
import { type LocalCopies } from './localCopies.types';

const encoded = (path: string) => path.split('/').map(encodeURIComponent).join('/');

/** Copies, cut-off downloads and trimmed videos are named by the moment at which they were made. */
const MADE_AT = /^(?:copies\/|download-|trimmed-)(\d+)/;
/** What the pickers, the cameras, the microphone, the compressor and a share leave behind has only its file's date. */
const FOLDERS = ['ImagePicker/', 'DocumentPicker/', 'Camera/', 'Audio/', 'ImageManipulator/'];
const LOOSE = /^(shared-.*|[\da-f-]{36}\.mp4)$/;

let downloads = 0;

export const localCopies: LocalCopies = {
  async download(url, path) {
    const part = `download-${Date.now()}-${++downloads}.part`;
    try {
      // The plain `downloadAsync` never settles when the connection breaks in mid-body. Both save an error page too.
      const answer = await Fs.createDownloadResumable(url, cache.uri(part)).downloadAsync();
      if (!answer) throw new Error('the download was stopped');
      if (answer.status === 200) await cache.move(part, encoded(path));
      return { status: answer.status, uri: cache.uri(encoded(path)) };
    } finally {
      await cache.remove(part).catch(() => {}); // the system empties the cache
    }
  },
  async find(path) {
    const uri = cache.uri(encoded(path));
    return (await Fs.getInfoAsync(uri)).exists ? uri : null;
  },
  async writeText(path, text) {
    await cache.write(encoded(path), text);
    return cache.uri(encoded(path));
  },
  readText: (uri) => Fs.readAsStringAsync(uri),

  canShare: () => isAvailableAsync(),
  share: ({ uri, type, title }) => shareAsync(uri, { mimeType: type, dialogTitle: title }),
  askGallery: async () => (await requestPermissionsAsync(true, [])).granted,
  addToGallery: async ({ uri }) => void (await Asset.create(uri)),
  async removeOlder(moment, isNeeded) {
    for (const folder of ['', 'copies/', ...FOLDERS]) {
      for (const name of await cache.list(folder)) {
        const path = folder + name;
        const isDated = FOLDERS.includes(folder) || LOOSE.test(path);
        const madeAt = isDated ? await cache.modifiedAt(path) : Number(MADE_AT.exec(path)?.[1]);
        if (madeAt && madeAt < moment && !(await isNeeded(name))) await cache.remove(path);
      }
    }
  },
};
