import { type EventRow } from '@server/world/events';

import { type Ask, type Family, Refusal } from '../ask';
import { entryOf, eventOf, recordOf } from './records';

const consentKey = ({ params, me }: Ask, scope: unknown) => `${params.id} ${me.id} ${String(scope)}`;

export const events: Family = {
  'GET /events/mine': (ask) => ({ events: ask.world.events.rows.flatMap((row) => entryOf(ask, row) ?? []) }),
  'GET /events/:id': (ask) => recordOf(ask.world, eventOf(ask)),

  'POST /events'({ world, me, body }) {
    const known = world.events.rows.find(
      ({ clientRequestId }) => clientRequestId && clientRequestId === body.clientRequestId,
    );
    if (known) return { event: recordOf(world, known) };
    if (!body.title) throw new Refusal(400, 'Укажите название');
    const event = {
      ...(body as EventRow),
      id: String(300 + world.events.rows.length),
      status: 'DRAFT',
      staff: { [me.id]: 'organizer' },
      invites: {},
    } satisfies EventRow;
    world.events.rows.push(event);
    return { event: recordOf(world, event) };
  },
  'POST /events/:id/publish'(ask) {
    const event = eventOf(ask);
    if (event.staff[ask.me.id] !== 'organizer') throw new Refusal(403, 'Публикует только организатор');
    event.status = 'PUBLISHED';
    return { event: recordOf(ask.world, event) };
  },

  'GET /events/:id/consent': (ask) => ({
    granted: ask.world.events.consents.has(consentKey(ask, ask.query.get('scope'))),
  }),
  'POST /events/:id/consent'(ask) {
    const { scope, granted } = ask.body;
    if (granted) ask.world.events.consents.add(consentKey(ask, scope));
    else ask.world.events.consents.delete(consentKey(ask, scope));
    return { granted: Boolean(granted) };
  },

  // Nobody has timed a rider here yet.
  'GET /events/:id/race/my-timing': () => ({ results: [] }),
};
