import { useCallback, useState } from 'react';

import { dayKey, fmtDateShort } from '@/core/time/civilDay';
import { dateInZone, DEFAULT_TZ } from '@/core/time/zones';
import { type EventBrief } from '@/events/records/event';
import { findRegion } from '@/geo/regions/regions';
import { type ExtraService, type PickedLocation } from '@/ui/form';
import { type IconName } from '@/ui/Icon';

// What the forms of the four kinds of event have in common.

export type Where = { city: string; timezone: string; tzAuto: boolean; location: PickedLocation | null };
export const NOWHERE: Where = { city: '', timezone: DEFAULT_TZ, tzAuto: true, location: null };

export type Merge<Form> = (patch: Partial<Form>) => void;
export type Errors = Record<string, string | undefined>;
export type Problem = [field: string, message: string];
export type Hint = { title: string; rows: readonly (readonly [icon: IconName, text: string])[] };

export function useForm<Form>(initial: Form | (() => Form)) {
  const [form, setForm] = useState(initial);
  const set: Merge<Form> = useCallback((patch) => setForm((now) => ({ ...now, ...patch })), []);
  return [form, set, setForm] as const;
}

/** The picker offers no such day, but a form may be taken up again long after it was filled in. */
export const pastDay = (date: string, now = new Date()): Problem | null =>
  date < dayKey(now) ? ['date', 'Этот день уже прошёл'] : null;

export const hasRegion = ({ city }: Where): boolean => findRegion(city) !== null;

/** The number that a text begins with, or 0. */
export const whole = (text: string): number => parseInt(text, 10) || 0;

/** Places are not lowered below the riders who have them. Where there were too few already, the rest can be saved. */
export const placesProblem = (places: number, riders: number, before: number): string | null =>
  places > 0 && places < riders && (!before || places < before)
    ? `Мест не может быть меньше, чем заявок: уже ${riders}. Сначала отмените лишние.`
    : null;

/** A tour or a training has one class, which only counts the places. */
export function soleClass(capacity: string) {
  const places = whole(capacity) || 999;
  return [{ name: 'NOVICE', numberFrom: 1, numberTo: places, maxRiders: places, laps: 1 }];
}

export const pricedExtras = (extras: readonly ExtraService[]) =>
  extras
    .filter(({ label, price }) => label.trim() && price)
    .map(({ id, label, price }) => ({ id, label: label.trim(), price: whole(price) }));

export const dayOfDuplicate = ({ startDate }: EventBrief, timezone: string): string =>
  fmtDateShort(dateInZone(startDate, timezone));
