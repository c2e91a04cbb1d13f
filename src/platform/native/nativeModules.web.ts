import { type NativeModules } from './nativeModules.types';

export const nativeModules: NativeModules = {
  BackgroundGuard: null,
  LiveUpdatesProbe: null,
  LiveUplink: null,
};
