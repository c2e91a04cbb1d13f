import { useEffect, useState } from 'react';
import { AppState } from 'react-native';

import { type BackCamera, type CameraService } from '@/platform/camera/camera.types';

export type CameraAccess =
  { state: 'pending' | 'denied'; device?: undefined } | { state: 'granted'; device: BackCamera | null };

/** Asks for the camera once. A rider who then allows it in the settings finds it running on the way back. */
export function useBackCamera(kit: CameraService): CameraAccess {
  const [access, setAccess] = useState<CameraAccess>({ state: 'pending' });

  useEffect(() => {
    let shown = true;
    let isDenied = false;
    const open = async (mayAsk: boolean) => {
      const allowed = async () => (await kit.hasCameraAccess()) || (mayAsk && (await kit.askCamera()));
      isDenied = !(await allowed().catch(() => false));
      const next: CameraAccess = isDenied
        ? { state: 'denied' }
        : { state: 'granted', device: await kit.backCamera() };
      if (shown) setAccess(next);
    };
    void open(true);
    const returns = AppState.addEventListener('change', (state) => {
      if (state === 'active' && isDenied) void open(false);
    });
    return () => {
      shown = false;
      returns.remove();
    };
  }, [kit]);

  return access;
}
