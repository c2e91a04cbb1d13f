import { router } from 'expo-router';

import { getOwnerId } from '@/core/api/token';
import { pointsText } from '@/geo/pointsText';
import {
  discardOrphanRecording,
  type OrphanRecording,
  rehydrateActiveRecording,
  resumeOrphanRecording,
  saveOrphanRecording,
} from '@/recording';
import { openActions, showToast } from '@/ui/sheets';

/**
 * The question can vanish without an answer: under another one, or with the sign-in. Then nothing would be recorded or
 * sent. Each call of what this returns asks again, until the rider has answered, if only that he will decide later.
 */
export function askUntilAnswered(canAsk: Promise<void>): () => Promise<void> {
  let asks = false;
  let settled = false;
  return async () => {
    if (asks || settled) return;
    asks = true;
    await restoreInterruptedRide(canAsk, (isSettled) => {
      asks = false;
      settled = isSettled;
    });
  };
}

/**
 * Restores a recording that the system cut off, or asks the rider what to do with it as soon as `canAsk` holds.
 * `onEnd` learns whether there is nothing more to ask.
 */
export async function restoreInterruptedRide(
  canAsk: Promise<void>,
  onEnd: (isSettled: boolean) => void = () => {},
): Promise<void> {
  try {
    const found = await rehydrateActiveRecording();
    if (!found || !('orphan' in found)) return onEnd(true);
    const rider = await getOwnerId().catch(() => null);
    const { owner } = found.meta;
    // Somebody else's ride: it is queued for them and waits until they sign in.
    if (owner && rider && owner !== rider) {
      await saveOrphanRecording();
      onEnd(false);
    } else void canAsk.then(() => askWhatToDo(found, onEnd));
  } catch {
    onEnd(false); // the recording stays on the disk, and the next call finds it again
  }
}

function askWhatToDo(orphan: OrphanRecording, onEnd: (isSettled: boolean) => void): void {
  const { distM, pointCount, meta } = orphan;
  let later = false;
  const km = ((distM ?? 0) / 1000).toFixed(1);
  openActions({
    title: 'Запись прервалась',
    subtitle: `Система закрыла приложение во время записи. Записано: ${km} км, ${pointsText(pointCount)} — они не потеряны.\nЕщё едете — продолжайте, поездка допишется в этот же трек.`,
    items: [
      {
        icon: 'play',
        label: 'Продолжить запись',
        sub: 'Дописать эту же поездку',
        onPress: async () => {
          try {
            await resumeOrphanRecording();
            showToast('Запись продолжена');
            router.navigate('/ride');
          } catch (error) {
            showToast({ text: (error as Error).message, tone: 'danger' }); // no matter of the network
          }
        },
      },
      {
        icon: 'download-outline',
        label: 'Финишировать и сохранить',
        onPress: saveOrphanRecording,
      },
      {
        icon: 'trash-outline',
        label: 'Удалить запись',
        sub: `${meta.cut ? 'И всё, что проехали после перерыва. ' : ''}Вернуть будет нельзя`,
        tone: 'danger',
        onPress: discardOrphanRecording,
      },
    ],
    cancelLabel: 'Решу позже',
    onCancel: () => (later = true),
    onGone: () => onEnd(later),
  });
}
