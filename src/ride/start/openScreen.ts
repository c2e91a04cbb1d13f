import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { listOf, type Sent } from '@/core/api/record';
import { type MyEventsEntry } from '@/events/records/event';
import { locationService } from '@/platform/location/location';
import { getLiveEventId, getRecordingMeta, type RecordingTarget } from '@/recording';
import { openConfirm, showToast } from '@/ui/sheets';

import {
  contextOf,
  isEventTitle,
  isService,
  kindOf,
  likeliestContext,
  scopeFor,
  todaysEvents,
} from '../context';
import { eventOf, type EventReply } from '../knownEvents';
import { type Ride } from '../ride';
import { startRec } from './startRide';
import { SERVICE_RUNS, switchContext } from './switchContext';

const MINE = '/events/mine';

/** A start that was asked for does not wait longer for the list of today's events. */
const LIST_MS = 2500;
const START_MS = 25_000;

/** Everything that happens by itself when the screen opens. Returns the function that ends it. */
export function openScreen(ride: Ride): () => void {
  let isOpen = true;
  const running = getRecordingMeta();
  if (running) void reconcile(ride, running.target);
  void findPosition(ride, () => isOpen);

  let mayStart = ride.launch.autostart && !running;
  const start = (today: MyEventsEntry[]) => {
    if (!isOpen || !mayStart) return;
    mayStart = false;
    const likeliest = ride.launch.eventId ? null : likeliestContext(today);
    if (likeliest) ride.change({ context: likeliest });
    // Refused or failed: the rider gets the start button at once.
    void startRec(ride).then(() => ride.change({ awaitsStart: false }));
  };
  const show = (mine: Sent<{ events: MyEventsEntry[] }> | null | undefined) => {
    const today = todaysEvents(listOf(mine?.events), Date.now());
    if (isOpen) ride.change({ today });
    return today;
  };
  // Without a network the rider can still choose. A start by itself goes by a fresh list alone: its questions about an
  // event could not be answered, and meanwhile nothing would be recorded.
  show(api.peek(MINE));
  void api
    .get(MINE)
    .then(show)
    .catch(() => [])
    .then(start);
  if (ride.launch.eventId) start([]);
  const timers = [
    setTimeout(start, LIST_MS, []),
    setTimeout(() => ride.change({ awaitsStart: false }), START_MS),
  ];
  return () => {
    start([]); // the panel has promised that the recording goes on
    isOpen = false;
    timers.forEach(clearTimeout);
  };
}

/** Where the rider is, before the recording knows it. Asks for no permission. */
async function findPosition(ride: Ride, isOpen: () => boolean): Promise<void> {
  const steps = [() => locationService.lastKnown(3_600_000), () => locationService.current('balanced')];
  for (const step of steps) {
    if (!(await locationService.inUse.granted().catch(() => false))) return;
    const fix = await step().catch(() => null);
    if (!isOpen() || ride.state.get().reading.position) return;
    if (fix) ride.change({ region: { lat: fix.coords.latitude, lng: fix.coords.longitude } });
  }
}

/** The screen opened while a recording runs: is it the one that was asked for? */
async function reconcile(ride: Ride, target: RecordingTarget): Promise<void> {
  const { launch } = ride;
  if (!launch.eventId) return;
  if (isService(kindOf(target)) && launch.eventId !== target.eventId) return showToast(SERVICE_RUNS);
  if (isService(launch.kind) && launch.kind !== kindOf(target)) {
    // Switched over, the rider's own track would become everybody's route.
    return showToast({
      text: 'Сейчас идёт другая запись. Завершите её, чтобы начать служебную.',
      tone: 'danger',
    });
  }
  if (launch.eventId === target.eventId) return;
  const now = getLiveEventId() ? 'Сейчас трек пишется на другое событие.' : 'Сейчас идёт личная поездка.';
  const agreed = await openConfirm({
    title: 'Запись уже идёт',
    body: `${now} Переключить запись на «${launch.title ?? 'это событие'}»? Записанный трек сохранится.`,
    confirmLabel: 'Переключить',
    cancelLabel: 'Оставить как есть',
  });
  if (agreed) await switchContext(ride, contextOf(launch)); // a missing title is learnt
}

/** The recording knows its event by the id: its type decides whether engine hours and friends belong to the ride. */
export async function learnEvent(ride: Ride, eventId: string): Promise<void> {
  const event = eventOf(await api.get<EventReply | null>(apiPath`/events/${eventId}`));
  const { context } = ride.state.get();
  if (!event?.type || context.eventId !== eventId) return;
  const title = isEventTitle(context.title) ? context.title : event.title || context.title;
  ride.change({ context: { ...context, eventType: event.type, scope: scopeFor(event.type), title } });
}
