import { newestWriter } from '@/core/state/serial';
import { notices } from '@/platform/notices/notices';
import { speech } from '@/platform/sound/speech';
import { secureStore } from '@/platform/storage/secureStore';

import { type GuideUpdate, type RouteGuide } from './follow';
import { noticeOf, phraseOf } from './phrases';

// The one guide that leads the rider. The ride screen feeds it while it is on screen, the recorder at all other times:
// the phone speaks from the pocket too. Nothing here throws: a ride is recorded whether or not its guide can speak.

const VOICE_KEY = 'ride_voice';

let active: { guide: RouteGuide; last: GuideUpdate | null } | null = null;
let screenFeeds = false;
/** Takes "you have left the route" out of the notifications. */
let dropOffNotice: (() => void) | null = null;

let voiceOn = true;
let chosen = false;
const storeVoice = newestWriter((on: boolean) => secureStore.write(VOICE_KEY, on ? 'on' : 'off'));
secureStore
  .read(VOICE_KEY)
  .then((stored) => {
    if (!chosen) voiceOn = stored !== 'off';
  })
  .catch(() => {}); // the voice stays on

/** Whether there is anything to switch on. */
export const canSpeak = speech.available;
export const isVoiceOn = () => voiceOn;

export function setVoiceOn(on: boolean): void {
  chosen = true;
  voiceOn = on;
  if (!on) speech.stop();
  storeVoice(on).catch(() => {}); // holds until the next start
}

export function setActiveGuide(guide: RouteGuide | null): void {
  active = guide && { guide, last: null };
  forgetOffNotice();
}

export const getActiveGuide = () => active?.guide ?? null;
export const getGuideLast = () => active?.last ?? null;

/** true while the ride screen feeds the guide, so that no position counts twice. */
export function setScreenFeeds(on: boolean): void {
  screenFeeds = on;
}

/** `t`: time of the position, ms; now without it. null without a guide. */
export function guideUpdate(lat: number, lng: number, t?: number): GuideUpdate | null {
  const update = active?.guide.update(lat, lng, t) ?? null;
  if (!active || !update) return null;
  active.last = update;
  if (update.phase !== 'off') forgetOffNotice();
  return update;
}

export function speak(text: string): void {
  if (text && voiceOn && canSpeak) speech.say(text);
}

export const speakGuide = (update: GuideUpdate): void => speak(phraseOf(update) ?? '');

/** Every accepted fix of the recorder comes by here. */
export function feedGuideFromBackground(lat: number, lng: number, t: number): void {
  const update = screenFeeds ? null : guideUpdate(lat, lng, t);
  if (!update?.event) return;
  if (voiceOn && canSpeak) speakGuide(update);
  else notify(update);
}

function notify(update: GuideUpdate): void {
  const notice = noticeOf(update);
  if (!notice) return;
  const takeAway = notices.show({ ...notice, data: { type: 'route-guide', url: '/ride' } });
  if (update.event === 'off') dropOffNotice = takeAway;
}

/** It would send a rider back to the route who is on it. */
function forgetOffNotice(): void {
  dropOffNotice?.();
  dropOffNotice = null;
}
