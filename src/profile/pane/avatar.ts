import { dropCache } from '@/core/api/client';
import { sendFiles } from '@/core/upload';
import { askPhoto } from '@/media/askPhoto';
import { withoutPlace } from '@/media/mediaPrep';
import { formFile } from '@/media/pick';

export const pickAvatar = () =>
  askPhoto({ quality: 0.9, refused: { title: 'Нужен доступ к фото', body: 'Без него не выбрать аватар.' } });

export async function uploadAvatar(photo: Parameters<typeof formFile>[0]): Promise<void> {
  // A PNG holds no place, and may have no background.
  const avatar =
    photo.mimeType === 'image/png'
      ? formFile(photo)
      : { uri: await withoutPlace(photo.uri), name: 'avatar.jpg', type: 'image/jpeg' };
  await sendFiles('/profile/avatar', { avatar }, { refusal: 'Ошибка загрузки' });
  dropCache('/profile');
}
