import { useState } from 'react';

import { usePressLock } from '@/core/load/pressLock';
import { routeSub } from '@/events/page/routeSub';
import { haversineM } from '@/geo/distance';
import { scanGpx } from '@/geo/scanGpx';
import { readText } from '@/media/files';
import { pickDocument, pickPhoto } from '@/media/pick';
import { showError, showToast } from '@/ui/sheets';

import { type CoverImage } from '../links/requests';
import { type PickedRoute } from './form';
import { type OutingKind } from './kinds';

export const NO_TRACK = 'В файле нет точек трека. Нужен GPX-файл с треком';

export function routeOfGpx(text: string, name: string): PickedRoute {
  const points = scanGpx(text, 'track');
  if (!points.length) throw new Error(NO_TRACK);
  const metres = points.reduce((sum, point, i) => (i ? sum + haversineM(points[i - 1]!, point) : 0), 0);
  return { name, points, km: Math.round(metres / 100) / 10 };
}

/** null after a cancel. */
export async function pickGpxFile({ route }: OutingKind): Promise<PickedRoute | null> {
  const file = await pickDocument(['application/gpx+xml', 'text/xml', 'application/xml', '*/*']);
  return file && routeOfGpx(await readText(file.uri), file.fileName || route);
}

/** A file without a track is no lost connection. */
export function showRouteError(error: unknown): void {
  if ((error as Error).message === NO_TRACK) showToast({ text: NO_TRACK, tone: 'danger' });
  else showError(error);
}

export const pickCoverImage = (): Promise<CoverImage | null> => pickPhoto({ quality: 0.85 });

/** The route and the cover of an outing that does not exist yet: they are kept until it does. `card` is for `ExtrasCard`. */
export function useAttachments(kind: OutingKind, setCover: (image: CoverImage) => void) {
  const [route, setRoute] = useState<PickedRoute | null>(null);
  const [routeBusy, locked] = usePressLock();

  async function pickGpx() {
    try {
      const picked = await pickGpxFile(kind);
      if (picked) setRoute(picked);
    } catch (error) {
      showRouteError(error);
    }
  }

  const card = {
    route: route && { title: route.name, sub: routeSub(route.points.length, route.km) },
    routeBusy,
    onRoute: () => void locked(pickGpx),
    onRouteRemove: () => setRoute(null),
    onCover: () =>
      void pickCoverImage().then(
        (image) => image && setCover(image),
        (error) => showError(error, 'выбрать фото'),
      ),
  };
  return { route, card };
}
