import { firstVersion } from '@/core/versions';
import { appVersion, runtimeVersion } from '@/platform/appInfo';
import { nativeVersion } from '@/platform/nativeVersion';
import { updates } from '@/platform/updates';

/** The version of what was installed: updates of the app's code do not change it. */
export const binaryVersion = firstVersion([
  updates.runtimeVersion,
  runtimeVersion,
  appVersion,
  nativeVersion,
]);
