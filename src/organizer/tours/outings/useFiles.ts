import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { usePressLock } from '@/core/load/pressLock';
import { routePoints } from '@/events/page/routePoints';
import { routeSub } from '@/events/page/routeSub';
import { type FriendlyRoute } from '@/events/records/outing';
import { uploadTourPhoto } from '@/organizer/create/links/requests';
import { sendRoute } from '@/organizer/create/outing/form';
import { type OutingKind } from '@/organizer/create/outing/kinds';
import { pickCoverImage, pickGpxFile, showRouteError } from '@/organizer/create/outing/picking';
import { runAction, showToast, useAction } from '@/ui/sheets';

import { type RouteReply } from './source';

type Files = {
  eventId: string;
  route: FriendlyRoute | null;
  kind: OutingKind;
  setRoute: (route: FriendlyRoute | null) => void;
  setCover: (url: string) => void;
};

/** The route and the cover of an outing that exists, for `ExtrasCard`. Both go to the server at once. */
export function useFiles({ eventId, route, kind, setRoute, setCover }: Files) {
  const [routeBusy, locked] = usePressLock();
  const [coverBusy, run] = useAction();

  async function uploadGpx() {
    const picked = await pickGpxFile(kind);
    if (!picked) return;
    const { name, points, km } = picked;
    const reply: RouteReply = await sendRoute(eventId, picked);
    setRoute(reply?.route ?? { name, points, distanceKm: km });
    showToast(`Маршрут загружен: ${routeSub(points.length, km)}`);
  }
  async function deleteRoute() {
    await write.delete(apiPath`/events/${eventId}/friendly-route`);
    setRoute(null);
  }
  async function uploadCover() {
    const image = await pickCoverImage();
    if (image) setCover((await uploadTourPhoto(eventId, image)).url);
  }

  return {
    route: route && {
      title: route.name || kind.route,
      sub: routeSub(routePoints(route).length, route.distanceKm),
    },
    routeBusy,
    coverBusy,
    onRoute: () => void locked(uploadGpx).catch(showRouteError),
    onRouteRemove: () =>
      void runAction(deleteRoute, {
        confirm: {
          title: 'Удалить маршрут?',
          body: 'Участники больше не увидят трек на карте.',
          confirmLabel: 'Удалить',
          tone: 'danger',
        },
      }),
    onCover: () => void run(uploadCover, { phrase: 'загрузить фото' }),
  };
}
