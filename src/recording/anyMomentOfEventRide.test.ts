/*
 * Runs the shared arrival checks with an event id set.
 */
import { arrivesFromAnyMoment } from './testing/anyMoment';

describe('a ride that an event sees arrives once and whole', () => arrivesFromAnyMoment({ eventId: '7' }));
