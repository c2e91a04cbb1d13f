// A rider with a huge phone book looks for friends in it, and goes on scrolling meanwhile.
import { hash } from 'node:crypto';

import { hashBook } from '@/social/friends/phoneBook';

import { median, type Ratio } from './ratio';

const NUMBERS = 5000;
const RUNS = 25;

const bookOf = (size: number) =>
  Array.from({ length: size }, (_, i) => ({ name: `Райдер ${i}`, numbers: [`8 (912) ${1_000_000 + i}`] }));

/** The stretches, in milliseconds, in which nothing else got a turn: by how many numbers were done at their end. */
async function holdsOf(size: number): Promise<Map<number, number>> {
  const book = bookOf(size);
  const holds = new Map<number, number>();
  let hashed = 0;
  // The worst case: a digest that is worked out on the logic thread itself.
  const digest = async (text: string) => {
    hashed++;
    return hash('sha256', text);
  };
  let isDone = false;
  let last = performance.now();
  void hashBook(book, digest).then(() => (isDone = true));
  while (!isDone) {
    await new Promise(setImmediate);
    const now = performance.now();
    holds.set(hashed, Math.max(holds.get(hashed) ?? 0, now - last));
    last = now;
  }
  return holds;
}

/** Each stretch counts with its median: a pause of the collector or of the machine falls elsewhere in every run. */
const longestOf = (runs: Map<number, number>[]) =>
  Math.max(...[...runs[0]!.keys()].map((at) => median(runs.map((holds) => holds.get(at) ?? 0))));

export async function measure(): Promise<Ratio[]> {
  const big = [];
  const small = [];
  for (let run = 0; run < RUNS; run++) {
    big.push(await holdsOf(NUMBERS));
    small.push(await holdsOf(100));
  }
  return [
    {
      name: `the longest hold of the logic thread while ${NUMBERS} numbers are hashed, against 100 numbers`,
      ratio: longestOf(big) / longestOf(small),
      atMost: 5,
    },
  ];
}
