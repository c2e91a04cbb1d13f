import { type Sent } from '@/core/api/record';
import { type IconName } from '@/ui/Icon';

/** A short video that the server has cut from several riders' posts. It is published only if all of them allow it. */
export type MontageRecord = Sent<{
  videoUrl: string;
  status: 'PENDING_CONSENT' | 'CONSENTED' | 'PUBLISHED' | 'REJECTED_BY_ADMIN';
  /** Anything but "PENDING" and "DENY" is a yes. */
  myConsent: string;
}>;

export const REFUSED_COLOR = '#e0584a';

type Verdict = { icon: IconName; color: string; text: string };
const no = (text: string): Verdict => ({ icon: 'close-circle', color: REFUSED_COLOR, text });
const yes = (text: string): Verdict => ({ icon: 'checkmark-circle', color: '#4caf7d', text });

/** Where it stands; null while the rider's answer is awaited. */
export function decidedText({ status, myConsent }: MontageRecord): Verdict | null {
  if (myConsent === 'PENDING' && status === 'PENDING_CONSENT') return null;
  if (myConsent === 'DENY') return no('Вы отказались. Ваши видео не будут использованы в этой публикации.');
  if (status === 'PUBLISHED') return yes('Reels опубликован в официальном аккаунте. Спасибо!');
  if (status === 'REJECTED_BY_ADMIN') return no('Публикация отменена модератором.');
  if (status === 'CONSENTED') return yes('Вы разрешили публикацию. Reels ждёт модерации.');
  return yes('Вы разрешили публикацию. Ждём решения остальных авторов.');
}
