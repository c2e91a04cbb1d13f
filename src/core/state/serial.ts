type Work<T> = () => Promise<T>;

/** Runs works one at a time, in the order in which they were given. A failed one does not stop the next. */
export function serial() {
  let last: Promise<unknown> = Promise.resolve();
  return <T>(work: Work<T>): Promise<T> => {
    const result = last.then(work);
    last = result.catch(() => {});
    return result;
  };
}

/**
 * Writes one value at a time. What comes while a write runs waits, and only the newest of it is written.
 * A call resolves when its value, or a newer one, is written.
 */
export function newestWriter<T>(write: (value: T) => Promise<void>) {
  const inOrder = serial();
  let waiting: { value: T; done: Promise<void> } | undefined;
  return (value: T): Promise<void> => {
    if (waiting) {
      waiting.value = value;
      return waiting.done;
    }
    const next: { value: T; done: Promise<void> } = { value, done: Promise.resolve() };
    waiting = next;
    next.done = inOrder(() => {
      waiting = undefined;
      return write(next.value);
    });
    return next.done;
  };
}
