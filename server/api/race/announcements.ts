/*
 * Lets a rider follow an event or ask to take it over as its organiser. Both are kept on the event
 * row itself, as watchers and claimStatus, and reading a claim back reports nothing but a pending
 * one.
 */
import { type Ask, type Family, Refusal } from '../ask';
import { eventOf } from '../events/records';

// What a rider can do about a race that was only announced here.

function watch(ask: Ask, watching: boolean) {
  const event = eventOf(ask);
  // Taking the rider out before adding them again keeps the id single when the request is
  // repeated.
  event.watchers = [
    ...(event.watchers ?? []).filter((id) => id !== ask.me.id),
    ...(watching ? [ask.me.id] : []),
  ];
  return { watching };
}

export const announcedRaces: Family = {
  'POST /events/:id/watch': (ask) => watch(ask, true),
  'DELETE /events/:id/watch': (ask) => watch(ask, false),

  'GET /events/:id/claim': (ask) => ({
    claim: eventOf(ask).claimStatus === 'PENDING' ? { status: 'pending' } : null,
  }),
  'POST /events/:id/claim'(ask) {
    const event = eventOf(ask);
    // An event of another origin already has its organiser, so it cannot be claimed.
    if (event.origin !== 'IMPORT') throw new Refusal(409, 'У события уже есть организатор');
    if (!ask.body.contact) throw new Refusal(400, 'Укажите контакт для связи');
    event.claimStatus = 'PENDING';
    return { claim: { status: 'pending' } };
  },
};
