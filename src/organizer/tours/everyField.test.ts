import { type EventRecord } from '@/events/records/event';
import { type Creation } from '@/organizer/create/creation';
import { createFriendly } from '@/organizer/create/friendly/create';
import { NO_LINKS } from '@/organizer/create/links/requests';
import { emptyOuting } from '@/organizer/create/outing/form';
import { emptyRace } from '@/organizer/create/race/form';
import { createRace, updateRace } from '@/organizer/create/race/save';
import { createTour, emptyTour } from '@/organizer/create/tour/form';
import { createTraining, emptyTraining } from '@/organizer/create/training/form';

import { editsOf, tourUpdate } from './editors/form';
import { rideEdits, rideUpdate, trainingEdits, trainingUpdate } from './outings/forms';

jest.mock('@/core/api/write', () => ({ write: { put: async () => null } }));

// What can be typed in a form and is not sent, nobody misses until riders do.

/** The fields that are never looked at. A spread would look at all of them, and prove nothing. */
async function unsentOf<Form extends object>(form: Form, send: (form: Form) => unknown): Promise<string[]> {
  const seen = new Set<string | symbol>();
  const watched = new Proxy(form, {
    get(fields, name) {
      seen.add(name);
      return Reflect.get(fields, name);
    },
    ownKeys() {
      throw new Error('Hand over the fields by name');
    },
  });
  await send(watched);
  return Object.keys(form).filter((name) => !seen.has(name));
}

const done = async () => ({ id: '1' });
const creation = { progress: {}, create: done, publish: done, tryStep: done, step: done, close: done };
const making = creation as unknown as Creation;
const EVENT = { id: '1', startDate: '2027-04-30T23:00:00.000Z' } as EventRecord;
const date = '2027-05-01';
const race = { ...emptyRace(), date, closesBefore: '24', hasQualification: true, female: true, child: true };
const tour = { ...emptyTour(), date, price: '1', included: ['guide'], requirements: ['radio'] };
const training = { ...emptyTraining(), ...NO_LINKS, date, price: '1' };
const ride = { ...emptyOuting(), date, people: [], clubIds: [] };

/** Where a stored race differs from a new one. */
const STORED_ONLY = ['removals', 'unverified', 'externalRegUrl', 'mapUrl'];

test.each<[string, () => Promise<string[]>, string[]?]>([
  ['a new race', () => unsentOf(race, (form) => createRace(making, form, true)), STORED_ONLY],
  ['a race', () => unsentOf({ ...race, unverified: true }, (form) => updateRace(EVENT, form))],
  ['a new tour', () => unsentOf(tour, (form) => createTour(making, form, true))],
  ['a tour', () => unsentOf({ ...editsOf(EVENT), basePrice: '1' }, (form) => tourUpdate(form, EVENT))],
  ['a new training', () => unsentOf(training, (form) => createTraining(making, form, null, true))],
  [
    'a training',
    () => unsentOf({ ...trainingEdits(EVENT), price: '1' }, (form) => trainingUpdate(form, null)),
  ],
  [
    'a new friendly ride',
    () =>
      unsentOf(ride, (form) =>
        createFriendly(making, form, null, { people: form.people, clubIds: form.clubIds, friends: [] }),
      ),
  ],
  ['a friendly ride', () => unsentOf(rideEdits(EVENT), rideUpdate)],
])('whatever is typed in the form of %s is sent', async (_, unsent, apart = []) => {
  expect(await unsent()).toEqual(['tzAuto', ...apart]);
});
