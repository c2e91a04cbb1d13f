import { api } from '@/core/api/client';
import { showToast } from '@/ui/sheets';

import { coachOf } from './coach';

jest.mock('@/ui/sheets', () => ({ showToast: jest.fn(), showError: jest.fn() }));
jest.mock('@/core/api/client', () => ({ api: { get: jest.fn(), post: jest.fn() } }));
jest.mock('@/core/api/write', () => ({ write: jest.requireMock('@/core/api/client').api }));
const { get, post } = jest.mocked(api);
beforeEach(jest.resetAllMocks);

test('a failed question takes only itself out of the talk, and goes back into the field', async () => {
  const coach = coachOf({ isEvent: true, eventId: '7' });
  const earlier = [{ role: 'assistant', text: 'Смотрите дальше' }];
  let fail = (_: Error) => {};
  post.mockReturnValue(new Promise((_, reject) => (fail = reject)));
  get.mockResolvedValue({ messages: earlier });

  coach.type('  Почему? ');
  const asking = Promise.all([coach.askCoach(), coach.askCoach('Второй')]);
  await coach.loadHistory();
  coach.type('И ещё');
  fail(new Error());
  await asking;

  expect(JSON.stringify([post.mock.calls, get.mock.calls])).toBe(
    '[[["/ai/track-chat",{"eventId":"7","question":"Почему?"}]],[["/ai/track-chat?eventId=7"]]]',
  );
  expect(coach.state.get()).toMatchObject({ messages: earlier, typed: 'Почему? И ещё', asking: false });
});

test('a rebuild that brings no text leaves the review as it was', async () => {
  const coach = coachOf({ isEvent: false, rideId: 'a' });
  post.mockResolvedValueOnce({ report: 'Ровно' }).mockResolvedValueOnce(null);
  await coach.requestAi();
  await coach.requestAi(true);
  expect(post).toHaveBeenLastCalledWith('/ai/track-report', { rideId: 'a', force: true });
  expect(coach.state.get()).toMatchObject({ report: 'Ровно', busy: false });
  expect(showToast).toHaveBeenCalledWith({ text: 'Не удалось собрать отчёт', tone: 'danger' });
});

test("a public Wi-Fi's own page is no answer: the question goes back into the field", async () => {
  const coach = coachOf({ isEvent: false, rideId: 'a' });
  post.mockResolvedValue(null);
  await coach.askCoach('Почему?');
  expect(coach.state.get()).toMatchObject({ messages: [], typed: 'Почему?' });
});
