/*
 * Ends a recording and turns the outcome into what the rider sees. A track with fewer than two
 * points leads to a question about discarding it; otherwise the recorder finishes, and its result
 * becomes either a short message for service kinds or a summary in the ride's state. That summary
 * shows what the phone knows at once and is later corrected by the garage's answer and by news of
 * the delivery. `saving` in the ride's state keeps a second stop out, and the summary's `key` ties
 * late answers to the summary they belong to.
 */
import { api } from '@/core/api/client';
import { plural } from '@/core/text/numbers';
import { type GarageSummary } from '@/garage/records';
import { haptic } from '@/platform/device/haptics';
import {
  deliveries,
  discardRecording,
  finishActiveRecording,
  type FinishResult,
  getLiveStats,
  getLiveTrack,
  getRecordingMeta,
  isOnlyInMemory,
  type LiveStats,
  replyTo,
  type TrackPoint,
} from '@/recording';
import { openConfirm, openInfo, showError, showToast } from '@/ui/sheets';

import { isService, kindOf, PERSONAL } from '../context';
import { type Ride } from '../ride';
import { type RecordingKind } from '../state';
import { countsHours, FOREIGN } from '../vehicle';
import { answered, freshenHours, hoursFor, summaryOf, takesHours } from './summary';

/** The rider has held the stop button: the recording ends and goes to the server, or waits for a network. */
export async function stopAndSave(ride: Ride): Promise<void> {
  ride.look();
  const { reading, saving } = ride.state.get();
  const running = getRecordingMeta();
  if (!reading.recording || saving || !running) return;
  const track = getLiveTrack();
  if (track.length < 2) return askToDiscard(ride);

  const { target } = running;
  const kind = kindOf(target);
  // The name that was given to a ride of one's own. "Личная поездка" is none.
  const note = target.kind === 'ride' && target.title !== PERSONAL.title ? target.title : null;
  const stats = getLiveStats() ?? reading.stats; // sending may take a minute: it is no part of the ride
  ride.change({ saving: true });
  try {
    const result = await finishActiveRecording(note ? { note } : {});
    // Two outcomes mean that nothing was kept: the recorder had nothing to send, or the server
    // answered `saved: false`. The comparison is with false itself, so an answer without `saved`
    // counts as kept.
    if ('empty' in result || ('res' in result && result.res.saved === false)) {
      ride.exit();
      showToast({
        text: 'Поездка не сохранена. Слишком короткий маршрут — записывать нечего.',
        tone: 'danger',
      });
    } else if (isService(kind)) tellService(ride, kind, result, track.length);
    else openSummary(ride, result, track, stats);
  } catch (error) {
    // Finishing threw, yet the recording is still held in memory under its id. It is then handled
    // like a queued one, so the rider gets the message or the summary instead of an error.
    if (isOnlyInMemory(running.id)) {
      const result: FinishResult = { queued: true, id: running.id };
      if (isService(kind)) tellService(ride, kind, result, track.length);
      else openSummary(ride, result, track, stats);
      return;
    }
    // Without this the check of `saving` at the top would turn away every further press of the
    // stop button.
    ride.change({ saving: false });
    ride.look();
    showError(error, 'сохранить');
  }
}

async function askToDiscard(ride: Ride): Promise<void> {
  const agreed = await openConfirm({
    title: 'Прекратить запись?',
    body: 'GPS ещё не записал маршрут — сохранять нечего.',
    tone: 'danger',
    confirmLabel: 'Прекратить',
    cancelLabel: 'Продолжить запись',
  });
  // The first points may have come while the question was open.
  if (!agreed) return;
  // Two points are enough to save, so the consent to drop an empty track no longer applies and the
  // stop starts over with all its checks.
  if (getLiveTrack().length >= 2) return stopAndSave(ride);
  ride.change({ saving: true });
  await discardRecording().catch(() => {});
  ride.exit();
}

/**
 * The order of the cases matters: a result held only in memory can carry `queued` as well, so
 * missing room is tested before the missing network.
 */
function tellService(ride: Ride, kind: RecordingKind, result: FinishResult, points: number): void {
  ride.exit();
  if ('id' in result && isOnlyInMemory(result.id)) {
    openInfo({
      title: 'На телефоне нет места',
      body: 'Освободите его, не закрывая приложение: трек сохранится сам.',
    });
  } else if ('queued' in result) {
    openInfo({
      title: 'Нет сети — трек не потерян',
      body: 'Запись сохранена на телефоне и отправится автоматически, когда появится связь.',
    });
  } else if (kind === 'route') {
    const added = plural(points, 'точка добавлена', 'точки добавлены', 'точек добавлены');
    showToast(`Трек сохранён. ${points} ${added} как эталон.`);
  } else {
    showToast(`Трек квалификации сохранён. ${points} ${plural(points, 'точка', 'точки', 'точек')}.`);
  }
}

function openSummary(ride: Ride, result: FinishResult, track: TrackPoint[], stats: LiveStats): void {
  const { context, kind, vehicle } = ride.state.get();
  // When this is false, `moto` stays null and the garage is not asked at all.
  const hasHours = countsHours(kind, context) && vehicle !== FOREIGN && takesHours(result);
  // Both the remembered and the fetched garage go through here with the same vehicle and moving
  // time, so the two proposals differ only by what the garage says.
  const hoursIn = (garage: GarageSummary | null | undefined) => hoursFor(garage, vehicle, stats.elapsedMs);
  const moto = hasHours ? hoursIn(api.peek<GarageSummary>('/garage')) : null;
  const summary = summaryOf({ context, result, track, stats, moto }, Date.now());
  ride.look();
  ride.change({ summary, saving: false });
  haptic('success');
  // This must follow the change of state: the first look compares keys, and without the new
  // summary in place it would unsubscribe at once.
  if (summary.queuedId) followDelivery(ride, summary.key, summary.queuedId);
  if (!hasHours || summary.queued) return;

  api.get<GarageSummary>('/garage').then(
    (garage) => {
      const fresh = hoursIn(garage);
      const shown = ride.state.get().summary;
      // A summary that is busy is already sending its hours, so a new proposal would come too
      // late.
      if (!fresh || shown?.key !== summary.key || shown.busy) return;
      // Built on `shown`, not on `summary`, to keep what the delivery or the rider has changed
      // since the request went out.
      ride.change({ summary: { ...shown, moto: freshenHours(shown.moto, fresh) } });
    },
    () => {}, // what the phone remembers of the garage will do
  );
}

/** The summary says where the ride is, for as long as it is open. */
function followDelivery(ride: Ride, key: number, id: string): void {
  const look = () => {
    const { summary } = ride.state.get();
    const reply = replyTo(id);
    // Watching ends when the summary is closed or replaced, and also once a reply has come; only
    // in the second case is there still something to show.
    if (summary?.key !== key || reply) end();
    if (summary?.key !== key) return;
    const unsaved = isOnlyInMemory(id);
    if (reply) ride.change({ summary: answered(summary, reply) });
    else if (unsaved !== summary.unsaved) ride.change({ summary: { ...summary, unsaved } });
  };
  const end = deliveries.subscribe(look);
  // Catches a reply that came before the subscription. It runs after `end` has its value, because
  // `look` may call it.
  look();
}
