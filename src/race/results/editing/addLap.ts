import { apiPath } from '@/core/api/apiPath';
import { arrivalsAt } from '@/core/api/arrived';
import { type Id, listOf, sameId } from '@/core/api/record';
import { write } from '@/core/api/write';
import { another } from '@/ui/sheets/another';

import { type RaceResultRow } from '../records';

/** No lap is shorter: what lies nearer to each other is one pass, whose time was corrected. */
const SHORTEST_LAP_MS = 120_000;

/** A pass of the finish that no marshal has marked. Sent twice it would be a lap that nobody rode. */
export function addLap(
  race: string,
  attemptId: Id,
  passedAt: string,
  readRows: () => Promise<RaceResultRow[]>,
): Promise<unknown> {
  const path = race + apiPath`/results/${attemptId}/laps`;
  return arrivalsAt(path)({
    what: passedAt,
    send: () => write.post(path, { passedAt }),
    async read() {
      const attempts = (await readRows()).flatMap((row) => listOf(row.all_attempts));
      const marks = listOf(attempts.find(({ id }) => sameId(id, attemptId))?.cpTimes);
      return marks.flatMap(({ id, passedAt: at }) => (id == null ? [] : { id, at: Date.parse(at ?? '') }));
    },
    isIt: ({ at }) => at === Date.parse(passedAt),
    wantsAnother: async (isCorrected, { at }) =>
      Math.abs(at - Date.parse(passedAt)) > SHORTEST_LAP_MS || another('проезд')(isCorrected),
  });
}
