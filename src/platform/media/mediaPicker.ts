import * as Picker from 'expo-image-picker';

import { type MediaFile } from './mediaFiles.types';

/** Whether the phone's camera app may be opened. Asks the rider, unless it is already settled. */
export const askSystemCamera = async (): Promise<boolean> =>
  (await Picker.requestCameraPermissionsAsync()).granted;

/** The phone's own camera app, where the one inside the app cannot be used. null when the rider takes nothing. */
export async function systemCamera(maxVideoSec: number): Promise<MediaFile | null> {
  const { assets } = await Picker.launchCameraAsync({
    mediaTypes: ['images', 'videos'],
    quality: 0.75,
    videoMaxDuration: maxVideoSec,
  });
  const taken = assets?.[0];
  if (!taken) return null;
  return {
    type: taken.type === 'video' ? 'video' : 'image',
    uri: taken.uri,
    duration: taken.duration,
    fileSize: taken.fileSize ?? null,
  };
}
