import Module from 'node:module';

/** A ratio or a count, of one run. Without `atMost` it is printed for what it is, and has no goal. */
export type Ratio = { name: string; ratio: number; atMost?: number };

export const median = (values: number[]): number => [...values].sort((a, b) => a - b)[values.length >> 1]!;

/** Milliseconds that a work takes: the median of several runs, so that one hiccup of the machine does not count. */
export function timeOf(work: () => unknown, runs = 15): number {
  work(); // the engine compiles what it sees
  return median(
    Array.from({ length: runs }, () => {
      const began = performance.now();
      work();
      return performance.now() - began;
    }),
  );
}

/** The phone's own packages load on a phone only. */
export function standIn(module: string, exports: object): void {
  const path = require.resolve(module);
  require.cache[path] = Object.assign(new Module(path), { exports, loaded: true });
}
