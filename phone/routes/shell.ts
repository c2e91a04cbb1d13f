/*
 * Checks sign-in, the page for unknown addresses and the short or old addresses that lead
 * elsewhere. Entries with leadsTo need no steps, as the address reached is what they state.
 */
import { openRoutes } from '../openRoutes';

// The id abc-123_X, with letters, digits, a hyphen and an underscore, is carried over to /team.
// The id a.b has a dot and leads to the start page instead.
openRoutes({
  '/auth': {
    as: null,
    steps: [{ type: '9000000001', into: 'Номер телефона' }, { see: 'Продолжить' }],
  },
  '/labs': { steps: [{ press: 'Haptic' }] },
  '/+not-found': { url: '/no/such/screen', steps: [{ see: 'Такого экрана нет' }] },
  '/e/[id]': { url: '/e/204', leadsTo: '/event/204' },
  '/events/[id]': { url: '/events/204', leadsTo: '/event/204' },
  '/events-map': { leadsTo: '/tracks-map?layer=events' },
  '/t/[id]': [
    { url: '/t/abc-123_X', leadsTo: '/team/abc-123_X' },
    { url: '/t/a.b', leadsTo: '/' },
  ],
  '/friends': { leadsTo: '/teams?tab=contacts' },
  '/friends/[id]': { url: '/friends/8', leadsTo: '/passport/8' },
});
