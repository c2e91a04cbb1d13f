import { useEffect, useState } from 'react';

import { type Fix, locationService } from '@/platform/location/location';

import { type Ride } from '../ride';
import { applyDeg, courseOfFix, isFresh } from './course';

const EVERY_MS = 1000;

/** Asks for no permission: the start does, after it has said why. Returns the function that ends it. */
export function ifAllowed(watch: () => Promise<() => void>): () => void {
  const begun = locationService.inUse
    .granted()
    .then((granted) => (granted ? watch() : null))
    .catch(() => null);
  return () => void begun.then((end) => end?.());
}

/** Before the recording nobody else asks where the rider is. */
export function useOwnPlace(ride: Ride, wanted: boolean): void {
  useEffect(() => {
    if (!wanted) return;
    const take = ({ coords }: Fix) => {
      const { reading } = ride.state.get();
      if (reading.recording) return;
      const position = { lat: coords.latitude, lng: coords.longitude };
      const acc = coords.accuracy == null ? null : Math.round(coords.accuracy);
      ride.change({ reading: { ...reading, position, acc, course: courseOfFix(reading.course, coords) } });
    };
    return ifAllowed(() => locationService.watch(EVERY_MS, take));
  }, [ride, wanted]);
}

/** Where the rider's arrow points. Kept apart from the ride's state: the compass speaks many times a second. */
export function useHeading(ride: Ride, live: boolean, recording: boolean): number | null {
  const [heading, setHeading] = useState(() => ride.state.get().reading.course?.bearing ?? null);
  useEffect(() => {
    if (!live) return;
    const turn = (degrees: number) => setHeading((last) => applyDeg(degrees, last));
    let { course } = ride.state.get().reading;
    const endCourse = ride.state.subscribe(() => {
      const next = ride.state.get().reading.course;
      if (next && next !== course) turn(next.bearing);
      course = next;
    });
    const endCompass = ifAllowed(() =>
      locationService.watchHeading((degrees) => isFresh(course, Date.now()) || turn(Math.round(degrees))),
    );
    return () => {
      endCourse();
      endCompass();
    };
  }, [ride, live, recording]); // a start may have brought the permission
  return heading;
}
