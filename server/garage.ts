/*
 * Seeds the vehicles and answers with those of whoever asks. The hours are worked out anew for
 * each request from the world's entries, and the seeded counter is never overwritten.
 */
import { type GarageSummary, type VehicleRecord } from '@/garage/records';

import { type Family } from './http';
import { type World } from './world';

/**
 * The owner is kept beside the record, for filtering, and is taken off before the answer.
 */
type OwnedVehicle = VehicleRecord & { ownerId: number };

export const newGarage = () => ({
  vehicles: [
    { id: '101', ownerId: 1, brand: 'Yamaha', model: 'WR250F', is_default: true, totalHours: 118.4 },
    { id: '102', ownerId: 1, brand: 'Kayo', model: 'K2 PRO', publicName: 'Учебный', totalHours: 42 },
    { id: '103', ownerId: 1, brand: 'Honda', model: 'CRF250L', status: 'SOLD', totalHours: 390.5 },
    { id: '104', ownerId: 2, brand: 'KTM', model: '300 EXC', is_default: true, totalHours: 203.7 },
  ] as OwnedVehicle[],
});

/** The counter as the seed has left it, and what the rides have made of it since. */
const hoursOf = ({ hoursEntries }: World, { id, totalHours }: OwnedVehicle): number =>
  hoursEntries
    .filter(({ motoId }) => motoId === id)
    .reduce((total, { hours, deltaHours = 0 }) => hours ?? total + deltaHours, totalHours ?? 0);

/**
 * Entries apply in list order: one with `hours` replaces the total, any other adds its
 * `deltaHours`. From 118.4, a delta of 2 gives 120.4, and a later entry with `hours` 125 gives 125
 * whatever came before.
 */
export const garage: Family = {
  'GET /garage': ({ world, me }): GarageSummary => ({
    motorcycles: world.vehicles
      .filter(({ ownerId }) => ownerId === me.id)
      .map(({ ownerId, ...vehicle }) => ({
        ...vehicle,
        totalHours: hoursOf(world, { ownerId, ...vehicle }),
      })),
  }),
};
