import { noConnection } from './error';

/** A host that stalls is left after 5 s, and the other one has to answer. */
const LOOK_MS = 8000;

/** A look for what may have arrived, while the rider waits at his button: on a connection that hangs it fails soon. */
export function briefly<T>(look: Promise<T>): Promise<T> {
  let timer: ReturnType<typeof setTimeout>;
  const late = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(noConnection()), LOOK_MS);
  });
  return Promise.race([look, late]).finally(() => clearTimeout(timer));
}
