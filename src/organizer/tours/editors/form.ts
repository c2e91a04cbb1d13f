/*
 * Turns a stored event into the form the tour editors work on, and that form back into the body of
 * a save. `editsOf` makes the form, with numbers as text and gaps filled with defaults; the
 * editors then change it through `edit`, helped by `withDay` and `withStart`. `problemOf` and
 * `seatsProblem` check it, and `tourUpdate` converts it back. Room options are lifted out of the
 * showcase on the way in, to give them ids, and put back without them on the way out.
 */
import { listOf } from '@/core/api/record';
import { addDays, dayDiff } from '@/core/time/civilDay';
import { dateInZone, DEFAULT_TZ, zonedWallToUtcISO } from '@/core/time/zones';
import { tzOf } from '@/events/dates';
import { type EventRecord } from '@/events/records/event';
import { type TourExtraService, type TourProgramDay, type TourShowcase } from '@/events/records/tour';
import { type FormChange } from '@/organizer/create/desk/desk';
import { placesProblem, type Problem, soleClass, type Where, whole } from '@/organizer/create/form';
import { linkFields } from '@/organizer/create/links/requests';
import { addressAt } from '@/organizer/create/place/address';

import { linksOf, type SavedLinks } from '../frame/links';

// A tour as its organiser edits it, and as it is saved: whole, in one request.

export type ExtraDraft = Record<'id' | 'label' | 'price' | 'cap' | 'note', string> & { hidden: boolean };

type Stay = NonNullable<TourShowcase['stay']>;
export type RoomOption = NonNullable<Stay['options']>[number];
/** By its id a photo that arrives late finds it, and so do the changes of others. It is not stored. */
export type OptionDraft = RoomOption & { id: string };

export type TourEdits = Where &
  SavedLinks &
  Record<
    'title' | 'description' | 'date' | 'days' | 'seats' | 'basePrice' | 'paymentCard' | 'paymentDue',
    string
  > & {
    isPrivate: boolean;
    /** Days beyond the last are kept, in case the tour grows again. */
    program: TourProgramDay[];
    included: NonNullable<EventRecord['includedServices']>;
    /**
     * Number fields are text here as well, so a half-typed price or limit can be held; `serviceOf`
     * converts them on saving.
     */
    extras: ExtraDraft[];
    requirements: NonNullable<EventRecord['requirements']>;
    /** Its room options are those below. */
    info: TourShowcase;
    /**
     * Held apart from `info.stay.options`, which may be out of date while the form is edited;
     * `showcaseOf` overwrites those with this list.
     */
    options: OptionDraft[];
    skillLevel: string | null;
  };

/**
 * `edit` takes either some fields or a function of the current form. The function suits changes
 * that build on what is already there, such as one day within the programme.
 */
export type EditorProps = { form: TourEdits; edit: (change: FormChange<TourEdits>) => void };

/**
 * `slice(2)` drops the leading "0." of the fraction: 0.5 is "0.i" in base 36 and gives "i".
 */
export const randomKey = (): string => Math.random().toString(36).slice(2);

/**
 * A price of 0 stays "0", as `??` replaces just a missing one, while a limit of 0 becomes "", the
 * same as having none.
 */
const draftOf = ({ id, label, price, cap, note, hidden }: TourExtraService, place: number): ExtraDraft => ({
  id: id || `x_${place}`, // the same on every phone
  label: label ?? '',
  price: String(price ?? ''),
  cap: String(cap || ''),
  note: note ?? '',
  hidden: Boolean(hidden),
});

/** An option keeps its id by its title, also by one that was `tried`, and one that was renamed by its place. */
function optionsOf(
  stored: readonly RoomOption[],
  before: readonly OptionDraft[],
  tried: readonly OptionDraft[],
): OptionDraft[] {
  // `before` comes first, so where both lists have the title, the id from the form before wins.
  const known = [...before, ...tried];
  const free = new Set(known.map(({ id }) => id));
  // `delete` returns true just once for an id, so no two options can be given the same one.
  const take = (one?: OptionDraft) => (one && free.delete(one.id) ? one.id : undefined);
  // Titles are matched for the whole list before places are tried. With A and B before and "A2"
  // and B stored, B takes its own id by title first, and "A2" then takes A's by place. In a single
  // pass, a renamed option could take an id that a later one has by title.
  const namesakes = stored.map(({ title }) =>
    take(known.find((one) => one.title === title && free.has(one.id))),
  );
  return stored.map((option, i) => ({ id: namesakes[i] ?? take(before[i]) ?? randomKey(), ...option }));
}

/**
 * `before` and `tried` supply what the event lacks: the option ids and, from `before`, `tzAuto`.
 * Seats and price are read from the first class and the first price tier, and a missing or zero
 * value becomes an empty field. A missing duration becomes "1".
 */
export function editsOf(event: EventRecord, before?: TourEdits, tried?: TourEdits): TourEdits {
  const { locationLat: lat, locationLng: lng } = event;
  return {
    ...linksOf(event),
    title: event.title ?? '',
    city: event.city ?? '',
    timezone: event.timezone || DEFAULT_TZ,
    tzAuto: before?.tzAuto ?? false,
    description: event.description ?? '',
    location: lat && lng ? { lat, lng } : null,
    date: dateInZone(event.startDate, tzOf(event)) ?? '',
    days: String(event.durationDays ?? 1),
    seats: String(event.classes?.[0]?.maxRiders || ''),
    isPrivate: Boolean(event.isPrivate),
    program: listOf(event.dailyProgram),
    included: listOf(event.includedServices),
    extras: listOf(event.extraServices).map(draftOf),
    requirements: listOf(event.requirements),
    basePrice: String(event.priceTiers?.[0]?.price || ''),
    paymentCard: event.paymentCard ?? '',
    paymentDue: event.paymentDue ?? '',
    info: event.tourInfo ?? {},
    options: optionsOf(listOf(event.tourInfo?.stay?.options), before?.options ?? [], tried?.options ?? []),
    skillLevel: event.skillLevel || null,
  };
}

