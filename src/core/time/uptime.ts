let startedAt = Date.now();

/** Called first of all: this module's top level runs only at its first use. */
export function noteStart(): void {
  startedAt = Date.now();
}

/** How long the app's code has been running. */
export const uptimeMs = (now = Date.now()): number => now - startedAt;
