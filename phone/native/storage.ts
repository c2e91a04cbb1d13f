import { CACHE, DOCUMENTS, phone } from '../phone';

type Encoding = { encoding?: 'utf8' | 'base64'; position?: number; length?: number; append?: boolean };

const asFolder = (uri: string) => uri.replace(/\/?$/, '/');
/** The file itself, or all that lie in the folder. */
const at = (uri: string) =>
  [...phone.files.keys()].filter((key) => key === uri || key.startsWith(asFolder(uri)));

function read(uri: string): Buffer {
  const bytes = phone.files.get(uri);
  if (!bytes) throw new Error(`${uri}: no such file`);
  return bytes;
}

function copy({ from, to }: { from: string; to: string }): string[] {
  const found = at(from);
  if (!found.length) throw new Error(`${from}: no such file`);
  for (const key of found) phone.files.set(to + key.slice(from.length), read(key));
  return found;
}

function needRoom() {
  if (phone.full) throw new Error('write failed: ENOSPC (No space left on device)');
}

async function download(url: string, uri: string, { headers }: { headers?: Record<string, string> }) {
  const response = await fetch(url, { headers });
  needRoom();
  phone.files.set(uri, Buffer.from(await response.arrayBuffer()));
  return { uri, status: response.status, headers: Object.fromEntries(response.headers) };
}

const getSecret = (key: string) => phone.secrets.get(key) ?? null;
const setSecret = (value: string, key: string) => void phone.secrets.set(key, value);

export const expoModules = {
  ExpoSecureStore: {
    getValueWithKeySync: getSecret,
    setValueWithKeySync: setSecret,
    getValueWithKeyAsync: async (key: string) => getSecret(key),
    setValueWithKeyAsync: async (value: string, key: string) => setSecret(value, key),
    deleteValueWithKeyAsync: async (key: string) => void phone.secrets.delete(key),
  },
  ExponentFileSystem: {
    documentDirectory: DOCUMENTS,
    cacheDirectory: CACHE,
    async getInfoAsync(uri: string) {
      const size = phone.files.get(uri)?.length;
      const exists = at(uri).length > 0;
      return {
        uri,
        exists,
        isDirectory: exists && size === undefined,
        size,
        modificationTime: (phone.writtenAt.get(uri) ?? Date.now()) / 1000,
      };
    },
    readAsStringAsync: async (uri: string, { encoding, position = 0, length = Infinity }: Encoding) =>
      read(uri)
        .subarray(position, position + length)
        .toString(encoding),
    async writeAsStringAsync(uri: string, text: string, { encoding, append }: Encoding) {
      needRoom();
      const before = (append && phone.files.get(uri)) || Buffer.alloc(0);
      phone.files.set(uri, Buffer.concat([before, Buffer.from(text, encoding)]));
    },
    copyAsync: async (way: { from: string; to: string }) => void copy(way),
    moveAsync: async (way: { from: string; to: string }) =>
      copy(way).forEach((key) => phone.files.delete(key)),
    deleteAsync: async (uri: string) => at(uri).forEach((key) => phone.files.delete(key)),
    makeDirectoryAsync: async () => {},
    readDirectoryAsync: async (uri: string) => [
      ...new Set(at(uri).map((key) => key.slice(asFolder(uri).length).split('/')[0])),
    ],
    getFreeDiskStorageAsync: async () => 8e9,
    getContentUriAsync: async (uri: string) => uri.replace('file://', 'content://ru.ostra.app'),
    downloadAsync: download,
    downloadResumableStartAsync: (url: string, uri: string) => download(url, uri, {}),
  },
};
