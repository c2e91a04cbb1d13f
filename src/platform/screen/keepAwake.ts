import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';

/** Keeps the screen from going dark. Returns the function that ends it. Two callers with different tags do not disturb each other. */
export function keepAwake(tag: string): () => void {
  // A browser may refuse it, and some have no such thing.
  const begun = activateKeepAwakeAsync(tag).catch(() => {});
  return () => void begun.then(() => deactivateKeepAwake(tag)).catch(() => {});
}
