import { useEffect, useState } from 'react';

import { getToken } from '@/core/api/token';
import { usePressLock } from '@/core/load/pressLock';
import { haversineM } from '@/geo/distance';
import { downloadOfflinePack } from '@/maps/offline/download';
import { getOfflinePack } from '@/maps/offline/packs';
import { openInfo, showError } from '@/ui/sheets';

import { type EventRecord } from '../records/event';
import { type MapPack } from './context';

const NONE: MapPack = { status: 'none', pct: 0 };
const DONE: MapPack = { status: 'done', pct: 100 };

/** An event that is moved further than this leaves its map behind. */
const LEFT_BEHIND_M = 5000;

/** The offline map of an event's area, and its one button. */
export function useMapPack(eventId: string, event?: EventRecord) {
  const [lat, lng] = [Number(event?.locationLat), Number(event?.locationLng)];
  const [mapPack, setMapPack] = useState(NONE);
  const [, once] = usePressLock();

  useEffect(() => {
    getOfflinePack(eventId).then(
      (pack) => {
        const isLeft = pack?.place && lat && lng && haversineM(pack.place, { lat, lng }) > LEFT_BEHIND_M;
        if (pack) setMapPack(isLeft ? NONE : DONE);
      },
      () => {},
    );
  }, [eventId, lat, lng]);

  async function download() {
    const onProgress = (pct: number) => setMapPack({ status: 'downloading', pct });
    onProgress(0);
    try {
      const place = lat && lng ? { lat, lng } : undefined;
      await downloadOfflinePack({ eventId, place, token: await getToken(), onProgress });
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
