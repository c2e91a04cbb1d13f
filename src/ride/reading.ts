import {
  getLastFix,
  getLiveSendAgeSec,
  getLiveStats,
  isForegroundOnly,
  isLiveActive,
  isLivePaused,
  isTransmitOff,
  isTransmitRevoked,
} from '@/recording';

import { type LiveReading } from './state';

const WEAK_M = 40;
/** One bad fix is nothing: under trees they come and go. */
const WEAK_TIMES = 20;

export const NOTHING_YET: LiveReading = {
  recording: false,
  paused: false,
  stats: {
    distM: 0,
    gainM: 0,
    lossM: 0,
    ele: null,
    startTs: 0,
    points: 0,
    paused: false,
    pauseSource: null,
    elapsedMs: 0,
    totalMs: 0,
    curKmh: null,
    maxKmh: 0,
    lastAcc: null,
  },
  position: null,
  acc: null,
  sendAgeSec: null,
  transmitRevoked: false,
  transmitOff: false,
  weakGps: false,
  offline: false,
  foregroundOnly: false,
};

/** Asks the recorder. Its last figures stay when the recording is over. */
export function recorderReader() {
  let weakTimes = 0;
  return (before: LiveReading): LiveReading => {
    if (!isLiveActive()) return before.recording ? { ...before, recording: false, paused: false } : before;
    const stats = getLiveStats() ?? before.stats;
    // The last fix may be of the ride before.
    const fix = getLastFix();
    const own = fix && fix.t >= stats.startTs ? fix : null;
    weakTimes = stats.lastAcc !== null && stats.lastAcc > WEAK_M ? weakTimes + 1 : 0;
    return {
      recording: true,
      paused: isLivePaused(),
      stats,
      position: own ? { lat: own.lat, lng: own.lng } : before.position,
      acc: own ? (own.acc === null ? null : Math.round(own.acc)) : before.acc,
      sendAgeSec: getLiveSendAgeSec(),
      transmitRevoked: isTransmitRevoked(),
      transmitOff: isTransmitOff(),
      weakGps: weakTimes >= WEAK_TIMES,
      offline: before.offline,
      foregroundOnly: isForegroundOnly(),
    };
  };
}
