import { type Id, type Sent } from '@/core/api/record';

// A maintenance request, "заказ-наряд": it runs between a vehicle's owner and a club's mechanic or a workshop.

export type ServiceRequestStatus =
  'NEW' | 'ACCEPTED' | 'IN_WORK' | 'READY' | 'DONE' | 'DECLINED' | 'EXPIRED' | 'CANCELLED';

export const OPEN: readonly ServiceRequestStatus[] = ['NEW', 'ACCEPTED', 'IN_WORK', 'READY'];

export const isOpen = (status: string | null | undefined): boolean => OPEN.some((open) => open === status);

/** Code, label, icon. */
export const REASONS = [
  ['TO', 'ТО по регламенту', 'construct-outline'],
  ['REPAIR', 'Ремонт', 'hammer-outline'],
  ['PREP_TOUR', 'Подготовка к туру', 'map-outline'],
  ['PREP_RACE', 'Подготовка к гонке', 'flag-outline'],
] as const;
export type RequestReason = (typeof REASONS)[number][0];

/** The executor's report. */
export type RequestResult = Sent<{ works: { title: string }[]; hours: number; amount: number; note: string }>;

/** A step of the history. `by` is "owner" for the owner; the `note` of a refusal is its reason. */
export type RequestEvent = { status: string } & Sent<{ at: string; note: string; by: string }>;

export type ServiceRequest = { id: Id; status: ServiceRequestStatus } & Sent<{
  number: string | number;
  /** Anything but "owner" is the executor's side. */
  role: string;
  createdAt: string;
  /** It holds news for this user. */
  unseen: boolean;
  moto: { id: Id } & Sent<{ title: string; type: string; year: number; vin: string; hours: number }>;
  owner: Sent<{ name: string; phone: string }>;
  /** Any `kind` but "mechanic" is a workshop. */
  executor: Sent<{ kind: string; name: string; teamName: string; city: string }>;
  reasonTitle: string;
  works: { id?: Id | null; title: string }[];
  comment: string;
  /** The drop-off day: wished by the owner, then agreed by the executor. */
  plannedAt: string;
  priceEstimate: number;
  /** Who brings the parts: "SELF" or "MECHANIC". */
  partsMode: string;
  executorNote: string;
  result: RequestResult;
  /** Oldest first. */
  events: RequestEvent[];
  chatId: Id;
  /** The workshop runs the order in its own system, and closes it there. */
  viaCrm: boolean;
}>;
