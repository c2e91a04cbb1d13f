import { router } from 'expo-router';
import { useCallback, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { type ApiError } from '@/core/api/error';
import { write } from '@/core/api/write';
import { newReading } from '@/core/load/again';
import { newestWins } from '@/core/load/newestWins';
import { useReadAgain, useScreenFocus } from '@/core/load/screenFocus';
import { uploadFile } from '@/profile/documents/upload';
import { buildRoute } from '@/ui/buildRoute';
import { useErrorToast } from '@/ui/screen/useErrorToast';
import { runAction, showToast, useAction } from '@/ui/sheets';

import { type EventWeatherDay, type ForecastDay, loadEventWeather } from '../weather/eventDays';
import { type EventScreenContext } from './context';
import { openPayment } from './payment';
import { type EventAndMe, lastEvent, readEvent, workplaceOf } from './readEvent';
import { regError } from './regError';
import { useMapPack } from './useMapPack';
import { ensureWaiver } from './waiver';

/** The page's first frame. Whoever works at the event does not see the page, unless he has asked for it. */
function firstFrame(id: string, stays: boolean): EventAndMe | null {
  const last = lastEvent(id);
  return last && (stays || !workplaceOf(last.viewer, id)) ? last : null;
}

/** Behind the scanner of a single post, too, lies the list of posts. */
function goToWork(id: string, workplace: string): void {
  const posts = apiPath`/marshal/checkpoints?id=${id}`;
  const isScanner = workplace.startsWith('/marshal/') && workplace !== posts;
  router.replace(isScanner ? posts : workplace);
  if (isScanner) router.push(workplace);
}

function useEvent(id: string, stays: boolean) {
  const [loaded, setLoaded] = useState(() => firstFrame(id, stays));
  const [error, setError] = useState<Error | null>(null);
  const [weather, setWeather] = useState<EventWeatherDay[] | null>(null);
  const [answers] = useState(newestWins);
  const [reading] = useState(() => newReading(() => lastEvent(id) !== null));

  const load = useCallback(
    async (isAgain: boolean) => {
      const counts = answers.ticket();
      function show(read: EventAndMe | null, failure: Error | null): boolean {
        if (!counts()) return false;
        const workplace = read && !stays && workplaceOf(read.viewer, id);
        if (workplace) {
          goToWork(id, workplace);
          return true;
        }
        // What the page shows may be newer than the last reply.
        setLoaded((now) => (failure && now) || read);
        setError(failure);
        if (read) void loadEventWeather(read.event).then((days) => days.length > 0 && setWeather(days));
        return true;
      }
      await reading
        .follow(async () => show(await readEvent(id), null))
        .catch((failure: Error) => isAgain || show(lastEvent(id), failure));
    },
    [id, stays, answers, reading],
  );
  const loadData = useCallback(() => load(false), [load]);

  useScreenFocus(
    useCallback(() => {
      void loadData();
      // A late answer must not send a marshal on from whatever screen he has opened meanwhile.
      return () => answers.forget();
    }, [loadData, answers]),
  );
  useReadAgain(reading, () => load(true));
  // Out on the trail, the page of an hour ago with its buttons is worth more than a word about the network.
  useErrorToast(loaded && error, 'обновить');

  /** What the page knows better than any load that is still on its way. */
  const change = (part: Partial<EventAndMe>) => {
    answers.forget();
    setLoaded((now) => now && { ...now, ...part });
  };
  const retry = () => {
    setError(null);
    void loadData();
  };
  return { loaded, error, weather, loadData, change, retry };
}

/**
 * An event and the rider's part in it, for as long as its screen stands. `ctx` is null until they are known. Who works
 * there is sent on to his work, unless he `stays`.
 */
export function useEventContext(id: string, stays = false) {
  const { loaded, error, weather, loadData, change, retry } = useEvent(id, stays);
  const [regLoading, setRegLoading] = useState(false);
  const [forecastDay, setForecastDay] = useState<ForecastDay | null>(null);
  const [uploadingPayment, upload] = useAction();
  const pack = useMapPack(id, loaded?.event);
  if (!loaded) return { ctx: null, error, retry };

  const { event, viewer, profile, myReg, myRsvp } = loaded;
  const path = apiPath`/registrations/${myReg?.id ?? ''}`;

  async function deleteRegistration() {
    setRegLoading(true);
    await write.delete(path).finally(() => setRegLoading(false));
    change({ myReg: null });
    await loadData();
  }

  const ctx: EventScreenContext = {
    id,
    event,
    profile,
    myReg,
    myRsvp,
    weather,
    forecastDay,
    setForecastDay,
    ...pack,
    regLoading,
    setRegLoading,
    uploadingPayment,
    loadData,
    ensureWaiver,
    myRole: viewer.role ?? null,
    canEdit: viewer.canEdit === true || viewer.role === 'ORGANIZER',
    profileComplete: !profile || Boolean(profile.name),
    setMyReg: (registration) => change({ myReg: registration }),
    setMyRsvp: (answer) => change({ myRsvp: answer }),
    regError(failure) {
      regError(failure);
      // A refusal: the last place is gone, or an earlier press got through and its answer was lost on the way.
      if ((failure as ApiError).status) void loadData();
    },
    payRegistration: () =>
      openPayment(event, myReg, (file) =>
        upload(() => uploadFile(`${path}/payment-doc`, file).then(loadData), {
          done: '✓ Чек загружен. Модератор проверит документ об оплате',
        }),
      ),
    cancelReg: () =>
      void runAction(deleteRegistration, {
        confirm: {
          title: 'Отменить регистрацию?',
          body: 'Стартовый взнос не возвращается, а ваш стартовый номер будет освобождён и может быть занят другим участником.',
          confirmLabel: 'Отменить регистрацию',
          cancelLabel: 'Назад',
          tone: 'danger',
        },
      }),
    openMaps() {
      if (event.locationLat && event.locationLng) buildRoute(event.locationLat, event.locationLng);
      else showToast('Маршрут. У события не указаны координаты места сбора');
    },
  };
  return { ctx, error, retry };
}
