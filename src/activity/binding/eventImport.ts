import { apiPath } from '@/core/api/apiPath';
import { noConnection } from '@/core/api/error';
import { type Id } from '@/core/api/record';
import { write } from '@/core/api/write';
import { counted } from '@/core/text/numbers';
import { openActions, openInfo, openPrompt, showToast } from '@/ui/sheets';

import { pickAndUploadTrack, TOO_SHORT, type TrackImportResult } from '../import/trackImport';
import { kmLabel } from '../rides';

/** Resolves null when the rider has thought better of it. */
export type Import = () => Promise<TrackImportResult | null>;

export function tellImported({ saved, dedup, distanceM, pointCount }: TrackImportResult): void {
  if (dedup) return showToast({ text: 'Уже загружен. Этот трек вы уже загружали', tone: 'info' });
  if (saved === false) return showToast({ text: TOO_SHORT, tone: 'danger' });
  const size =
    kmLabel(distanceM) ||
    (pointCount == null ? undefined : counted(pointCount, 'координата', 'координаты', 'координат'));
  openInfo({ title: '✓ Трек добавлен', body: size });
}

/** Asks where the rider's track of an event is to come from, and hands that import to `start`. */
export function chooseImport(eventId: Id, start: (work: Import) => Promise<unknown>): void {
  const path = apiPath`/events/${eventId}/participant-track/import`;

  function fromLink(url: string | null) {
    if (!/^https?:\/\//i.test(url ?? '')) {
      return showToast({ text: 'Нужна ссылка, начинающаяся с http:// или https://', tone: 'danger' });
    }
    return start(async () => {
      const result = await write.post<TrackImportResult | null>(path, { url });
      if (!result) throw noConnection();
      return result;
    });
  }

  const askLink = () =>
    openPrompt({
      title: 'Трек по ссылке',
      body: 'Вставьте ссылку на файл GPX, KML, TCX или FIT либо на страницу трека — например, https://tracks.example/track/12345',
      placeholder: 'https://…',
      confirmLabel: 'Загрузить',
      onConfirm: fromLink,
    });

  openActions({
    title: 'Загрузить трек',
    items: [
      {
        label: 'Файл GPX, FIT, KML или TCX',
        icon: 'document-outline',
        onPress: () => start(() => pickAndUploadTrack(path)),
      },
      { label: 'По ссылке', icon: 'link-outline', onPress: askLink },
    ],
  });
}
