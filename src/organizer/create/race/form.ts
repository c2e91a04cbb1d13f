/*
 * Defines the values of the race form and converts them in both directions: `emptyRace` starts a
 * new one, `readBack` loads a stored one and `buildPayload` makes the request body. In between,
 * `withStart` and `withTier` keep the dates in step with the start, and `validateGeneral` checks
 * the required fields. The functions return new values or patches and leave their arguments
 * unchanged. Numbers and UTC times are made only on saving, so a field added to the form usually
 * needs a place in the default, the reading and the building.
 */
import { counted } from '@/core/text/numbers';
import { addDays, dayDiff } from '@/core/time/civilDay';
import { dateInZone, fmtTimeZ, zonedWallToUtcISO } from '@/core/time/zones';
import { tzOf } from '@/events/dates';
import { isImported } from '@/events/entry';
import { placeName } from '@/events/page/placeName';
import { type EventRecord } from '@/events/records/event';
import { type EventRegulation } from '@/events/records/links';
import { type PriceTier } from '@/events/records/race';

import { docCodes } from '../documents';
import { hasRegion, NOWHERE, type Problem, type Where, whole } from '../form';
import { linkFields, type Links, NO_LINKS } from '../links/requests';
import { locationOf, placeFields } from '../place/address';
import { type Classes, classOfRow, rowOfClass } from './classes';

/**
 * An empty price means that the tier is not offered; an empty `until` means that no term is set.
 */
export type TierRow = { name: string; price: string; until: string };

/** Texts are kept as they were typed. Days are YYYY-MM-DD and times HH:MM, on the clock of the race's own zone. */
export type RaceValues = Where &
  Links &
  Classes &
  Record<'title' | 'venue' | 'date' | 'time' | 'duration' | 'description', string> &
  Record<'qualDate' | 'qualFrom' | 'qualTo' | 'paymentMethod' | 'paymentCard' | 'paymentNote', string> &
  Record<'femalePercent' | 'childAge' | 'childPercent' | 'externalRegUrl' | 'mapUrl', string> &
  Record<'hasQualification' | 'showReferenceTrack' | 'free' | 'female' | 'child', boolean> & {
    regulation: EventRegulation | null;
    /**
     * One row for each entry of TIERS, in the same order: the usual terms are found by index.
     */
    tiers: TierRow[];
    /** A stored race may have more than the form shows: they go back as they came. */
    furtherTiers: PriceTier[];
    /** Hours before the start. Empty: at the start. */
    closesBefore: string;
    requiredDocs: string[];
    /** An announcement whose organiser has not proved to be that. */
    unverified: boolean;
  };

/**
 * Each name comes with its last day, counted from the start: for 20 June these are 6, 19 and 20
 * June. The names also serve to recognise stored tiers in `tierInRow`, so changing one affects how
 * saved races are read.
 */
const TIERS = [
  ['Предварительная регистрация', -14],
  ['Основной тариф', -1],
  ['Оплата в день соревнования', 0],
] as const;
const HOUR_MS = 3_600_000;

/**
 * A function, so that each form gets arrays of its own. `readBack` also starts from it, which
 * gives a stored race a default for whatever it does not set.
 */
export const emptyRace = (): RaceValues => ({
  ...NOWHERE,
  ...NO_LINKS,
  title: '',
  venue: '',
  date: '',
  time: '',
  duration: '1',
  description: '',
  regulation: null,
  classes: [],
  removals: [],
  requiredDocs: [],
  unverified: false,
  externalRegUrl: '',
  mapUrl: '',
  hasQualification: false,
  showReferenceTrack: false,
  qualDate: '',
  qualFrom: '',
  qualTo: '',
  free: false,
  paymentMethod: 'CARD',
  paymentCard: '',
  paymentNote: '',
  closesBefore: '',
  female: false,
  femalePercent: '100',
  child: false,
  childAge: '14',
  childPercent: '50',
  tiers: TIERS.map(([name]) => ({ name, price: '', until: '' })),
  furtherTiers: [],
});

