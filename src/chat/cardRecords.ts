import { type Id, type Sent } from '@/core/api/record';
import { type Person } from '@/people/records';

// The cards that messages carry: a poll, a ride proposal, a service request.

export type NewPoll = { question: string; options: string[]; multi: boolean; closesAt?: string };

export type PollOption = { idx: number; text: string; count: number; mine?: boolean | null };

export type ChatPoll = { question: string; options: PollOption[] } & Sent<{
  multi: boolean;
  closed: boolean;
  closesAt: string;
  /** Each once, however many options they chose. */
  voters: number;
}>;

export type PollVoters = Sent<{ options: { text: string; users?: Sent<{ name: string }>[] | null }[] }>;

export type NewRideProposal = { title: string; startsAt: string; place?: string; note?: string };

export type RideAnswer = 'GOING' | 'MAYBE' | 'NO';

export type RideProposal = { title: string; startsAt: string } & Sent<{
  place: string;
  note: string;
  counts: Sent<{ GOING: number; MAYBE: number }>;
  my: RideAnswer;
  /** It has become the event `eventId`. */
  linked: boolean;
  past: boolean;
  /** A host gives no answer. */
  isHost: boolean;
  going: Person[];
  eventId: Id;
}>;

export type RideProposalRsvps = Sent<Record<RideAnswer, (Person & Sent<{ ostraId: string }>)[]>>;

/** A service request in short, as the side that reads it sees it. */
export type ChatServiceCard = { requestId: Id; status: string } & Sent<{
  number: string | number;
  moto: string;
  hours: number;
  reasonTitle: string;
  works: string[];
  comment: string;
  /** The agreed day of drop-off. */
  plannedAt: string;
  priceEstimate: number;
  /** The viewer owns the vehicle; else they do the work. */
  owner: boolean;
  executor: Sent<{ kind: string }>;
  /** The vehicle has left the owner's garage. */
  gone: boolean;
}>;
