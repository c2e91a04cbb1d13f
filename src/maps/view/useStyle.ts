import { useEffect, useEffectEvent, useState } from 'react';

import { useMapStyle } from '@/core/api/mediaHosts';
import { useLoad } from '@/core/load/load';

import { imageryFor, requestedStyle } from '../mapStyles';
import { offlineSatUrl, offlineStyleIfNeeded, styleViaLocalServer } from '../offline/packStyles';
import { reportMap, tryStyleFallback, useStyleOrCopy } from './styleFallback';
import { type OstraMapProps } from './types';
import { usePackInView } from './usePackInView';

const LOAD_LIMIT_MS = 12_000;
const OVERLAY_LIMIT_MS = 8000;

type Wish = Pick<OstraMapProps, 'mapStyle' | 'offlineKey' | 'satUrl' | 'theme'> & {
  relief: boolean;
  satellite: boolean;
  /** What the map looks at. */
  view: Parameters<typeof usePackInView>[0];
};

/** The style that the map draws now, and what happens when it does not load. */
export function useStyle({ mapStyle, offlineKey, satUrl, theme, relief, satellite, view }: Wish) {
  const around = usePackInView(mapStyle ? null : view, offlineKey);
  const styleOfKey = usePack(offlineKey, offlineStyleIfNeeded);
  const styleAround = usePack(around, (key) => styleViaLocalServer(key, { dark: theme === 'dark' }));
  const packStyle = styleOfKey ?? styleAround;
  const packArchive = usePack(offlineKey || around, offlineSatUrl);
  const wanted = requestedStyle({ mapStyle, packStyle, theme, relief });
  // Documents pass through untouched: only an address of ours is looked up.
  const requested = useMapStyle(wanted as string);
  const style = useStyleOrCopy(requested);
  const [loaded, setLoaded] = useState(false);
  const [waited, setWaited] = useState(false);

  const giveUp = useEffectEvent(() => {
    if (loaded) return;
    reportMap('not_loaded_12s', style, theme);
    void tryStyleFallback(requested, 'timeout');
  });
  useEffect(() => {
    const overlay = setTimeout(() => setWaited(true), OVERLAY_LIMIT_MS);
    const limit = setTimeout(() => giveUp(), LOAD_LIMIT_MS);
    return () => {
      clearTimeout(overlay);
      clearTimeout(limit);
    };
  }, []);

  return {
    style,
    imagery: satellite ? imageryFor({ satUrl, packArchive, mapStyle, packStyle }) : [],
    isCovered: !loaded && !waited,
    onLoad: () => setLoaded(true),
    onFail: () => {
      reportMap('fail', style, theme);
      void tryStyleFallback(requested, 'fail');
    },
  };
}

/** What the phone's offline pack of this key offers. */
function usePack<T>(key: string | null | undefined, ask: (key: string) => Promise<T | null>): T | null {
  const { data } = useLoad<T | null>(key || null, async (show) => show(await ask(key!)));
  return data ?? null;
}
