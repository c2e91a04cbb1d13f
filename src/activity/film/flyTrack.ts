import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { readFresh } from '@/core/api/readFresh';
import { listOf } from '@/core/api/record';
import { isOnEarth } from '@/geo/place';
import { isBrk } from '@/geo/track';

import { type MyEventResult, type OutingRecord, type RidePoint } from '../records';
import { type FilmOwner, readPath, type RideMediaItem } from './records';

/** What the fly-over page is given. */
export type FlyTrackPayload = {
  title: string;
  media: Pick<RideMediaItem, 'kind' | 'url' | 'takenAt'>[];
  points: RidePoint[];
};

const FLY_MAX_POINTS = 2400;

/** Every k-th point, the breaks and the end, in as few digits as the page needs: it all goes in one script. */
export function flyPoints(points: readonly RidePoint[]): RidePoint[] {
  const step = Math.max(1, Math.ceil(points.length / FLY_MAX_POINTS));
  return points
    .filter((point, i) => i % step === 0 || isBrk(point) || i === points.length - 1)
    .map(({ lat, lng, ele, t, brk }) => ({
      lat: Number(Number(lat).toFixed(5)),
      lng: Number(Number(lng).toFixed(5)),
      ...(Number.isFinite(ele) && { ele: Math.round(ele!) }),
      ...(t && { t }),
      ...(isBrk({ brk }) && { brk }),
    }));
}

/** The outing's screen has just read it. */
const known = async <Reply>(path: string): Promise<Reply> => api.peek<Reply>(path) ?? readFresh<Reply>(path);

async function sourceOf(owner: FilmOwner): Promise<FlyTrackPayload> {
  if (owner.eventId) {
    const { points, event, dayN } = await known<MyEventResult>(readPath(owner, 'my-result')!);
    return {
      title: (event?.title || 'Событие') + (dayN ? ` · день ${dayN}` : ''),
      media: [],
      points: listOf(points),
    };
  }
  if (!owner.rideId) return { title: '', media: [], points: [] };
  const { points, note } = await known<OutingRecord>(apiPath`/rides/${owner.rideId}`);
  const items = await api.get<RideMediaItem[]>(readPath(owner, 'media')!).catch(() => null); // it flies without them
  return {
    title: note || 'Поездка',
    media: listOf(items).map(({ kind, url, takenAt }) => ({ kind, url, takenAt: takenAt ?? null })),
    points: listOf(points),
  };
}

/** Fails with a message for the rider. */
export async function loadFlyTrack(owner: FilmOwner): Promise<FlyTrackPayload> {
  const source = await sourceOf(owner);
  if (source.points.length < 2) throw new Error('В этой поездке нет GPS-трека');
  return { ...source, points: flyPoints(source.points).filter(isOnEarth) };
}
