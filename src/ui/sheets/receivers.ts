/**
 * The hosts that can show something, the newest last. A host inside a modal window takes over while that window is
 * open, and the one before it takes over again afterwards.
 */
export function receiverStack<T>() {
  const stack: T[] = [];
  return {
    top: (): T | undefined => stack.at(-1),
    /** Returns the function that takes the receiver out again. */
    add(receiver: T): () => void {
      stack.push(receiver);
      return () => {
        const place = stack.lastIndexOf(receiver);
        if (place >= 0) stack.splice(place, 1);
      };
    },
  };
}
