/*
 * Turns the rider's choice of camera, gallery or file into one shape that the upload accepts. JPEG
 * files and photos pass through withoutPlace first, while other files keep their original address.
 */
import { withoutPlace } from '@/media/mediaPrep';
import { pickDocument, pickPhoto, shoot } from '@/media/pick';

import { type DocumentKind } from './kinds';
import { type PickedFile } from './upload';

export type Source = 'camera' | 'gallery' | 'file';

/** null when the rider cancels or refuses the permission. */
export async function pickFrom(source: Source, kind: DocumentKind): Promise<PickedFile | null> {
  if (source === 'file') {
    const file = await pickDocument(['application/pdf', 'image/*']);
    if (!file) return null;
    const { uri, fileName, mimeType } = file;
    return { fileUri: mimeType === 'image/jpeg' ? await withoutPlace(uri) : uri, fileName, mimeType };
  }
  // Only the camera path asks for cropping. Each path brings its own text for a refused
  // permission.
  const photo = await (source === 'camera'
    ? shoot({
        quality: 0.8,
        crop: true,
        refused: { title: 'Нужен доступ к камере', body: 'Без него не сфотографировать документ.' },
      })
    : pickPhoto({
        quality: 0.8,
        refused: { title: 'Нужен доступ к фото', body: 'Без него не выбрать снимок документа.' },
      }));
  if (!photo) return null;
  const fileUri = await withoutPlace(photo.uri);
  // The name is made from the kind and the current time in milliseconds, for example
  // MEDICAL_1700000000000.jpg.
  return { fileUri, fileName: `${kind}_${Date.now()}.jpg`, mimeType: 'image/jpeg' };
}
