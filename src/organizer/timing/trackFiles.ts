import { listOf, type Sent } from '@/core/api/record';
import { formatDate } from '@/core/time/dates';
import { sendFiles, type UploadFields } from '@/core/upload';
import { type LatLng } from '@/geo/distance';
import { courseGpxOf } from '@/geo/gpx';
import { pointsText } from '@/geo/pointsText';
import { scanGpx } from '@/geo/scanGpx';
import { canShareFiles, downloadFile, readText, shareFile, textFile } from '@/media/files';
import { formFile } from '@/media/pick';
import { type PickedDocument } from '@/platform/media/mediaFiles.types';
import { type RaceRoute } from '@/race/course/records';
import { showError, showToast } from '@/ui/sheets';

// The track of a course as a file: from the phone, from the server, and out of the app.

export type ImportFacts = Sent<{ source: string; pointCount: number; distanceM: number }>;

/** The server reads the file, whatever its format. */
export const uploadTrack = <Answer>(path: string, file: PickedDocument, fields?: UploadFields) =>
  sendFiles<Answer>(path, { file: formFile(file, 'track.gpx', 'application/octet-stream'), ...fields });

export const importedText = ({ source, pointCount, distanceM }: ImportFacts): string =>
  `Формат ${source ?? '—'}, ${pointsText(pointCount ?? 0)}${distanceM ? `, ${(distanceM / 1000).toFixed(1)} км` : ''}`;

/** "05.06.2026, 14:30" where the phone is; nothing for what is no moment. */
export function storedAt(moment: string | null | undefined): string {
  const at = Date.parse(moment ?? '');
  const two = '2-digit';
  return Number.isNaN(at)
    ? ''
    : formatDate(at, { day: two, month: two, year: 'numeric', hour: two, minute: two });
}

export const parseGpx = (text: string): LatLng[] => scanGpx(text, 'track');

export const inlinePoints = (route: RaceRoute | undefined): LatLng[] => listOf(route?.gpxData?.points);

/** The points of a route, from its file when it holds none itself. */
export async function trackOf(route: RaceRoute): Promise<LatLng[]> {
  const points = inlinePoints(route);
  if (points.length || !route.gpxUrl) return points;
  const { uri } = await downloadFile(route.gpxUrl, 'route.gpx');
  return parseGpx(await readText(uri));
}

/** Tells its failures itself. */
export async function saveGpxToDevice(points: readonly LatLng[], fileName: string): Promise<void> {
  try {
    const file = await textFile(fileName, courseGpxOf(fileName, points));
    if (await canShareFiles())
      await shareFile(file, { type: 'application/gpx+xml', title: 'Сохранить GPX трек' });
    else
      showToast({ text: 'Шаринг недоступен. На этом устройстве нельзя поделиться файлом', tone: 'danger' });
  } catch (error) {
    showError(error);
  }
}
