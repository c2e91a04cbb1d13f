/*
 * Checks the labels for message times, day headings and last presence against a fixed moment
 * shortly after midnight, where a few minutes already cross into yesterday.
 */
import { chatDay, chatTime, lastSeenLabel } from './times';

// Sunday, the first of March, 00:10 on the phone's clock.
const NOW = new Date(2026, 2, 1, 0, 10).getTime();
const ago = (minutes: number) => new Date(NOW - minutes * 60_000).toISOString();
const DAY = 24 * 60;

// Six days back is the same weekday name's limit: one minute less still reads "пн", the full six
// days give the date.
test.each([
  [ago(5), '00:05', 'Сегодня'],
  [ago(11), 'сб', 'Вчера'],
  [ago(6 * DAY - 1), 'пн', '23 февраля'],
  [ago(6 * DAY), '23 февр.', '23 февраля'],
  [ago(70 * DAY), '21 дек.', '21 декабря 2025 г.'],
  ['вчера', '', ''],
  [null, '', ''],
])('a message of %s stands at "%s" under "%s"', (moment, time, day) => {
  // Date formatting may put no-break spaces in the text, so they are levelled first.
  expect([chatTime(moment, NOW), chatDay(moment, NOW).replace(/\s/g, ' ')]).toEqual([time, day]);
});

// 59.49 minutes round to 59, but 59.5 round to 60 and leave the minutes form. A moment in the
// future reads as one minute ago.
test.each([
  [null, ''],
  [{ online: true }, 'в сети'],
  [{ at: ago(-30) }, 'был(а) 1 мин назад'],
  [{ at: ago(59.49) }, 'был(а) 59 мин назад'],
  [{ at: ago(59.5) }, 'был(а) вчера в 23:10'],
  [{ at: ago(7 * DAY - 1) }, 'был(а) на этой неделе'],
  [{ at: ago(7 * DAY) }, 'был(а) давно'],
  [{ online: false, at: '?' }, 'был(а) давно'],
])('the presence %j reads "%s"', (presence, text) => {
  expect(lastSeenLabel(presence, NOW)).toBe(text);
});
