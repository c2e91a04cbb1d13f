import { lastSeenLabel } from './devices';

const NOW = Date.UTC(2026, 5, 7, 12);

test.each([
  [null, 'ещё не выходили на связь'],
  [-600, 'на связи только что'],
  [89, 'на связи только что'],
  [90, 'на связи 2 мин назад'],
  [3570, 'на связи 1 ч назад'],
  [2879 * 60, 'на связи 48 ч назад'],
  [48 * 3600, expect.stringMatching(/^на связи 5 июн\. 2026/)],
])('a watch last heard %s seconds ago: %s', (seconds, label) => {
  expect(lastSeenLabel(seconds === null ? null : new Date(NOW - seconds * 1000).toISOString(), NOW)).toEqual(
    label,
  );
});
