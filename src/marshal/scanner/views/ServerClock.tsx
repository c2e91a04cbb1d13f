import { useEffect, useState } from 'react';

import { fmtClock } from '@/core/time/clock';
import { Column } from '@/ui/layout';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { nowMs } from '../../queue/clock';

/** The server's time. It ticks when that clock does, so that two marshals read the same second. */
export function useServerNow(everyMs: number): number {
  const [now, setNow] = useState(nowMs);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    const wait = () => {
      timer = setTimeout(
        () => {
          setNow(nowMs());
          wait();
        },
        everyMs - (nowMs() % everyMs),
      );
    };
    wait();
    return () => clearTimeout(timer);
  }, [everyMs]);
  return now;
}

export const ServerClock = () => (
  <Column gap={0}>
    <Txt kind="micro" color={C.mu2} maxFontSizeMultiplier={1.2}>
      Время сервера
    </Txt>
    <Txt kind="h1" maxFontSizeMultiplier={1.2} style={T.text.num}>
      {fmtClock(useServerNow(1000))}
    </Txt>
  </Column>
);
