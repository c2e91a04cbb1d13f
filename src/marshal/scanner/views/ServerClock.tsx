import { useCallback, useEffect, useState } from 'react';

import { useInSight } from '@/core/load/screenFocus';
import { fmtClock } from '@/core/time/clock';
import { Column } from '@/ui/layout';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { nowMs } from '../../queue/clock';

/** Tells the server's time when that clock ticks, so that two marshals read the same second. */
function followClock(everyMs: number, tell: (now: number) => void): () => void {
  let timer: ReturnType<typeof setTimeout>;
  const tick = () => {
    const now = nowMs();
    tell(now);
    timer = setTimeout(tick, everyMs - (now % everyMs));
  };
  tick();
  return () => clearTimeout(timer);
}

/** Goes on below another screen: a marshal feels there, too, that his next line is due. */
export function useServerNow(everyMs: number): number {
  const [now, setNow] = useState(nowMs);
  useEffect(() => followClock(everyMs, setNow), [everyMs]);
  return now;
}

export function ServerClock() {
  const [now, setNow] = useState(nowMs);
  useInSight(useCallback(() => followClock(1000, setNow), []));
  return (
    <Column gap={0}>
      <Txt kind="micro" color={C.mu2} maxFontSizeMultiplier={1.2}>
        Время сервера
      </Txt>
      <Txt kind="h1" maxFontSizeMultiplier={1.2} style={T.text.num}>
        {fmtClock(now)}
      </Txt>
    </Column>
  );
}
