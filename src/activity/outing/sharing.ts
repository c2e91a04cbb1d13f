import { type Id, listOf, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { webLink } from '@/core/links/links';
import { dotted } from '@/core/text/names';
import { fmtDur } from '@/core/time/rideFormat';
import { gpxOf } from '@/geo/gpx';
import { idInFileName } from '@/media/fileName';
import { canShareFiles, downloadFile, shareFile, textFile } from '@/media/files';
import { showToast } from '@/ui/sheets';

import { type OutingRecord } from '../records';
import { brkOf } from '../stats/axis';
import { type RideStats } from '../stats/rideStats';
import { kmText, longDate, typeLabel } from './words';

// An outing on its way out of the app: as a text, a picture or a file.

export function summaryText(record: OutingRecord, stats: RideStats, isEvent: boolean): string {
  const km = kmText(record);
  const parts = [
    Number(km) > 0 && `${km} км за ${fmtDur(record.durationS)}`,
    stats.gain > 0 && `набор ${stats.gain} м`,
    stats.maxEle !== null && `высоты ${stats.minEle}–${stats.maxEle} м`,
    stats.maxKmh > 0 && `макс. ${stats.maxKmh} км/ч`,
  ].filter(Boolean);
  const head = isEvent ? record.note : 'Моя поездка';
  return `${head}${parts.length ? ` — ${parts.join(', ')}` : ''}. Записано в OSTRA.VELUND · ${webLink('')}`;
}

export type ShareCardRequest = {
  title: string;
  subtitle: string;
  stats: { km: string; dur: string } & Record<'gain' | 'minEle' | 'maxEle' | 'maxKmh', number | null>;
  points: [lat: number, lng: number][];
  elevs: number[];
  /** The place in `points` of each first point after a pause ("p") or a lost position ("l"). */
  breaks?: [index: number, kind: 'p' | 'l'][];
};

const CARD_POINTS = 400;
const CARD_HEIGHTS = 200;

const fiveDecimals = (degrees: number) => Number(Number(degrees).toFixed(5));

export function cardRequest(record: OutingRecord, stats: RideStats): ShareCardRequest {
  const { gain, minEle, maxEle, maxKmh, elevPts } = stats;
  const track = listOf(record.points);
  const step = Math.max(1, Math.ceil(track.length / CARD_POINTS));
  const points: ShareCardRequest['points'] = [];
  const breaks: ShareCardRequest['breaks'] = [];
  track.forEach((point, i) => {
    const brk = i > 0 && brkOf(point);
    if (brk) breaks.push([points.length, brk === 'pause' ? 'p' : 'l']);
    if (brk || i % step === 0) points.push([fiveDecimals(point.lat), fiveDecimals(point.lng)]);
  });
  const heightStep = Math.max(1, Math.ceil(elevPts.length / CARD_HEIGHTS));
  return {
    title: record.note || 'Поездка',
    subtitle: dotted(typeLabel(record), longDate(record)),
    stats: {
      km: kmText(record),
      dur: fmtDur(record.durationS),
      gain: gain || null,
      minEle,
      maxEle,
      maxKmh: maxKmh || null,
    },
    points,
    elevs: Array.from(
      elevPts.ele.filter((_, i) => i % heightStep === 0),
      Math.round,
    ),
    ...(breaks.length > 0 && { breaks }),
  };
}

export async function shareCard(record: OutingRecord, stats: RideStats): Promise<void> {
  const card = await write.post<Sent<{ url: string }> | null>('/share-card', cardRequest(record, stats));
  if (!card?.url) return showToast({ text: 'Карточка не собралась', tone: 'danger' });
  const file = await downloadFile(card.url, 'share-card.png');
  await shareFile(file, { type: 'image/png', title: 'Поделиться карточкой' });
}

export const gpxName = (id: Id): string => `ride-${idInFileName(id)}.gpx`;

export async function exportGpx(record: OutingRecord, id: Id): Promise<void> {
  if (!(await canShareFiles())) {
    return showToast({ text: 'Недоступно. Экспорт файлов недоступен на этом устройстве.', tone: 'danger' });
  }
  const file = await textFile(gpxName(id), gpxOf(record.note || 'Поездка', listOf(record.points)));
  await shareFile(file, { type: 'application/gpx+xml', title: 'Экспорт трека GPX' });
}
