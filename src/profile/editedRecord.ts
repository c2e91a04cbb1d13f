import { useCallback, useEffect, useState } from 'react';

import { onSignInLost } from '@/core/api/token';
import { newReading } from '@/core/load/again';
import { newestWins } from '@/core/load/newestWins';
import { useReadAgain, useScreenFocus } from '@/core/load/screenFocus';
import { serial } from '@/core/state/serial';
import { createStore, useStore } from '@/core/state/store';

/**
 * Something of the account that is changed in place and written at once, often as a whole. One write runs at a time,
 * built at its turn from what the server holds, so an older one never undoes a newer one and a refused change is not
 * sent again.
 */
export function editedRecord<T>(blank: T, read: () => Promise<T>) {
  type Change = (record: T) => T;
  /** `shown` is `stored` with the changes that are still on their way. */
  const state = createStore({ stored: blank, shown: blank });
  const inOrder = serial();
  const loads = newestWins();
  let waiting: { change: Change }[] = [];
  let saves = 0;

  const keep = (stored: T) =>
    state.set({ stored, shown: waiting.reduce((record, { change }) => change(record), stored) });

  onSignInLost(() => {
    waiting = [];
    loads.forget();
    keep(blank);
  });

  async function load(): Promise<void> {
    const counts = loads.ticket();
    const before = saves;
    await inOrder(async () => {});
    const record = await read();
    // A reading that has overlapped a save may or may not know of it.
    if (saves !== before) return load();
    if (counts()) keep(record);
  }

  /** Shows the change at once. `write` answers with what the server holds afterwards; its failure takes the change out. */
  function save(change: Change, write: (changed: T, stored: T) => Promise<T>): Promise<void> {
    const mine = { change };
    saves++;
    waiting.push(mine);
    keep(state.get().stored);
    return inOrder(async () => {
      const isWanted = () => waiting[0] === mine; // until a sign-out
      let { stored } = state.get();
      try {
        if (isWanted()) stored = await write(change(stored), stored);
      } finally {
        if (isWanted()) {
          waiting.shift();
          keep(stored);
        }
      }
    });
  }

  return { state, load, save };
}

export type EditedRecord<T> = ReturnType<typeof editedRecord<T>>;

type Options = {
  /** False: only at opening, and not at every return to the screen. */
  onFocus?: boolean;
  /** Has to be stable. */
  onFailure?: (error: unknown) => void;
};

/** For a view, which has `data` only after a good load of its own: before that, a write would clear what it has not seen. */
export function useEditedRecord<T>(record: EditedRecord<T>, { onFocus = true, onFailure }: Options = {}) {
  const { stored, shown } = useStore(record.state);
  const [reading] = useState(newReading);
  const [{ loaded, error }, setOutcome] = useState({ loaded: false, error: null as unknown });
  useEffect(() => onSignInLost(() => setOutcome({ loaded: false, error: null })), []);

  const load = useCallback(
    (isAgain = false) =>
      reading.follow(record.load).then(
        () => setOutcome({ loaded: true, error: null }),
        (failure: unknown) => {
          if (isAgain) return;
          setOutcome((now) => ({ ...now, error: failure }));
          onFailure?.(failure);
        },
      ),
    [record, reading, onFailure],
  );
  useScreenFocus(useCallback(() => void (onFocus && load()), [onFocus, load]));
  useEffect(() => void (onFocus || load()), [onFocus, load]);
  useReadAgain(reading, () => load(true));

  /** Also starts over after a failed first load, with the placeholder. */
  function reload() {
    setOutcome((now) => ({ ...now, error: null }));
    return load();
  }
  return { data: loaded ? shown : undefined, stored, shown, error, loading: !loaded && !error, reload };
}