/** null for a race of one day. */
export const endDate = ({ date, duration }: RaceValues): string | null =>
  date && whole(duration) > 1 ? addDays(date, whole(duration) - 1) : null;

/**
 * Replaces every term, including those set by hand; a caller that wants to keep them has to choose
 * row by row. A row beyond TIERS would end on the day of the start.
 */
export const autoFillTierDates = (tiers: TierRow[], date: string): TierRow[] =>
  tiers.map((tier, i) => ({ ...tier, until: addDays(date, TIERS[i]?.[1] ?? 0) }));

/** The first day brings each price its usual term. A later one takes along what was set for the day before it. */
export function withStart(v: RaceValues, date: string) {
  const usual = autoFillTierDates(v.tiers, date);
  const { qualDate, furtherTiers } = v;
  // There is no earlier day to measure a shift from, so the qualification and further tiers stay
  // as they are, and only rows without a term get the usual one.
  if (!v.date)
    return { date, qualDate, furtherTiers, tiers: v.tiers.map((tier, i) => (tier.until ? tier : usual[i]!)) };
  // Positive for a later start: from 10 to 13 June is 3, and back again is -3.
  const days = dayDiff(date, v.date);
  // An empty or null term stays what it is, so a tier without an end does not gain one by the
  // move.
  const moved = <Tier extends { until?: string | null }>(tier: Tier): Tier => ({
    ...tier,
    until: tier.until && addDays(tier.until, days),
  });
  // Duration and `closesBefore` are missing on purpose: they are relative to the start and follow
  // it by themselves.
  return {
    date,
    qualDate: addDays(qualDate, days),
    tiers: v.tiers.map((tier) => moved(tier)),
    furtherTiers: furtherTiers.map((tier) => moved(tier)),
  };
}

/** What has moved along with the start, beside the usual terms; nothing when that is all. */
export function movedAlong(v: RaceValues, date: string): string {
  // A difference that is not a number becomes 0 here, and then nothing is reported.
  const days = Math.abs(dayDiff(date, v.date)) || 0;
  const usual = autoFillTierDates(v.tiers, v.date);
  // Compared with the usual terms of the old date, as `v` has not been changed yet. With a start
  // on 20 June, a main tariff until the 19th is usual and one until the 15th is its own. Rows
  // without a price do not count.
  const hasOwnTerms = v.tiers.some(({ price, until }, i) => price && until && until !== usual[i]!.until);
  const moved = [
    v.hasQualification && v.qualDate && 'квалификация',
    !v.free && hasOwnTerms && 'сроки тарифов',
  ].filter(Boolean);
  if (!days || !moved.length) return '';
  return `Вместе со стартом сдвинуто на ${counted(days, 'день', 'дня', 'дней')}: ${moved.join(', ')}`;
}

/** A price in an empty row gets the row's usual term: without one it would never be asked, or never end. */
export function withTier({ tiers, date }: RaceValues, at: number, patch: Partial<TierRow>): TierRow[] {
  const usual = autoFillTierDates(tiers, date);
  return tiers.map((tier, i) => {
    if (i !== at) return tier;
    // Only a row with neither price nor term counts as new. With a start on 20 June, typing '5'
    // into the main tariff sets 19 June; going on to '50' leaves the term alone.
    const isFirst = patch.price && !tier.price && !tier.until;
    // The patch comes last, so a term it carries wins over the usual one.
    return { ...tier, ...(isFirst && { until: usual[i]!.until }), ...patch };
  });
}

/**
 * Returns the first problem only, in the order title, region, date. The form uses the field name
 * to mark the input.
 */
export function validateGeneral(v: RaceValues): Problem | null {
  if (!v.title.trim()) return ['title', 'Без наименования соревнование не опубликовать'];
  if (!hasRegion(v))
    return [
      'city',
      'Укажите точку сбора или выберите регион — по нему работают фильтры календаря и часовой пояс',
    ];
  return v.date ? null : ['date', 'Укажите дату начала соревнования'];
}

