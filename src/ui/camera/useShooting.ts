import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { usePressLock } from '@/core/load/pressLock';
import { camera } from '@/platform/camera/camera';
import { type CameraHandle } from '@/platform/camera/camera.types';
import { fileSizeOf } from '@/platform/media/mediaFiles';

import { type CameraCapture, fileAddress, videoLength } from './capture';

export type CameraModalProps = {
  /** Seconds after which a recording ends by itself. */
  maxVideoSec?: number;
  photoOnly?: boolean;
  /** Once for each photo or video: the camera stays open until the caller closes it. */
  onResult: (capture: CameraCapture) => void;
  /** The rider refused the camera: callers open the phone's own. */
  onFallback?: () => void;
  onClose: () => void;
};

/** Permissions, photos and videos of one open camera. */
export function useShooting({ maxVideoSec = 180, onResult, onFallback, onClose }: CameraModalProps) {
  const pane = useRef<CameraHandle>(null);
  const closed = useRef(false);
  const [granted, setGranted] = useState(false);
  const [microphone, setMicrophone] = useState(false);
  const [elapsed, setElapsed] = useState(0);
  const [taking, take] = usePressLock();
  const [recording, record] = usePressLock();

  const refused = useEffectEvent(() => (onFallback ?? onClose)());
  useEffect(() => {
    closed.current = false;
    const open = async () => {
      const allowed = await camera.askCamera().catch(() => false);
      if (closed.current) return;
      if (!allowed) return refused();
      setGranted(true);
      const heard = await camera.askMicrophone();
      if (!closed.current) setMicrophone(heard);
    };
    open().catch(() => closed.current || refused());
    return () => {
      closed.current = true;
    };
  }, []);

  useEffect(() => {
    if (!recording) return;
    const tick = setInterval(() => setElapsed((seconds) => seconds + 1), 1000);
    const limit = setTimeout(() => pane.current?.stop(), maxVideoSec * 1000);
    return () => {
      clearInterval(tick);
      clearTimeout(limit);
    };
  }, [recording, maxVideoSec]);

  /** What was shot while the camera closes is dropped. */
  const report = async (path: string, kind: Pick<CameraCapture, 'type' | 'duration'>) => {
    const uri = fileAddress(path);
    const fileSize = await fileSizeOf(uri);
    if (!closed.current) onResult({ ...kind, uri, fileSize });
  };

  const takePhoto = () =>
    take(async () => {
      const path = await pane.current?.takePhoto().catch(() => null);
      if (path) await report(path, { type: 'image' });
    });

  const recordVideo = async () => {
    setElapsed(0);
    // A recording that fails leaves nothing to report: the shutter is free again.
    const video = await record(() => pane.current?.record().catch(() => null));
    if (video && !closed.current) {
      await report(video.path, { type: 'video', duration: videoLength(video.seconds) });
    }
  };

  return {
    pane,
    granted,
    microphone,
    elapsed,
    taking,
    recording,
    maxVideoSec,
    takePhoto,
    recordVideo,
    stop: () => pane.current?.stop(),
  };
}
