import { type Sent } from '@/core/api/record';
import { type BookingUser, type PersonalDiscount } from '@/events/records/registration';

export type WaitlistEntry = { user: BookingUser } & Sent<{
  /** 1 is the first. */
  position: number;
  createdAt: string;
  tourExtras: { id: string; label: string }[];
}>;

/** `canPromote`: a seat is free. `notLoaded`: nobody knows yet who waits. */
export type Waitlist = { waitlist: WaitlistEntry[]; canPromote: boolean; notLoaded?: boolean };

/** An extra of the tour as it applies to one booking. */
export type BookingService = { id: string; label: string } & Sent<{
  price: number;
  /** The booking has it now. */
  picked: boolean;
  cap: number;
  /** Places that the other bookings have left. */
  left: number;
  /** The tour no longer has it. */
  gone: boolean;
  hidden: boolean;
}>;

/** The answer of `GET /registrations/:id/extras`. */
export type BookingExtras = Sent<{
  services: BookingService[];
  personalDiscount: PersonalDiscount;
  /** Before the extras and the personal discount. */
  fee: number;
  /** A benefit that `fee` already takes into account. */
  discountLabel: string;
  paid: number;
  manual: boolean;
}>;

/** A booking made on older prices, with what it would cost now. */
export type RepriceCandidate = { regId: string; name: string; amount: number } & Sent<{
  paid: number;
  manual: boolean;
  extras: { id: string; label: string; price: number; gone?: boolean }[];
}>;
