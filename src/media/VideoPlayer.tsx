import { useCallback, useState } from 'react';

import { mediaUri } from '@/core/api/mediaHosts';
import { useScreenFocus } from '@/core/load/screenFocus';
import { VideoSurface } from '@/platform/media/VideoSurface';
import { type VideoSurfaceProps } from '@/platform/media/VideoSurface.types';

export { type VideoHandle, type VideoState } from '@/platform/media/VideoSurface.types';

/** Every video of the app. It plays unless it is `paused`, or another screen lies above its own. */
export function VideoPlayer({ uri, paused, ...video }: VideoSurfaceProps) {
  const [covered, setCovered] = useState(false);
  useScreenFocus(
    useCallback(() => {
      setCovered(false);
      return () => setCovered(true);
    }, []),
  );
  return <VideoSurface {...video} uri={mediaUri(uri)} paused={paused || covered} />;
}
