import { AGO, type AgoWording, timeAgo } from '@/core/time/ago';
import { formatDate } from '@/core/time/dates';

// How old something is. Each place has its own words for it, on purpose.

const age =
  (wording: AgoWording) =>
  (moment: string | null | undefined, now = Date.now()): string =>
    timeAgo(moment, now, wording);

const dayAndMonth = (at: Date) => formatDate(at, { day: 'numeric', month: 'long' });
const FROM_A_MINUTE = { ...AGO, justNow: AGO.minutes(1) };

/** On a card of the feed. */
export const fmtWhen = age({ ...FROM_A_MINUTE, days: (_, at) => dayAndMonth(at) });

/** On a post's own page. */
export const postAge = age({
  ...FROM_A_MINUTE,
  days: (_, at) => formatDate(at, { day: 'numeric', month: 'long', year: 'numeric' }),
});

export const newsAge = age({
  ...FROM_A_MINUTE,
  days: (n, at) => (n < 7 ? AGO.days(n, at) : dayAndMonth(at)),
});

/** Beside a comment. */
export const fmtAgo = age({
  justNow: 'сейчас',
  minutes: (n) => `${n} мин`,
  hours: (n) => `${n} ч`,
  days: (n, at) => (n < 7 ? `${n} дн` : formatDate(at, { day: 'numeric', month: 'short' })),
});
