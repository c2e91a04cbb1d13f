import { newUuid } from '@/platform/device/uuid';
import { backgroundTasks } from '@/platform/location/backgroundTasks';
import { locationService } from '@/platform/location/location';
import { rideActivity } from '@/platform/native/rideActivity';

import { showActivity } from './activity';
import { aheadSince, startOf } from './clock';
import { screenOnMin } from './device';
import {
  BACKGROUND_LOCATION_TASK,
  handleFixes,
  restoreAndroidFeed,
  startLegacyEngine,
  stopLeftoverTask,
} from './engines';
import { heightReference } from './fixes';
import { restorePause } from './pause';
import { type StoredRecording } from './queuedTrack';
import { askForLocation, gpsStartError, rollBack, setGoing } from './recorder';
import { type ActiveRecordingMeta } from './records';
import {
  buildLiveState,
  clockNow,
  dayEndOf,
  entering,
  fillSlot,
  isGoing,
  type LiveState,
  progressOf,
  slot,
} from './state';
import { discardOrphanRecording, saveOrphanRecording } from './trackDelivery';
import { readActive, resumeActiveTail, updateActiveMeta } from './trackStore';
import { startBgFlushListener } from './watchdog';

// The system may end the app in the middle of a ride. What then?

/** A recording that was cut off and does not go on by itself: the rider decides. */
export type OrphanRecording = {
  orphan: true;
  meta: ActiveRecordingMeta;
  pointCount: number;
  distM: number;
};
export type ResumedRecording = { resumed: true; pointCount: number };

const orphan = (meta: ActiveRecordingMeta, points: number): OrphanRecording => ({
  orphan: true,
  meta,
  pointCount: meta.cut?.count ?? points,
  distM: meta.cut?.distM ?? meta.distM ?? 0,
});

/** After so long, with a flat battery in between, the rider may be at home. */
const LONG_AGO_MS = 3_600_000;

/** The recording as it was at its last write. */
export function rebuild(
  { meta, points }: StoredRecording,
  { foregroundOnly, scrBaseMin }: { foregroundOnly: boolean; scrBaseMin: number },
  phoneNow: number,
): LiveState {
  const target = meta.target ?? { kind: 'ride', eventId: null };
  const last = points.at(-1) ?? null;
  const lastTs = Math.max(Date.parse(last?.t ?? '') || 0, meta.pauseStart ?? 0);
  const aheadMs = aheadSince(meta.aheadMs, lastTs, phoneNow);
  const now = phoneNow - (aheadMs ?? 0);
  const firstTs = Date.parse(points[0]?.t ?? '');
  const live = buildLiveState(
    {
      id: meta.id,
      // A recorded route names its event, too, but its rider is not shown there.
      eventId: target.kind === 'participant' ? (target.eventId ?? null) : null,
      transmit: target.transmit !== false,
      target,
      startTs: firstTs ? startOf(meta.startTs, firstTs) : meta.startTs,
      owner: meta.owner ?? null,
      foregroundOnly,
      scrBaseMin,
    },
    now,
  );
  live.aheadMs = aheadMs;
  live.fullTrack = points;
  live.prevPt = last;
  live.lastEle = last?.ele ?? null;
  live.eleRef = heightReference(points);
  live.distM = meta.distM ?? 0;
  live.silentM = meta.silentM ?? 0;
  live.gainM = meta.gainM ?? 0;
  live.lossM = meta.lossM ?? 0;
  live.maxKmh = meta.maxKmh ?? 0;
  live.pausedMs = meta.pausedMs ?? 0;
  // The figures are written after their points: a kill in between leaves them one write behind.
  const counted = points[(meta.count ?? 0) - 1] ?? last;
  live.lastFixTs = live.heardTs = Math.max(
    live.startTs,
    Date.parse(counted?.t ?? '') || 0,
    meta.pauseStart ?? 0,
  );
  live.lastMovingTs = Math.max(now, live.lastFixTs); // after a flat battery the phone may be days behind
  // The day of the last point: the ride may have begun just before midnight, or by a wrong date.
  if (last) live.dayEndTs = Math.max(live.dayEndTs, dayEndOf(Date.parse(last.t) || 0));
  restorePause(live, meta, now);
  if (live.pendingBrk === 'pause') live.prevPt = null;
  live.cut = meta.cut ?? null;
  // The first new fix is measured against the last point.
  if (last && Number.isFinite(last.lat) && Number.isFinite(last.lng)) {
    live.filter.lastKept = { lat: last.lat, lng: last.lng, ts: Date.parse(last.t) || now };
  }
  return live;
}

