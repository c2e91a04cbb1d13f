/*
 * Answers for events and for consents to be seen, reading and changing the lists that `newEvents`
 * puts into the world. Reading one event and publishing go through `find`, whose refusal ends the
 * request with a 404. Event rows leave through `asSent`, so who takes part stays inside; only the
 * list under `mine` adds the asker's own role and answer. A new event starts as a draft with its
 * creator as organizer, which is what publishing later checks.
 */
import { type EventBrief, type MyEventsEntry } from '@/events/records/event';

import { type Ask, type Family, Refusal } from './http';

type Role = 'organizer' | 'marshal' | 'participant';

export type EventRow = EventBrief & {
  status: 'DRAFT' | 'PUBLISHED';
  city: string;
  timezone: string;
  isPrivate?: boolean;
  /** Account → what it does there. */
  people: Record<number, Role>;
  /** Account → its answer to the invitation. */
  invites: Record<number, 'PENDING' | 'GOING' | 'MAYBE' | 'DECLINED'>;
  /**
   * Comes in with the body of a create request and stays on the row, so that a repeat of the
   * request can be recognised.
   */
  clientRequestId?: string;
};

const ZONE = 'Asia/Yekaterinburg';

/** The club's season, around the day on which the server starts. */
function season(): EventRow[] {
  // Days past the end of a month roll over: the 30th of April plus 3 becomes the 3rd of May. The
  // result is written in UTC.
  const at = (days: number, hour: number) => {
    const day = new Date();
    return new Date(day.getFullYear(), day.getMonth(), day.getDate() + days, hour).toISOString();
  };
  // `as const` keeps the status a literal; as a plain string it would not fit `EventRow`.
  const held = { status: 'PUBLISHED', timezone: ZONE } as const;
  return [
    {
      ...held,
      id: '201',
      type: 'RACE',
      title: 'Кубок Таганая, 3-й этап',
      city: 'Златоуст',
      startDate: at(0, 9),
      durationDays: 2,
      people: { 2: 'organizer', 3: 'marshal', 5: 'participant' },
      invites: {},
    },
    {
      ...held,
      id: '202',
      type: 'FRIENDLY',
      title: 'Вечерний круг на Чёрную скалу',
      city: 'Миасс',
      startDate: at(0, 18),
      people: { 4: 'organizer' },
      invites: { 2: 'GOING', 5: 'PENDING' },
    },
    {
      ...held,
      id: '203',
      type: 'TRAINING',
      title: 'Подъёмы и брёвна с Мариной',
      city: 'Златоуст',
      startDate: at(3, 11),
      people: { 2: 'organizer', 1: 'participant' },
      invites: {},
    },
  ];
}

/**
 * Builds fresh rows and an empty set on each call, since the handlers change both in place.
 */
export const newEvents = () => ({
  events: season(),
  /** "event account scope" of every consent to be seen. */
  consents: new Set<string>(),
});

const find = ({ world, params }: Ask): EventRow => {
  const event = world.events.find(({ id }) => id === params.id);
  if (!event) throw new Refusal(404, 'Событие не найдено');
  return event;
};

/**
 * Copies the row without the two account maps; the row in the world keeps them.
 */
const asSent = ({ people: _, invites: __, ...event }: EventRow) => event;
/**
 * `String` makes a scope from a JSON body match the same one from a query: 5 and "5" both give
 * "201 2 5" for event 201 and account 2.
 */
const consentKey = ({ params, me }: Ask, scope: unknown) => `${params.id} ${me.id} ${String(scope)}`;

/**
 * `mine` would also fit `:id`; the router prefers the written segment, so the order of these
 * entries does not matter.
 */
export const events: Family = {
  'GET /events/mine': ({ world, me }) => ({
    events: world.events
      .filter(({ people, invites }) => people[me.id] || invites[me.id])
      .map((event): MyEventsEntry => ({
        ...asSent(event),
        myRole: event.people[me.id] ?? null,
        inviteStatus: event.invites[me.id] ?? null,
      })),
  }),
  'GET /events/:id': (ask) => asSent(find(ask)),

  'POST /events'({ world, me, body }) {
    // A repeated create gets the event made the first time. The first half of the test matters:
    // without it, a body with no request id would match the seeded rows, which have none either.
    const known = world.events.find(
      ({ clientRequestId }) => clientRequestId && clientRequestId === body.clientRequestId,
    );
    if (known) return { event: asSent(known) };
    if (!body.title) throw new Refusal(400, 'Укажите название');
    // The body is spread first so that it cannot set the fields below it. With the three seeded
    // events the first new id is "303"; ids stay distinct as long as rows are only added.
    const event = {
      ...(body as EventRow),
      id: String(300 + world.events.length),
      status: 'DRAFT',
      people: { [me.id]: 'organizer' },
      invites: {},
    } satisfies EventRow;
    world.events.push(event);
    return { event: asSent(event) };
  },
  'POST /events/:id/publish'(ask) {
    const event = find(ask);
    // An account with no role gives undefined here and is refused like a marshal or participant.
    if (event.people[ask.me.id] !== 'organizer') throw new Refusal(403, 'Публикует только организатор');
    event.status = 'PUBLISHED';
    return { event: asSent(event) };
  },

  'GET /events/:id/consent': (ask) => ({
    granted: ask.world.consents.has(consentKey(ask, ask.query.get('scope'))),
  }),
  'POST /events/:id/consent'(ask) {
    // Consent is kept as the presence of a key, so granting twice or withdrawing what was never
    // granted changes nothing.
    const { scope, granted } = ask.body;
    if (granted) ask.world.consents.add(consentKey(ask, scope));
    else ask.world.consents.delete(consentKey(ask, scope));
    return { granted: Boolean(granted) };
  },

  // Nobody has timed a rider here yet.
  'GET /events/:id/race/my-timing': () => ({ results: [] }),
};
