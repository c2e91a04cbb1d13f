import { router } from 'expo-router';

import {
  RIDE_IMPORT,
  TOO_SHORT,
  type TrackImportResult,
  uploadTrackFile,
} from '@/activity/import/trackImport';
import { apiPath } from '@/core/api/apiPath';
import { getToken } from '@/core/api/token';
import { swallow } from '@/core/swallow';
import { shareIntake } from '@/platform/media/shareIntake';
import { type SharedFile } from '@/platform/media/shareIntake.types';
import { openConfirm, showError, showToast } from '@/ui/sheets';

import { isMedia, shareToChat } from './toChat';

const UNSUPPORTED = 'Неподдерживаемый файл. Подойдут треки GPX, FIT, KML или TCX';

const nameOf = ({ fileName, path }: SharedFile) => fileName || path.split('/').at(-1) || 'track.gpx';
const isTrack = (name: string) => /\.(gpx|fit|kml|tcx)$/i.test(name);

function showOutcome({ saved, dedup, id }: TrackImportResult): void {
  if (saved === false) return showToast({ text: TOO_SHORT, tone: 'danger' });
  if (dedup) {
    showToast({
      text: 'Уже импортирована. Эта поездка уже есть в вашей активности — открываем её',
      tone: 'info',
    });
  }
  router.push(apiPath`/outing?rideId=${id!}`);
}

async function importShared(file: SharedFile, name: string): Promise<void> {
  const agreed = await openConfirm({
    title: 'Импорт трека',
    body: `Добавить «${name}» в мои поездки?`,
    confirmLabel: 'Импортировать',
  });
  if (!agreed) return;
  showToast({ text: 'Импортируем трек…', tone: 'info' }); // a long one takes a while
  try {
    showOutcome(await uploadTrackFile(RIDE_IMPORT, { uri: file.path, name, type: file.mimeType }));
  } catch (error) {
    showError(error, 'импортировать трек');
  }
}

async function takeUp(files: SharedFile[]): Promise<void> {
  const media = files.filter(isMedia);
  if (media.length) return shareToChat(media);
  const [file] = files;
  if (!file?.path) return;
  const name = nameOf(file);
  if (isTrack(name)) await importShared(file, name);
  else showToast(UNSUPPORTED);
}

let handling = false;

/**
 * Takes up what was shared into the app: one share at a time, and what comes meanwhile is dropped with it. Before the
 * sign-in it stays where it is.
 */
export async function takeUpShare(): Promise<void> {
  if (!shareIntake || handling) return;
  handling = true;
  try {
    if (!(await getToken())) return;
    try {
      await takeUp((await shareIntake.waiting()) ?? []);
    } finally {
      shareIntake.clear(); // also what could not be read: it would come again at every return to the app
    }
  } catch (error) {
    swallow(error, 'shared file');
    showToast({ text: 'Не удалось прочитать файл', tone: 'danger' });
  } finally {
    handling = false;
  }
}
