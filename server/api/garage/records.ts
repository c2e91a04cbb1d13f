/*
 * Finds the asker's vehicles and builds the records of a vehicle, its works, entries and expenses.
 * vehicleOf searches only the asker's own vehicles, so other handlers use it as their ownership
 * check. Hours left are computed on each read as triggerHours minus the vehicle's current hours:
 * 128.4 against 125 gives 3.4, and a negative result means overdue.
 */
import {
  type Expenses,
  type FullVehicle,
  type MaintenanceReminder,
  type VehicleRecord,
} from '@/garage/records';
import { MODELS } from '@server/world/catalogue';
import { hoursOf, hundredths, ofVehicle } from '@server/world/garage/book';
import { inferredPlan } from '@server/world/garage/plans';
import { type EntryRow, type Garage, type OwnedVehicle } from '@server/world/garage/rows';

import { type Ask, rowOf } from '../ask';

export const ownVehicles = ({ world, me }: Ask): OwnedVehicle[] =>
  world.garage.vehicles.filter(({ ownerId }) => ownerId === me.id);

/** The asker's vehicle of that id. Somebody else's is not found. */
export const vehicleOf = (ask: Ask, id = ask.params.id): OwnedVehicle =>
  rowOf(ownVehicles(ask), id, 'Техника не найдена');

export function vehicleRecord(vehicle: OwnedVehicle): VehicleRecord {
  // These three are taken out so that the spread does not send them; fullVehicle adds the counters
  // back beside the record.
  const { ownerId, counters, preferred, ...record } = vehicle;
  // Until its owner has chosen a model of the catalogue, or none.
  const parts = { supported: MODELS.some(({ brand }) => brand === vehicle.brand?.toLowerCase()) };
  return { parts, ...record, totalHours: hoursOf(vehicle) };
}

/** The works that are on, or those that are off, each with what is left until it is due. */
export const worksOf = (garage: Garage, vehicle: OwnedVehicle, isActive = true): MaintenanceReminder[] =>
  ofVehicle(garage.works, vehicle)
    .filter((work) => work.isActive === isActive)
    .map(({ motoId, plan, triggerHours, triggerDate, ...work }) => ({
      ...work,
      dueInHours: triggerHours == null ? null : hundredths(triggerHours - hoursOf(vehicle)),
      dueDate: triggerDate ?? undefined,
    }));

/** Newest first. */
export const entriesOf = (garage: Garage, vehicle: OwnedVehicle): EntryRow[] =>
  ofVehicle(garage.entries, vehicle)
    .reverse()
    .sort((a, b) => b.date.localeCompare(a.date));

/**
 * Keys come out in the order they first appear, because a Map keeps insertion order. Groups that
 * total zero are dropped.
 */
function totalsBy<Key>(entries: EntryRow[], keyOf: (entry: EntryRow) => Key): [Key, number][] {
  const totals = new Map<Key, number>();
  for (const entry of entries) totals.set(keyOf(entry), (totals.get(keyOf(entry)) ?? 0) + entry.amount);
  return [...totals].filter(([, total]) => total > 0);
}

/**
 * Expects entries newest first, as entriesOf gives them: byMonth relies on that order and reverses
 * it to run from the oldest month to the newest.
 */
function expensesOf(entries: EntryRow[], vehicle: OwnedVehicle): Expenses {
  const total = entries.reduce((sum, { amount }) => sum + amount, 0);
  // Hours already on the vehicle at purchase are left out: 35000 spent, 120 hours now and 20 at
  // purchase give 350 an hour. With nothing ridden the cost is 0, which avoids dividing by zero.
  const ridden = hoursOf(vehicle) - (vehicle.purchaseMileage ?? 0);
  return {
    total,
    costPerHour: ridden > 0 ? Math.round(total / ridden) : 0,
    stats: totalsBy(entries, ({ category }) => category)
      .map(([category, total]) => ({ category, total }))
      .sort((a, b) => b.total - a.total),
    byMonth: totalsBy(entries, ({ date }) => date.slice(0, 7))
      .map(([month, total]) => ({ month, total }))
      .reverse(),
  };
}

/**
 * For inferred, the first work that carries a plan decides, switched off or not; without one the
 * plan is inferred from the vehicle.
 */
export function fullVehicle(garage: Garage, vehicle: OwnedVehicle): FullVehicle {
  const records = entriesOf(garage, vehicle);
  return {
    motorcycle: vehicleRecord(vehicle),
    counters: vehicle.counters,
    reminders: {
      reminders: worksOf(garage, vehicle),
      inferred: ofVehicle(garage.works, vehicle).find(({ plan }) => plan)?.plan ?? inferredPlan(vehicle),
      disabled: worksOf(garage, vehicle, false),
    },
    service: { records },
    expenses: expensesOf(records, vehicle),
  };
}
