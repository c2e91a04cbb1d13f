import { readJson, writeJson } from '@/core/state/jsonFile';
import { serial } from '@/core/state/serial';
import { swallow } from '@/core/swallow';
import { documents } from '@/platform/storage/files';
import { NO_FOLDER } from '@/platform/storage/files.types';

/** What a file holds, null when there is none or its text is damaged. Throws when the phone cannot read it now. */
export async function readWhole<T>(path: string): Promise<T | null> {
  try {
    return await readJson<T>(documents, path);
  } catch (error) {
    if (!(error instanceof SyntaxError)) throw error;
    swallow(error, 'trackStore: чтение json очереди (файл битый?)');
    return null;
  }
}

/** Throws when the disk does not take it. */
export async function writeWhole(path: string, value: unknown): Promise<void> {
  try {
    await writeJson(documents, path, value);
  } catch (error) {
    if ((error as { code?: string }).code === NO_FOLDER)
      swallow(error, 'trackStore: создание каталога очереди');
    throw error;
  }
}

/** For a `catch`: the failure is reported, and the caller gets `empty`. */
export const reported =
  <T>(where: string, empty: T) =>
  (error: unknown): T => {
    swallow(error, where);
    return empty;
  };

/** Also the leftover of a write that was cut off: read in the file's place, it would bring the file back. */
export async function removeStored(path: string): Promise<void> {
  await documents.remove(`${path}.tmp`);
  await documents.remove(path);
}

/** Works one at a time. Before the first one, `mend` puts right what a kill of the app has left. */
export function mendedChain(mend: () => Promise<unknown>) {
  const inOrder = serial();
  let mended = false;
  return <T>(work: () => Promise<T>): Promise<T> =>
    inOrder(async () => {
      try {
        if (!mended) await mend().catch(mend);
        mended = true;
      } catch (error) {
        swallow(error, 'trackStore: уборка после прерванной записи'); // tried again before the next work
      }
      return work();
    });
}
