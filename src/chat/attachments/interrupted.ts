import { router } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';
import { keptTexts } from '@/core/state/kept';
import { showToast } from '@/ui/sheets';

import { withAssets } from '../composer/draft';
import { chatOf } from '../conversation/unsent';
import { takenMeanwhile } from './pick';

/**
 * The chat whose camera is open. Android may end the app behind the camera, and hands the shot to the next start. It
 * tells nothing of who has asked: a document's photo is simply taken again.
 */
const chatAtCamera = () => keptTexts<string>('camera')('chat');

export function atCamera<Taken>(chatId: string, take: () => Promise<Taken>): Promise<Taken> {
  const noted = chatAtCamera();
  noted.write(chatId);
  return take().finally(() => noted.write(null));
}

/** Once for each start. */
export async function takeUpShot(): Promise<void> {
  const noted = chatAtCamera();
  const chatId = await noted.read();
  if (chatId === null) return;
  noted.write(null);
  const taken = await takenMeanwhile();
  if (!taken.length) return;
  chatOf(chatId).draft.set((draft) => withAssets(draft, taken));
  showToast({
    text: 'Снимок ждёт в чате',
    tone: 'info',
    action: { label: 'Открыть', onPress: () => router.navigate(apiPath`/chat/${chatId}`) },
  });
}
