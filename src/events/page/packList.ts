import { useMemo } from 'react';

import { type Id } from '@/core/api/record';
import { serial } from '@/core/state/serial';
import { createStore, useStore } from '@/core/state/store';
import { haptic } from '@/platform/device/haptics';
import { secureStore } from '@/platform/storage/secureStore';

type Ticks = Record<string, boolean>;

/** What the rider has packed for a tour. It never leaves the phone. */
export function packList(eventId: Id) {
  const key = `tourpack_${String(eventId).replace(/[^\w.-]/g, '')}`;
  const ticks = createStore<Ticks>({});
  const inTurn = serial();
  const quietly = (work: () => Promise<unknown>) => inTurn(work).catch(() => {});

  // A tick made meanwhile goes on top of what is read, and its write waits behind the read.
  void quietly(async () => {
    const stored: Ticks | null = JSON.parse((await secureStore.read(key)) ?? 'null');
    ticks.set((now) => ({ ...stored, ...now }));
  });

  function toggle(itemId: string) {
    haptic('selection');
    ticks.set((now) => ({ ...now, [itemId]: now[itemId] !== true }));
    return quietly(() => secureStore.write(key, JSON.stringify(ticks.get())));
  }
  return { ticks, toggle };
}

export function usePackList(eventId: Id, items: readonly { id: string }[]) {
  const { ticks, toggle } = useMemo(() => packList(eventId), [eventId]);
  const done = useStore(ticks);
  return { done, toggle, count: items.filter(({ id }) => done[id] === true).length };
}