function feeFields(v: RaceValues, editing: boolean) {
  // The empty list is what makes the race free when it is read again, see `readFee`. Payment
  // details are left out altogether.
  if (v.free) return { priceTiers: [], discounts: null };
  // Spreading false adds nothing, so a discount that is switched off has no key. An empty or zero
  // age is sent as 14.
  const discounts = {
    ...(v.female && { female: { enabled: true, percent: whole(v.femalePercent) } }),
    ...(v.child && {
      child: { enabled: true, maxAge: whole(v.childAge) || 14, percent: whole(v.childPercent) },
    }),
  };
  // A row without a price is never sent. A new race also needs a term in the row, while a stored
  // one may keep a tier without it, sent as null.
  const tiers = v.tiers
    .filter(({ price, until }) => price && (editing || until))
    .map(({ name, price, until }) => ({ name, price: whole(price), until: until || null }));
  // Further tiers follow the form's rows unchanged. Blank requisites become undefined here;
  // `removedPayment` is what gives them an explicit null.
  return {
    priceTiers: [...tiers, ...v.furtherTiers],
    paymentMethod: v.paymentMethod,
    paymentCard: v.paymentCard.trim() || undefined,
    paymentNote: v.paymentNote.trim() || undefined,
    discounts: v.female || v.child ? discounts : null,
  };
}

export function buildPayload(v: RaceValues, editing: boolean) {
  // A new race leaves out what it does not have; a stored one has to be told that it is gone.
  const none = editing ? null : undefined;
  const { timezone } = v;
  // Date and time are read on the clock of the race's zone. The registration deadline is counted
  // back from this instant: 2026-06-12T07:00Z with '24' gives 2026-06-11T07:00Z. Without a date or
  // hours it is `none`.
  const startDate = v.date ? zonedWallToUtcISO(v.date, v.time || null, timezone) : null;
  const lastDay = endDate(v);
  // Hidden qualification entries stay in the form, so the switch has to be asked again here. Empty
  // texts become undefined as well.
  const ofQualification = (text: string) => (v.hasQualification && text) || undefined;
  // `meetingTime` repeats the typed time beside `startDate`, since `readStart` falls back on it
  // when the start reads as midnight.
  return {
    type: editing ? undefined : 'RACE',
    title: v.title.trim(),
    city: v.city.trim(),
    ...placeFields(v.location, v.venue),
    timezone,
    startDate: startDate ?? undefined,
    endDate: lastDay ? zonedWallToUtcISO(lastDay, null, timezone) : none,
    durationDays: whole(v.duration) || 1,
    registrationDeadline:
      startDate && v.closesBefore
        ? new Date(Date.parse(startDate) - whole(v.closesBefore) * HOUR_MS).toISOString()
        : none,
    hasQualification: v.hasQualification,
    showReferenceTrack: v.showReferenceTrack,
    qualificationDate: ofQualification(v.qualDate),
    qualificationTimeFrom: ofQualification(v.qualFrom),
    qualificationTimeTo: ofQualification(v.qualTo),
    meetingTime: v.time || undefined,
    description: v.description.trim() || none,
    classes: v.classes.map(classOfRow),
    classResolutions: editing
      ? Object.fromEntries(v.removals.map(({ row, resolution }) => [row.name, resolution]))
      : undefined,
    ...feeFields(v, editing),
    requiredDocs: v.requiredDocs,
    ...linkFields(v, v.regulation),
  };
}

/** The server keeps what a body leaves out. Riders must not pay to requisites that were removed. */
export const removedPayment = (stored: EventRecord, v: RaceValues) =>
  Object.fromEntries(
    (['paymentCard', 'paymentNote'] as const)
      .filter((field) => !v.free && stored[field] && !v[field].trim())
      .map((field) => [field, null]),
  );

