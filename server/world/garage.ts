/*
 * Seeds four vehicles for accounts 1 and 2, along with an empty list for the hours that rides add.
 */
import { type VehicleRecord } from '@/garage/records';

export type OwnedVehicle = VehicleRecord & { ownerId: number };

/** Engine hours as a ride has added them. */
export type HoursEntry = {
  ownerId: number;
  motoId: string;
  rideId: string | null;
  eventId: string | null;
  hours?: number;
  deltaHours?: number;
};

/**
 * Each owner has one default vehicle, 101 for account 1 and 104 for account 2. The sold 103 stays
 * in the list and is told apart by its `status`.
 */
export const newGarage = () => ({
  vehicles: [
    { id: '101', ownerId: 1, brand: 'Yamaha', model: 'WR250F', is_default: true, totalHours: 118.4 },
    { id: '102', ownerId: 1, brand: 'Kayo', model: 'K2 PRO', publicName: 'Учебный', totalHours: 42 },
    { id: '103', ownerId: 1, brand: 'Honda', model: 'CRF250L', status: 'SOLD', totalHours: 390.5 },
    { id: '104', ownerId: 2, brand: 'KTM', model: '300 EXC', is_default: true, totalHours: 203.7 },
  ] as OwnedVehicle[],
  hoursEntries: [] as HoursEntry[],
});
