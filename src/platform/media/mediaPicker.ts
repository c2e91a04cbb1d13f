import { getDocumentAsync } from 'expo-document-picker';
import * as Picker from 'expo-image-picker';
import { Platform } from 'react-native';

import { type PickedDocument, type PickedMedia } from './mediaFiles.types';

export type PickerOptions = {
  /** Videos beside photos. */
  videos?: boolean;
  /** Of a photo's JPEG, from 0 to 1. */
  quality?: number;
  /** Only the camera app heeds it: the library hands over a video of any length. */
  maxVideoSec?: number;
  /** Lets the rider crop one photo: freely, or to `[width, height]`. A browser does not crop. */
  crop?: true | [number, number];
  exif?: boolean;
};

const asked = ({
  videos,
  quality = 0.8,
  maxVideoSec,
  crop,
  exif,
}: PickerOptions): Picker.ImagePickerOptions => ({
  mediaTypes: videos ? ['images', 'videos'] : ['images'],
  quality,
  allowsEditing: Boolean(crop),
  exif: Boolean(exif),
  // The native side takes a key without a value for a wrong value.
  ...(maxVideoSec ? { videoMaxDuration: maxVideoSec } : null),
  ...(Array.isArray(crop) ? { aspect: crop } : null),
});

function picked(asset: Picker.ImagePickerAsset): PickedMedia {
  // Only a browser's asset has a `file`, and its length is in seconds: infinite for a recording without an index.
  const ms = (asset.duration ?? 0) * (asset.file ? 1000 : 1);
  return {
    type: asset.type === 'video' ? 'video' : 'image',
    uri: asset.uri,
    duration: ms > 0 && Number.isFinite(ms) ? Math.round(ms) : null,
    fileSize: asset.fileSize || null,
    fileName: asset.fileName || null,
    mimeType: asset.mimeType || null,
    width: asset.width || null,
    height: asset.height || null,
    exif: asset.exif ?? null,
  };
}

/** Both ask the rider, unless it is already settled. */
export const askSystemCamera = async (): Promise<boolean> =>
  (await Picker.requestCameraPermissionsAsync()).granted;
export const askLibrary = async (): Promise<boolean> =>
  (await Picker.requestMediaLibraryPermissionsAsync()).granted;

/** Android's camera app opens for a photo or for a video. Asked for either, it takes only photos. */
export const CAMERA_OPENS_FOR_ONE_KIND = Platform.OS === 'android';

/** The phone's own camera app. null when the rider takes nothing. */
export async function systemCamera(
  options: PickerOptions,
  only?: PickedMedia['type'],
): Promise<PickedMedia | null> {
  const { assets } = await Picker.launchCameraAsync({
    ...asked(options),
    ...(only && { mediaTypes: [`${only}s` as const] }),
  });
  return assets?.[0] ? picked(assets[0]) : null;
}

/** What was taken or chosen when the app had been ended behind the camera or the library. It is told once. */
export async function pendingMedia(): Promise<PickedMedia | null> {
  const result = await Picker.getPendingResultAsync();
  const asset = result && 'assets' in result ? result.assets?.[0] : null;
  return asset ? picked(asset) : null;
}

/** Pickers of older phones and of browsers may hand over more than `limit`. */
export async function systemLibrary(options: PickerOptions, limit: number): Promise<PickedMedia[]> {
  const { assets } = await Picker.launchImageLibraryAsync({
    ...asked(options),
    ...(limit > 1 ? { allowsMultipleSelection: true, selectionLimit: limit } : null),
  });
  return (assets ?? []).map(picked);
}

export async function systemFiles(types: readonly string[]): Promise<PickedDocument | null> {
  // Without a tap just before, a browser opens no picker and never says so.
  if (globalThis.navigator?.userActivation?.isActive === false) return null;
  // A copy: the right to read the original ends with the picker.
  const { assets } = await getDocumentAsync({ type: [...types], copyToCacheDirectory: true, base64: false });
  const file = assets?.[0];
  if (!file) return null;
  return { uri: file.uri, fileName: file.name, mimeType: file.mimeType || null, fileSize: file.size ?? null };
}
