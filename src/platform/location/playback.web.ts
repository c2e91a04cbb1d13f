// Trying the app at a desk: the browser's position follows a ride instead of the desk. The page's address switches it
// on (`/?ride=forest&speed=20`, `?ride=off` ends it), for the tab's session.
//
// The clock. The recorder compares the times of the fixes with the present, and so do the screens and the track's
// delivery. Fixes that come twenty times as fast, stamped with the wall's clock, would be thrown away as a rider at
// 600 km/h. So the whole page's clock runs faster instead: while somebody watches the position, `Date` advances by
// `speed` seconds a second. Twenty minutes of the ride, of the recorder's moving time and of its pauses then pass in
// one minute, and every distance and speed is right. Timers and requests keep their real pace. When nobody watches,
// the clock goes on at the usual rate from where it is; it never goes back, also not over a reload.
import { enduroRide, type RideSecond } from './enduroRide';
import { type Fix } from './location.types';
import { type RideToPlay } from './playRide';

const KEY = 'ostra.playback';
/** After a long sleep of the tab the rider is simply somewhere else, as after a lost signal. */
const MAX_CATCH_UP_S = 600;

type Playback = RideToPlay & {
  speed: number;
  /** How far the page's clock is ahead of the real one, ms, without the present watch. */
  aheadMs: number;
  /** How much of the ride has been ridden, ms, without the present watch. */
  riddenMs: number;
  /** When the rider set off, by the real clock; null while nobody watches. */
  since: number | null;
};

const RealDate = Date;

function readPlayback(): Playback | null {
  const stored = JSON.parse(sessionStorage.getItem(KEY) ?? 'null') as (RideToPlay & Partial<Playback>) | null;
  const address = new URLSearchParams(location.search);
  const ride = address.get('ride');
  const speed = Number(address.get('speed'));
  const asked = ride ? { ride, speed: speed > 0 ? speed : 1 } : null;
  if (!stored && !asked) return null;

  const now = RealDate.now();
  const started = { aheadMs: 0, riddenMs: 0, since: null, ...stored };
  const before = { speed: 1, ...started, ride: stored?.ride ?? '' };
  if (!asked || (asked.ride === before.ride && asked.speed === before.speed)) return before;
  const passed = before.since === null ? 0 : now - before.since;
  return { ...asked, aheadMs: before.aheadMs + passed * (before.speed - 1), riddenMs: 0, since: null };
}

const playback = readPlayback();
const save = () => sessionStorage.setItem(KEY, JSON.stringify(playback));

const passedMs = ({ since }: Playback) => (since === null ? 0 : RealDate.now() - since);
const riddenMs = (ride: Playback) => ride.riddenMs + passedMs(ride) * ride.speed;
const pageTime = (ride: Playback) =>
  Math.floor(RealDate.now() + ride.aheadMs + passedMs(ride) * (ride.speed - 1));

if (playback) {
  save();
  globalThis.Date = new Proxy(RealDate, {
    construct: (real, given) =>
      Reflect.construct(real, given.length ? given : [pageTime(playback)]) as object,
    get: (real, key) => (key === 'now' ? () => pageTime(playback) : Reflect.get(real, key)),
  });
}

function rider(ride: Playback) {
  let seconds: RideSecond[] | undefined;
  const at = (second: number): RideSecond => {
    seconds ??= ride.points ?? enduroRide(ride.ride);
    return ride.points ? seconds[Math.min(second, seconds.length - 1)]! : seconds[second % seconds.length]!;
  };
  const fixAt = (second: number): Fix => {
    const { lat, lng, ele, speed, heading, acc } = at(second);
    const rideBegan = (ride.since ?? RealDate.now()) + ride.aheadMs - ride.riddenMs; // by the page's clock
    return {
      coords: { latitude: lat, longitude: lng, altitude: ele, speed, heading, accuracy: acc ?? 5 },
      timestamp: Math.round(rideBegan + second * 1000),
    };
  };
  const current = () => Math.floor(riddenMs(ride) / 1000);

  let watching = 0;
  return {
    current: () => ({ ...fixAt(current()), timestamp: pageTime(ride) }),
    watch(onFix: (fix: Fix) => void): () => void {
      if (watching++ === 0 && ride.since === null) {
        ride.since = RealDate.now();
        save();
      }
      let next = current();
      const deliver = () => {
        const last = current();
        next = Math.max(next, last - MAX_CATCH_UP_S);
        while (next <= last) onFix(fixAt(next++));
      };
      const timer = setInterval(deliver, Math.max(50, 1000 / ride.speed));
      return () => {
        clearInterval(timer);
        if (--watching > 0) return;
        [ride.riddenMs, ride.aheadMs] = [riddenMs(ride), ride.aheadMs + passedMs(ride) * (ride.speed - 1)];
        ride.since = null;
        save();
      };
    },
  };
}

/** The rider who is played back; null when the position is the browser's own. */
export const playedRider = playback && playback.ride !== 'off' ? rider(playback) : null;
