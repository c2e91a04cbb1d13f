/*
 * Tells of a running check or download through a hook chosen once at load, so that the order of
 * hooks never changes between renders.
 */
import * as Ota from 'expo-updates';

import { type UseIsUpdating } from './updating.types';

function useReported(): boolean {
  const { isChecking, isDownloading } = Ota.useUpdates();
  return isChecking || isDownloading;
}

export const useIsUpdating: UseIsUpdating = Ota.isEnabled ? useReported : () => false;
