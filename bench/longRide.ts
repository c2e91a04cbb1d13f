// What a ride of ten hours costs the phone's disk: while it is ridden, when it is taken up again, when it is handed on.
import { gpxOf } from '@/geo/gpx';
import { memoryFiles } from '@/platform/storage/files.memory';
import { newMeta, ridden } from '@/recording/testing/testRide';
import type * as Store from '@/recording/trackStore';

import { against } from './fixes';
import { type Ratio, standIn } from './ratio';

const LONG = 100_000;
const SHORT = 1000;
const FLUSH = 20;
const SEGMENT = 200;

let written = 0;
const files = memoryFiles();
standIn('@/platform/storage/files', {
  documents: {
    ...files,
    write(path: string, text: string) {
      written += text.length;
      return files.write(path, text);
    },
  },
});
standIn('@/platform/device/uuid', {});
standIn('@/recording/farewells', { oweFarewells: async () => {} });
standIn('@/platform/device/crashReports', { crashReports: null });
const store = module.require('@/recording/trackStore') as typeof Store;

/** Records so many points, and answers how many bytes each flush wrote at the end. */
async function record(points: number): Promise<number> {
  await store.beginActive(newMeta('a'));
  const before = points - SEGMENT;
  await store.appendPoints(ridden(before), { count: before });
  written = 0;
  for (let count = before; count < points; count += FLUSH) {
    await store.appendPoints(ridden(FLUSH, count), { count: count + FLUSH });
  }
  return written / (SEGMENT / FLUSH);
}

async function timed(work: () => unknown): Promise<number> {
  const started = performance.now();
  await work();
  return performance.now() - started;
}

export async function measure(): Promise<Ratio[]> {
  const short = await record(SHORT);
  const long = await record(LONG);
  const points = ridden(LONG);
  const text = JSON.stringify(points);
  const lines = gpxOf('Таганай', points).split('\n');
  return [
    { name: 'bytes written by a flush, at 100 000 against 1 000 points', ratio: long / short, atMost: 1.2 },
    {
      name: 'reading a ride of 100 000 points back, against parsing the same text once',
      ratio: await against(
        () => timed(store.readActive),
        () => timed(() => JSON.parse(text)),
        15,
      ),
      atMost: 2,
    },
    {
      name: 'writing it as GPX, against joining as many strings',
      ratio: await against(
        () => timed(() => gpxOf('Таганай', points)),
        () => timed(() => lines.join('\n')),
        15,
      ),
      atMost: 3,
    },
  ];
}
