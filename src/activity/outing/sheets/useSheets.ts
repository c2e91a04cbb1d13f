import { useRef, useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { type Id, listOf, type Sent } from '@/core/api/record';
import { useApi } from '@/core/load/useApi';
import { afterSheet, useAction } from '@/ui/sheets';

import { type RideMovie } from '../../film/records';
import { type RideMovieHandle } from '../../film/RideMovieCard';
import { type MyEventRide, type OutingRef } from '../../records';

type SheetName = 'share' | 'actions' | 'publish' | 'rename' | 'split' | 'coach';

/** Which of the outing's sheets is open, and which ride its actions are about. */
export function useSheets(outing: OutingRef) {
  const [current, open] = useState<SheetName | null>(null);
  const [chosenRide, chooseRide] = useState<Id | null>(null);
  const [isCardBusy, makeCard] = useAction();
  const [movie, onStatus] = useState<RideMovie | null>(null);
  const filmCard = useRef<RideMovieHandle>(null);
  const bound = useApi<Sent<{ rides: MyEventRide[] }>>(
    outing.isEvent ? apiPath`/events/${outing.eventId}/my-rides` : null,
    { onFocus: false },
  );
  const eventRides = listOf(bound.data?.rides);

  function openActions() {
    chooseRide(outing.rideId ?? (eventRides.length === 1 ? eventRides[0]!.id : null));
    open('actions');
  }

  return {
    current,
    open,
    chosenRide,
    chooseRide,
    eventRides,
    isCardBusy,
    makeCard,
    /** For the film's card, which tells of the film and shares it. */
    film: { ref: filmCard, onStatus },
    shareMovie: movie?.status === 'DONE' ? () => filmCard.current?.shareMovie() : undefined,
    /** Only while it is the open one: a work that ends late must not close the next sheet. */
    close: (sheet: SheetName) => open((now) => (now === sheet ? null : now)),
    openActions: !outing.isEvent || eventRides.length ? openActions : undefined,
    /** A row's press: its action runs when the sheet has gone. */
    fromSheet: (action: () => unknown) => () => {
      open(null);
      afterSheet(action);
    },
  };
}

export type Sheets = ReturnType<typeof useSheets>;
