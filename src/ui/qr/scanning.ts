import { firstVersion, versionBelow } from '@/core/session/versions';
import { camera } from '@/platform/camera/camera';
import { type CameraService } from '@/platform/camera/camera.types';
import { runtimeVersion } from '@/platform/device/appInfo';

/** An update over the air may reach an older installation, which has no reader of codes. */
const SCANS_SINCE = '2.5';

/** The camera inside the app; null in a build without one. */
export const getVC = (): CameraService | null => (camera.isThere() ? camera : null);

export const canScanQr = (): boolean =>
  getVC() !== null && firstVersion([runtimeVersion]) !== null && !versionBelow(runtimeVersion, SCANS_SINCE);
