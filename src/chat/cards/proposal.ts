/*
 * Prepares a ride proposal for sending, words its card and answers, and builds the route that
 * opens the ride form with the proposal filled in. `whyNoProposal` must return null before
 * `proposalOf` runs, since the latter needs a day to build the start. Days and times are taken on
 * the phone's clock in the form and travel as an instant.
 */
import { apiPath } from '@/core/api/apiPath';
import { type Id } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { dayKey } from '@/core/time/civilDay';
import { written } from '@/garage/format';

import { type NewRideProposal, type RideProposal, type RideProposalRsvps } from '../cardRecords';
import { chatClock } from '../times';
import { instantOf } from './moments';

export const USUAL_START = '10:00';

export type ProposalForm = { title: string; day: string; time: string; place: string; note: string };

export function whyNoProposal({ title, day }: ProposalForm): string | null {
  if (!title.trim()) return 'Укажите название';
  return day ? null : 'Выберите дату';
}

/**
 * Place and note are added only when something is left after trimming; a blank one adds no key to
 * the body.
 */
export const proposalOf = ({ title, day, time, place, note }: ProposalForm): NewRideProposal => ({
  title: title.trim(),
  startsAt: instantOf(day, time || USUAL_START),
  ...(place.trim() && { place: place.trim() }),
  ...(note.trim() && { note: note.trim() }),
});

export function proposalKind({ linked, past }: RideProposal): string {
  if (linked) return past ? 'Выезд · прошёл' : 'Выезд';
  return past ? 'Предложение выезда · прошло' : 'Предложение выезда';
}

/**
 * Refusals do not count: a proposal answered only with NO has no takers.
 */
export const hasTakers = ({ counts }: RideProposal): boolean => Boolean(counts?.GOING || counts?.MAYBE);

export function answersText(ride: RideProposal): string {
  // A linked ride skips this exit and reads "Участвуют 0" when nobody has answered.
  if (!ride.linked && !hasTakers(ride)) return 'Ответов нет';
  const { GOING, MAYBE } = ride.counts ?? {};
  return dotted(`Участвуют ${GOING ?? 0}`, MAYBE && `Возможно ${MAYBE}`);
}

/**
 * The order here is the order of the text. `as const` keeps the answers as literal types, so they
 * can index the reply.
 */
const GROUPS = [
  ['GOING', 'Участвуют'],
  ['MAYBE', 'Возможно'],
  ['NO', 'Не участвуют'],
] as const;

/**
 * An absent group and an empty one both end as a dash, because joining no names gives an empty
 * string.
 */
export const rsvpsText = (rsvps: RideProposalRsvps): string =>
  GROUPS.map(
    ([answer, label]) => `${label}: ${rsvps[answer]?.map(({ name }) => name).join(', ') || '—'}`,
  ).join('\n\n');

/** The form of a friendly ride, filled from the proposal. */
export function creationPath(
  chatId: Id,
  messageId: Id,
  { title, startsAt, place, note }: RideProposal,
): string {
  // Place and note share one field of the ride form. Filtering first avoids a stray line break
  // when either is absent.
  const about = [place && `Место: ${place}`, note].filter(Boolean).join('\n');
  return (
    apiPath`/organizer/create-friendly?fromChat=${chatId}&fromMsg=${messageId}&title=${title}` +
    apiPath`&date=${written(startsAt, dayKey)}&time=${chatClock(startsAt)}&note=${about}`
  );
}
