// Events as the server sends them, as far as more than one feature reads them. Any field may be absent.

export type EventBrief = {
  id: string;
  /** "RACE", "TOUR", "TRAINING", "FRIENDLY", or a type that this version does not know. */
  type?: string | null;
  title?: string | null;
  /** ISO times. */
  startDate?: string | null;
  endDate?: string | null;
  durationDays?: number | null;
  /** "IMPORT" for an announcement taken from outside … */
  origin?: string | null;
  /** … until its organiser has proved to be the organiser. */
  claimStatus?: string | null;
};

/** An entry of `GET /events/mine`: an event, and what the rider has to do with it. */
export type MyEventsEntry = EventBrief & {
  /** "organizer", "moderator", "marshal", "guide", "participant". */
  myRole?: string | null;
  myReg?: object | null;
  /** "PENDING", "GOING", "MAYBE", "DECLINED". */
  inviteStatus?: string | null;
};
