/*
 * Puts the same moments through all four wordings, to show where they part.
 */
import { fmtAgo, fmtWhen, newsAge, postAge } from './age';

/**
 * Noon in local time, so the expected dates hold in any time zone.
 */
const NOW = new Date(2026, 5, 20, 12).getTime();

test.each([
  [-5, '1 мин назад', '1 мин назад', '1 мин назад', 'сейчас'],
  [59, '59 мин назад', '59 мин назад', '59 мин назад', '59 мин'],
  [23 * 60, '23 ч назад', '23 ч назад', '23 ч назад', '23 ч'],
  [6 * 1440, '14 июня', '14 июня 2026 г.', '6 дн назад', '6 дн'],
  [7 * 1440, '13 июня', '13 июня 2026 г.', '13 июня', '13 июн.'],
])('%i minutes on a card, a post, a news item and a comment', (minutes, ...texts) => {
  const moment = new Date(NOW - minutes * 60_000).toISOString();
  // Date formatting may put in non-breaking spaces; they are made plain to compare.
  expect([fmtWhen, postAge, newsAge, fmtAgo].map((age) => age(moment, NOW).replace(/\s/g, ' '))).toEqual(
    texts,
  );
});
