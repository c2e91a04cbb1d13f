import { type Story, type StoryGroup } from '@/feed/records';

import { isSeen, LOADING, playing, type PlayingEvent, prefetchName, swipeOf } from './playing';

const video = (id: string): Story => ({ id, mediaType: 'VIDEO', mediaUrl: `https://cdn/${id}.mp4` });
const GROUPS: StoryGroup[] = [
  { userId: '1', stories: [{ id: 'photo' }, video('a')] },
  { userId: '2', stories: [] },
  { userId: '3', stories: [video('b'), video('c')] },
];

const time = (position: number, duration = 10): PlayingEvent => ({ type: 'time', position, duration });
const [next, previous, ended, failed] = (['next', 'previous', 'ended', 'failed'] as const).map((type) => ({
  type,
})) as [PlayingEvent, PlayingEvent, PlayingEvent, PlayingEvent];
const after = (userId: string, events: PlayingEvent[], groups = GROUPS) =>
  events.reduce(playing, playing(LOADING, { type: 'loaded', groups, userId }));

test.each<[string, string, PlayingEvent[], string]>([
  ['an author without stories gives way to the first', '2', [], 'photo'],
  ['back leads to the last story of the author before', '3', [previous], 'a'],
  ['after the last story it is over, for good', '3', [next, next, previous], 'closed'],
  ['a clip ends a little before its end', '3', [time(0.2), time(9.7)], 'c'],
  ['the last words of a clip do not end the next one', '3', [time(0.2), time(9.7), time(9.9), ended], 'c'],
  ['one without a length ends by its end', '3', [time(0.2, 0), time(20, 0), ended], 'c'],
  ['one that fails is passed over', '3', [failed], 'c'],
  ['and one that never begins', '3', [{ type: 'timeout', turn: 1 }], 'c'],
  ['but not one that has begun', '3', [time(0.1), { type: 'timeout', turn: 1 }], 'b'],
  ['a timer of the story before does nothing', '1', [next, { type: 'timeout', turn: 1 }], 'a'],
  ['a photo does not hear the player', '1', [time(0.1), time(9.9), ended, failed], 'photo'],
])('%s', (_, userId, events, shown) => {
  const { phase, slides, at } = after(userId, events);
  expect(phase === 'closed' ? phase : slides[at]!.story.id).toBe(shown);
});

test('nothing to show closes at once; back on the very first story changes nothing; a new story is not paused', () => {
  expect(after('2', [], [GROUPS[1]!]).phase).toBe('closed');
  expect(after('1', [{ type: 'pause' }, previous])).toMatchObject({ turn: 1, paused: true });
  expect(after('1', [{ type: 'pause' }, next])).toMatchObject({ turn: 2, paused: false });
});

test.each<[string, string, PlayingEvent[], boolean]>([
  ['a photo on its way', '1', [], false],
  ['a photo that is there', '1', [{ type: 'photo', turn: 1, there: true }], true],
  ['one that does not come', '1', [{ type: 'photo', turn: 1, there: false }], false],
  [
    'one whose neighbour has come late',
    '1',
    [next, previous, { type: 'photo', turn: 1, there: true }],
    false,
  ],
  ['a clip that loads', '3', [{ type: 'ready' }], false],
  ['a clip that runs', '3', [time(0.1)], true],
])('%s counts as seen or not (%#)', (_, userId, events, seen) => {
  expect(isSeen(after(userId, events))).toBe(seen);
});

test('a video plays from the phone when it is there, and from its address when that copy is broken', () => {
  const events: PlayingEvent[] = [{ type: 'prefetched', storyId: 'a', uri: 'file:///a.mp4' }, next];
  expect(after('1', events).clip?.source).toBe('file:///a.mp4');
  expect(after('1', [...events, failed]).clip?.source).toBe('https://cdn/a.mp4');
  expect(after('1', [...events, failed, failed]).clip?.source).toBe('https://cdn/b.mp4');
  expect([video('a_1'), video('../x'), { id: 'photo' }].map(prefetchName)).toEqual([
    'story_pf_a_1.mp4',
    null,
    null,
  ]);
});

test.each([
  [0, 121, 0, 'close'],
  [0, 120, 100, 'resume'],
  [5, 30, 900, 'close'],
  [-250, 200, 0, 'next'],
  [61, 0, 0, 'previous'],
  [0, -300, -900, 'resume'],
])('a drag of %i, %i at %i means "%s"', (dx, dy, speed, meaning) =>
  expect(swipeOf(dx, dy, speed)).toBe(meaning),
);
