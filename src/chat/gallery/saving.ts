/*
 * Takes a chat file out of the app: into the gallery, to the share sheet or to a web address.
 * Saving and sharing first download a local copy under a name from `copyName`, then report through
 * `say`, which is a toast unless the caller passes its own. `fileActions` offers opening and
 * sharing in a menu.
 */
import { openWebAddress } from '@/core/links/links';
import { addToGallery, askGallery, downloadFile, shareFile as openShareSheet } from '@/media/files';
import { isStorageFull } from '@/platform/storage/files.types';
import { afterSheet, openActions, showToast } from '@/ui/sheets';
import { errorText } from '@/ui/sheets/errorText';

import { fileSizeLabel, fileTitle } from '../attachments/labels';
import { type ShownFile } from './shownFile';

// A chat's file on its way out of the app. These never reject: they tell how it went through `say`.

export type Say = (text: string, tone: 'ok' | 'danger') => void;

const toast: Say = (text, tone) => showToast({ text, tone });

export const titleOf = ({ name }: ShownFile): string => fileTitle(name) || 'Файл';

/** The gallery and other apps know a photo from a video by the ending, and the chat's lists carry no names. */
export function copyName({ name, id, kind }: ShownFile): string {
  // A file without a name is called by its id, so a photo with id 17 becomes `17.jpg`.
  const title = fileTitle(name || String(id ?? ''));
  // The pattern matches an empty title as well as `..`, neither of which can serve as a file name.
  const stem = /^\.*$/.test(title) ? 'file' : title;
  const ending = kind === 'image' ? '.jpg' : kind === 'video' ? '.mp4' : '';
  // An ending of two to five characters is kept, so `IMG_1.heic` gains no `.jpg`, while a photo's
  // stem `a.b` becomes `a.b.jpg`.
  return /\.\w{2,5}$/.test(stem) ? stem : stem + ending;
}

/**
 * Full storage has its own text, since advice to check the connection would not help there.
 */
const failure = (error: unknown, said: string): string =>
  isStorageFull(error) ? errorText(error) : `${said}. Проверьте связь и попробуйте ещё раз.`;

const toLocal = (file: ShownFile) => downloadFile(file.url ?? '', copyName(file));

export async function saveToGallery(file: ShownFile, say = toast): Promise<void> {
  try {
    // Asked before the download, so a refusal costs no traffic.
    if (!(await askGallery()))
      return say('Нет доступа к галерее — разрешите в настройках телефона.', 'danger');
    say('Сохраняю…', 'ok');
    await addToGallery(await toLocal(file));
    say(file.kind === 'video' ? 'Видео сохранено в галерею' : 'Фото сохранено в галерею', 'ok');
  } catch (error) {
    say(failure(error, 'Не получилось сохранить'), 'danger');
  }
}

export async function shareFile(file: ShownFile, say = toast): Promise<void> {
  try {
    await openShareSheet(await toLocal(file), { title: titleOf(file) });
  } catch (error) {
    say(failure(error, 'Не получилось подготовить файл'), 'danger');
  }
}

export function fileActions(file: ShownFile): void {
  const { url } = file;
  // Sharing downloads from this address too, so without it neither item could work.
  if (!url) return;
  openActions({
    title: titleOf(file),
    subtitle: fileSizeLabel(file.size) || undefined,
    items: [
      {
        label: 'Открыть',
        icon: 'open-outline',
        onPress: () => openWebAddress(url).catch(() => toast('Не получилось открыть файл.', 'danger')),
      },
      {
        label: 'Сохранить или отправить',
        sub: 'На iPhone — «Сохранить в Файлы»',
        icon: 'download-outline',
        onPress: () => afterSheet(() => shareFile(file)),
      },
    ],
  });
}
