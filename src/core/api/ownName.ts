import { ApiError } from './error';
import { onOwnerChange } from './token';

let owner = 0;
onOwnerChange(() => owner++);

/**
 * For what has to wait before it is sent: behind an earlier request, or for a reading. Wrapped at the press, it goes out
 * in the name of whoever has pressed, or not at all: after a change of riders it fails as after a sign-out, silently.
 */
export function inOwnName<Args extends unknown[], T>(
  send: (...args: Args) => Promise<T>,
): (...args: Args) => Promise<T> {
  const author = owner;
  return async (...args) => {
    if (author !== owner) throw new ApiError('Войдите, чтобы отправить', 401);
    return send(...args);
  };
}