function readStart(event: EventRecord, timezone: string) {
  const { startDate, registrationDeadline, meetingTime } = event;
  // An empty object leaves the blanks of `emptyRace` in place when it is spread in `readBack`.
  if (!startDate) return {};
  const time = fmtTimeZ(startDate, timezone);
  // Without a deadline the parse gives NaN, and `hours > 0` is then false, so `closesBefore` stays
  // empty, as it does for a deadline at or after the start. A gap of 23.6 hours is rounded to
  // '24'.
  const hours = (Date.parse(startDate) - Date.parse(registrationDeadline ?? '')) / HOUR_MS;
  return {
    date: dateInZone(startDate, timezone) ?? '',
    time: time === '00:00' ? (meetingTime ?? '') : time,
    closesBefore: hours > 0 ? String(Math.round(hours)) : '',
  };
}

/** Tiers without a price are not stored. Those by the form's own names go back to their rows, any others by their order. */
function tierInRow(stored: readonly PriceTier[], row: number): PriceTier | undefined {
  // A set smaller than the list shows that a name occurs twice; names could not tell such tiers
  // apart, so they are placed by order.
  const names = new Set(stored.map(({ name }) => name));
  const isOwn =
    names.size === stored.length && stored.every((tier) => TIERS.some(([name]) => name === tier.name));
  // With only «Основной тариф» stored, the second row gets it and the others stay empty; by order
  // it would land in the first. Own names are distinct, so there are at most three of them, and
  // `furtherTiers` can never repeat one that is already in a row.
  return isOwn ? stored.find(({ name }) => name === TIERS[row]![0]) : stored[row];
}

function readFee(event: EventRecord) {
  const stored = event.priceTiers ?? [];
  const { female, child } = event.discounts ?? {};
  // A stored percent of 0 is kept, as `??` replaces only null and undefined, whereas an age of 0
  // becomes 14. Terms are cut to their first ten characters, the day alone.
  return {
    free: stored.length === 0,
    tiers: TIERS.map(([name], i) => {
      const tier = tierInRow(stored, i);
      return {
        name: tier?.name || name,
        price: String(tier?.price ?? ''),
        until: tier?.until?.slice(0, 10) ?? '',
      };
    }),
    furtherTiers: stored.slice(TIERS.length),
    paymentMethod: event.paymentMethod || 'CARD',
    paymentCard: event.paymentCard ?? '',
    paymentNote: event.paymentNote ?? '',
    female: Boolean(female?.enabled),
    femalePercent: String(female?.percent ?? 100),
    child: Boolean(child?.enabled),
    childAge: String(child?.maxAge || 14),
    childPercent: String(child?.percent ?? 50),
  };
}

/** A stored race as the form holds it. Saved at once, it says what it said before. */
export function readBack(event: EventRecord): RaceValues {
  // Read first, because the day and time of the start depend on the zone they are shown in.
  const timezone = tzOf(event);
  const location = locationOf(event);
  // Drops the part before the first separator and joins the rest again: 'A | B | C' leaves 'B |
  // C'.
  const pointName = placeName(event.address?.split(' | ').slice(1).join(' | '));
  // The order of the spreads matters: defaults come first and what is stored overrides them.
  // `removals` keeps its empty default, so no class starts out as removed.
  return {
    ...emptyRace(),
    timezone,
    tzAuto: false,
    ...readStart(event, timezone),
    ...readFee(event),
    title: event.title ?? '',
    city: event.city ?? '',
    description: event.description ?? '',
    duration: String(event.durationDays || 1),
    venue: placeName(event.address) ?? '',
    location: location && { ...location, name: pointName },
    hasQualification: Boolean(event.hasQualification),
    showReferenceTrack: Boolean(event.showReferenceTrack),
    qualDate: event.qualificationDate?.slice(0, 10) ?? '',
    qualFrom: event.qualificationTimeFrom ?? '',
    qualTo: event.qualificationTimeTo ?? '',
    classes: (event.classes ?? []).map(rowOfClass),
    requiredDocs: docCodes(event.requiredDocs),
    chatLinks: Array.isArray(event.chatLinks) ? event.chatLinks : [],
    unverified: isImported(event),
    externalRegUrl: event.externalRegUrl ?? '',
    mapUrl: event.mapUrl ?? '',
    regulation: event.regulation ?? null,
    regulationUrl: event.regulation?.kind === 'LINK' ? (event.regulationUrl ?? event.regulation.url) : '',
  };
}
