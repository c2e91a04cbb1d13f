import * as Fs from 'expo-file-system/legacy';
import { Asset, requestPermissionsAsync } from 'expo-media-library';
import { isAvailableAsync, shareAsync } from 'expo-sharing';

import { type LocalCopies } from './localCopies.types';
import { cache } from '../storage/files';

const encoded = (path: string) => path.split('/').map(encodeURIComponent).join('/');

/** Copies, cut-off downloads and trimmed videos are named by the moment at which they were made. */
const MADE_AT = /^(?:copies\/|download-|trimmed-)(\d+)/;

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
  async removeOlder(moment) {
    for (const folder of ['', 'copies/']) {
      for (const name of await cache.list(folder)) {
        const madeAt = Number(MADE_AT.exec(folder + name)?.[1]);
        if (madeAt < moment) await cache.remove(folder + name);
      }
    }
  },
};
