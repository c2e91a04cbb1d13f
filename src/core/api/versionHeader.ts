import { appVersion, runtimeVersion } from '@/platform/device/appInfo';
import { updates } from '@/platform/device/updates';

function compose(): string | null {
  try {
    const build = updates.embedded ? 'emb' : `ota:${(updates.updateId ?? '').slice(0, 8)}`;
    return `${appVersion ?? '?'} rt=${runtimeVersion ?? '?'} android ${build}`;
  } catch {
    return null;
  }
}

/** "2.7.0 rt=2.7.0 android emb" */
export const versionHeader = compose();
