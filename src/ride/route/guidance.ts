import { haptic } from '@/platform/device/haptics';
import { isLiveActive } from '@/recording';
import { createGuide, type GuideUpdate } from '@/recording/guide/follow';
import {
  getActiveGuide,
  getGuideLast,
  guideUpdate,
  setActiveGuide,
  setScreenFeeds,
  speakGuide,
} from '@/recording/guide/voice';
import { showToast } from '@/ui/sheets';

import { isService } from '../context';
import { type Ride, type RideState } from '../ride';
import { clearRideRoute, getRideRoute, saveRideRoute } from './handover';
import { hasRoute, type RideRoute } from './route';

const SECOND_BUZZ_MS = 600;

/** A race's course is drawn, but finding the way is part of the race. */
const guidedPoints = ({ kind, context, route }: RideState) =>
  !isService(kind) && context.eventType !== 'RACE' && hasRoute(route) ? route.pts : null;

function takeOver(ride: Ride): void {
  const kept = getRideRoute();
  const { reading, route } = ride.state.get();
  // An event's route is asked for again: the recording may be for another event by now.
  if (!kept || kept.src === 'event' || !reading.recording || hasRoute(route)) return;
  ride.change({ route: { pts: kept.pts, cps: kept.cps, src: kept.src } });
}

/**
 * Gives every route its guide for as long as the screen is there. With `handsOver` both outlive the screen while the
 * recording runs. Returns the function that ends it.
 */
export function keepGuide(ride: Ride, handsOver: boolean): () => void {
  let guided: RideRoute['pts'] | null | undefined;
  let hasSaved = false;

  const follow = () => {
    const now = ride.state.get();
    const pts = guidedPoints(now);
    if (pts !== guided) {
      guided = pts;
      const kept = handsOver ? getRideRoute() : null;
      const guide = pts && ((kept?.pts === pts && kept.guide) || createGuide(pts));
      setActiveGuide(guide);
      return ride.change({ guide, update: null }); // and comes here again
    }
    if (!handsOver) return;
    const saves = now.reading.recording && hasRoute(now.route);
    if (saves) saveRideRoute({ ...now.route, guide: now.guide });
    else if (hasSaved || !now.reading.recording) clearRideRoute();
    hasSaved = saves;
  };

  if (handsOver) takeOver(ride);
  const unsubscribe = ride.state.subscribe(follow);
  follow();
  return () => {
    unsubscribe();
    if (handsOver && isLiveActive()) return;
    clearRideRoute();
    if (getActiveGuide() === ride.state.get().guide) setActiveGuide(null);
  };
}

function announce(update: GuideUpdate): void {
  const { event, laps } = update;
  if (!event) return;
  speakGuide(update);
  if (event === 'off') {
    haptic('warning');
    setTimeout(haptic, SECOND_BUZZ_MS, 'warning');
    return;
  }
  haptic(event === 'joined' ? 'selection' : 'success');
  if (event === 'joined') showToast('Вы на маршруте — ведём');
  if (event === 'lap') showToast(laps > 1 ? `Круг ${laps} пройден` : 'Круг пройден');
  if (event === 'finish') showToast('Маршрут пройден! Запись продолжается');
}

/** While the rider sees the screen, it tells the guide where he is; at other times the recorder does. */
export function feedGuide(ride: Ride): () => void {
  const { guide, reading } = ride.state.get();
  if (getActiveGuide() !== guide) setActiveGuide(guide); // another ride screen has lain over this one
  setScreenFeeds(true);
  const last = getGuideLast();
  if (last) ride.change({ update: { ...last, event: null } }); // it was announced when it happened

  let fed = { guide, position: last ? reading.position : null };
  const feed = () => {
    const { guide, reading } = ride.state.get();
    const { position } = reading;
    if (guide === fed.guide && position === fed.position) return;
    fed = { guide, position };
    const update = guide && position && guideUpdate(position.lat, position.lng);
    if (!update) return;
    ride.change({ update });
    announce(update);
  };
  const unsubscribe = ride.state.subscribe(feed);
  feed();
  return () => {
    unsubscribe();
    setScreenFeeds(false);
  };
}
