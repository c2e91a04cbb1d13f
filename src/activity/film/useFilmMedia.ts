import { useState } from 'react';

import { dropCache } from '@/core/api/client';
import { readFresh } from '@/core/api/readFresh';
import { listOf } from '@/core/api/record';
import { write } from '@/core/api/write';
import { useApi } from '@/core/load/useApi';
import { counted } from '@/core/text/numbers';
import { pickMedia } from '@/media/pick';
import { openInfo, useAction } from '@/ui/sheets';

import { sendBatch } from './batch';
import { type FilmOwner, itemPath, readPath, RIDE_MEDIA_MAX, type RideMediaItem } from './records';

/** The photos and videos of a film. */
export function useFilmMedia(owner: FilmOwner) {
  const path = readPath(owner, 'media');
  const list = useApi<RideMediaItem[]>(path, { onFocus: false });
  const items = listOf(list.data);
  const [busy, run] = useAction();
  const [progress, setProgress] = useState('');

  async function add() {
    const limit = Math.max(1, RIDE_MEDIA_MAX - items.length);
    const picked = await pickMedia({ videos: true, limit, quality: 0.85, exif: true, maxVideoSec: 30 });
    if (!picked.length) return;
    const before = list.data ?? (await readFresh<RideMediaItem[]>(path!).catch(() => null));
    // A picker may hand over more than it was asked for: those count as not loaded.
    const failures =
      (await sendBatch({ ...owner, before }, picked.slice(0, limit), setProgress)) +
      picked.slice(limit).length;
    setProgress('');
    await list.reload();
    if (!failures) return;
    openInfo({
      title: `Загружено ${picked.length - failures} из ${picked.length}`,
      body: `Не удалось загрузить ${counted(failures, 'файл', 'файла', 'файлов')}. Попробуйте ещё раз.`,
    });
  }

  async function remove({ id }: RideMediaItem) {
    await write.delete(itemPath(owner, id));
    if (path) dropCache(path);
    list.setData((now) => listOf(now).filter((item) => item.id !== id));
  }

  return {
    items,
    notLoaded: !list.data && Boolean(list.error),
    busy,
    progress,
    reload: list.reload,
    add: () => void run(add),
    remove: (item: RideMediaItem) => void run(() => remove(item), { phrase: 'убрать из фильма' }),
  };
}
