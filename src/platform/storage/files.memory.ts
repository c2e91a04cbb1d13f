import { downloadRefused, type FileStore } from './files.types';

export type FileOperation = { kind: 'read' | 'write' | 'move' | 'remove' | 'list'; path: string };

type Options = {
  /** Path → text. Kept by the caller, it outlives the modules that use the store, as a disk does. */
  disk?: Map<string, string>;
  /** Runs in the middle of each operation: throw to let it fail, never resolve to kill the app in it. */
  before?: (operation: FileOperation) => void | Promise<void>;
};

/**
 * A file store for tests, by the contract and no better: an operation that ends in the middle leaves half a text
 * under the name, or half of a folder. Only a move is done in one step.
 */
export function memoryFiles({ disk = new Map(), before = () => {} }: Options = {}): FileStore {
  const inside = (folder: string) => {
    const prefix = folder.replace(/\/?$/, '/');
    return { prefix, paths: [...disk.keys()].filter((path) => path.startsWith(prefix)) };
  };
  const times = new Map<string, number>();
  return {
    uri: (path) => `memory://${path}`,
    async read(path) {
      await before({ kind: 'read', path });
      return disk.get(path) ?? null;
    },
    async write(path, text) {
      disk.set(path, text.slice(0, text.length / 2));
      await before({ kind: 'write', path });
      disk.set(path, text);
      times.set(path, Date.now());
    },
    modifiedAt: async (path) => (disk.has(path) ? (times.get(path) ?? 0) : null),
    async download(url, path) {
      const response = await fetch(url);
      disk.set(path, await response.text());
      if (!response.ok) throw downloadRefused(response.status);
    },
    async move(from, to) {
      await before({ kind: 'move', path: from });
      const text = disk.get(from);
      if (text === undefined) throw new Error(`no file ${from}`);
      disk.set(to, text);
      disk.delete(from);
      times.set(to, times.get(from) ?? 0);
    },
    async remove(path) {
      const { paths } = inside(path);
      for (const one of paths.filter((_, i) => i % 2 === 0)) disk.delete(one);
      await before({ kind: 'remove', path });
      for (const one of [path, ...paths]) disk.delete(one);
    },
    async list(folder) {
      await before({ kind: 'list', path: folder });
      const { prefix, paths } = inside(folder);
      return [...new Set(paths.map((path) => path.slice(prefix.length).split('/')[0]!))];
    },
  };
}
