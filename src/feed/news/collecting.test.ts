/*
 * Runs collectNews on a fake clock and checks both its answer and the seconds it took.
 */
import { api } from '@/core/api/client';

import { collectNews } from './collecting';

jest.mock('@/core/api/client', () => ({ api: { get: jest.fn(), post: jest.fn() } }));
// Both modules share one mock, so stubbing api.post also answers write.post.
jest.mock('@/core/api/write', () => ({ write: jest.requireMock('@/core/api/client').api }));

test.each([
  ['is not waited for when another is under way', { busy: true }, async () => ({ running: true }), 'busy', 0],
  ['ends at the first poll that says so', {}, async () => ({ running: false }), 'done', 4],
  ['or that fails', null, () => Promise.reject(new Error()), 'done', 4],
  ['is waited for two minutes at most', {}, async () => ({ running: true }), 'done', 120],
])('a collection of news %s', async (_, started, status, end, seconds) => {
  // Starting at zero makes the final time the time waited: 30 polls of 4 seconds give 120.
  jest.useFakeTimers({ now: 0 });
  jest.mocked(api.post).mockResolvedValue(started);
  jest.mocked(api.get).mockImplementation(status);
  const collecting = collectNews();
  await jest.runAllTimersAsync();
  expect([await collecting, Date.now() / 1000]).toEqual([end, seconds]);
  jest.useRealTimers();
});
