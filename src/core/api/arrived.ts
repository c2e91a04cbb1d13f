import { type ApiError } from './error';
import { inOwnName } from './ownName';
import { type Id } from './record';

type Making<Row, Reply> = {
  /** What is made. The same again is a second try, of which the first may have arrived. */
  what: unknown;
  send(): Promise<Reply>;
  /** The rows among which it will be, never from the cache. */
  read(): Promise<readonly Row[]>;
  /** Those from before the press. Where no screen shows them, they are read first. null: nobody can know. */
  before?: readonly Row[] | null;
  isIt(row: Row): unknown;
  /** For a form that came back after the app's end, when a row like it is there: whether the rider wants another. */
  wantsAnother?: false | (() => Promise<boolean>);
};

const isRefusal = ({ status }: ApiError) => status !== undefined && status < 500;

/** What the server refuses to show, nobody can know. Without a network it fails: nothing has been sent yet. */
const unlessRefused = (error: ApiError): null => {
  if (error.status === undefined) throw error;
  return null;
};

export type Arrived = ReturnType<typeof arrivals>;

/**
 * `const [arrived] = useState(arrivals)`, kept for as long as the form. It sends what makes something new, and makes it
 * once: when nobody knows the end it looks for what was not there before the press, and so does the next press before
 * it sends the same again. Resolves with the answer, or with the row that was found in its place.
 */
export function arrivals() {
  /** A try whose end nobody knows, with the ids that were there before it. */
  let doubt: { what: string; known: Set<string> } | null = null;

  return async function arrived<Row extends { id: Id }, Reply>(
    making: Making<Row, Reply>,
  ): Promise<Reply | Row> {
    const { read, isIt, wantsAnother } = making;
    const send = inOwnName(making.send);
    const what = JSON.stringify(making.what);
    const found = async (known: Set<string>) =>
      (await read()).find((row) => !known.has(String(row.id)) && isIt(row));

    let known = doubt && doubt.what === what ? doubt.known : null;
    if (known) {
      const there = await found(known);
      doubt = null;
      if (there) return there;
    } else {
      const before = making.before === undefined ? await read().catch(unlessRefused) : making.before;
      const like = wantsAnother && before?.find(isIt);
      if (like && !(await wantsAnother())) return like;
      known = before && new Set(before.map(({ id }) => String(id)));
    }

    try {
      return await send();
    } catch (error) {
      if (!known || isRefusal(error as ApiError)) throw error;
      doubt = { what, known };
      const isCancelled = (error as { aborted?: boolean }).aborted;
      const there = !isCancelled && (await found(known).catch(() => null));
      if (!there) throw error;
      doubt = null;
      return there;
    }
  };
}

const places = new Map<string, Arrived>();

/** The same for what is written at a place, as the comments of a post: a text stays there while its screen is away. */
export function arrivalsAt(place: string): Arrived {
  const arrived = places.get(place) ?? arrivals();
  places.set(place, arrived);
  return arrived;
}
