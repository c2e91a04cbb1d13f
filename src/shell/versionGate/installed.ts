import { firstVersion } from '@/core/session/versions';
import { appVersion, runtimeVersion } from '@/platform/device/appInfo';
import { nativeVersion } from '@/platform/device/nativeVersion';
import { updates } from '@/platform/device/updates';

/** The version of what was installed: updates of the app's code do not change it. */
export const binaryVersion = firstVersion([
  updates.runtimeVersion,
  runtimeVersion,
  appVersion,
  nativeVersion,
]);
