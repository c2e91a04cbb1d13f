import { dropBuffer, removeMyPosition, sendHeartbeat, switchTransmit, uplinkArm, uplinkDisarm } from './live';
import { type RecordingTarget } from './records';
import { holds, rideNow, slot, transmits } from './state';
import { updateActiveMeta } from './trackStore';
import { startLiveWatchdog } from './watchdog';

// Who may see the rider live: the rider decides, also in mid-ride.

/** The rider's own switch. Answers whether the organiser sees the rider now. */
export async function setLiveTransmit(on: boolean): Promise<boolean> {
  const { live } = slot;
  if (!live?.eventId) return false;
  if (!on) {
    if (live.transmit) switchTransmit(live, false);
    return false;
  }
  if (live.transmitRevoked) return false;
  if (live.transmit) return true;
  switchTransmit(live, true);
  live.lastFlush = rideNow(live);
  startLiveWatchdog();
  await uplinkArm().catch(() => false);
  await sendHeartbeat();
  return holds(live) && live.transmit;
}

/** Moves the running recording to another event, or to none. */
export function retargetLive(eventId: string | null, target?: RecordingTarget | null): void {
  const { live } = slot;
  const to = eventId || null;
  if (!live || (to === live.eventId && !target)) return;
  const from = live.eventId;
  dropBuffer(live);
  if (live.uplink) uplinkDisarm(live);
  live.eventId = to;
  live.target = target
    ? { ...target, transmit: live.transmit }
    : { ...live.target, kind: to ? 'participant' : 'ride', eventId: to };
  void updateActiveMeta({ target: live.target });
  if (from && from !== to) void removeMyPosition(from, live.owner);
  if (!transmits(live)) return;
  startLiveWatchdog();
  void uplinkArm();
}
