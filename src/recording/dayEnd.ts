import { notices } from '@/platform/notices/notices';

import { guarded } from './bridges';
import { type FinishResult } from './records';
import { slot } from './state';
import { finishActiveRecording, finishingId } from './trackDelivery';

const isSaved = (result: FinishResult): boolean =>
  'queued' in result || ('res' in result && result.res?.saved !== false);

let running = false;

/** Ends a recording that runs into the next day: it was forgotten, or should be two rides. */
export async function autoStopDayEnd(): Promise<void> {
  if (running || !slot.live || slot.live.id === finishingId()) return;
  running = true;
  try {
    const result = await guarded('day-end-stop', () => finishActiveRecording());
    if (!isSaved(result)) return;
    notices.show({
      title: 'Запись завершена',
      body: 'Наступил новый день — запись остановлена, трек сохранён.',
    });
  } catch {
    // Neither sent nor queued: the ride is still on the disk, and the next start of the app offers it.
  } finally {
    running = false;
  }
}
