import { haptic } from '@/platform/device/haptics';
import { getLiveEventId, isLiveActive, retargetLive } from '@/recording';
import { showToast } from '@/ui/sheets';

import { isService, rideTarget } from '../context';
import { type Ride } from '../ride';
import { type RideContext } from '../state';
import { ensureConsent } from './consent';

/** Points the running recording at something else. false when it did not take. */
export function retarget(context: RideContext): boolean {
  try {
    retargetLive(context.eventId, rideTarget(context));
    if (getLiveEventId() === context.eventId) return true;
  } catch {
    // Told below.
  }
  showToast({
    text: 'Не удалось переключить. Запись продолжается в прежнем контексте — попробуйте ещё раз.',
    tone: 'danger',
  });
  return false;
}

export const SERVICE_RUNS = {
  text: 'Идёт служебная запись. Эталон маршрута нельзя перенацелить — остановите запись.',
  tone: 'danger',
} as const;

/** Records for this from now on, or from the next start. What is recorded so far goes along. */
export async function switchContext(ride: Ride, context: RideContext): Promise<void> {
  await ride.closePicker();
  ride.look();
  const { kind, reading, context: before } = ride.state.get();
  const take = () => {
    ride.change({ context });
    haptic('selection');
  };
  if (!reading.recording) return take();
  if (isService(kind)) return showToast(SERVICE_RUNS);
  if (context.eventId === getLiveEventId()) {
    return ride.change({ context: { ...context, classId: before.classId } }); // the list does not know the class
  }
  if (context.eventId && !(await ensureConsent(context.eventId, context.scope))) return;
  // While the question was open the ride may have ended, or been pointed elsewhere.
  if (ride.state.get().context.eventId !== before.eventId) return;
  if (!isLiveActive() || retarget(context)) take();
}
