/*
 * Runs the shared arrival checks with no options at all.
 */
import { arrivesFromAnyMoment } from './testing/anyMoment';

describe('a ride of one’s own arrives once and whole', () => arrivesFromAnyMoment({}));
