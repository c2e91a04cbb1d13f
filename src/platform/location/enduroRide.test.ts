/*
 * Holds the made ride against the recorder's own filter. The same seed must give the same hour,
 * every point must pass the filter, and length, longest stop and closing of the lap must be
 * plausible.
 */
import { haversineM } from '@/geo/distance';
import { TrackPointFilter } from '@/recording/gpsFilters';

import { enduroRide } from './enduroRide';

test.each(['forest', 'hills', 'Таганай'])('the ride "%s" is one that the recorder believes', (seed) => {
  const ride = enduroRide(seed);
  expect(ride).toHaveLength(3600);
  expect(enduroRide(seed)).toEqual(ride);

  const filter = new TrackPointFilter();
  // The index is the clock: point 5 is stamped 5000 ms and arrives at 5000 ms, so no fix is ever
  // late.
  const taken = ride.map(({ lat, lng, acc, speed }, second) =>
    filter.process(
      { coords: { latitude: lat, longitude: lng, accuracy: acc, speed }, timestamp: second * 1000 },
      second * 1000,
    ),
  );
  expect(taken).not.toContain(null);
  // The first point has none before it and adds 0. As the ride lasts an hour, 15 to 25 km is also
  // its average speed in km/h.
  const metres = ride.reduce((sum, here, i) => sum + (i ? haversineM(ride[i - 1]!, here) : 0), 0);
  expect(metres).toBeGreaterThan(15_000);
  expect(metres).toBeLessThan(25_000);
  // The longest stop is long enough for the recording to pause.
  const stillness = taken.map((fix) => (fix?.still ? 's' : 'm')).join('');
  expect(stillness).toMatch(/s{120}/);
  // Lap follows lap.
  expect(haversineM(ride.at(-1)!, ride[0]!)).toBeLessThan(30);
});
