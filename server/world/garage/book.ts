import { sameId } from '@/core/api/record';
import { type PlanKind, type VehicleRecord } from '@/garage/records';

import { dayIn, now } from '../time';
import { PLANS } from './plans';
import { type EntryRow, type Garage, nextId, type OwnedVehicle } from './rows';

// What the server does to a vehicle's book. The seed is written with the same hands.

export const hundredths = (hours: number): number => Math.round(hours * 100) / 100;

export const hoursOf = ({ counters }: OwnedVehicle): number =>
  hundredths(counters.reduce((sum, { hours }) => sum + hours, 0));

export const ofVehicle = <Row extends { motoId: string }>(rows: Row[], { id }: { id: string }): Row[] =>
  rows.filter(({ motoId }) => motoId === id);

function monthsAfter(day: string, months: number): string {
  const date = new Date(day.slice(0, 10));
  date.setUTCMonth(date.getUTCMonth() + months);
  return date.toISOString().slice(0, 10);
}

/** An owner's first vehicle is the default one. Its counter starts at the hours of the purchase. */
export function addVehicle(garage: Garage, ownerId: number, fields: Partial<VehicleRecord>): OwnedVehicle {
  const vehicle = {
    id: nextId(garage),
    vehicle_type: 'MOTO',
    status: 'ACTIVE',
    is_default: !garage.vehicles.some((other) => other.ownerId === ownerId && other.is_default),
    ...fields,
    ownerId,
    counters: [{ id: nextId(garage), name: 'Основной счётчик', hours: fields.purchaseMileage ?? 0 }],
  };
  garage.vehicles.push(vehicle);
  return vehicle;
}

/** When the default vehicle has left a garage, the next one takes its place. */
export function settleDefault(garage: Garage, ownerId: number): void {
  const own = garage.vehicles.filter((vehicle) => vehicle.ownerId === ownerId && vehicle.status !== 'SOLD');
  if (own[0] && !own.some(({ is_default }) => is_default)) own[0].is_default = true;
}

/** The vehicle has this many engine hours now: its last counter takes the difference, its history a line. */
export function takeReading(
  garage: Garage,
  vehicle: OwnedVehicle,
  hours: number,
  title: string,
  at = now(),
): void {
  const delta = hundredths(hours - hoursOf(vehicle));
  const counter = vehicle.counters.at(-1)!;
  counter.hours = hundredths(counter.hours + delta);
  garage.readings.push({ id: nextId(garage), motoId: vehicle.id, at, title, hours: hoursOf(vehicle), delta });
}

/** Puts a plan's works in place of any earlier plan's, due from the present hours. Answers how many they are. */
export function attachPlan(garage: Garage, vehicle: OwnedVehicle, plan: PlanKind, day = dayIn(0)): number {
  const works = PLANS[plan].map(([planKey, title, category, every]) => ({
    id: nextId(garage),
    motoId: vehicle.id,
    title,
    category,
    plan,
    planKey,
    isActive: true,
    ...('hours' in every
      ? { intervalHours: every.hours, triggerHours: hoursOf(vehicle) + every.hours }
      : { intervalMonths: every.months, triggerDate: monthsAfter(day, every.months) }),
  }));
  garage.works = [
    ...works,
    ...garage.works.filter(({ motoId, planKey }) => motoId !== vehicle.id || !planKey),
  ];
  return works.length;
}

/** Totals an entry, new or edited, and moves the works that it names. A one-off work is done with. */
export function settleEntry(garage: Garage, vehicle: OwnedVehicle, entry: EntryRow): void {
  entry.amount = (entry.partsCost ?? 0) + (entry.laborCost ?? 0);
  const names = (one: EntryRow, id: string) => one.works?.some((work) => sameId(work.id, id));
  for (const work of ofVehicle(garage.works, vehicle).filter(({ id }) => names(entry, id))) {
    // An old work that is written in late does not undo a newer one.
    const done = ofVehicle(garage.entries, vehicle).filter((one) => names(one, work.id));
    const last = done.sort((a, b) => a.date.localeCompare(b.date)).at(-1) ?? entry;
    if (work.intervalHours)
      work.triggerHours = (last.motoHoursAtService ?? hoursOf(vehicle)) + work.intervalHours;
    else if (work.intervalMonths) work.triggerDate = monthsAfter(last.date, work.intervalMonths);
    else garage.works.splice(garage.works.indexOf(work), 1);
  }
}

export type NewEntry = Omit<EntryRow, 'id' | 'motoId' | 'amount'>;

/** A new entry of the service book. `workIds` are the works that it fulfils. */
export function writeEntry(
  garage: Garage,
  vehicle: OwnedVehicle,
  fields: NewEntry,
  workIds: unknown[] = [],
): EntryRow {
  const named = ofVehicle(garage.works, vehicle).filter(({ id }) => workIds.map(String).includes(id));
  const works = [...named.map(({ id, title }) => ({ id, title })), ...(fields.works ?? [])];
  const entry: EntryRow = {
    executor: 'SELF',
    ...fields,
    id: nextId(garage),
    motoId: vehicle.id,
    amount: 0,
    works,
  };
  garage.entries.push(entry);
  settleEntry(garage, vehicle, entry);
  return entry;
}
