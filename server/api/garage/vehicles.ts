import { type GarageSummary } from '@/garage/records';
import { type World } from '@server/world';
import { type OwnedVehicle } from '@server/world/garage';

import { type Family } from '../ask';

/** The counter as the seed has left it, and what the rides have made of it since. */
const hoursOf = ({ garage: { hoursEntries } }: World, { id, totalHours }: OwnedVehicle): number =>
  hoursEntries
    .filter(({ motoId }) => motoId === id)
    .reduce((total, { hours, deltaHours = 0 }) => hours ?? total + deltaHours, totalHours ?? 0);

export const vehicles: Family = {
  'GET /garage': ({ world, me }): GarageSummary => ({
    motorcycles: world.garage.vehicles
      .filter(({ ownerId }) => ownerId === me.id)
      .map(({ ownerId, ...vehicle }) => ({
        ...vehicle,
        totalHours: hoursOf(world, { ownerId, ...vehicle }),
      })),
  }),
};
