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

/** Restores a recording that the system cut off, or asks the rider what to do with it as soon as `canAsk` holds. */
export async function restoreInterruptedRide(canAsk: Promise<void>): Promise<void> {
  try {
    const found = await rehydrateActiveRecording();
    if (!found || !('orphan' in found)) return;
    const rider = await getOwnerId().catch(() => null);
    const { owner } = found.meta;
    // Somebody else's ride: it is queued for them and waits until they sign in.
    if (owner && rider && owner !== rider) await saveOrphanRecording();
    else void canAsk.then(() => askWhatToDo(found));
  } catch {
    // The recording stays on the disk, and the next start offers it again.
  }
}

function askWhatToDo({ distM, pointCount }: OrphanRecording): void {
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
        onPress: () => void saveOrphanRecording(),
      },
      {
        icon: 'trash-outline',
        label: 'Удалить запись',
        sub: 'Вернуть будет нельзя',
        tone: 'danger',
        onPress: () => void discardOrphanRecording(),
      },
    ],
    cancelLabel: 'Решу позже',
  });
}
