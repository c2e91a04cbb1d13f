import { swallow } from '@/core/swallow';
import { tileServer } from '@/platform/map/tileServer';

let origin: Promise<string | null> | null = null;

export const localServerAvailable = (): boolean => tileServer !== null;

/** The origin under which the renderer reads `root`; null when there can be none. All callers share one start. */
export function ensureTileServer(root: string): Promise<string | null> {
  if (!tileServer) return Promise.resolve(null);
  return (origin ??= tileServer.start(root).catch((error) => {
    swallow(error, 'tile server');
    origin = null;
    return null;
  }));
}

export function stopTileServer(): void {
  origin = null;
}
