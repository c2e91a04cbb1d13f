import { useCallback, useMemo, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { readFresh } from '@/core/api/readFresh';
import { listOf, type Sent } from '@/core/api/record';
import { newestWins } from '@/core/load/newestWins';
import { useFocusReading } from '@/core/load/screenFocus';
import { type DeskSource } from '@/organizer/create/desk/desk';
import { useDesk } from '@/organizer/create/desk/useDesk';

import { type RepriceCandidate, type Waitlist } from '../bookings/records';
import { editsOf, type TourEdits } from '../editors/form';
import { readBookings, readEvent } from '../frame/reads';
import { useStaffTeam } from '../staff/useStaffTeam';
import { type TourData } from './standing';

const readWaitlist = (
  id: string,
  before: Waitlist = { waitlist: [], canPromote: false, notLoaded: true },
): Promise<Waitlist> =>
  readFresh<Sent<Waitlist>>(apiPath`/events/${id}/waitlist`).then(
    ({ waitlist, canPromote }) => ({ waitlist: listOf(waitlist), canPromote: Boolean(canPromote) }),
    () => before,
  );

const tourSource = (id: string, loadTeam: () => Promise<void>): DeskSource<TourData, TourEdits> => ({
  async load(before) {
    const [event, bookings, waitlist] = await Promise.all([
      readEvent(id),
      readBookings(id, before?.bookings),
      readWaitlist(id, before?.waitlist),
      loadTeam(),
    ]);
    return { event, bookings, waitlist };
  },
  formOf: ({ event }, ...known) => editsOf(event, ...known),
});

/** The bookings made on older prices. Without an answer, nothing is offered. */
function useOutdated(id: string) {
  const [items, setItems] = useState<RepriceCandidate[]>([]);
  const [answers] = useState(newestWins);
  const read = useCallback(async () => {
    const counts = answers.ticket();
    const show = (shown: RepriceCandidate[]) => counts() && setItems(shown);
    try {
      const { items } = await readFresh<Sent<{ items: RepriceCandidate[] }>>(apiPath`/events/${id}/reprice`);
      show(listOf(items));
      return listOf(items);
    } catch (error) {
      show([]);
      throw error;
    }
  }, [id, answers]);
  const load = useCallback(() => read().catch((): RepriceCandidate[] => []), [read]);
  useFocusReading(read);
  return [items, load] as const;
}

/** All that the console knows of its tour. */
export function useTour(id: string) {
  const staff = useStaffTeam(id);
  const loadTeam = staff.reload;
  const [state, desk] = useDesk(useMemo(() => tourSource(id, loadTeam), [id, loadTeam]));
  const [outdated, loadOutdated] = useOutdated(id);
  return { ...state, id, desk, staff, outdated, loadOutdated };
}

export type Tour = ReturnType<typeof useTour> & { data: TourData; form: TourEdits };
