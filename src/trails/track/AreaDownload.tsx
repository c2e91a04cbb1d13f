import { router } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';
import { getToken } from '@/core/api/token';
import { useLoad } from '@/core/load/load';
import { useOnReturn } from '@/core/load/screenFocus';
import { createStore, useStore } from '@/core/state/store';
import { getBounds } from '@/geo/bounds';
import { downloadAreaPack } from '@/maps/offline/download';
import { gridKeyFor } from '@/maps/offline/gridKey';
import { getOfflinePack } from '@/maps/offline/packs';
import { type MapLine } from '@/maps/view/types';
import { type Box } from '@/platform/map/surface.types';
import { Button } from '@/ui/controls/Button';
import { runAction } from '@/ui/sheets';
import { HUE } from '@/ui/theme';

const DETAILED_ZOOM = 14;

/** Percent by the area's key. A download goes on when its page is left, and the page finds it again. */
const running = createStore<Readonly<Record<string, number>>>({});

async function download(bbox: Box, key: string): Promise<void> {
  if (key in running.get()) return; // the second tap of a double one
  const onProgress = (percent: number) => running.set((now) => ({ ...now, [key]: percent }));
  onProgress(0);
  try {
    await downloadAreaPack({ bbox, maxzoom: DETAILED_ZOOM, token: await getToken(), onProgress });
  } finally {
    running.set(({ [key]: _, ...others }) => others);
  }
}

/** The map around the track, for a day without a network. */
export function AreaDownload({ lines }: { lines: readonly MapLine[] }) {
  const bbox = getBounds(...lines.map(({ points }) => points ?? []));
  return bbox && <DownloadButton bbox={bbox} area={gridKeyFor(bbox, DETAILED_ZOOM)} />;
}

function DownloadButton({ bbox, area }: { bbox: Box; area: string }) {
  const percent = useStore(running)[area];
  const pack = useLoad(area, async (show) => show(await getOfflinePack(area)));
  useOnReturn(pack.reload);

  if (percent !== undefined)
    return <Button look="plain" busy label={`Скачиваем район: ${percent}%`} onPress={() => {}} />;
  if (pack.data) {
    return (
      <Button
        look="tinted"
        color={HUE.green}
        icon="cloud-done"
        label="Район скачан"
        onPress={() => router.navigate(apiPath`/offline-map?id=${area}`)}
      />
    );
  }
  const start = () =>
    runAction(() => download(bbox, area), { phrase: 'скачать офлайн-карту' }).then(pack.reload);
  return (
    <Button look="plain" icon="download-outline" label="Скачать район офлайн" onPress={() => void start()} />
  );
}
