import { arrivalsAt } from '@/core/api/arrived';
import { ApiError } from '@/core/api/client';
import { readFresh } from '@/core/api/readFresh';
import { type Id } from '@/core/api/record';
import { write } from '@/core/api/write';
import { sendFiles, UploadError } from '@/core/upload';

import { dayOf, type FilmOwner, isVideo, itemPath, ownerPath, readPath, type RideMediaItem } from './records';

type Exif = Record<string, unknown>;
export type PickedAsset = {
  uri: string;
  type?: string;
  mimeType?: string | null;
  fileName?: string | null;
  exif?: Exif | null;
};

const ATTEMPTS = 3;
const PAUSE_MS = 1500;
const TIMEOUT_MS = 180_000;

const isNumber = (value: unknown): value is number => Number.isFinite(value);

/** When and where it was taken: by these the server finds its place on the route. The time is the camera's, without a zone. */
export function placeFields(exif?: Exif | null) {
  const { DateTimeOriginal, DateTime, GPSLatitude, GPSLongitude, GPSLatitudeRef, GPSLongitudeRef } =
    exif ?? {};
  const time = /^(\d{4}):(\d\d):(\d\d)[ T](\d\d:\d\d:\d\d)/.exec(String(DateTimeOriginal || DateTime));
  return {
    ...(time && { takenAt: `${time[1]}-${time[2]}-${time[3]}T${time[4]}` }),
    ...(isNumber(GPSLatitude) &&
      isNumber(GPSLongitude) && {
        lat: GPSLatitudeRef === 'S' ? -Math.abs(GPSLatitude) : GPSLatitude,
        lng: GPSLongitudeRef === 'W' ? -Math.abs(GPSLongitude) : GPSLongitude,
      }),
  };
}

function uploadFailure({ message, status, late }: UploadError): UploadError {
  if (late) return new UploadError('Загрузка не уложилась в 3 минуты');
  if (!status) return new UploadError('Сеть оборвалась при загрузке');
  const ours = status === 413 ? 'Файл слишком большой (макс 80 МБ)' : `Ошибка загрузки (${status})`;
  return new UploadError(message || ours);
}

type Upload = FilmOwner & {
  asset: PickedAsset;
  /** What the film holds as far as the screen knows. */
  before?: readonly RideMediaItem[] | null;
  onProgress?: (fraction: number) => void;
};

/** The items that belong to a file already: of two photos whose answers were lost, each has to find its own. */
const found = new Set<string>();

export async function uploadRideMedia({ asset, before, onProgress, ...owner }: Upload): Promise<void> {
  const [sentName, type] = asset.type === 'video' ? ['clip.mp4', 'video/mp4'] : ['photo.jpg', 'image/jpeg'];
  const fields = {
    file: { uri: asset.uri, name: sentName, type: asset.mimeType || type },
    ...placeFields(asset.exif),
    day: dayOf(owner),
  };
  const path = `${ownerPath(owner)}/media`;
  const name = asset.fileName ?? asset.uri; // picked again, it has another address
  for (let attempt = 1; ; attempt++) {
    try {
      const item = await arrivalsAt(`${path} ${name}`)({
        what: name,
        send: () =>
          sendFiles<Partial<RideMediaItem>>(path, fields, {
            onProgress,
            timeoutMs: TIMEOUT_MS,
            refusal: '',
          }),
        read: () => readFresh<RideMediaItem[]>(readPath(owner, 'media')!),
        before: before ?? null,
        isIt: (one) => isVideo(one) === (asset.type === 'video') && !found.has(String(one.id)),
        wantsAnother: false,
      });
      return void found.add(String(item.id));
    } catch (error) {
      if ((error as UploadError).aborted) throw error;
      if (attempt === ATTEMPTS) throw uploadFailure(error as UploadError);
      await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
    }
  }
}

/** `refused` stands in for a reason that the server does not give. */
const change = (path: string, body: object, refused: string): Promise<unknown> =>
  write.patch(path, body).catch((error: ApiError) => {
    throw error.message === 'Ошибка сервера' && error.status !== 403
      ? new ApiError(refused, error.status)
      : error;
  });

type Item = FilmOwner & { mediaId: Id };

export const trimRideMedia = ({ mediaId, start, dur, ...owner }: Item & { start: number; dur: number }) =>
  change(`${itemPath(owner, mediaId)}/trim`, { start, dur }, 'Не удалось перерезать клип');

export const setRideMediaCaption = ({ mediaId, caption, ...owner }: Item & { caption: string }) =>
  change(itemPath(owner, mediaId), { caption }, 'Не удалось сохранить подпись');
