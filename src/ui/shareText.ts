import { shareText as handOver } from '@/platform/media/shareText';

import { showToast } from './sheets';

/** Opens the share sheet with a text; a link to the app's web site comes from `webLink`. Never rejects. */
export async function shareText(text: string, title?: string): Promise<void> {
  try {
    if ((await handOver(text, title)) === 'copied') showToast('Скопировано');
  } catch {
    showToast({ text: 'Не удалось поделиться', tone: 'danger' });
  }
}
