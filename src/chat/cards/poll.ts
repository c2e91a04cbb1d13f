/*
 * Turns a poll form into a request body, and a poll card into what the chat shows and speaks.
 * `whyNoPoll` has to pass before `pollOf` is used, because `pollOf` checks nothing itself and
 * would build a deadline from an empty day. Everything here is pure: `choiceAfter` computes the
 * next vote without changing the card, and shares are worked out in one place for both the rows
 * and the voters' text.
 */
import { dotted } from '@/core/text/names';
import { plural } from '@/core/text/numbers';

import { type ChatPoll, type NewPoll, type PollVoters } from '../cardRecords';
import { cardMoment, instantOf } from './moments';

export const MOST_OPTIONS = 10;
/**
 * Stands in when a deadline has a day but no time.
 */
export const USUAL_DEADLINE = '20:00';

export type PollForm = {
  question: string;
  options: string[];
  multi: boolean;
  hasDeadline: boolean;
  day: string;
  time: string;
};

const filled = (options: string[]) => options.map((text) => text.trim()).filter(Boolean);

export function whyNoPoll({ question, options, hasDeadline, day }: PollForm): string | null {
  if (!question.trim()) return 'Напишите вопрос';
  // Options that differ only in case or outer spaces count as one here, though `pollOf` still
  // sends each filled one.
  const different = new Set(filled(options).map((text) => text.toLowerCase()));
  if (different.size < 2) return 'Нужно хотя бы два разных варианта';
  return hasDeadline && !day ? 'Выберите дату окончания или выключите срок' : null;
}

export const pollOf = ({ question, options, multi, hasDeadline, day, time }: PollForm): NewPoll => ({
  question: question.trim(),
  options: filled(options),
  multi,
  ...(hasDeadline && { closesAt: instantOf(day, time || USUAL_DEADLINE) }),
});

/** Whether just these are the rider's. */
export const hasChosen = (poll: ChatPoll, chosen: number[]): boolean =>
  poll.options.every(({ idx, mine }) => Boolean(mine) === chosen.includes(idx));

/** What the rider has chosen after a tap on an option: a second tap takes the vote back. */
export function choiceAfter({ options, multi }: ChatPoll, idx: number): number[] {
  const chosen = options.filter(({ mine }) => mine).map((option) => option.idx);
  // With a single answer the earlier choice is dropped, so a tap on 1 while 0 is chosen gives [1].
  // With several, [0, 2] and a tap on 1 give [0, 2, 1].
  const others = multi ? chosen.filter((one) => one !== idx) : [];
  return chosen.includes(idx) ? others : [...others, idx];
}

const votesText = (count: number) => `${count} ${plural(count, 'голос', 'голоса', 'голосов')}`;

/** Of those who voted, not of the votes: with several answers the shares add up to more than 100. */
const percentOf = (count: number, { voters }: ChatPoll) =>
  Math.round((count * 100) / Math.max(1, voters ?? 0));

/** `pct` is null until the rider has voted or the poll is closed: the others' votes must not sway them. */
export function optionRows(poll: ChatPoll) {
  const showsResults = Boolean(poll.closed) || poll.options.some(({ mine }) => mine);
  // The floor of 1 keeps options with no votes from all leading an empty poll; it also gives
  // `Math.max` a value when there are no options.
  const most = Math.max(1, ...poll.options.map(({ count }) => count));
  return poll.options.map(({ idx, text, count, mine }) => {
    const pct = showsResults ? percentOf(count, poll) : null;
    const spoken = pct === null ? text : `${text}, ${votesText(count)}, ${pct}%`;
    // Options that tie for the highest count all lead.
    return { idx, text, mine: Boolean(mine), pct, lead: showsResults && count === most, spoken };
  });
}
export type OptionRow = ReturnType<typeof optionRows>[number];

export function pollKind({ closed, multi }: ChatPoll): string {
  if (closed) return 'Голосование закрыто';
  return multi ? 'Голосование · несколько ответов' : 'Голосование';
}

export function pollFooter({ voters, closed, closesAt }: ChatPoll): string {
  // A closed poll may still carry `closesAt`, but its deadline is no longer named.
  const deadline = closed ? '' : cardMoment(closesAt);
  return dotted(voters ? votesText(voters) : 'Голосов пока нет', deadline && `до ${deadline}`);
}

export function votersText(poll: ChatPoll, reply: PollVoters): string {
  const head = dotted(`Проголосовали: ${poll.voters ?? 0}`, poll.closed && 'голосование закрыто');
  const options = (reply.options ?? []).map(({ text, users }) => {
    const names = (users ?? []).map(({ name }) => name);
    // The count comes from the names in the reply, the divisor from the card's `voters`: two names
    // of three voters make 67%.
    const share = `${votesText(names.length)} (${percentOf(names.length, poll)}%)`;
    return `${text}: ${share}\n${names.join(', ') || 'Голосов нет'}`;
  });
  return [`${poll.question}\n${head}`, ...options].join('\n\n');
}
