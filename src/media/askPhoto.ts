import { openInfo, showToast } from '@/ui/sheets';

import { type PickedMedia, pickPhoto } from './pick';

/** One photo of the gallery. Null when there is nothing to send; where that needs a word, the rider has been told. */
export async function askPhoto(options: Parameters<typeof pickPhoto>[0]): Promise<PickedMedia | null> {
  const photo = await pickPhoto(options).catch(() => {
    openInfo({
      title: 'Не удалось открыть фото',
      body: 'iOS не отдал файл — такое бывает с фото из iCloud. Попробуйте другое фото или скриншот.',
    });
    return null;
  });
  if (!photo || photo.uri) return photo;
  showToast({
    text: 'Не удалось получить фото. Галерея вернула пустой результат. Попробуйте другое фото.',
    tone: 'danger',
  });
  return null;
}
