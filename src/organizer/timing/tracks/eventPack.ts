import { useState } from 'react';

import { getToken } from '@/core/api/token';
import { usePressLock } from '@/core/load/pressLock';
import { boxOfList, widened } from '@/geo/bounds';
import { type LatLng } from '@/geo/distance';
import { downloadOfflinePack } from '@/maps/offline/download';
import { deleteOfflinePack, getOfflinePack } from '@/maps/offline/packs';
import { runAction, showToast } from '@/ui/sheets';

const MARGIN_DEG = 0.02;

/** The event's one offline map, whichever class or day it was cut around. */
export function useEventPack(eventId: string) {
  const [isStored, setStored] = useState(false);
  const [pct, setPct] = useState(0);
  const [downloading, whileDownloading] = usePressLock();

  const remove = () =>
    runAction(() => deleteOfflinePack(eventId).then(() => setStored(false)), {
      confirm: {
        title: 'Удалить офлайн-карту района?',
        body: 'Сейчас карты события работают без сети. После удаления понадобится интернет.',
        confirmLabel: 'Удалить',
        cancelLabel: 'Оставить',
        tone: 'danger',
      },
    });

  function download(points: readonly LatLng[]) {
    const box = boxOfList(points);
    if (!box) return showToast('Офлайн. Сначала загрузите трек на карту');
    const bbox = widened(box, MARGIN_DEG);
    const store = async () =>
      downloadOfflinePack({ eventId, bbox, token: await getToken(), onProgress: setPct });
    void whileDownloading(async () => {
      setPct(0);
      setStored(await runAction(store, { phrase: 'сохранить трек офлайн' }));
    });
  }

  return {
    isStored,
    /** null unless it is being downloaded. */
    pct: downloading ? pct : null,
    look: () => void getOfflinePack(eventId).then((pack) => setStored(pack !== null)),
    toggle: (points: readonly LatLng[]) => (isStored ? void remove() : download(points)),
  };
}
