import { serial } from '@/core/state/serial';
import { device } from '@/platform/device/device';

import { batteryNow, isLowPower } from './device';
import { rememberLiveSource, switchLiveSource } from './engines';
import { owedFarewells, sayFarewell } from './farewells';
import { removeMyPosition } from './live';
import { ask, riderToken } from './requests';
import { isGoing, slot } from './state';

const PATH = '/recordings/active';
const TIMEOUT_MS = 10_000;
/** One after the other: a ping that arrives after the farewell would let the server wake this phone for ever. */
const inOrder = serial();

const tellServer = () =>
  inOrder(async () => {
    const { live } = slot;
    const token = live && (await riderToken(live));
    if (!token || !isGoing(live)) return null;
    const body = {
      kind: live.target.kind || 'ride',
      eventId: live.eventId,
      engine: live.liveSource ? 'live' : 'legacy',
      os: device.osName,
      low: isLowPower(),
      batt: batteryNow(),
    };
    return ask('POST', PATH, { token, body, timeoutMs: TIMEOUT_MS }, async (reply) => ({
      live,
      liveSource: ((await reply.json()) as { liveSource?: unknown } | null)?.liveSource,
    }));
  });

/** Tells the server that this phone records, and follows its answer about the location engine. Never throws. */
export async function pingActiveRecording(): Promise<void> {
  const answer = await tellServer().catch(() => null); // the next ping comes with the next return to the app
  if (typeof answer?.liveSource !== 'boolean') return;
  await rememberLiveSource(answer.liveSource);
  await switchLiveSource(answer.live, answer.liveSource);
}

/** Tells the server that this phone records no longer for the rider. */
export const clearActiveRecordingPing = (rider: string | null): Promise<void> =>
  inOrder(() =>
    // The next recording has told the server of itself, or is about to.
    sayFarewell(null, { rider, path: PATH, timeoutMs: TIMEOUT_MS, isBack: () => true }),
  ).catch(() => {});

/** What the server could not be told when a ride ended, or the rider hid himself. Never throws. */
export async function sendFarewells(): Promise<void> {
  const owed = await owedFarewells();
  await Promise.all(
    owed.map(({ owner, eventId }) =>
      eventId === null ? clearActiveRecordingPing(owner) : removeMyPosition(eventId, owner),
    ),
  );
}
