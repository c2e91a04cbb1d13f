import { AppState } from 'react-native';

import { onNetworkChange } from '@/platform/network/network';

import { onAnswer, requestsMade } from '../api/answers';
import { outdateCache } from '../api/client';
import { ApiError, mayHaveArrived } from '../api/error';

const inSight = new Set<Reading>();
let rounds = 0;
let isFollowing = false;
let newestAnswer = 0;

/** How many more requests a reading waits for that fails although the network is there. */
const patience = (faults: number) => 2 ** Math.min(faults, 5) - 1;

/** How often whatever is shown has come into doubt. */
export const readingRound = (): number => rounds;

/**
 * What one view reads from the server. After a call to read again it owes a reading until the server has answered, be it
 * by a refusal: on a network that is connected but dead, none is worth anything. So it does after a reading in vain while
 * it `showsCached`; where it shows the failure, its rider has a button, which must not vanish under his finger.
 */
export function newReading(showsCached = () => false) {
  /** What was read in an earlier round may be old. */
  let answered = rounds;
  let running = 0;
  let vainUntil = 0;
  let faults = 0;
  let again: (() => unknown) | undefined;

  const self = {
    /** Each reading that somebody has asked for goes through it. One that answers `false` was not shown. */
    async follow<T>(read: () => Promise<T>): Promise<T> {
      const round = rounds;
      const asked = requestsMade();
      let isShown = true;
      running++;
      try {
        const answer = await read();
        isShown = answer !== false;
        if (isShown) answered = Math.max(answered, round);
        faults = 0;
        return answer;
      } catch (error) {
        if (mayHaveArrived(error)) {
          // A file that cannot be understood stays so.
          if (error instanceof ApiError && showsCached()) answered = -1;
          vainUntil = requestsMade() + patience(faults);
          // The network is there: two that fail halfway would set off each other without end.
          if ((error as ApiError).status || newestAnswer > asked) faults++;
          followAnswers();
        } else answered = Math.max(answered, round);
        throw error;
      } finally {
        running--;
        if (!isShown) self.look(); // what the screen has changed meanwhile is newer than that answer
      }
    },
    /** Reads when something is owed. After a vain reading, only an answer that was asked for later is a reason. */
    look(request = Infinity): void {
      if (answered !== rounds && !running && request > vainUntil) void again?.();
    },
    readAgain: () => void again?.(),
    /** `read` never rejects, and goes through `follow`. Returns what ends it. */
    whileSeen(read: () => unknown): () => void {
      again = read;
      inSight.add(self);
      self.look();
      return () => {
        again = undefined;
        inSight.delete(self);
      };
    },
  };
  return self;
}

export type Reading = ReturnType<typeof newReading>;

const lookAll = (request?: number) => [...inSight].forEach((one) => one.look(request));

/** Before the first vain reading there is nothing to wait for. */
function followAnswers(): void {
  if (isFollowing) return;
  isFollowing = true;
  onAnswer((request) => {
    newestAnswer = Math.max(newestAnswer, request);
    lookAll(request);
  });
  onNetworkChange((_, isNew) => isNew && lookAll());
  AppState.addEventListener('change', (state) => state === 'active' && lookAll());
}

/** Whatever is shown is read again when nobody knows any more whether it still holds, as after a write that may have arrived. */
export function readAgain(): void {
  rounds++;
  outdateCache('');
  for (const one of [...inSight]) one.readAgain();
}

/** Nobody knows the end, or the record is no longer what the screen shows. */
const isInDoubt = (failure: ApiError) =>
  mayHaveArrived(failure) || failure.status === 404 || failure.status === 409;

/** Not before whoever has sent it has put back what was shown: that would drop the new answers. */
export const readAgainAfter = (failure: ApiError): void => void (isInDoubt(failure) && setTimeout(readAgain));
