/** One second of a ride, as a phone on the handlebar would measure it. */
export type RideSecond = {
  lat: number;
  lng: number;
  /** Metres. */
  ele?: number;
  /** Metres per second. */
  speed?: number;
  /** Degrees. */
  heading?: number;
  /** Metres. */
  acc?: number;
};

const HOUR_S = 3600;
const CENTRE = { lat: 55.17, lng: 59.72 };
const METRES_A_DEGREE = 111_320;
const VERTICES = 6000;

/** The same seed always gives the same numbers, from 0 to 1. */
function randomFrom(seed: string): () => number {
  let state = 2166136261;
  for (const letter of seed) state = Math.imul(state ^ letter.codePointAt(0)!, 16777619);
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296;
  };
}

/** A sum of waves over one turn: it ends where it began, so that lap follows lap. */
function waves(random: () => number, from: number, to: number, height: (wave: number) => number) {
  const parts = Array.from({ length: to - from + 1 }, (_, i) => ({
    wave: from + i,
    height: height(from + i) * (0.5 + random()),
    shift: random() * 2 * Math.PI,
  }));
  return (turn: number) =>
    parts.reduce((sum, part) => sum + part.height * Math.cos(part.wave * turn + part.shift), 0);
}

/**
 * An hour in the forest: a lap of some twenty kilometres with tight curves, climbs, three stops of which one is a
 * rest, and the noise of a GPS under trees. The lap closes, so it can be ridden again and again.
 */
export function enduroRide(seed: string): RideSecond[] {
  const random = randomFrom(seed);
  const radius = waves(random, 2, 70, (wave) => (wave < 8 ? 260 / wave : 900 / wave ** 1.5));
  const hills = waves(random, 1, 12, (wave) => 55 / wave);
  const mud = waves(random, 3, 25, () => 0.16);
  const path = Array.from({ length: VERTICES }, (_, i) => {
    const turn = (i / VERTICES) * 2 * Math.PI;
    const r = 3000 + radius(turn);
    return { x: r * Math.cos(turn), y: r * Math.sin(turn), ele: 520 + hills(turn) };
  });
  const at = (i: number) => path[((i % VERTICES) + VERTICES) % VERTICES]!;
  const legs = path.map((here, i) => Math.hypot(at(i + 1).x - here.x, at(i + 1).y - here.y));
  const courses = path.map((here, i) => Math.atan2(at(i + 1).x - here.x, at(i + 1).y - here.y));

  // How long each leg takes: slow in mud, in curves and uphill.
  const seconds = legs.map((leg, i) => {
    const turned = Math.abs(Math.sin((courses[(i + 12) % VERTICES]! - courses[i]!) / 2));
    const climb = Math.max(0, (at(i + 1).ele - at(i).ele) / leg);
    const going = Math.min(1.6, Math.max(0.25, 1 - mud((i / VERTICES) * 2 * Math.PI)));
    return leg / Math.max(1.5, 9 * going * (1 - turned) * (1 - 2 * climb));
  });
  const stops = [0.22, 0.48, 0.81].map((share, i) => ({
    vertex: Math.floor((share + random() * 0.08) * VERTICES),
    seconds: [35, 200, 50][i]!,
  }));
  const standing = stops.reduce((sum, stop) => sum + stop.seconds, 0);
  const stretch = (HOUR_S - standing) / seconds.reduce((sum, s) => sum + s, 0);

  const ride: RideSecond[] = [];
  // The error of a GPS wanders: it does not jump from second to second.
  const error = { x: 0, y: 0 };
  const measure = (x: number, y: number, ele: number, speed: number, course: number) => {
    const underTrees = Math.sin(ride.length / 140) > 0.6;
    const spread = speed === 0 ? 0.15 : underTrees ? 1.2 : 0.5;
    error.x = error.x * 0.95 + (random() - 0.5) * spread;
    error.y = error.y * 0.95 + (random() - 0.5) * spread;
    const lat = CENTRE.lat + (y + error.y) / METRES_A_DEGREE;
    ride.push({
      lat,
      lng: CENTRE.lng + (x + error.x) / (METRES_A_DEGREE * Math.cos((CENTRE.lat * Math.PI) / 180)),
      ele: Math.round((ele + (random() - 0.5) * 3) * 10) / 10,
      speed: Math.max(0, speed + (random() - 0.5) * (speed ? 0.8 : 0)),
      heading: ((course * 180) / Math.PI + 360) % 360,
      acc: Math.round((underTrees ? 14 : 5) + random() * (underTrees ? 14 : 4)),
    });
  };

  let time = 0;
  path.forEach((here, i) => {
    const takes = seconds[i]! * stretch;
    const next = at(i + 1);
    const speed = legs[i]! / takes;
    for (; ride.length < time + takes;) {
      const part = (ride.length - time) / takes;
      const between = (a: number, b: number) => a + (b - a) * part;
      measure(
        between(here.x, next.x),
        between(here.y, next.y),
        between(here.ele, next.ele),
        speed,
        courses[i]!,
      );
    }
    time += takes;
    const stop = stops.find(({ vertex }) => vertex === i);
    if (!stop) return;
    time += stop.seconds;
    while (ride.length < time) measure(next.x, next.y, next.ele, 0, courses[i]!);
  });
  return ride.slice(0, HOUR_S);
}
