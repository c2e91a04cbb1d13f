import { listOf, sameId } from '@/core/api/record';
import { own } from '@/core/ownKey';
import { type Story, type StoryGroup } from '@/feed/records';

// Which story is shown, and when the next one comes. The player and the timers only report here.

export const PHOTO_MS = 5000;
/** What has not begun by then is passed over. */
export const GUARD_MS = 15_000;

export type Slide = { group: StoryGroup; index: number; story: Story };

/** How far a video story has got. */
type Clip = {
  source: string | null;
  loading: boolean;
  /** One player serves all stories: until it reports a beginning, what it says is about the clip before. */
  started: boolean;
  progress: number;
};

export type Playing = {
  phase: 'loading' | 'showing' | 'closed';
  /** The stories of all authors, in playing order. */
  slides: Slide[];
  at: number;
  /** Counts the showings: the same story may be shown twice. */
  turn: number;
  paused: boolean;
  /** null for a photo. */
  clip: Clip | null;
  /** Of a photo: its seconds begin when it is there, or is known not to come. */
  photo: 'awaited' | 'there' | 'missing';
  /** Story id → its video on the phone. */
  files: Record<string, string>;
};

export type PlayingEvent =
  | { type: 'loaded'; groups: StoryGroup[] | null | undefined; userId: string }
  | { type: 'prefetched'; storyId: string; uri: string }
  | { type: 'time'; position: number; duration: number }
  | { type: 'photo'; turn: number; there: boolean }
  /** A photo's time has run out, or the wait for a photo or a video. */
  | { type: 'timeout'; turn: number }
  | { type: 'next' | 'previous' | 'pause' | 'resume' | 'close' | 'ready' | 'ended' | 'failed' };

export const LOADING: Playing = {
  phase: 'loading',
  slides: [],
  at: 0,
  turn: 0,
  paused: false,
  clip: null,
  photo: 'awaited',
  files: {},
};

export const isVideo = (story: Story) => story.mediaType === 'VIDEO';
/** The picture is there, or the video has begun: whoever has waited for neither has not seen the story. */
export const isSeen = ({ phase, clip, photo }: Playing): boolean =>
  phase === 'showing' && (clip ? clip.started : photo === 'there');

export const nextStoryOf = ({ slides, at }: Playing): Story | undefined => slides[at + 1]?.story;

const clipOf = (source: string | null | undefined): Clip => ({
  source: source ?? null,
  loading: true,
  started: false,
  progress: 0,
});

function show(state: Playing, at: number): Playing {
  const story = state.slides[at]?.story;
  if (!story) return { ...state, phase: 'closed' };
  const clip = isVideo(story) ? clipOf(own(state.files, String(story.id)) ?? story.mediaUrl) : null;
  return {
    ...state,
    phase: 'showing',
    at,
    turn: state.turn + 1,
    paused: false,
    clip,
    photo: story.mediaUrl ? 'awaited' : 'missing',
  };
}

const goNext = (state: Playing) => show(state, state.at + 1);
const goPrev = (state: Playing) => (state.at > 0 ? show(state, state.at - 1) : state);

function opened(state: Playing, groups: StoryGroup[], userId: string): Playing {
  const slides = groups.flatMap((group) =>
    listOf(group.stories).map((story, index) => ({ group, index, story })),
  );
  return show(
    { ...state, slides },
    Math.max(
      0,
      slides.findIndex(({ group }) => sameId(group.userId, userId)),
    ),
  );
}

function afterPlayer(state: Playing, clip: Clip, event: PlayingEvent): Playing {
  switch (event.type) {
    case 'ready':
      return { ...state, clip: { ...clip, loading: false } };
    case 'ended':
      return clip.started ? goNext(state) : state;
    case 'failed': {
      // The copy on the phone may be broken: the address gets one try.
      const address = state.slides[state.at]!.story.mediaUrl;
      return address && clip.source !== address ? { ...state, clip: clipOf(address) } : goNext(state);
    }
    case 'time': {
      const { position, duration } = event;
      if (!clip.started && position >= 0.5) return state;
      if (duration <= 0) return { ...state, clip: { ...clip, started: true } };
      if (position >= duration - 0.3) return goNext(state);
      return { ...state, clip: { ...clip, started: true, loading: false, progress: position / duration } };
    }
    default:
      return state;
  }
}

export function playing(state: Playing, event: PlayingEvent): Playing {
  if (state.phase === 'closed') return state;
  switch (event.type) {
    case 'loaded':
      return opened(state, listOf(event.groups), event.userId);
    case 'prefetched':
      return { ...state, files: { ...state.files, [event.storyId]: event.uri } };
    case 'next':
      return goNext(state);
    case 'previous':
      return goPrev(state);
    case 'pause':
    case 'resume':
      return { ...state, paused: event.type === 'pause' };
    case 'close':
      return { ...state, phase: 'closed' };
    case 'photo':
      return event.turn === state.turn ? { ...state, photo: event.there ? 'there' : 'missing' } : state;
    case 'timeout':
      return event.turn === state.turn && !state.clip?.started ? goNext(state) : state;
    default:
      return state.clip ? afterPlayer(state, state.clip, event) : state;
  }
}

/** The name under which a video is kept in the cache; null for a story that is not to be kept. */
export const prefetchName = (story: Story): string | null =>
  isVideo(story) && story.mediaUrl && /^[A-Za-z0-9_-]+$/.test(String(story.id))
    ? `story_pf_${story.id}.mp4`
    : null;

/** What a drag meant. Points, and points a second. */
export function swipeOf(dx: number, dy: number, speedDown: number): 'close' | 'next' | 'previous' | 'resume' {
  'worklet';
  if ((dy > 120 || speedDown > 800) && dy > Math.abs(dx)) return 'close';
  if (Math.abs(dx) > 60 && Math.abs(dx) > Math.abs(dy)) return dx < 0 ? 'next' : 'previous';
  return 'resume';
}
