import { type Id, type Sent } from '@/core/api/record';

import { type ChatLink, type EventChatSummary, type EventRegulation } from './links';
import { type Attendance, type FriendlyRoute, type InvitedClub, type OutingInfo } from './outing';
import {
  type EventParticipant,
  type EventTeamMember,
  type ParticipantCounts,
  type RaceParticipant,
} from './people';
import { type EventClass, type EventDiscounts, type PriceTier } from './race';
import { type Registration } from './registration';
import { type TourExtraService, type TourProgramDay, type TourShowcase } from './tour';

// Events as the server sends them. Instants are ISO texts, days YYYY-MM-DD, times of day HH:MM, money whole roubles.

export type EventStatus = 'DRAFT' | 'PUBLISHED' | 'ACTIVE' | 'REG_CLOSED' | 'FINISHED' | 'CANCELLED';
export type RsvpStatus = 'GOING' | 'MAYBE' | 'DECLINED';
export type InviteStatus = RsvpStatus | 'PENDING';

/** An item of the lists of events. */
export type EventBrief = { id: string } & Sent<{
  /** Tried after `id` when the rider's registration is looked up. */
  eventId: string;
  /** "RACE", "TOUR", "TRAINING", "FRIENDLY", or a type that this version does not know. */
  type: string;
  status: EventStatus;
  title: string;
  city: string;
  isPrivate: boolean;
  /** "IMPORT" for an announcement taken from outside … */
  origin: string;
  /** … until its organiser has proved to be the organiser: "PENDING", then "VERIFIED". */
  claimStatus: string;
  externalSourceUrl: string;
  externalRegUrl: string;

  startDate: string;
  endDate: string;
  /** Absent or 0 is one day. */
  durationDays: number;
  /** Read it through `tzOf`. */
  timezone: string;
  hasQualification: boolean;
  qualificationDate: string;
  qualificationTimeFrom: string;
  qualificationTimeTo: string;
  meetingTime: string;

  /** The price in force, as the server reckons it. */
  priceNow: number;
  /** The price is a lower bound. */
  priceFrom: boolean;
  priceTiers: PriceTier[];
  classes: EventClass[];
  /** A training without a limit has 999. */
  totalSlots: number;
  maxRiders: number;
  registeredCount: number;
  /** Only false closes the registration. */
  registrationAvailable: boolean;
  registrationClosedReason: string;

  includedServices: Sent<{ id: string; label: string; count: number }>[];
  skillLevel: string;
}>;

/** The answer of `GET /events/:id`. */
export type EventRecord = EventBrief &
  Sent<{
    /** The race is shown by the second generation of its screen. */
    raceV2: boolean;
    description: string;
    address: string;
    locationLat: number;
    locationLng: number;
    mapUrl: string;

    discounts: EventDiscounts;
    registrationDeadline: string;
    showReferenceTrack: boolean;
    /** "CARD" or "CASH". */
    paymentMethod: string;
    paymentCard: string;
    paymentNote: string;
    paymentDue: string;
    waitlistCount: number;
    requiredDocs: (string | { type: string })[];

    raceParticipants: RaceParticipant[];
    participants: EventParticipant[];
    /** Beside a shortened list of participants. */
    participantCounts: ParticipantCounts;
    tourTeam: EventTeamMember[];
    invitedClubs: InvitedClub[];

    tourInfo: TourShowcase;
    dailyProgram: TourProgramDay[];
    extraServices: TourExtraService[];
    /** An extra's id → how many riders have taken it. */
    extraTaken: Record<string, number>;
    requirements: Sent<{ id: string; label: string; frequency: string }>[];
    outingInfo: OutingInfo;
    friendlyRoute: FriendlyRoute;

    inAppChat: EventChatSummary;
    chatLinks: ChatLink[];
    regulation: EventRegulation;
    regulationUrl: string;
    viewer: EventViewer;
    myAttendance: Attendance;
  }>;

/** The signed-in rider's part in an event. */
export type EventViewer = Sent<{
  registration: Registration;
  /** In capitals here, unlike in the lists: "ORGANIZER", "MODERATOR", "MARSHAL", "GUIDE". */
  role: string;
  canEdit: boolean;
  /** Where a marshal is posted. */
  checkpoints: ({ id: Id } & Sent<{ isQual: boolean; qualId: Id }>)[];
  isQualMarshal: boolean;
  rsvp: InviteStatus;
  /** Has asked for reminders of the race. */
  watching: boolean;
  /** 1 is the first. */
  waitlist: { position: number };
  /** Without nights, a room is for every night. */
  rooming: Sent<{ room: string; stay: string; mates: string[]; nights: number[] }>[];
  clubMember: boolean;
}>;

/** An entry of `GET /events/mine`: an event, and what the rider has to do with it. */
export type MyEventsEntry = EventBrief &
  Sent<{
    /** "organizer", "moderator", "marshal", "guide", "participant". */
    myRole: string;
    myReg: Registration;
    inviteStatus: InviteStatus;
    /** A person, or a club when `inviteViaClub` is set. */
    invitedByName: string;
    inviteViaClub: boolean;
    myAttendance: Attendance;
  }>;

export type EventList<Item = EventBrief> = Sent<{ events: Item[]; hasMore: boolean }>;
