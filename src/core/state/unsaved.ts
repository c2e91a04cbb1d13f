const held = new Set<() => boolean>();

/**
 * For work that only the memory holds: a changed form, a file on its way. Returns the function that lets it go.
 * `isThere` is for what comes and goes meanwhile.
 */
export function holdUnsaved(isThere = () => true): () => void {
  const work = () => isThere();
  held.add(work);
  return () => void held.delete(work);
}

/** Whether the rider would lose something if the app's code started over now. */
export const isAnythingUnsaved = (): boolean => [...held].some((isThere) => isThere());
