import { dropCache } from '@/core/api/client';
import { sendFiles } from '@/core/upload';
import { formFile, pickPhoto, type PickedMedia } from '@/media/pick';
import { openInfo, showToast } from '@/ui/sheets';

/** Null when there is nothing to send; where that needs a word, the rider has been told. */
export async function pickAvatar(): Promise<PickedMedia | null> {
  const photo = await pickPhoto({
    quality: 0.9,
    refused: { title: 'Нужен доступ к фото', body: 'Без него не выбрать аватар.' },
  }).catch(() => {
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

export async function uploadAvatar(photo: Parameters<typeof formFile>[0]): Promise<void> {
  await sendFiles(
    '/profile/avatar',
    { avatar: formFile(photo, 'avatar.jpg') },
    { refusal: 'Ошибка загрузки' },
  );
  dropCache('/profile');
}
