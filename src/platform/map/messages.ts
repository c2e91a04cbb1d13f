const KEPT = 8;
const LENGTH = 120;

const messages: string[] = [];

/** What the renderer warned of, in any map of this run: it tells why a map did not load. */
export function noteMessage(text: string): void {
  messages.push(text.slice(0, LENGTH));
  if (messages.length > KEPT) messages.shift();
}

/** The newest last. */
export const newestMessages = (count: number): string[] => messages.slice(-count);
