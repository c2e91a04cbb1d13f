/*
 * Tests the post card together with the real feed state, sound and video logic; just the API
 * client and the player are replaced. The fake player draws nothing, so the tests read the props
 * it was given and call its callbacks by hand. Time is moved by fake timers, and the feed state
 * lives outside the components, which is why it is reset before each test.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { api } from '@/core/api/client';
import { VideoPlayer } from '@/media/VideoPlayer';

import { FeedListBoundary } from '../FeedListBoundary';
import { boxHeight } from '../mediaBox';
import { type Post } from '../records';
import { noteFeedScroll, setFeedActive } from '../state';
import { feedSound, setFeedSound } from '../video/players';
import { PostCard } from './PostCard';

jest.mock('@/core/api/client', () => ({ api: { post: jest.fn(async () => null) } }));
jest.mock('@/media/VideoPlayer', () => ({ VideoPlayer: () => null }));

const onLike = jest.fn();
const nothing = () => {};
/**
 * The stream address is the bare id and the file address is the id with `.mp4`, so a player's
 * `uri` tells both whose it is and which source it uses. `fields` is spread last and can replace
 * the media.
 */
const card = (id: string, fields?: Partial<Post>) => (
  <PostCard
    key={id}
    post={{ id, userId: '2', media: [{ id: 'm', kind: 'VIDEO', url: `${id}.mp4`, hlsUrl: id }], ...fields }}
    onLike={onLike}
    onOpen={nothing}
    onMenu={nothing}
    onAvatarPress={nothing}
  />
);
const players = () => screen.UNSAFE_queryAllByType(VideoPlayer).map(({ props }) => props);
/** The playing one in capitals. */
const live = () =>
  players()
    .map(({ uri, paused }) => (paused ? uri : uri.toUpperCase()))
    .join('');
/**
 * Timers that fire here set state, so they run inside `act` to have the renders done before the
 * next check.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms));

beforeEach(() => {
  jest.useFakeTimers();
  onLike.mockClear();
  setFeedActive(null, null);
  setFeedSound(false);
});
afterEach(() => jest.useRealTimers());

test('two players live, never at the cost of the active one, and go when the list rests', () => {
  render(<>{[...'abcd'].map((id) => card(id))}</>);
  // Each row starts from the players the row before left. The letters come in card order, so "Bc"
  // means b plays and c waits paused. In the last row nothing is active, yet both players stay,
  // paused.
  for (const [active, warm, expected] of [
    ['c', 'd', 'Cd'],
    ['b', 'c', 'Bc'],
    ['c', 'd', 'Cd'],
    ['a', 'b', 'Ab'],
    [null, null, 'ab'],
  ]) {
    act(() => setFeedActive(active, warm));
    expect(live()).toBe(expected);
  }
  // The scroll comes 5900 ms into the rest. The players are still there at 6100 ms and gone by
  // 6300.
  pass(5900);
  noteFeedScroll();
  pass(200);
  expect(live()).toBe('ab');
  pass(200);
  expect(live()).toBe('');
});

test('a stream that fails twice gives way to the file, and the third failure asks the rider', () => {
  setFeedActive('a');
  render(card('a'));
  // Reports one error, waits, and returns the source in use afterwards. The stream is tried again
  // after the first failure, the file follows the second, and the third keeps the file and brings
  // up the retry button.
  const fail = (thenMs: number) => {
    act(() => players()[0]!.onError());
    pass(thenMs);
    return players()[0]!.uri;
  };
  expect([fail(800), fail(1600), fail(0)]).toEqual(['a', 'a.mp4', 'a.mp4']);
  fireEvent.press(screen.getByLabelText('Повторить загрузку видео'));
  expect(screen.queryByLabelText('Повторить загрузку видео')).toBeNull();
});

test('a clip of twenty seconds is watched after sixteen, once', () => {
  setFeedActive('a');
  render(card('a'));
  // Sends positions 0 to `seconds - 1` of a 20 second clip. The first call makes 15 reports and
  // the second one more, at position 0 again, so what counts is the sixteenth report and not how
  // far the clip got. The last 20 add no request.
  const play = (seconds: number) => {
    for (let i = 0; i < seconds; i++) players()[0]!.onTime(i, 20);
    pass(3000);
    return jest.mocked(api.post).mock.calls.length;
  };
  expect([play(15), play(1), play(20)]).toEqual([0, 1, 1]);
  expect(api.post).toHaveBeenCalledWith('/feed/watched', { postIds: ['a'] });
});

test.each([
  [279, false, 1, false],
  [279, true, 0, false],
  [290, false, 0, true],
])('two taps %i ms apart, liked %s: %i likes, sound %s', (gap, liked, likes, sound) => {
  render(card('a', { liked }));
  // The second wait of 1000 ms outlasts the single tap's timer, so a sound switch that should not
  // happen would show up too.
  for (const wait of [gap, 1000]) {
    fireEvent.press(screen.getByLabelText('Видео'));
    pass(wait);
  }
  expect([onLike.mock.calls.length, feedSound.get()]).toEqual([likes, sound]);
});

test('the box follows the first picture, within bounds', () => {
  const sizes = [
    { width: 1080, height: 1920 },
    { width: 1920, height: 1080 },
    { width: 3000, height: 1000 },
    {},
  ];
  // At 400 wide, 1920 by 1080 gives 400 × 1080 / 1920 = 225. The tall picture would need 711 and
  // is held at 500, the very wide one would get 133 and is raised to 209, and unknown sizes give a
  // square.
  expect(sizes.map((size) => boxHeight(400, size))).toEqual([500, 225, 209, 400]);
});

test('a post that cannot be drawn leaves a way to try again', () => {
  // React logs errors that a boundary catches, so the console is muted for this expected failure.
  for (const level of ['error', 'warn'] as const) jest.spyOn(console, level).mockImplementation(nothing);
  render(<FeedListBoundary>{card('a', { media: [null!, null!] })}</FeedListBoundary>);
  screen.getByText('Лента не отрисовалась');
  // A good post alone doesn't bring the list back: the retry button is still found after the
  // rerender, and the caption appears once it is pressed.
  screen.rerender(<FeedListBoundary>{card('a', { caption: 'Брод' })}</FeedListBoundary>);
  fireEvent.press(screen.getByText('Повторить'));
  screen.getByText(/Брод/);
});
