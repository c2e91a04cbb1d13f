// Round videos fail in ways that differ from phone to phone: their players report how they fare.
import { api } from '@/core/api/client';
import { type VideoState } from '@/media/VideoPlayer';
import { device } from '@/platform/device/device';

import { type ChatAttachment } from '../records';

const SLOW_MS = 10_000;
const LOUD_MS = 1500;
const TOUCHES = 3;
const UNKNOWN = '?';

let livePlayers = 0;

export function roundDiag(kind: 'slow' | 'error' | 'loud' | 'touch' | 'touch_paused', fields: object): void {
  const phone = { os: device.osName, osv: device.osVersion, model: device.model };
  const props = { kind, ...phone, live: livePlayers, ...fields };
  const events = [{ name: 'round_diag', props, t: new Date().toISOString() }];
  api.post('/app-events', { events }).catch(() => {}); // a lost report harms nobody
}

/** Empty for a file that is still on the phone. */
export const diagKey = (m: ChatAttachment): string => ('id' in m ? String(m.id).slice(0, 12) : '');

function errorText(error: unknown): string {
  const { message, code } = (error ?? {}) as { message?: string; code?: string };
  return String(message || code || error || '').slice(0, 300);
}

/** Follows one player from its set-up to `end`. */
export function watchPlayer(key: string, stateOf: () => VideoState | undefined) {
  const since = Date.now();
  let readyMs: number | null = null;
  let touches = 0;
  let loudTimer: ReturnType<typeof setTimeout> | undefined;
  const status = () => stateOf()?.status ?? UNKNOWN;
  const slowTimer = key ? setTimeout(() => roundDiag('slow', { status: status(), key }), SLOW_MS) : undefined;
  livePlayers++;

  function tellLoud(perr: string) {
    const state = stateOf();
    roundDiag('loud', {
      muted: state?.muted ?? UNKNOWN,
      volume: state?.volume ?? UNKNOWN,
      playing: state?.playing ?? UNKNOWN,
      status: status(),
      pos: state ? Math.round(state.position * 10) / 10 : UNKNOWN,
      tracks: state?.audioTracks ?? UNKNOWN,
      readyMs,
      perr,
      key,
    });
  }

  return {
    ready() {
      readyMs ??= Date.now() - since;
      clearTimeout(slowTimer);
    },
    failed(error: unknown) {
      if (key) roundDiag('error', { err: errorText(error), ms: Date.now() - since, key });
    },
    touched() {
      if (++touches <= TOUCHES)
        roundDiag('touch', { status: status(), ready: readyMs !== null, n: touches, key });
    },
    /** The sound has been turned on, or that has failed. */
    loud(error: unknown) {
      clearTimeout(loudTimer);
      loudTimer = setTimeout(() => tellLoud(errorText(error)), LOUD_MS);
    },
    end() {
      livePlayers--;
      clearTimeout(slowTimer);
      clearTimeout(loudTimer);
    },
  };
}
