import { type CostCategory, type PlanKind, type ServiceRecord, type VehicleRecord } from '@/garage/records';
import { type RequestReason, type ServiceRequest } from '@/garage/serviceRequest';

/** Who does the work: a club's mechanic, or a workshop. */
export type Executor = { mechanicUserId?: number; providerId?: string };

export type OwnedVehicle = VehicleRecord & {
  ownerId: number;
  /** Never empty. Their sum is the vehicle's engine hours. */
  counters: { id: string; name: string; hours: number }[];
  preferred?: Executor | null;
};

/** A work falls due at `triggerHours` on the counters, or on `triggerDate`. */
export type WorkRow = {
  id: string;
  motoId: string;
  title: string;
  category: CostCategory;
  isActive: boolean;
  plan?: PlanKind;
  planKey?: string;
  intervalHours?: number | null;
  intervalMonths?: number | null;
  triggerHours?: number | null;
  triggerDate?: string | null;
};

export type EntryRow = ServiceRecord & {
  motoId: string;
  date: string;
  category: CostCategory;
  amount: number;
};

/** What the counters showed, and why they were read. */
export type ReadingRow = {
  id: string;
  motoId: string;
  at: string;
  title: string;
  hours: number;
  delta: number;
};

/** An offer that waits for its answer. */
export type TransferRow = { id: string; motoId: string; toId: number; salePrice: number | null };

export type RequestRow = Omit<
  ServiceRequest,
  'role' | 'moto' | 'owner' | 'executor' | 'reasonTitle' | 'unseen'
> &
  Executor & {
    motoId: string;
    ownerId: number;
    reason: RequestReason;
    /** Accounts for which it holds news. */
    unseenBy: number[];
  };

/** A workshop's access to an owner's service book. */
export type GrantRow = {
  id: string;
  ownerId: number;
  providerId: string;
  status: 'PENDING' | 'ACTIVE' | 'REVOKED';
};

/** A work order that a workshop has sent for an owner's service book. */
export type OrderRow = {
  id: string;
  ownerId: number;
  providerId: string;
  entry: Omit<EntryRow, 'id' | 'motoId'>;
};

/** Engine hours as a ride has added them. */
export type HoursEntry = {
  ownerId: number;
  motoId: string;
  rideId: string | null;
  eventId: string | null;
  hours?: number;
  deltaHours?: number;
};

export const emptyGarage = () => ({
  lastId: 1000,
  vehicles: [] as OwnedVehicle[],
  works: [] as WorkRow[],
  entries: [] as EntryRow[],
  readings: [] as ReadingRow[],
  hoursEntries: [] as HoursEntry[],
  transfers: [] as TransferRow[],
  /** Oldest first. */
  requests: [] as RequestRow[],
  grants: [] as GrantRow[],
  orders: [] as OrderRow[],
});
export type Garage = ReturnType<typeof emptyGarage>;

export const nextId = (garage: Garage): string => String(++garage.lastId);
