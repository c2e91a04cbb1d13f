import { type useChosenTiles } from '../figures/chosenTiles';
import { type useFigures } from '../figures/useFigures';
import { type RidePanelProps, type RidePhase } from '../state';
import { type PanelDrag } from './PanelGrip';

/** What both forms of a running recording are drawn from. */
export type RunningProps = RidePanelProps & {
  figures: ReturnType<typeof useFigures>;
  chosen: ReturnType<typeof useChosenTiles>;
  /** null where nothing drags: in landscape. */
  drag: PanelDrag | null;
  /** Of the content. */
  width: number;
  /** A small phone: the figures stand closer, to leave some of the map. */
  tight: boolean;
  onExpand: () => void;
  onCollapse: () => void;
};

/** Before a recording and after it there is nothing to pause. */
export const isPausable = (phase: RidePhase): boolean => phase === 'RECORDING' || phase === 'PAUSED';
