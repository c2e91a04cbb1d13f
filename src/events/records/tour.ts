import { type Sent } from '@/core/api/record';

/** Entry i of the programme is day i + 1. The start and the kilometres are texts, as the organiser typed them. */
export type TourProgramDay = Sent<{
  title: string;
  kind: string;
  start: string;
  km: string;
  description: string;
}>;

export type TourExtraService = { id: string; label: string; price: number } & Sent<{
  /** Not offered to riders. */
  hidden: boolean;
  /** How many bookings may take it. Absent or 0: all. */
  cap: number;
  note: string;
}>;

export type TourShowcase = Sent<{
  cover: string;
  base: string;
  baseNote: string;
  levelNote: string;
  tagline: string;
  highlights: Sent<{ title: string; text: string }>[];
  notIncluded: string[];
  stay: Sent<{
    name: string;
    about: string;
    photo: string;
    /** A room's price is free text. */
    options: Sent<{ title: string; text: string; price: string; photo: string }>[];
    amenities: string[];
  }>;
}>;
