import { type Id, type Sent } from '@/core/api/record';

/** The organiser's discount on one booking: per cent with "PCT", else roubles. Only organisers see the note. */
export type PersonalDiscount = { kind: string; value: number; note?: string | null };

export type Registration = { id: string } & Sent<{
  eventId: string;
  /** "PENDING", "ADMITTED", "REJECTED". */
  status: string;
  rejectReason: string;
  createdAt: string;
  startNumber: number;
  classId: string;
  class: { name: string };
  motorcycleId: Id;

  /** What the rider has to pay, and what of it is confirmed. */
  paymentAmount: number;
  paidAmount: number;
  /** Anything but "PAID" is unpaid. */
  paymentStatus: string;
  /** The receipt: "PENDING" while it is looked at, "REJECTED". */
  paymentDocStatus: string;
  discountPercent: number;
  personalDiscount: PersonalDiscount;
  personalDiscountRub: number;
  /** Before extras. */
  tourFee: number;
  tourExtras: { id: string; label: string; price: number }[];
  docs: Sent<{ document: { type: string }; status: string }>[];
}>;
