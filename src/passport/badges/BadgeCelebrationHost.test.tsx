import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';

import { api } from '@/core/api/client';
import { isLiveActive } from '@/recording';

import { BadgeCelebrationHost } from './BadgeCelebrationHost';
import { checkNewBadges } from './newBadges';

jest.mock('@/recording', () => ({ isLiveActive: jest.fn(() => false) }));

test('new badges are celebrated once and never on a ride, all are marked seen, and the server is asked every two minutes at most', async () => {
  jest.useFakeTimers();
  const fresh = ['a', 'b', 'c'].map((code) => ({ code, title: code, tier: 'WOOD' }));
  const get = jest.spyOn(api, 'get').mockResolvedValueOnce({ fresh }).mockResolvedValue({ fresh: 'none' });
  const post = jest.spyOn(api, 'post').mockRejectedValue(new Error('no network'));
  const edges = { top: 0, left: 0, right: 0, bottom: 0 };
  render(
    <SafeAreaProvider initialMetrics={{ insets: edges, frame: { x: 0, y: 0, width: 390, height: 844 } }}>
      <BadgeCelebrationHost />
    </SafeAreaProvider>,
  );
  await act(() => jest.advanceTimersByTimeAsync(1500));
  expect(screen.getByText('Новые достижения · 3')).toBeTruthy();
  expect(screen.getAllByText('WOOD')).toHaveLength(3);

  fireEvent.press(screen.getByText('Забрать все'));
  expect(post.mock.calls).toEqual([['/profile/achievements/seen', { codes: ['a', 'b', 'c'] }]]);

  await act(() => checkNewBadges());
  expect(get).toHaveBeenCalledTimes(1);
  jest.setSystemTime(Date.now() + 120_000);
  jest.mocked(isLiveActive).mockReturnValueOnce(true); // riding
  await act(() => checkNewBadges());
  expect(get).toHaveBeenCalledTimes(1);
  await act(() => checkNewBadges());
  expect(get).toHaveBeenCalledTimes(2);
  expect(screen.queryByText('Забрать все')).toBeNull();
});
