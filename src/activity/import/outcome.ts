import { dotted } from '@/core/text/names';
import { pointsText } from '@/geo/pointsText';

import { kmLabel } from '../rides';
import { type TrackImportResult } from './trackImport';

/** What the rider is told of a file that the server has kept. */
export function importOutcome({ dedup, upgraded, pointCount, distanceM }: TrackImportResult) {
  if (dedup)
    return { title: 'Этот файл уже загружали', body: 'Поездка из этого файла уже есть в вашей активности.' };
  const size = dotted(pointsText(pointCount ?? 0), kmLabel(distanceM));
  return upgraded
    ? { title: 'Трек уточнён', body: `Файл дополнил поездку этого заезда: ${size}` }
    : { title: 'Поездка добавлена', body: size };
}
