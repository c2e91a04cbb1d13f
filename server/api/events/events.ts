/*
 * Serves an event's page, the rider's own entries and their consents. A consent is a key in a set,
 * present when granted and absent when not.
 */
import { type Ask, type Family } from '../ask';
import { pageRecordOf } from './page';
import { entryOf, eventOf } from './records';

/**
 * The key joins event, rider and scope, so agreeing to one scope says nothing about another.
 */
const consentKey = ({ params, me }: Ask, scope: unknown) => `${params.id} ${me.id} ${String(scope)}`;

export const events: Family = {
  'GET /events/mine': (ask) => ({ events: ask.world.events.rows.flatMap((row) => entryOf(ask, row) ?? []) }),
  'GET /events/:id': (ask) => pageRecordOf(ask, eventOf(ask)),

  'GET /events/:id/consent': (ask) => ({
    granted: ask.world.events.consents.has(consentKey(ask, ask.query.get('scope'))),
  }),
  'POST /events/:id/consent'(ask) {
    const { scope, granted } = ask.body;
    if (granted) ask.world.events.consents.add(consentKey(ask, scope));
    else ask.world.events.consents.delete(consentKey(ask, scope));
    return { granted: Boolean(granted) };
  },
};
