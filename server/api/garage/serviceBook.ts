/*
 * Keeps a vehicle's service book: entries of work done and counter readings, merged into one
 * history by time. The routes reach the vehicle through vehicleOf, which limits them to the
 * asker's own. fieldsOf prepares the body for new and changed entries alike, then writeEntry or
 * settleEntry takes over.
 */
import { type EntryPayload } from '@/garage/journal/entryForm';
import { type HistoryEntry, type VehicleHistory } from '@/garage/journal/history';
import { isOwnEntry } from '@/garage/journal/record';
import { type CostCategory, type ServiceRecord } from '@/garage/records';
import { bikeName } from '@/garage/vehicles';
import {
  hoursOf,
  hundredths,
  ofVehicle,
  settleEntry,
  takeReading,
  writeEntry,
} from '@server/world/garage/book';
import { type EntryRow } from '@server/world/garage/rows';
import { now } from '@server/world/time';

import { type Ask, type Family, Refusal, remove, rowOf } from '../ask';
import { entriesOf, vehicleOf } from './records';

const BY_HAND = 'Показание счётчика';
/** The counters of one save come one after another: they make one line of the history. */
const ONE_SAVE_MS = 10_000;

/**
 * amount is dropped, so a total sent in the body is not copied to the entry. reminderIds is
 * dropped because the new-entry route passes it to writeEntry separately. The date is required,
 * since history and expenses order and group by it.
 */
function fieldsOf({ body }: Ask) {
  const { amount, reminderIds, category, executor, ...fields } = body as EntryPayload;
  if (!fields.date) throw new Refusal(400, 'Укажите дату записи', { field: 'date' });
  return { ...fields, category: category as CostCategory, executor: executor as EntryRow['executor'] };
}

/**
 * Changing and deleting both start here. The entry must exist, its vehicle must be the asker's,
 * and isOwnEntry must accept it, in that order.
 */
function ownEntry(ask: Ask) {
  const entry = rowOf(ask.world.garage.entries, ask.params.id, 'Запись не найдена');
  const vehicle = vehicleOf(ask, entry.motoId);
  if (!isOwnEntry(entry)) throw new Refusal(403, 'Запись исполнителя изменить нельзя');
  return { entry, vehicle };
}

const historyEntry = (entry: EntryRow): HistoryEntry => ({
  id: entry.id,
  kind: 'service',
  // An entry has only its day. Today's stands above today's ride, an older one at its noon in the valley.
  at: entry.date >= now().slice(0, 10) ? now() : `${entry.date.slice(0, 10)}T07:00:00.000Z`,
  title: entry.description?.split('\n')[0],
  hours: entry.motoHoursAtService,
  category: entry.category,
  works: entry.works?.map(({ title }) => title ?? ''),
  executor: entry.executor,
  amount: entry.amount,
});

export const serviceBook: Family = {
  'GET /garage/:id/history'(ask): VehicleHistory {
    const { garage } = ask.world;
    const vehicle = vehicleOf(ask);
    // Reversed so that readings[0] is the latest, which the two lastReading fields use; with no
    // readings both are undefined.
    const readings = ofVehicle(garage.readings, vehicle).reverse();
    const items: HistoryEntry[] = [
      ...entriesOf(garage, vehicle).map(historyEntry),
      ...readings.map(({ motoId, ...reading }) => ({ ...reading, kind: 'reading' })),
    ];
    return {
      items: items.sort((a, b) => Date.parse(b.at!) - Date.parse(a.at!)),
      lastReadingAt: readings[0]?.at,
      lastReadingHours: readings[0]?.hours,
    };
  },

  'POST /garage/:id/hours'(ask) {
    const { garage } = ask.world;
    const vehicle = vehicleOf(ask);
    const counter = rowOf(vehicle.counters, ask.body.counterId, 'Счётчик не найден');
    // Must be read before the counter is set; otherwise the difference added to delta would be
    // lost.
    const before = hoursOf(vehicle);
    const last = ofVehicle(garage.readings, vehicle).at(-1);
    // A save that goes on does not move the time of its line here, so the ten seconds run from the
    // first counter.
    const goesOn = last?.title === BY_HAND && Date.now() - Date.parse(last.at) < ONE_SAVE_MS;
    counter.hours = Number(ask.body.hours);
    if (!goesOn) takeReading(garage, vehicle, hoursOf(vehicle), BY_HAND);
    const reading = goesOn ? last : garage.readings.at(-1)!;
    reading.hours = hoursOf(vehicle);
    // A line with delta 2 at 102 hours that goes on to 105 gets 2 + 105 - 102 = 5, the change of
    // the whole save.
    reading.delta = hundredths(reading.delta + reading.hours - before);
    return { ok: true };
  },

  'GET /garage/:id/records/:rid'(ask): { record: ServiceRecord } {
    const vehicle = vehicleOf(ask);
    const entries = ofVehicle(ask.world.garage.entries, vehicle);
    const { motoId, motoHoursAtService, ...entry } = rowOf(entries, ask.params.rid, 'Запись не найдена');
    return { record: { ...entry, hours: motoHoursAtService, motoTitle: bikeName(vehicle) } };
  },
  'POST /garage/:id/service': (ask) => ({
    record: writeEntry(ask.world.garage, vehicleOf(ask), fieldsOf(ask), ask.body.reminderIds),
  }),
  'PUT /moto/service/:id'(ask) {
    const { entry, vehicle } = ownEntry(ask);
    // fieldsOf runs before the assignment, so a missing date refuses with the entry untouched.
    settleEntry(ask.world.garage, vehicle, Object.assign(entry, fieldsOf(ask)));
    return { ok: true };
  },
  'DELETE /moto/service/:id'(ask) {
    const { entry } = ownEntry(ask);
    remove(ask.world.garage.entries, (other) => other === entry);
    return { ok: true };
  },
};
