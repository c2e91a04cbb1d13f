// None of these fails: a refusal is told to the rider, and the list is shorter.
import { pendingMedia, pickDocument, pickMedia, shoot } from '@/media/pick';
import { showToast } from '@/ui/sheets';

import { type ChatAttachmentDraft, MEDIA_PER_MSG } from '../records';
import { documentDraft, mediaDraft, VIDEO_MAX_S, whyRefused } from './drafts';

// As it is: a GIF that was saved anew stands still, and a photo is made smaller before it is sent.
const WANTED = { videos: true, quality: 1, maxVideoSec: VIDEO_MAX_S };

function isAccepted(draft: ChatAttachmentDraft): boolean {
  const text = whyRefused(draft);
  if (text) showToast({ text, tone: 'danger' });
  return !text;
}

async function chosen(failure: string, choose: () => Promise<ChatAttachmentDraft[]>) {
  try {
    return (await choose()).filter(isAccepted);
  } catch {
    showToast({ text: failure, tone: 'danger' });
    return [];
  }
}

export const pickFromLibrary = (limit = MEDIA_PER_MSG): Promise<ChatAttachmentDraft[]> =>
  chosen('Не получилось открыть галерею.', async () => {
    const refused = { title: 'Нужен доступ к медиатеке', body: 'Без него не приложить фото и видео.' };
    const items = await pickMedia({ ...WANTED, refused, limit: Math.max(1, limit) });
    return items.slice(0, limit).map(mediaDraft);
  });

export const takeWithCamera = (): Promise<ChatAttachmentDraft[]> =>
  chosen('Не получилось открыть камеру.', async () => {
    const refused = { title: 'Нужен доступ к камере', body: 'Чтобы снять фото или видео для сообщения.' };
    const item = await shoot({ ...WANTED, refused });
    return item ? [mediaDraft(item)] : [];
  });

/** What was shot when Android had ended the app behind the camera. */
export const takenMeanwhile = (): Promise<ChatAttachmentDraft[]> =>
  chosen('Снимок для чата не сохранился.', async () => {
    const item = await pendingMedia();
    return item ? [mediaDraft(item)] : [];
  });

export const pickFile = (): Promise<ChatAttachmentDraft[]> =>
  chosen('Не получилось открыть файлы.', async () => {
    const file = await pickDocument();
    return file ? [documentDraft(file)] : [];
  });
