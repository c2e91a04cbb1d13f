import { apiPath } from '@/core/api/apiPath';
import { api, type ApiError } from '@/core/api/client';
import { listOf, type Id, type Sent } from '@/core/api/record';
import { onOwnerChange } from '@/core/api/token';
import { poll } from '@/core/load/polling';
import { type Kept, keptTexts } from '@/core/state/kept';
import { type LatLng } from '@/geo/distance';
import { scanGpx } from '@/geo/scanGpx';
import { straightened } from '@/geo/track';
import { keptTrail } from '@/maps/offline/areaLayer';
import { readText } from '@/media/files';
import { pickDocument } from '@/media/pick';
import { haptic } from '@/platform/device/haptics';
import { readTrack } from '@/trails/readTrack';
import { openInfo, showError, showToast } from '@/ui/sheets';

import { type Ride } from '../ride';
import { type RideContext } from '../state';
import { hasRoute, NO_ROUTE, type RideRoute, type RouteCheckpoint, routeToOverlay } from './route';

// Where the route to follow comes from.

const ON_THE_MAP = 'Маршрут на карте — светлый пунктир';

const show = (ride: Ride, pts: RideRoute['pts'], src: RideRoute['src']) =>
  ride.change({ route: { ...ride.state.get().route, pts: straightened(pts), src } });

export const dropRoute = (ride: Ride): void => show(ride, [], null);

type ReferenceTrack = Sent<{ enabled: boolean; points: LatLng[]; checkpoints: RouteCheckpoint[] }>;
type EventKey = Pick<RideContext, 'eventId' | 'eventType' | 'classId'>;

const AGAIN_MS = 60_000;

/** The last replies, by their path: a ride's screen that is opened again in the forest has nobody to ask. */
const courses = new Map<string, RideRoute | null>();
type KeptCourse = { path: string; course: RideRoute };
/** The newest of them: the system may end the app in the forest, too. */
let kept: Kept<KeptCourse> | null = null;
const keptCourse = () => (kept ??= keptTexts<KeptCourse>('routes')('event'));
onOwnerChange(() => {
  courses.clear();
  kept = null;
});

const isSameLine = (a: RideRoute['pts'], b: RideRoute['pts']) =>
  a.length === b.length && a.every(({ lat, lng }, i) => lat === b[i]!.lat && lng === b[i]!.lng);

function courseOf(reply: ReferenceTrack, isRace: boolean, last: RideRoute | null): RideRoute | null {
  const pts = straightened(listOf(reply.points));
  if (isRace ? reply.enabled !== true : !hasRoute({ pts })) return null;
  // The same line stays the same object: its guide knows how far the rider has come.
  const line = last && isSameLine(last.pts, pts) ? last.pts : pts;
  return { pts: line, cps: isRace ? listOf(reply.checkpoints) : [], src: 'event' };
}

/** Any other refusal may be a busy server's or a public Wi-Fi's: it says nothing of the route. */
const hasNone = ({ status }: ApiError) => status === 404;

/** A race's course replaces any route; another event's leaves alone what the rider has chosen. Returns its end. */
export function showEventRoute(ride: Ride, { eventId, eventType, classId }: EventKey): () => void {
  const { route } = ride.state.get();
  const own = route.src === 'event' ? NO_ROUTE : route.cps.length ? { ...route, cps: [] } : route;
  ride.change({ route: own });
  if (!eventId) return () => {};

  const isRace = eventType === 'RACE';
  const path = isRace
    ? apiPath`/events/${eventId}/reference-track` + (classId ? apiPath`?classId=${classId}` : '')
    : apiPath`/events/${eventId}/route`;
  let last = courses.get(path) ?? null;
  const take = (course: RideRoute | null, isFirst: boolean) => {
    const { src } = ride.state.get().route;
    if (src === 'event') ride.change({ route: course ?? own });
    else if (course && (isRace || (src === null && isFirst))) ride.change({ route: course });
  };
  let wanted = true;
  if (last) take(last, true);
  else
    void keptCourse()
      .read()
      .then((left) => {
        if (!wanted || courses.has(path) || left?.path !== path) return;
        last = left.course;
        take(last, true);
      });

  const end = poll(
    async () => {
      const reply = await api.get<ReferenceTrack | null>(path).catch((error: ApiError) => {
        if (!hasNone(error)) throw error;
        return {};
      });
      if (!reply || !wanted) return;
      end();
      const course = courseOf(reply, isRace, last);
      courses.set(path, course);
      if (course || last) keptCourse().write(course && { path, course });
      take(course, !last); // or the rider has taken it off the map since
    },
    () => AGAIN_MS,
  );
  return () => {
    wanted = false;
    end();
  };
}

