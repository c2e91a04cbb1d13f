import { type ApiError } from '@/core/api/client';
import { write } from '@/core/api/write';

/** Deletes what an earlier try may have deleted, whose answer was lost on its way. */
export async function remove(path: string): Promise<void> {
  try {
    await write.delete(path);
  } catch (error) {
    if ((error as ApiError).status !== 404) throw error;
  }
}
