import { requireOptionalNativeModule } from 'expo';

import { type NativeModules } from './nativeModules.types';

function find<T>(name: string): T | null {
  try {
    return requireOptionalNativeModule<T>(name);
  } catch {
    return null; // found, but it does not load
  }
}

export const nativeModules: NativeModules = {
  BackgroundGuard: find('BackgroundGuard'),
  LiveUpdatesProbe: find('LiveUpdatesProbe'),
  LiveUplink: find('LiveUplink'),
};