/**
 * The lower bound of 1 keeps the programme from being empty and the last day from falling before
 * the first.
 */
export const daysOf = ({ days }: TourEdits): number => Math.max(1, whole(days));

/** One entry for each day of the tour. */
export const programOf = (form: TourEdits): TourProgramDay[] =>
  Array.from({ length: daysOf(form) }, (_, i) => form.program[i] ?? { title: '', description: '' });

export function withDay(form: TourEdits, at: number, fields: TourProgramDay): Partial<TourEdits> {
  // The days in use come first, with gaps filled, then the kept ones beyond them. With `days` at 2
  // and five stored entries this is 2 + 3, so an edit loses none; with 4 and one stored it is one
  // entry and three blanks.
  const program = [...programOf(form), ...form.program.slice(daysOf(form))];
  return { program: program.map((day, i) => (i === at ? { ...day, ...fields } : day)) };
}

/** The term of payment moves along with the start. */
export const withStart = ({ date: before, paymentDue }: TourEdits, date: string) => ({
  date,
  paymentDue: addDays(paymentDue, dayDiff(date, before) || 0),
});

/**
 * Runs on each keystroke, so a half-typed "9" or "09:" must pass, and the range is not checked.
 * Other characters go before the cut, so that they do not use up the five places: "с 09.30"
 * becomes "09:30".
 */
export const startTime = (typed: string): string =>
  typed
    .replace(/[^\d:.]/g, '')
    .replace('.', ':')
    .slice(0, 5);

/**
 * Gives the first problem alone, with the field it belongs to; a region made of spaces counts as
 * empty.
 */
export function problemOf({ city, date }: TourEdits): Problem | null {
  if (!city.trim()) return ['city', 'Укажите регион — по нему работают фильтры календаря'];
  return date ? null : ['date', 'Укажите дату проведения'];
}

export const seatsProblem = ({ seats }: TourEdits, { classes }: EventRecord, riders: number): string | null =>
  placesProblem(whole(seats), riders, classes?.[0]?.maxRiders ?? 0);

/**
 * Spreading false or an empty string adds no key, so a visible service without limit or note is
 * saved without those three fields. The note is trimmed before it is cut to 80.
 */
const serviceOf = ({ id, label, price, cap, note, hidden }: ExtraDraft): TourExtraService => ({
  id,
  label: label.trim(),
  price: whole(price),
  ...(hidden && { hidden }),
  ...(whole(cap) > 0 && { cap: whole(cap) }),
  ...(note.trim() && { note: note.trim().slice(0, 80) }),
});

function showcaseOf({ info, options }: TourEdits): TourShowcase {
  // A tour that never had options keeps its showcase as it is, without gaining an empty stay. If
  // options were stored and have all been deleted, the empty list must be written, or the old ones
  // would remain.
  if (options.length === 0 && !info.stay?.options) return info;
  return { ...info, stay: { ...info.stay, options: options.map(({ id, ...option }) => option) } };
}

/** The body of the save. The address is more than the form shows of it: it changes only with the point. */
export function tourUpdate(form: TourEdits, stored: EventRecord) {
  const { date, timezone, location, basePrice } = form;
  // With no point on the form this can be true as well, since undefined differs from a stored
  // null. The address therefore also requires `location` before it is sent.
  const isMoved = location?.lat !== stored.locationLat || location?.lng !== stored.locationLng;
  // The first day counts: three days from the 10th end on the 12th. The price tier runs until this
  // day too.
  const lastDay = addDays(date, daysOf(form) - 1);
  // Emptied values are sent as null or an empty list rather than left out. Without a base price
  // the tiers, method, card and term are all blanked, even if the form still holds text for them.
  // Programme days beyond the last are not sent, and extras without a label are dropped.
  return {
    title: form.title.trim() || `Тур ${date}`,
    city: form.city.trim(),
    timezone,
    description: form.description.trim(),
    startDate: zonedWallToUtcISO(date, null, timezone),
    endDate: zonedWallToUtcISO(lastDay, null, timezone),
    durationDays: daysOf(form),
    isPrivate: form.isPrivate,
    locationLat: location?.lat ?? null,
    locationLng: location?.lng ?? null,
    ...(location && isMoved && { address: addressAt(location, stored) }),
    dailyProgram: programOf(form),
    includedServices: form.included,
    extraServices: form.extras.filter(({ label }) => label.trim()).map(serviceOf),
    requirements: form.requirements,
    classes: soleClass(form.seats),
    ...linkFields(form, form.regulation),
    priceTiers: basePrice ? [{ name: 'Стоимость тура', price: whole(basePrice), until: lastDay }] : [],
    paymentMethod: basePrice ? 'CARD' : null,
    paymentCard: (basePrice && form.paymentCard.trim()) || null,
    paymentDue: (basePrice && form.paymentDue) || null,
    tourInfo: showcaseOf(form),
    skillLevel: form.skillLevel,
  };
}
