import { ApiError, outdateCache } from '@/core/api/client';
import { sendFiles, type UploadFields } from '@/core/upload/sendFiles';
import { pickDocument } from '@/media/pick';
import { ensureHealthConsent } from '@/profile/consents/health';
import { showToast } from '@/ui/sheets';

/** A track from a watch, a navigator or another service. */
export type TrackFile = { uri: string; name?: string | null; type?: string | null };

export type TrackImportResult = {
  /** False: the file holds almost no movement, and nothing was stored. */
  saved?: boolean;
  /** The ride was there already, and `id` names it. */
  dedup?: boolean;
  /** The file added detail to a ride that was there. */
  upgraded?: boolean;
  id?: string;
  pointCount?: number;
  distanceM?: number;
  /** A race or an outing that the ride seems to belong to. */
  suggestEvent?: { id: string; title: string } | null;
  /** The file held heart rates, and the rider has not allowed to keep them. */
  hrDropped?: boolean;
};

export const TRACK_FORMATS_HINT =
  'Подойдут файлы GPX, FIT, KML и TCX — их экспортируют Garmin Connect, Suunto и большинство навигаторов';
export const TOO_SHORT = 'Слишком короткий трек. В файле почти нет движения — поездка не сохранена';

/** Where a personal ride goes. An event has an address of its own. */
export const RIDE_IMPORT = '/rides/import';

const REFUSED = 'Не удалось загрузить файл';

/** A public Wi-Fi answers 200 too. Of a personal ride that it has kept, the server always names the id. */
function isVerdict(path: string, answer: TrackImportResult): boolean {
  if (Array.isArray(answer) || Object.keys(answer).length === 0) return false;
  return path !== RIDE_IMPORT || answer.saved === false || Boolean(answer.id);
}

/** Sends a track file to one of the import endpoints: the server reads it and says what it holds. */
export async function uploadTrackFile(
  path: string,
  { uri, name, type }: TrackFile,
  fields: UploadFields = {},
): Promise<TrackImportResult> {
  // Whatever the answer: the server keeps or drops the file's pulse by the consent that it holds.
  await ensureHealthConsent('import').catch(() => null);
  const answer = await sendFiles<TrackImportResult>(
    path,
    { file: { uri, name: name || 'track.gpx', type: type || 'application/octet-stream' }, ...fields },
    { refusal: REFUSED },
  );
  if (!isVerdict(path, answer)) throw new ApiError(REFUSED, 200);
  outdateCache('/profile/activity');
  outdateCache('/rides');
  if (answer.hrDropped) showToast('Пульс из файла не сохранён: согласие не дано. Включить — в настройках');
  return answer;
}

/** null when the rider picks nothing. Any file may be picked: phones know no type for FIT or TCX. */
export async function pickAndUploadTrack(
  path: string,
  fields: UploadFields = {},
): Promise<TrackImportResult | null> {
  const picked = await pickDocument();
  if (!picked) return null;
  return uploadTrackFile(path, { uri: picked.uri, name: picked.fileName, type: picked.mimeType }, fields);
}