async function lineOfTrack(id: Id) {
  try {
    return routeToOverlay((await readTrack(id))?.track);
  } catch (error) {
    const kept = (error as ApiError).status ? null : await keptTrail(id);
    if (!kept) throw error;
    return routeToOverlay({ route: kept.lines, points: kept.preview });
  }
}

/** The track that the screen was opened for. Returns its end. */
export function showLaunchTrack(ride: Ride): () => void {
  let wanted = true;
  const id = ride.launch.communityTrack;
  if (id)
    lineOfTrack(id).then(
      (pts) => wanted && pts && show(ride, pts, 'community'),
      () => {},
    );
  return () => void (wanted = false);
}

export async function followCommunityTrack(ride: Ride, id: Id): Promise<void> {
  try {
    const pts = await lineOfTrack(id);
    if (!pts) return showToast({ text: 'В этом треке нет маршрута для следования', tone: 'danger' });
    show(ride, pts, 'community');
    haptic('selection');
    showToast(ON_THE_MAP);
  } catch (error) {
    showError(error, 'загрузить трек');
  }
}

/** An earlier ride, chosen in the sheet. That closes only when there is something to follow. */
export async function followOwnRide(ride: Ride, id: Id): Promise<void> {
  try {
    const reply = await api.get<Sent<{ route: LatLng[][] }> | null>(apiPath`/rides/${id}/route`);
    const pts = routeToOverlay({ route: reply?.route });
    if (!pts) return showToast({ text: 'В этой поездке нет маршрута для следования', tone: 'danger' });
    ride.change({ choosingRoute: false });
    show(ride, pts, 'ride');
    showToast(ON_THE_MAP);
  } catch (error) {
    showError(error, 'загрузить поездку');
  }
}

const GPX_TYPES = ['application/gpx+xml', 'application/octet-stream', '*/*'];
/** An installation older than its script. */
const NO_PICKER = /native|getDocumentAsync|DocumentPicker|is not a function/i;

function tellFileFailure(message: string | undefined): void {
  if (message && NO_PICKER.test(message)) {
    openInfo({
      title: 'Будет в следующем обновлении',
      body: 'Загрузка GPX-маршрута появится после ближайшего обновления приложения.',
    });
  } else openInfo({ title: 'Не удалось загрузить', body: message || 'Ошибка чтения файла' });
}

/** Lets the rider pick a GPX file. */
export async function loadRoute(ride: Ride): Promise<void> {
  if (ride.state.get().readsFile) return;
  try {
    const file = await pickDocument(GPX_TYPES);
    if (!file?.uri) return;
    ride.change({ readsFile: true });
    const pts = scanGpx(await readText(file.uri), 'anyPoint');
    if (hasRoute({ pts })) return show(ride, pts, 'gpx');
    showToast({
      text: 'Трек не распознан. В файле нет точек маршрута (GPX trkpt/rtept/wpt).',
      tone: 'danger',
    });
  } catch (error) {
    tellFileFailure((error as Error | null)?.message);
  } finally {
    ride.change({ readsFile: false });
  }
}
