import { haversineM, type LatLng } from '@/geo/distance';

import { type FilteredFix } from './records';

export const TRACK_FILTER_DEFAULTS = Object.freeze({
  maxAccuracyM: 100,
  /** Below this speed, with a recent fix before it, a fix must be as accurate as `slowAccuracyM`. */
  slowSpeedKmh: 12,
  slowAccuracyM: 40,
  accRelaxMs: 12_000,
  maxSpeedKmh: 140,
  /** A reported speed above implied × factor + addition gives way to the speed that the positions imply. */
  speedTrustFactor: 2,
  speedTrustAddKmh: 6,
  /** A longer jump within the window is the phone's mistake; after a longer gap smoothing starts anew. */
  teleportDistM: 250,
  teleportWindowMs: 10_000,
  driftFactor: 0.5,
  driftMinM: 3,
  minTimeDeltaMs: 0,
});
export type TrackFilterSettings = { -readonly [name in keyof typeof TRACK_FILTER_DEFAULTS]: number };

/** A fix as the phone's location service gives it. Speed in m/s, timestamp in ms. */
export type RawFix = {
  coords?: {
    latitude: number;
    longitude: number;
    accuracy?: number | null;
    horizontalAccuracy?: number | null;
    altitude?: number | null;
    speed?: number | null;
    heading?: number | null;
  };
  timestamp?: number | null;
};

type Place = LatLng & { ts: number };

export class KalmanFilter1D {
  /** Variance of the estimate. */
  P = 1;
  x: number | null = null;

  constructor(
    /** Noise of the movement and of the measurement. */
    public Q = 0.00001,
    public R = 0.0001,
  ) {}

  update(value: number): number {
    if (this.x === null) return (this.x = value);
    this.P += this.Q;
    const gain = this.P / (this.P + this.R);
    this.x += gain * (value - this.x);
    this.P *= 1 - gain;
    return this.x;
  }
}

const DEGREES_A_METRE = 1 / 111_320;

export class GpsKalmanFilter {
  latFilter = new KalmanFilter1D();
  lngFilter = new KalmanFilter1D();

  reset(): void {
    for (const filter of [this.latFilter, this.lngFilter]) {
      filter.x = null;
      filter.P = 1;
    }
  }

  update(lat: number, lng: number, accuracyM?: number | null): LatLng {
    if (accuracyM) this.latFilter.R = this.lngFilter.R = accuracyM * DEGREES_A_METRE;
    return { lat: this.latFilter.update(lat), lng: this.lngFilter.update(lng) };
  }
}

const sixDecimals = (degrees: number) => Math.round(degrees * 1e6) / 1e6;
const known = (value: number | null | undefined): value is number => value != null && value >= 0;

/**
 * Decides which fixes of one recording are to be believed, repairs their speed, smooths their position and tells
 * whether the rider has stayed in place. A refused fix changes nothing.
 */
export class TrackPointFilter {
  cfg: TrackFilterSettings;
  kalman = new GpsKalmanFilter();
  /** The last fix that was not still. Set from outside when a recording is taken up again. */
  lastKept: Place | null = null;
  lastSeen: Place | null = null;
  lastSpeedKmh: number | null = null;

  constructor(overrides: Partial<TrackFilterSettings> = {}) {
    this.cfg = { ...TRACK_FILTER_DEFAULTS, ...overrides };
  }

  process({ coords, timestamp }: RawFix, now = Date.now()): { pt: FilteredFix; still: boolean } | null {
    const { cfg } = this;
    if (!coords || !Number.isFinite(coords.latitude) || !Number.isFinite(coords.longitude)) return null;
    const here = { lat: coords.latitude, lng: coords.longitude, ts: timestamp ?? now };
    if (here.lat === 0 && here.lng === 0) return null; // what a phone without a position says

    const measured = coords.accuracy ?? coords.horizontalAccuracy;
    const acc = measured != null && measured > 0 ? measured : null;
    let speedKmh = known(coords.speed) ? Math.round(coords.speed * 3.6) : null;
    if (speedKmh !== null && speedKmh > cfg.maxSpeedKmh) return null;

    const last = this.lastSeen ?? this.lastKept;
    // The phone's clock was set back: measured against a fix of the future, every fix would be refused until then.
    const latest = now + cfg.teleportWindowMs;
    const clockSetBack = last !== null && last.ts > latest && here.ts <= latest;
    const before = clockSetBack ? null : last;
    const dt = before ? here.ts - before.ts : 0;
    if (acc !== null && acc > this.accuracyLimit(speedKmh, before ? dt : null)) return null;

    const afterGap = clockSetBack || dt > cfg.teleportWindowMs;
    if (before) {
      if (dt <= cfg.minTimeDeltaMs) return null;
      if (dt > 0 && !afterGap) {
        const hop = haversineM(before, here);
        const implied = (hop / (dt / 1000)) * 3.6;
        if (hop > cfg.teleportDistM || implied > cfg.maxSpeedKmh) return null;
        const trusted = implied * cfg.speedTrustFactor + cfg.speedTrustAddKmh;
        if (speedKmh === null || speedKmh > trusted) speedKmh = Math.round(implied);
      }
    }

    const driftM = Math.max(cfg.driftMinM, cfg.driftFactor * 10);
    const still = this.lastKept !== null && haversineM(this.lastKept, here) < driftM;
    if (afterGap) this.kalman.reset();
    const smooth = this.kalman.update(here.lat, here.lng, acc);

    this.lastSeen = here;
    this.lastSpeedKmh = speedKmh;
    if (!still) this.lastKept = here;
    const pt: FilteredFix = {
      lat: sixDecimals(smooth.lat),
      lng: sixDecimals(smooth.lng),
      rlat: sixDecimals(here.lat),
      rlng: sixDecimals(here.lng),
      alt: coords.altitude || null, // Android says 0 where there is none, as from Wi-Fi and cells
      ts: here.ts,
      acc: acc === null ? null : Math.round(acc),
      speedKmh,
      heading: known(coords.heading) ? Math.round(coords.heading) : null,
    };
    return { pt, still };
  }

  /** Standing or creeping, a poor fix draws a star of lines around the rider: it must be better than at speed. */
  private accuracyLimit(speedKmh: number | null, sinceLastMs: number | null): number {
    const speed = speedKmh === null ? this.lastSpeedKmh : Math.max(speedKmh, this.lastSpeedKmh ?? 0);
    const strict =
      speed !== null &&
      speed < this.cfg.slowSpeedKmh &&
      sinceLastMs !== null &&
      sinceLastMs < this.cfg.accRelaxMs;
    return strict ? this.cfg.slowAccuracyM : this.cfg.maxAccuracyM;
  }
}
