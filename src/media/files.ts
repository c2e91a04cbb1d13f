// Files on their way from the server to the phone, and out of the app. All of these reject when they fail.
import { ApiError, noConnection } from '@/core/api/error';
import { mediaUri } from '@/core/api/mediaHosts';
import { allKept } from '@/core/state/kept';
import { localCopies } from '@/platform/media/localCopies';
import { type SharedFile } from '@/platform/media/localCopies.types';
import { isStorageFull } from '@/platform/storage/files.types';

import { safeFileName } from './fileName';

/** A file on the phone, under the name that the rider will see. */
export type LocalFile = Pick<SharedFile, 'uri' | 'name'>;
export type ShareOptions = Pick<SharedFile, 'type' | 'title'>;

let copies = 0;
/** A folder for each copy: another app may still be reading the one before. */
const newFolder = () => `copies/${Date.now()}-${++copies}`;

const WEEK_MS = 7 * 86_400_000;

/** Android clears its cache only when the phone is full. No app reads a copy for that long, but a draft may wait. */
export function removeOldCopies(): Promise<void> {
  let drafts: Promise<string> | undefined;
  const isNeeded = async (name: string) => (await (drafts ??= allKept())).includes(name);
  return localCopies.removeOlder(Date.now() - WEEK_MS, isNeeded);
}

async function downloadTo(path: string, url: string): Promise<string> {
  const { status, uri } = await localCopies.download(mediaUri(url), path).catch((error) => {
    throw isStorageFull(error) ? error : noConnection();
  });
  // A 401 is left to the sign-in screen, which a media host does not open: nobody would see it.
  if (status !== 200) throw new ApiError('Файл не скачался', status === 401 ? 403 : status);
  return uri;
}

/** A whole copy of a file of the server, never its error page. Fails with an `ApiError`. */
export async function downloadFile(url: string, wantedName: string): Promise<LocalFile> {
  const name = safeFileName(wantedName);
  return { name, uri: await downloadTo(`${newFolder()}/${name}`, url) };
}

/** The address of the file of that name in the cache: it is downloaded only when it is not there yet. */
export async function downloadOnce(url: string, wantedName: string): Promise<string> {
  const name = safeFileName(wantedName);
  return (await localCopies.find(name)) ?? downloadTo(name, url);
}

/** A text as a file, to be shared: a track, an export. */
export async function textFile(wantedName: string, text: string): Promise<LocalFile> {
  const name = safeFileName(wantedName);
  return { name, uri: await localCopies.writeText(`${newFolder()}/${name}`, text) };
}

/** The text of a picked file, without a byte-order mark. */
export const readText = async (uri: string): Promise<string> =>
  (await localCopies.readText(uri)).replace(/^\ufeff/, '');

export const canShareFiles = (): Promise<boolean> => localCopies.canShare();

/** Opens the share sheet; in a browser the file is downloaded. */
export const shareFile = (file: LocalFile, options?: ShareOptions): Promise<void> =>
  localCopies.share({ ...file, ...options });

/** Whether photos and videos may be added to the gallery. Asks the rider, unless it is already settled. */
export const askGallery = (): Promise<boolean> => localCopies.askGallery();

/** The gallery tells a photo from a video by the name's ending. In a browser the file is downloaded. */
export const addToGallery = (file: LocalFile): Promise<void> => localCopies.addToGallery(file);
