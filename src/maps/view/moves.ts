import { type MapCamera } from '@/platform/map/surface.types';

/** Single moves of the camera. A map that is still loading makes the newest one as soon as it can. */
export function createMoves() {
  let moveNow: ((camera: MapCamera) => void) | null = null;
  let isReady = false;
  let early: MapCamera | null = null;

  const flush = () => {
    if (!early || !moveNow || !isReady) return;
    moveNow(early);
    early = null;
  };
  return {
    move(camera: MapCamera) {
      early = camera;
      flush();
    },
    attach(renderersMove: typeof moveNow) {
      moveNow = renderersMove;
      flush();
    },
    /** The first style stands, or none will come. */
    ready() {
      isReady = true;
      flush();
    },
  };
}
