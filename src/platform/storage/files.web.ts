import { downloadRefused, type FileStore } from './files.types';

/** A bare text was written before files had their time. */
type Stored = string | { content: string | Blob; at: number };

// One database per store, one record per file. Strict durability: an answered write is on the disk, as on the phone.
function storeIn(name: string): FileStore & { blob(path: string): Promise<Blob | null> } {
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

  async function get(path: string) {
    const stored = await inTransaction<Stored>('readonly', (files) => files.get(path));
    return typeof stored === 'string' ? { content: stored, at: 0 } : stored;
  }
  const put = async (path: string, content: string | Blob) =>
    void (await inTransaction('readwrite', (files) => files.put({ content, at: Date.now() }, path)));

  return {
    uri: (path) => `ostra-${name}://${path}`,
    async read(path) {
      const content = (await get(path))?.content ?? null;
      return content instanceof Blob ? content.text() : content;
    },
    async blob(path) {
      const file = await get(path);
      return file ? new Blob([file.content]) : null;
    },
    write: put,
    modifiedAt: async (path) => (await get(path))?.at ?? null,
    async download(url, path) {
      const response = await fetch(url);
      if (!response.ok) throw downloadRefused(response.status);
      await put(path, await response.blob());
    },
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
