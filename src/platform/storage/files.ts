// The legacy calls on purpose: their move is one rename, which replaces a file in one step. The newer `file.move`
// deletes the target first, and a kill in between loses both.
import * as Fs from 'expo-file-system/legacy';

import { downloadRefused, type FileStore, NO_FOLDER } from './files.types';

function storeIn(root: string): FileStore {
  const uri = (path: string) => root + path;
  const exists = async (path: string) => (await Fs.getInfoAsync(uri(path))).exists;
  const makeFolderOf = (path: string) =>
    Fs.makeDirectoryAsync(uri(path.slice(0, path.lastIndexOf('/') + 1)), { intermediates: true }).catch(
      (cause: Error) => {
        throw Object.assign(new Error(cause.message, { cause }), { code: NO_FOLDER });
      },
    );

  return {
    uri,
    async read(path) {
      try {
        return await Fs.readAsStringAsync(uri(path));
      } catch (error) {
        if (await exists(path)) throw error;
        return null;
      }
    },
    async write(path, text) {
      try {
        await Fs.writeAsStringAsync(uri(path), text);
      } catch {
        await makeFolderOf(path);
        await Fs.writeAsStringAsync(uri(path), text);
      }
    },
    async move(from, to) {
      try {
        await Fs.moveAsync({ from: uri(from), to: uri(to) });
      } catch {
        await makeFolderOf(to);
        await Fs.moveAsync({ from: uri(from), to: uri(to) });
      }
    },
    remove: (path) => Fs.deleteAsync(uri(path), { idempotent: true }),
    async list(folder) {
      return (await exists(folder)) ? Fs.readDirectoryAsync(uri(folder)) : [];
    },
    async modifiedAt(path) {
      const info = await Fs.getInfoAsync(uri(path));
      return info.exists ? info.modificationTime * 1000 : null;
    },
    async download(url, path) {
      await makeFolderOf(path);
      // Not `Fs.downloadAsync`: on Android it never settles when the connection breaks in the middle of the body.
      const result = await Fs.createDownloadResumable(url, uri(path)).downloadAsync();
      if (!result || result.status < 200 || result.status > 299) throw downloadRefused(result?.status);
    },
  };
}

/** Kept until the app removes it. */
export const documents = storeIn(Fs.documentDirectory ?? '');
/** The system may empty it whenever the phone is short of room. */
export const cache = storeIn(Fs.cacheDirectory ?? '');
