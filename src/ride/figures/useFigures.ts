/*
 * Turns the recorder's last reading into tile inputs, the large timer and the compact card's
 * seconds. All three share one `now` and the same ridden times, so they agree with each other.
 */
import { useState } from 'react';

import { type RidePanelProps } from '../state';
import { tileInputs } from './tiles';
import { compactTime, raceTimer, rideTimer } from './timer';
import { useRaceTiming } from './useRaceTiming';

type Sources = Pick<
  RidePanelProps,
  'kind' | 'context' | 'reading' | 'live' | 'unified' | 'heartRate' | 'progress'
>;

/** Everything that the panel counts, as of the recorder's last answer. */
export function useFigures({ kind, context, reading, live, unified, heartRate, progress }: Sources) {
  const { stats } = reading;
  // Date.now is passed as the initialiser and runs once, so before a recording starts the clock
  // tile keeps the opening time.
  const [opened] = useState(Date.now);
  // Follows the recording's own time, moving only when a new reading arrives.
  const now = stats.startTs ? stats.startTs + stats.totalMs : opened;

  const isRace = kind === 'ride' && context.eventType === 'RACE';
  const timing = useRaceTiming(isRace ? context.eventId : null, live);

  const inputs = tileInputs(stats, { comma: unified, now, heartRate, progress });
  const ridden = { moving: inputs.movingSec, total: inputs.totalSec };
  return {
    inputs,
    timer: isRace ? raceTimer(timing, ridden, now) : rideTimer(ridden),
    /** The one time that the compact card has room for. */
    seconds: compactTime(isRace, timing, ridden, now),
  };
}
