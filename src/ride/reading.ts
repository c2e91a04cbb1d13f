import { growingLine } from '@/geo/track';
import { type MapPoint } from '@/maps/view/types';
import {
  getLastFix,
  getLiveSendAgeSec,
  getLiveStats,
  getLiveTrack,
  isForegroundOnly,
  isLiveActive,
  isLivePaused,
  isTransmitOff,
  isTransmitRevoked,
} from '@/recording';

import { courseWhileRecording } from './map/course';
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
  course: null,
  line: [],
  sendAgeSec: null,
  transmitRevoked: false,
  transmitOff: false,
  weakGps: false,
  offline: false,
  foregroundOnly: false,
};

/** Takes from the recorder only the points that it has not yet seen. */
function lineReader() {
  let known = { startTs: NaN, points: 0, grow: growingLine<MapPoint>() };
  return (startTs: number, before: readonly MapPoint[]): readonly MapPoint[] => {
    const isNew = startTs !== known.startTs;
    if (isNew) known = { startTs, points: 0, grow: growingLine() };
    const added = getLiveTrack(known.points);
    known.points += added.length;
    return isNew || added.length ? known.grow(added) : before;
  };
}

/** Asks the recorder. Its last figures stay when the recording is over. */
export function recorderReader() {
  const readLine = lineReader();
  let weakTimes = 0;
  let times = 0;
  return (before: LiveReading): LiveReading => {
    if (!isLiveActive()) return before.recording ? { ...before, recording: false, paused: false } : before;
    const stats = getLiveStats() ?? before.stats;
    // The last fix may be of the ride before.
    const fix = getLastFix();
    const own = fix && fix.t >= stats.startTs ? fix : null;
    weakTimes = stats.lastAcc !== null && stats.lastAcc > WEAK_M ? weakTimes + 1 : 0;
    const withTrack = times++ % 2 === 0 || !before.recording;
    const line = withTrack ? readLine(stats.startTs, before.line) : before.line;
    const motion = { fix: own, kmh: stats.curKmh, track: withTrack ? line : [] };
    return {
      recording: true,
      paused: isLivePaused(),
      stats,
      // A new one every time: the guide must also hear that a rider is still beside the route.
      position: own ? { lat: own.lat, lng: own.lng } : before.position,
      acc: own ? (own.acc === null ? null : Math.round(own.acc)) : before.acc,
      course: courseWhileRecording(before.course, motion, Date.now()),
      line,
      sendAgeSec: getLiveSendAgeSec(),
      transmitRevoked: isTransmitRevoked(),
      transmitOff: isTransmitOff(),
      weakGps: weakTimes >= WEAK_TIMES,
      offline: before.offline,
      foregroundOnly: isForegroundOnly(),
    };
  };
}
