import { type Id, type Sent } from '@/core/api/record';

/** A workshop's access to one vehicle's service book, asked for or in force. */
export type ServiceAccessGrant = { id: Id; serviceName: string } & Sent<{ motoName: string; city: string }>;

/** A work order that a workshop has sent, for the owner to put into a service book. */
export type ServiceOrderOffer = { id: Id; serviceName: string } & Sent<{
  number: string | number;
  /** As the workshop names it. */
  vehicle: string;
  hours: number;
  total: number;
  works: { title: string }[];
}>;

export type InboxVehicle = { id: Id; name: string; hours?: number | null };

export type ServiceAccessInbox = Sent<{
  requests: ServiceAccessGrant[];
  active: ServiceAccessGrant[];
  offers: ServiceOrderOffer[];
  garage: InboxVehicle[];
}>;
