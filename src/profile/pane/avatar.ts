import { dropCache } from '@/core/api/client';
import { sendFiles } from '@/core/upload';
import { askPhoto } from '@/media/askPhoto';
import { formFile } from '@/media/pick';

export const pickAvatar = () =>
  askPhoto({ quality: 0.9, refused: { title: 'Нужен доступ к фото', body: 'Без него не выбрать аватар.' } });

export async function uploadAvatar(photo: Parameters<typeof formFile>[0]): Promise<void> {
  await sendFiles(
    '/profile/avatar',
    { avatar: formFile(photo, 'avatar.jpg') },
    { refusal: 'Ошибка загрузки' },
  );
  dropCache('/profile');
}
