import { type FileStore } from '@/platform/storage/files.types';

/** Whenever the app dies, a whole text is left under the name: the old one or the new one. */
export async function writeJson(files: FileStore, path: string, value: unknown): Promise<void> {
  await files.write(`${path}.tmp`, JSON.stringify(value));
  await files.move(`${path}.tmp`, path);
}

/** null when there is no such file. Throws when there is one that cannot be read. */
export async function readJson<T>(files: FileStore, path: string): Promise<T | null> {
  const text = await files.read(path);
  return text === null ? null : (JSON.parse(text) as T);
}
