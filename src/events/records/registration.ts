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
  class: { name: string } & Sent<{ numberFrom: number; numberTo: number }>;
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
  docs: Sent<{
    id: Id;
    documentId: Id;
    document: { type: string; fileUrl?: string | null };
    /** "APPROVED", "PENDING", "REJECTED", "MISSING". */
    status: string;
  }>[];
}>;

export type BookingUser = { id: Id } & Sent<{ name: string; avatarUrl: string; bike: string; city: string }>;

/** A registration as the event's staff sees it: a row of `GET /registrations/event/:id`. */
export type Booking = Registration &
  Sent<{
    user: BookingUser;
    /** Rejected once, and sent again. */
    reappliedAt: string;
    prevRejectReason: string;
    /** The receipt. */
    paymentDocUrl: string;
    /** The organiser has set `paymentAmount` by hand. */
    amountManual: boolean;
    discountLabel: string;
    /** The sticker with the start number. */
    stickerIssued: boolean;
    stickerNote: string;
    stickerIssuedAt: string;
    /** Never shown to the rider. */
    staffNote: string;
  }>;
