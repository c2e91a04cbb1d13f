import { useState } from 'react';

import { type LatLng } from '@/geo/distance';
import { afterSheet } from '@/ui/sheets';

import { type Draft } from './points';

/** The sheet and the map are windows of their own: one has to be gone before the other comes. */
type Stage = 'sheet' | 'between' | 'map';

/** The point that is edited, on its way from the sheet to the map and back. */
export function usePointEditing() {
  const [point, setPoint] = useState<Draft | null>(null);
  const [opened, setOpened] = useState<Draft | null>(null);
  const [stage, setStage] = useState<Stage>('sheet');
  function passTo(next: Stage) {
    setStage('between');
    afterSheet(() => setStage(next));
  }
  return {
    point,
    /** The same before anything was filled in. */
    opened,
    stage,
    edit(point: Draft) {
      setOpened(point);
      setPoint(point);
    },
    close: () => setPoint(null),
    openMap(typed: Draft) {
      setPoint(typed);
      passTo('map');
    },
    place: ({ lat, lng }: LatLng) => setPoint((now) => now && { ...now, lat, lng }),
    closeMap: () => passTo('sheet'),
  };
}
export type PointEditing = ReturnType<typeof usePointEditing>;
