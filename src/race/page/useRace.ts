import { router } from 'expo-router';
import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { type Sent } from '@/core/api/record';
import { useOnReturn } from '@/core/load/screenFocus';
import { useApi } from '@/core/load/useApi';
import { sortClasses } from '@/events/classes';
import { type EventScreenContext } from '@/events/context/context';

import { type StartList } from '../course/records';
import { useRegistration } from '../registration/useRegistration';
import { type Generation, raceDays } from '../rules/days';
import { regDayState } from '../rules/regState';
import { startPosition } from '../rules/start';

/** A race as its rider meets it at this moment: what every block of either page is drawn from. */
export function useRace(ctx: EventScreenContext, generation: Generation) {
  const { id, event, myReg } = ctx;
  const days = raceDays(event, generation);
  const day = days.startListDay;

  // The first generation shows festivals too, which have no start.
  const mayStart = Boolean(myReg?.id) && (generation === 2 || event.type === 'RACE');
  const list = useApi<Sent<{ startList: StartList }>>(
    mayStart ? apiPath`/events/${id}/start-list?day=${day}` : null,
  );
  const start = startPosition(day, list.data?.startList, myReg?.id);

  const [look, setLook] = useState(1);
  const lookAgain = () => setLook((n) => n + 1);
  useOnReturn(lookAgain);

  return {
    ctx,
    event,
    days,
    start,
    /** Grows at every return and every pull: the results are then read again. */
    look,
    ...useRegistration(ctx, generation),
    /** For a pull: the start list may have been published meanwhile. */
    async reload() {
      lookAgain();
      await Promise.all([ctx.loadData(), list.reload()]);
    },
    classes: sortClasses(event.classes),
    /** null for a rider who is not registered. */
    mine: myReg
      ? { reg: myReg, ...regDayState(event, myReg, days, { generation, published: start.published }) }
      : null,
    openStartList: () =>
      router.navigate({
        pathname: '/event/start-list/[id]',
        params: { id, day, mine: String(myReg?.startNumber ?? '') },
      }),
  };
}

export type Race = ReturnType<typeof useRace>;
export type RaceProps = { race: Race };
/** For the blocks that only a registered rider sees. */
export type EntrantProps = RaceProps & { mine: NonNullable<Race['mine']> };
