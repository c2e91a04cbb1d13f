/*
 * Gathers the facts for healthNotes and returns its notes together with the heart rate. Phone and
 * watch are polled separately into their own state, while position and sending data come with
 * `reading`, so a new reading changes the notes without waiting for a poll.
 */
import { useState } from 'react';

import { api } from '@/core/api/client';
import { usePolling } from '@/core/load/polling';
import { keepingSame } from '@/core/state/same';
import { device } from '@/platform/device/device';
import { locationService } from '@/platform/location/location';

import { watchingEvent } from '../context';
import { isStale } from '../phase';
import { type LiveReading, type RecordingKind, type RideContext } from '../state';
import { GOOD_GPS_M, healthNotes, type PhoneState, transmits, type WatchLiveStatus } from './notes';

const WATCH_MS = 30_000;
/** A phone on the handlebar runs down without ever leaving the screen. */
const PHONE_MS = 60_000;

/**
 * Assumed until the first answer, so that opening the screen raises no false warning.
 */
const SOUND: PhoneState = { lowPower: false, charge: null, inUseOnly: false, optimised: false };

/**
 * Without any permission this is false too.
 */
const isInUseOnly = async () =>
  (await locationService.inUse.granted()) && !(await locationService.always.granted());

/** What the phone does not tell counts as sound. */
async function askPhone(): Promise<PhoneState> {
  // Each question has its own catch; otherwise one failure would reject them all and lose the
  // other answers.
  const [lowPower, charge, inUseOnly, optimised] = await Promise.all([
    device.lowPowerMode().catch(() => false),
    device.batteryLevel().catch(() => null),
    isInUseOnly().catch(() => false),
    device.batteryOptimised().catch(() => false),
  ]);
  return { lowPower, charge, inUseOnly, optimised };
}

function useWatch() {
  // `hasNone` tells "no watch" from "not answered yet", as the status is null in both cases.
  const [known, setKnown] = useState({
    status: null as WatchLiveStatus | null,
    heard: false,
    hasNone: false,
  });
  usePolling(known.hasNone ? null : 'watch', WATCH_MS, async (wanted) => {
    const reply = await api.get<WatchLiveStatus | null>('/devices/live');
    // An empty reply keeps the last known status.
    if (!reply || !wanted()) return;
    const status = reply.hasDevice ? reply : null;
    // `heard` stays true once set, which lets a watch that falls silent later raise a warning.
    setKnown((now) => keepingSame(now, { status, heard: now.heard || transmits(status), hasNone: !status }));
  });
  return known;
}

type Recording = { kind: RecordingKind; context: RideContext; reading: LiveReading };

/** Watches the phone and the rider's watch for as long as the screen is seen. */
export function useHealth({ kind, context, reading }: Recording) {
  const { recording, acc } = reading;
  const [phone, setPhone] = useState(SOUND);
  usePolling(recording ? 'recording' : 'idle', PHONE_MS, async (wanted) => {
    const state = await askPhone();
    if (wanted()) setPhone((now) => keepingSame(now, state));
  });
  const { status: watch, heard: heardWatch } = useWatch();
  const [sawGoodGps, setSawGoodGps] = useState(false);
  // Setting state during render is allowed for a component's own state, and the first condition
  // keeps it from looping. Nothing here resets it, so a later bad signal counts as weak GPS, not
  // as a search for satellites.
  if (!sawGoodGps && recording && acc !== null && acc <= GOOD_GPS_M) setSawGoodGps(true);

  const unseenS = watchingEvent(kind, context) && isStale(reading) ? reading.sendAgeSec : null;
  // The named facts follow the spread, so they win over fields of the same name in `reading`. A
  // silent watch or a pulse of 0 gives a null heart rate.
  return {
    health: healthNotes({ ...reading, sawGoodGps, unseenS, phone, watch, heardWatch }),
    heartRate: (transmits(watch) && watch?.hr) || null,
  };
}
