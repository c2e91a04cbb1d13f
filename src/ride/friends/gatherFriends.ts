/*
 * Turns a ride of one's own into a published outing that friends can be called to. After the rider
 * agrees, the outing is created, published and given consent, and only then is the recording
 * pointed at it and the ride's state changed. Progress lives in the closure of `friendsGatherer`,
 * so one returned function must serve repeated presses; a new one would start from nothing.
 */
import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { createEventOnce, type EventCreateState, newCreateState, stepOnce } from '@/events/createOnce';
import { type LatLng } from '@/geo/distance';
import { locationService } from '@/platform/location/location';
import { openConfirm, showError } from '@/ui/sheets';

import { contextOfEvent } from '../context';
import { type Ride } from '../ride';
import { retarget } from '../start/switchContext';

const TITLE = 'Групповой выезд';
const CITY_MS = 3000;
const NEXT_SHEET_MS = 300;

/**
 * The city is only a nicety, so it must not hold up or fail the outing: an error and a wait of
 * over 3 seconds both give null. The lookup itself is not cancelled, its late answer is just
 * ignored.
 */
async function cityAt(position: LatLng | null): Promise<string | null> {
  if (!position) return null;
  const late = new Promise<null>((resolve) => setTimeout(resolve, CITY_MS, null));
  const place = await Promise.race([locationService.placeOf(position).catch(() => null), late]);
  return place && (place.city || place.subregion || place.region);
}

async function outingHere(ride: Ride) {
  const { reading, region } = ride.state.get();
  // Without a fix the map's region stands in; without either, the coordinates stay undefined.
  const position = reading.position ?? region;
  return {
    title: TITLE,
    type: 'FRIENDLY',
    startDate: new Date().toISOString(),
    timezone: Intl.DateTimeFormat().resolvedOptions().timeZone || 'Europe/Moscow',
    city: (await cityAt(position)) || 'Поездка',
    locationLat: position?.lat,
    locationLng: position?.lng,
    isPrivate: true,
  };
}

/**
 * Makes an outing for friends out of a ride of one's own. A press after a failure goes on where the last one stopped:
 * there is one outing, published once.
 */
export function friendsGatherer(ride: Ride) {
  let creation: EventCreateState | null = null;

  async function create(): Promise<void> {
    // A state left by a failed press is taken up again. Once it holds an event, the place is not
    // looked up a second time.
    const state = (creation ??= newCreateState());
    const { id } = state.event ?? (await createEventOnce(state, await outingHere(ride)));
    await stepOnce(state, 'publish', () => write.post(apiPath`/events/${id}/publish`));
    await stepOnce(state, 'consent', () =>
      write.post(apiPath`/events/${id}/consent`, { scope: 'FRIENDLY_PEERS', granted: true }),
    );
    const outing = { id, type: 'FRIENDLY', title: TITLE };
    const context = contextOfEvent(outing);
    if (!retarget(context)) return; // nobody sees the rider yet: the next press tries this again
    // Cleared only after every step has succeeded, so the next press makes a new outing.
    creation = null;
    ride.change({ context, today: [outing, ...ride.state.get().today], gathering: false });
    // The gathering sheet is told to close first, and the next one opens 300 ms later.
    setTimeout(() => ride.change({ calling: true }), NEXT_SHEET_MS);
  }

  /** For the sheet's main button. */
  return async (): Promise<void> => {
    const agreed = await openConfirm({
      title: 'Позвать друзей',
      body: 'Создадим выезд и опубликуем его: друзья увидят событие и вашу живую позицию на карте.',
      confirmLabel: 'Создать и позвать',
    });
    if (!agreed) return;
    await create().catch((error) => showError(error, 'создать выезд'));
  };
}
