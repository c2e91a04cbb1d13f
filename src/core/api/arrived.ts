import { type ApiError } from './error';

/** Sends what makes something new. When nobody knows the end, `find` looks for it on the server before it is a failure. */
export async function arrived<T>(
  send: () => Promise<T>,
  find: () => Promise<T | null | undefined>,
): Promise<T> {
  try {
    return await send();
  } catch (error) {
    const there = (error as ApiError).status === undefined && (await find().catch(() => null));
    if (there) return there;
    throw error;
  }
}
