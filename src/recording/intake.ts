import { type Fix } from '@/platform/location/location';
import { notices } from '@/platform/notices/notices';

import { updateActivity } from './activity';
import { autoStopDayEnd } from './dayEnd';
import { flushStore, persistPauseState } from './disk';
import { takeFix } from './fixes';
import { feedGuideFromBackground } from './guide/voice';
import { feedLivePoint } from './live';
import { autoPause, pause, resume } from './pause';
import { type PauseSource } from './records';
import { type LiveState, clockNow, progressOf, rideNow, slot } from './state';
import { tickWithFix } from './watchdog';

// What follows from a fix or a pause: the disk, the organiser, the guide and the notices learn of it.

function pauseBegan(live: LiveState): void {
  void flushStore(live, true);
  persistPauseState(progressOf(live));
  updateActivity(live, true);
}

export function recordFix(live: LiveState, fix: Fix): void {
  if (live.ended) return;
  const taken = takeFix(live, fix, clockNow(live));
  if (taken === 'dayEnd') return void autoStopDayEnd();
  if (taken === 'refused') return;
  const { point, lastFix, resumed } = taken;
  const now = lastFix.t;
  slot.lastFix = lastFix;
  feedGuideFromBackground(point.lat, point.lng, point.ts);

  if (taken.autoPaused) pauseBegan(live);
  if (resumed) {
    persistPauseState(resumed.progress);
    updateActivity(live, true);
  } else if (taken.anchored) {
    persistPauseState(progressOf(live));
  }
  if (resumed?.from === 'manual') {
    notices.show({
      title: 'Запись продолжена',
      body: 'Вы снова в движении — пауза снята автоматически.',
    });
  }
  void flushStore(live);
  if (live.cut) return; // nobody is to see a ride that may be over
  updateActivity(live);
  feedLivePoint(live, point, lastFix, now);
  tickWithFix(now);
}

/** A rider can stand so still that no fix comes: the screens' questions find the pause, too. */
export function maybeAutoPause(live: LiveState, now = rideNow(live)): void {
  if (autoPause(live, now)) pauseBegan(live);
}

export function pauseLiveTransmission(source: PauseSource = 'manual'): void {
  const { live } = slot;
  if (!live || live.paused) return;
  pause(live, source, slot.lastFix, rideNow(live));
  pauseBegan(live);
}

/** `at` dates the end of the pause earlier, ms. */
export function resumeLiveTransmission(at?: number): void {
  const { live } = slot;
  if (!live?.paused) return;
  resume(live, at, rideNow(live));
  persistPauseState(progressOf(live));
  updateActivity(live, true);
}
