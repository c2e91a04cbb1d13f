import { router } from 'expo-router';
import { useCallback, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { newestWins } from '@/core/load/load';
import { useScreenFocus } from '@/core/load/screenFocus';
import { uploadFile } from '@/profile/documents/upload';
import { buildRoute } from '@/ui/buildRoute';
import { runAction, showToast, useAction } from '@/ui/sheets';

import { type EventScreenContext } from './context';
import { openPayment } from './payment';
import { type EventAndMe, readEvent, workplaceOf } from './readEvent';
import { regError } from './regError';
import { useMapPack } from './useMapPack';
import { ensureWaiver } from './waiver';
import { type EventWeatherDay, type ForecastDay, loadEventWeather } from '../weather/eventDays';

function useEvent(id: string) {
  const [loaded, setLoaded] = useState<EventAndMe | null>(null);
  const [error, setError] = useState<Error | null>(null);
  const [weather, setWeather] = useState<EventWeatherDay[] | null>(null);
  const [answers] = useState(newestWins);

  const loadData = useCallback(async () => {
    const counts = answers.ticket();
    try {
      const read = await readEvent(id);
      if (!counts()) return;
      const workplace = workplaceOf(read.viewer, id);
      if (workplace) return router.replace(workplace);
      setLoaded(read);
      setError(null);
      void loadEventWeather(read.event).then((days) => days.length > 0 && setWeather(days));
    } catch (failure) {
      if (counts()) setError(failure as Error);
    }
  }, [id, answers]);

  useScreenFocus(
    useCallback(() => {
      void loadData();
      // A late answer must not send a marshal on from whatever screen he has opened meanwhile.
      return () => answers.forget();
    }, [loadData, answers]),
  );

  /** What the page knows better than any load that is still on its way. */
  const change = (part: Partial<EventAndMe>) => {
    answers.forget();
    setLoaded((now) => now && { ...now, ...part });
  };
  const retry = () => {
    setLoaded(null);
    setError(null);
    void loadData();
  };
  return { loaded, error, weather, loadData, change, retry };
}

/** An event and the rider's part in it, for as long as its screen stands. `ctx` is null until they are known. */
export function useEventContext(id: string) {
  const { loaded, error, weather, loadData, change, retry } = useEvent(id);
  const [regLoading, setRegLoading] = useState(false);
  const [forecastDay, setForecastDay] = useState<ForecastDay | null>(null);
  const [uploadingPayment, upload] = useAction();
  const pack = useMapPack(id);
  if (!loaded) return { ctx: null, error, retry };

  const { event, viewer, profile, myReg, myRsvp } = loaded;
  const path = apiPath`/registrations/${myReg?.id ?? ''}`;

  async function deleteRegistration() {
    setRegLoading(true);
    await api.delete(path).finally(() => setRegLoading(false));
    change({ myReg: null });
    await loadData();
  }

  const ctx: EventScreenContext = {
    ...{ id, event, profile, myReg, myRsvp, weather, forecastDay, setForecastDay, ...pack },
    ...{ regLoading, setRegLoading, uploadingPayment, loadData, ensureWaiver, regError },
    myRole: viewer.role ?? null,
    canEdit: viewer.canEdit === true || viewer.role === 'ORGANIZER',
    profileComplete: !profile || Boolean(profile.name),
    setMyReg: (registration) => change({ myReg: registration }),
    setMyRsvp: (answer) => change({ myRsvp: answer }),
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
