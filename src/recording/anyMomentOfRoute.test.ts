/*
 * Runs the shared arrival checks for a route target, with transmit switched off.
 */
import { arrivesFromAnyMoment } from './testing/anyMoment';

const ROUTE = { kind: 'route', eventId: '7', classId: '2', day: 1 } as const;

describe('a route, which has no id of its own, arrives once and whole', () =>
  arrivesFromAnyMoment({ transmit: false, target: ROUTE }));
