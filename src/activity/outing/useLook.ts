import { useMemo, useState } from 'react';

import { createStore, type Store } from '@/core/state/store';

import { type ViewWindow } from '../stats/axis';
import { type TrackMode } from '../stats/scales';
import { type Analysis } from './analysis';
import { FIRST_LOOK, type Look, pointedAt, selectKm, withView } from './look';

function controlsOf(look: Store<Look>, ride: Analysis) {
  return {
    look,
    setMode: (trackMode: TrackMode) => look.set((now) => ({ ...now, trackMode })),
    onViewChange: (view: ViewWindow) => look.set((now) => withView(now, ride, view)),
    onPointAt: (fraction: number) => look.set((now) => pointedAt(now, ride, fraction)),
    selectKm: (km: number) => look.set((now) => selectKm(now, ride, km, Date.now())),
  };
}

export type Looking = ReturnType<typeof controlsOf>;

/** A store and no state: a finger on the profile then redraws the map and the profile, and not the whole screen. */
export function useLook(ride: Analysis): Looking {
  const [look] = useState(() => createStore(FIRST_LOOK));
  return useMemo(() => controlsOf(look, ride), [look, ride]);
}
