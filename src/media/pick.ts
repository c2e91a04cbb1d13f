// Each of these answers with nothing when the rider cancels or refuses, and rejects when the picker itself fails.
import { type FormFile } from '@/core/upload';
import { type PickedDocument, type PickedMedia } from '@/platform/media/mediaFiles.types';
import {
  askLibrary,
  askSystemCamera,
  CAMERA_OPENS_FOR_ONE_KIND,
  pendingMedia,
  type PickerOptions,
  systemCamera,
  systemFiles,
  systemLibrary,
} from '@/platform/media/mediaPicker';
import { afterSheet, openActions, openPermission } from '@/ui/sheets';

export { pendingMedia };
export { type MediaFile, type PickedDocument, type PickedMedia } from '@/platform/media/mediaFiles.types';

/** What the rider is told after refusing: "Нужен доступ к фото", "Без него не выбрать эмблему команды." */
export type Refused = { title: string; body?: string };

export type LibraryOptions = PickerOptions & {
  /** Without it no permission is asked: the system's picker needs none. */
  refused?: Refused;
};

async function allowed(ask: () => Promise<boolean>, refused: Refused): Promise<boolean> {
  const granted = await ask();
  if (!granted) openPermission(refused);
  return granted;
}

/** Photos, and with `videos` videos too. The picker is asked for `limit` files, and may hand over more. */
export async function pickMedia({ refused, limit = 1, ...options }: LibraryOptions & { limit?: number }) {
  if (refused && !(await allowed(askLibrary, refused))) return [];
  return systemLibrary(options, limit);
}

export const pickPhoto = async (options: Omit<LibraryOptions, 'videos'> = {}): Promise<PickedMedia | null> =>
  (await pickMedia(options))[0] ?? null;

const photoOrVideo = () =>
  new Promise<PickedMedia['type'] | null>((resolve) => {
    let chosen: PickedMedia['type'] | null = null;
    openActions({
      title: 'Камера',
      items: [
        { label: 'Снять фото', icon: 'camera-outline', onPress: () => void (chosen = 'image') },
        { label: 'Снять видео', icon: 'videocam-outline', onPress: () => void (chosen = 'video') },
      ],
      onGone: () => afterSheet(() => resolve(chosen)),
    });
  });

/** With the phone's own camera app. The camera inside the app: `useCamera`. */
export async function shoot({ refused, ...options }: PickerOptions & { refused: Refused }) {
  if (!(await allowed(askSystemCamera, refused))) return null;
  if (!options.videos || !CAMERA_OPENS_FOR_ONE_KIND) return systemCamera(options);
  const kind = await photoOrVideo();
  return kind && systemCamera(options, kind);
}

export const pickDocument = (types: readonly string[] = ['*/*']): Promise<PickedDocument | null> =>
  systemFiles(types);

/** A picked file as `sendFiles` takes it. `name` and `type` stand in for what the picker did not tell. */
export const formFile = (
  file: { uri: string; fileName?: string | null; mimeType?: string | null },
  name = 'photo.jpg',
  type = 'image/jpeg',
): FormFile => ({ uri: file.uri, name: file.fileName || name, type: file.mimeType || type });