const taskRuns = () => backgroundTasks.locationRuns(BACKGROUND_LOCATION_TASK).catch(() => false);

let recovering: Promise<OrphanRecording | ResumedRecording | null> | null = null;

/**
 * Looks for a recording that the end of the app has cut off. While the system still delivers fixes for it, it goes on
 * by itself. Throws, and changes nothing, when the disk cannot be read now.
 */
export function rehydrateActiveRecording(): Promise<OrphanRecording | ResumedRecording | null> {
  recovering ??= entering(recover).finally(() => (recovering = null));
  return recovering;
}

async function recover(): Promise<OrphanRecording | ResumedRecording | null> {
  if (slot.live) return slot.live.cut ? orphanOf(slot.live) : null;
  const found = await readActive();
  if (found?.ended) void saveOrphanRecording(); // the rider has ended it: there is nothing to ask
  const stored = found?.ended ? null : found;
  const runs = await taskRuns();
  slot.settled = true;
  if (!stored || !runs) {
    rideActivity.end();
    slot.early = [];
  }
  if (!stored) {
    if (runs) await stopLeftoverTask();
    return null;
  }
  const { meta, points } = stored;
  if (!runs) {
    if (points.length >= 2) return orphan(meta, points.length);
    if (!stored.unread) await discardOrphanRecording();
    return null;
  }

  const always = await locationService.always.granted().catch(() => false);
  const live = rebuild(stored, { foregroundOnly: !always, scrBaseMin: screenOnMin() }, Date.now());
  const last = points.at(-1);
  if (last && live.pendingBrk !== 'pause') live.lostCheckTs = Date.parse(last.t) || null;
  const early = slot.early;
  const lastTs = Date.parse(last?.t ?? '');
  // Android may wake the app with the last place that it remembers: the end of this very recording.
  const fresh = early.findLast(({ timestamp }) => (timestamp ?? 0) > lastTs);
  const now = fresh?.timestamp ?? clockNow(live);
  const isLongAgo = Math.abs(now - lastTs) > LONG_AGO_MS;
  if (last && isLongAgo && points.length >= 2 && !live.paused && now < live.dayEndTs) {
    live.cut ??= { ...progressOf(live), lastT: last.t, restId: newUuid() };
  }
  fillSlot(live);
  const opened = resumeActiveTail();
  if (live.cut) void updateActiveMeta({ cut: live.cut });
  // Before any wait: a newer fix would make these look like old ones, and they would be refused.
  handleFixes(early);
  await opened;
  await restoreAndroidFeed(live);
  if (!isGoing(live)) return null;
  if (live.cut) {
    startBgFlushListener();
    return orphanOf(live);
  }
  setGoing(live);
  showActivity(live);
  return { resumed: true, pointCount: live.fullTrack.length };
}

const orphanOf = ({ id, target, owner, startTs, cut, fullTrack }: LiveState) =>
  orphan({ id, target, owner, startTs, cut: cut! }, fullTrack.length);

/** The rider still rides: what has come in the meantime belongs to the recording. */
function join(live: LiveState): ResumedRecording {
  live.cut = null;
  void updateActiveMeta({ cut: undefined });
  setGoing(live);
  showActivity(live);
  return { resumed: true, pointCount: live.fullTrack.length };
}

/** The rider's "go on" for a recording that was cut off. What it throws says to the rider why that cannot be. */
export const resumeOrphanRecording = (): Promise<ResumedRecording> => entering(resumeOrphan);

async function resumeOrphan(): Promise<ResumedRecording> {
  if (slot.live?.cut) return join(slot.live);
  if (slot.live) return { resumed: true, pointCount: slot.live.fullTrack.length };
  const stored = await readActive().catch((cause) => {
    throw new Error('Не удалось прочитать запись', { cause });
  });
  if (!stored || stored.ended) throw new Error('Запись не найдена');
  const always = await askForLocation();

  const live = rebuild(stored, { foregroundOnly: !always, scrBaseMin: screenOnMin() }, Date.now());
  const pointCount = live.fullTrack.length;
  // Whatever the gap: nobody knows what was ridden while the rider was asked.
  if (pointCount && live.pendingBrk !== 'pause') live.pendingBrk = 'lost';
  live.cut = null;
  fillSlot(live);
  void updateActiveMeta({ ...progressOf(live), cut: undefined });
  await resumeActiveTail();
  try {
    await startLegacyEngine(live);
  } catch (cause) {
    rollBack(live); // the track stays on the disk
    throw gpsStartError(cause);
  }
  if (isGoing(live)) {
    setGoing(live);
    showActivity(live);
  }
  return { resumed: true, pointCount };
}
