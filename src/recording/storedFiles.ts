import { readJson } from '@/core/state/jsonFile';
import { serial } from '@/core/state/serial';
import { swallow } from '@/core/swallow';
import { documents } from '@/platform/storage/files';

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
