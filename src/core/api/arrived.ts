import { newUuid } from '@/platform/device/uuid';

import { type ApiError, mayHaveArrived } from './error';
import { briefly } from './look';
import { inOwnName } from './ownName';
import { type Id } from './record';
import { onOwnerChange } from './token';

type Making<Row, Reply> = {
  /** What is made. The same again is a second try, of which the first may have arrived. */
  what: unknown;
  /** The id is the same for each try at the same: for a server that knows by it what it has made already. */
  send(requestId: string): Promise<Reply>;
  /** The rows among which it will be, never from the cache. */
  read(): Promise<readonly Row[]>;
  /** Those from before the press. Where no screen shows them, they are read first. null: nobody can know. */
  before?: readonly Row[] | null;
  isIt(row: Row): unknown;
  /**
   * An earlier try is there, but the rider has corrected something since, or his form came back after the app's end:
   * whether he wants another (`another`, in `ui/sheets`). False for a form with which nothing has been tried yet.
   */
  wantsAnother: false | ((isCorrected: boolean, like: Row) => Promise<boolean>);
  /** For a form that comes back after the app's end: one like it may be from an earlier try, whenever it was made. */
  isRetry?: boolean;
  /** The same for what a try before that end held, if it has been corrected since. */
  wasIt?(row: Row): unknown;
};

type Try = { known: Set<string>; isIt(row: unknown): unknown; requestId: string };

export type Arrived = ReturnType<typeof arrivals>;

/**
 * `const [arrived] = useState(arrivals)`, kept for as long as the form. It sends what makes something new, and makes it
 * once: when nobody knows the end it looks for what was not there before the press, and so does the next press before
 * it sends the same again, or something else. Resolves with the answer, or with the row that was found in its place.
 */
export function arrivals() {
  /** The tries whose end nobody knows, by what they held. */
  const doubts = new Map<string, Try>();

  /** The row that a try has made after all. */
  function settled<Row extends { id: Id }>(what: string, rows: readonly Row[]): Row | undefined {
    const one = doubts.get(what);
    const there = one && rows.find((row) => !one.known.has(String(row.id)) && one.isIt(row));
    if (there) doubts.delete(what);
    return there;
  }

  return async function arrived<Row extends { id: Id }, Reply>(
    making: Making<Row, Reply>,
  ): Promise<Reply | Row> {
    const { isIt, wantsAnother, isRetry, wasIt } = making;
    const send = inOwnName(making.send);
    const look = () => briefly(making.read());
    const what = JSON.stringify(making.what);
    const again = doubts.get(what);

    /** What the server refuses to show, nobody can know. Without a network it fails: nothing has been sent yet. */
    const readBefore = () =>
      look().catch((error: ApiError) => {
        if (again || error.status === undefined) throw error;
        return making.before ?? null;
      });
    const before = doubts.size || making.before === undefined ? await readBefore() : making.before;
    if (before) {
      const there = settled(what, before);
      if (there) return there;
      const same = isRetry && !again ? before.find(isIt) : undefined;
      const earlier = wasIt && !again ? before.find(wasIt) : undefined;
      const corrected = [...doubts.keys()].map((held) => settled(held, before)).find(Boolean) ?? earlier;
      const like = same ?? corrected;
      if (like && wantsAnother && !(await wantsAnother(!same, like))) return like;
    }

    const requestId = again?.requestId ?? newUuid();
    try {
      const reply = await send(requestId);
      doubts.clear();
      return reply;
    } catch (error) {
      if (!before || !mayHaveArrived(error)) throw error;
      const known = new Set(before.map(({ id }) => String(id)));
      doubts.set(what, { known, isIt: isIt as Try['isIt'], requestId });
      const isCancelled = (error as { aborted?: boolean }).aborted;
      const there = !isCancelled && settled(what, await look().catch(() => []));
      if (!there) throw error;
      return there;
    }
  };
}

const places = new Map<string, Arrived>();
onOwnerChange(() => places.clear());

/** The same for what is written at a place, as the comments of a post: a text stays there while its screen is away. */
export function arrivalsAt(place: string): Arrived {
  const arrived = places.get(place) ?? arrivals();
  places.set(place, arrived);
  return arrived;
}
