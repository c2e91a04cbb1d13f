import { type FileStore } from './files.types';

// One database per store, one record per file. Strict durability: an answered write is on the disk, as on the phone.
function storeIn(name: string): FileStore {
  let opened: Promise<IDBDatabase> | undefined;
  const open = () =>
    (opened ??= new Promise<IDBDatabase>((resolve, reject) => {
      const request = indexedDB.open(`ostra-${name}`, 1);
      request.onupgradeneeded = () => request.result.createObjectStore('files');
      request.onsuccess = () => resolve(request.result);
      request.onerror = () => reject(request.error);
    }).catch((error) => {
      opened = undefined;
      throw error;
    }));

  async function inTransaction<T>(
    mode: IDBTransactionMode,
    work: (files: IDBObjectStore) => IDBRequest<T> | void,
  ) {
    const database = await open();
    return new Promise<T | undefined>((resolve, reject) => {
      const transaction = database.transaction('files', mode, { durability: 'strict' });
      const request = work(transaction.objectStore('files'));
      transaction.oncomplete = () => resolve(request?.result);
      transaction.onabort = () => reject(transaction.error);
    });
  }

  // "a/b" and everything below it: "0" is the character after "/".
  const below = (folder: string) => IDBKeyRange.bound(`${folder}/`, `${folder}0`, false, true);

  return {
    uri: (path) => `ostra-${name}://${path}`,
    read: async (path) => (await inTransaction<string>('readonly', (files) => files.get(path))) ?? null,
    write: async (path, text) => void (await inTransaction('readwrite', (files) => files.put(text, path))),
    async move(from, to) {
      let found = false;
      await inTransaction('readwrite', (files) => {
        const request = files.get(from);
        request.onsuccess = () => {
          found = request.result !== undefined;
          if (!found) return;
          files.put(request.result, to);
          files.delete(from);
        };
      });
      if (!found) throw new Error(`no file ${from}`);
    },
    async remove(path) {
      const bare = path.replace(/\/$/, '');
      await inTransaction('readwrite', (files) => {
        files.delete(bare);
        files.delete(below(bare));
      });
    },
    async list(folder) {
      const bare = folder.replace(/\/$/, '');
      const keys = (await inTransaction('readonly', (files) => files.getAllKeys(below(bare)))) ?? [];
      return [
        ...new Set(
          keys.map(
            (key) =>
              String(key)
                .slice(bare.length + 1)
                .split('/')[0]!,
          ),
        ),
      ];
    },
  };
}

export const documents = storeIn('documents');
export const cache = storeIn('cache');
