import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { tellNewTry } from '@/core/load/pressLock';
import { createStore, useStore } from '@/core/state/store';
import { showError } from '@/ui/sheets';

import { type ClubBarrier } from '../records';

const OPEN_MS = 4000;

/** Each is a barrier's `uid`. */
type GateState = { opening: string | null; open: string | null };
export type Gate = GateState & { openBarrier(barrier: ClubBarrier): Promise<void> };
type OnOpened = (barrier: ClubBarrier) => void;

/** The barriers of one card. They are real ones: a single request is under way at a time, and none is repeated. */
export function createGate(onOpened?: OnOpened) {
  const state = createStore<GateState>({ opening: null, open: null });
  const change = (part: Partial<GateState>) => state.set((now) => ({ ...now, ...part }));
  let closing: ReturnType<typeof setTimeout> | undefined;

  async function openBarrier(barrier: ClubBarrier): Promise<void> {
    if (state.get().opening !== null) return;
    change({ opening: barrier.uid });
    tellNewTry();
    try {
      // The 200 of a base's Wi-Fi page must not tell a rider to drive on.
      await write.post(apiPath`/club/barriers/${barrier.uid}/open`);
      change({ open: barrier.uid });
      clearTimeout(closing);
      closing = setTimeout(() => change({ open: null }), OPEN_MS);
      onOpened?.(barrier);
    } catch (error) {
      showError(error, 'открыть шлагбаум');
    } finally {
      change({ opening: null });
    }
  }
  return { state, openBarrier };
}

export function useGate(onOpened?: OnOpened): Gate {
  const [{ state, openBarrier }] = useState(() => createGate(onOpened));
  return { ...useStore(state), openBarrier };
}
