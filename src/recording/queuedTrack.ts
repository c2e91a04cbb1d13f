import { haversineM } from '@/geo/distance';

import { startOf } from './clock';
import {
  type ActiveRecordingMeta,
  type CutOff,
  type DeviceSnapshot,
  type PendingTrack,
  type PendingTrackBrief,
  type RecordingTarget,
  type TrackNote,
  type TrackPoint,
} from './records';
import { movingUntilLastPoint, STANDING_MS } from './state';

export type StoredRecording = {
  meta: ActiveRecordingMeta;
  points: TrackPoint[];
  /** By the rider: it waits to be sent, not to be continued. */
  ended?: boolean;
  /** Some of its points cannot be read: however few the rest are, the ride is not an empty one. */
  unread?: boolean;
};

export const PERSONAL: RecordingTarget = { kind: 'ride', eventId: null };

/** The time in motion from the first point to the last. */
function movingAlong(points: TrackPoint[]): number {
  let sum = 0;
  for (let i = 1; i < points.length; i++) {
    const gap = Date.parse(points[i]!.t) - Date.parse(points[i - 1]!.t);
    sum += Math.min(Math.max(0, gap), STANDING_MS);
  }
  return sum;
}

/** How many points came before the cut; 0 when its last one cannot be read. */
export const countUntil = ({ lastT }: CutOff, points: TrackPoint[]): number =>
  points.findIndex(({ t }) => t === lastT) + 1;

/** Without what came when the rider may long have been at home. */
function untilCut({ meta, points }: StoredRecording): StoredRecording {
  const { cut } = meta;
  if (!cut) return { meta, points };
  const end = countUntil(cut, points);
  return { meta: { ...meta, ...cut }, points: end ? points.slice(0, end) : points };
}

export type Told = { signedIn: string | null; device: DeviceSnapshot | null; now: number };

/** A recording that was cut off, as a finished ride: it ended with its last point. */
export function trackFromDisk(stored: StoredRecording, { signedIn, device, now }: Told): PendingTrack {
  const { meta, points } = untilCut(stored);
  const endedAt = points.findLast((point) => point.t)?.t ?? new Date(now).toISOString();
  const endTs = Date.parse(endedAt);
  const startTs = startOf(meta.startTs ?? now, Date.parse(points[0]?.t ?? endedAt));
  const countedTo = Math.max(endTs, meta.pauseStart ?? 0); // `pausedMs` may hold time after the last point
  const counted = movingUntilLastPoint(countedTo - startTs - (meta.pausedMs ?? 0), countedTo - endTs);
  // By a clock that was wrong the figures may say anything.
  const most = movingAlong(points);
  const movingMs = counted > 0 ? Math.min(counted, most) : most;
  return {
    ...(meta.target ?? PERSONAL),
    id: meta.id,
    owner: meta.owner ?? signedIn,
    points,
    startedAt: new Date(startTs).toISOString(),
    endedAt,
    ...(movingMs > 0 && { movingTimeS: Math.round(movingMs / 1000) }),
    device,
  };
}

/** A longer hop is the phone's mistake, not a way. */
const LONGEST_HOP_M = 10_000;

export function trackKm(points: TrackPoint[]): number {
  let metres = 0;
  for (let i = 1; i < points.length; i++) {
    if (points[i]!.brk === 'pause') continue;
    const hop = haversineM(points[i - 1]!, points[i]!);
    if (hop < LONGEST_HOP_M) metres += hop;
  }
  return metres / 1000;
}

export const trackTitle = ({ title, name, note }: PendingTrack): string | null =>
  title || name || note || null;

const SAYS: Record<number, string> = {
  200: 'Слишком короткая запись — сервер такие не сохраняет',
  401: 'Нужно войти в аккаунт заново',
  403: 'Нет доступа: вы не участник этого события',
  404: 'Событие или класс не найдены',
  413: 'Трек слишком большой для отправки',
};

/** Why delivery gave up on a track, for its rider. */
export function failReason({
  lastStatus,
  lastError,
}: Pick<PendingTrack, 'lastStatus' | 'lastError'>): string {
  if (/too_short|not_saved|не сохранил/i.test(lastError ?? '')) return SAYS[200]!;
  if (!lastStatus) return 'Не удалось отправить: связь обрывалась слишком много раз';
  if (lastStatus >= 500) return 'Сервер не отвечал слишком долго';
  return SAYS[lastStatus] ?? (lastError || `Сервер ответил ошибкой ${lastStatus}`);
}

export function noteOf(track: PendingTrack): TrackNote {
  const { points, owner, queuedAt, lastError, requeued, vehicleLog } = track;
  return {
    owner,
    queuedAt,
    lastError,
    requeued,
    vehicleLog,
    id: track.id,
    kind: track.kind ?? 'ride',
    eventId: track.eventId ?? null,
    title: trackTitle(track),
    startedAt: track.startedAt ?? points.find((point) => point.t)?.t ?? null,
    endedAt: track.endedAt ?? points.findLast((point) => point.t)?.t ?? null,
    points: points.length,
    km: Math.round(trackKm(points) * 10) / 10,
    attempts: track.attempts ?? 0,
    lastStatus: track.lastStatus ?? null,
  };
}

/** Newest first. */
export const byStart = (a: PendingTrackBrief, b: PendingTrackBrief): number => {
  const [one, other] = [a.startedAt ?? '', b.startedAt ?? ''];
  return one < other ? 1 : one > other ? -1 : 0;
};
