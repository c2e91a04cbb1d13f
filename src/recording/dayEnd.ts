import { notices } from '@/platform/notices/notices';

import { guarded } from './bridges';
import { recorder } from './recorderLink';
import { type FinishResult } from './records';
import { type LiveState, movingMs, movingUntilLastPoint, rideNow, slot } from './state';
import { finishActiveRecording, type FinishDetails, finishingId } from './trackDelivery';

const isSaved = (result: FinishResult): boolean =>
  'queued' in result || ('res' in result && result.res?.saved !== false);

/** The ride was over with its last point, however much later anybody notices. */
function endAtLastPoint(live: LiveState, now: number): FinishDetails {
  const last = live.fullTrack.at(-1);
  if (!last) return {};
  const since = (live.paused ? live.pauseStart : now) - Date.parse(last.t);
  return {
    endedAt: last.t,
    movingTimeS: Math.round(movingUntilLastPoint(movingMs(live, now), since) / 1000),
  };
}

let running = false;

/** Ends a recording that runs into the next day: it was forgotten, or should be two rides. */
export async function autoStopDayEnd(): Promise<void> {
  if (running || !slot.live || slot.live.id === finishingId()) return;
  if (slot.live.cut) return recorder().stopLiveTransmission(); // it stays on the disk, and its rider is asked
  running = true;
  const end = endAtLastPoint(slot.live, rideNow());
  try {
    const result = await guarded('day-end-stop', () => finishActiveRecording(end));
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
