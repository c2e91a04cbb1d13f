/*
 * Seeds two watches linked to account 2, the second with neither a label nor a time of last
 * contact.
 */
import { type LinkedDevice } from '@/profile/watches/devices';

import { at, minutesAgo } from './time';

export const seedDevices = (): (LinkedDevice & { ownerId: number })[] => [
  {
    id: 1,
    ownerId: 2,
    kind: 'GARMIN_CIQ',
    label: 'Fenix 7',
    createdAt: at(-140),
    lastSeenAt: minutesAgo(190),
  },
  { id: 2, ownerId: 2, kind: 'ZEPP_OS', createdAt: at(-20), personalRides: false },
];
