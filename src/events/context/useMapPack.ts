import { useEffect, useState } from 'react';

import { getToken } from '@/core/api/token';
import { usePressLock } from '@/core/load/pressLock';
import { downloadOfflinePack } from '@/maps/offline/download';
import { getOfflinePack } from '@/maps/offline/packs';
import { openInfo, showError } from '@/ui/sheets';

import { type MapPack } from './context';

const NONE: MapPack = { status: 'none', pct: 0 };
const DONE: MapPack = { status: 'done', pct: 100 };

/** The offline map of an event's area, and its one button. */
export function useMapPack(eventId: string) {
  const [mapPack, setMapPack] = useState(NONE);
  const [, once] = usePressLock();

  useEffect(() => {
    getOfflinePack(eventId).then(
      (pack) => pack && setMapPack(DONE),
      () => {},
    );
  }, [eventId]);

  async function download() {
    const onProgress = (pct: number) => setMapPack({ status: 'downloading', pct });
    onProgress(0);
    try {
      await downloadOfflinePack({ eventId, token: await getToken(), onProgress });
      setMapPack(DONE);
    } catch (error) {
      setMapPack(NONE);
      showError(error, 'скачать офлайн-карту');
    }
  }

  function onDownloadMap() {
    if (mapPack.status !== 'done') return void once(download);
    openInfo({
      title: 'Офлайн-карта',
      body: 'Район события скачан — карты работают без сети. Удалить можно в профиле → «Офлайн-карты».',
    });
  }

  return { mapPack, onDownloadMap };
}
