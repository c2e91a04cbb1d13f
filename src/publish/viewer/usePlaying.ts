import { useCallback, useEffect, useReducer, useState } from 'react';
import { AppState } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { api } from '@/core/api/client';
import { type Sent } from '@/core/api/record';
import { useGoBack } from '@/core/links/goBack';
import { useScreenFocus } from '@/core/load/screenFocus';
import { type StoryGroup } from '@/feed/records';
import { noteStorySeen } from '@/feed/seenStories';
import { downloadOnce } from '@/media/files';
import { prefetchImages } from '@/ui/media/SmartImage';

import { isSeen, isVideo, LOADING, nextStoryOf, playing, prefetchName } from './playing';

/** The stories from that author's on, with the requests around them. Leaves the screen when they are over. */
export function usePlaying(userId: string) {
  const [state, tell] = useReducer(playing, LOADING);
  const safeClose = useGoBack();
  const { phase, turn } = state;
  const storyId = state.slides[state.at]?.story.id;
  const next = nextStoryOf(state);

  useEffect(() => {
    let isWanted = true;
    api.get<Sent<{ groups: StoryGroup[] }> | null>('/stories/feed').then(
      (reply) => isWanted && tell({ type: 'loaded', groups: reply?.groups, userId }),
      () => isWanted && tell({ type: 'close' }),
    );
    return () => void (isWanted = false);
  }, [userId]);

  useEffect(() => {
    if (phase === 'closed') safeClose();
  }, [phase, safeClose]);

  const seen = isSeen(state);
  useEffect(() => {
    if (!storyId || !seen) return;
    // A count, not worth a word when it fails.
    api.post(apiPath`/stories/${storyId}/view`).then(
      () => noteStorySeen(storyId),
      () => {},
    );
  }, [storyId, seen, turn]);

  useEffect(() => {
    if (next && !isVideo(next)) prefetchImages([next.mediaUrl]);
    const name = next && prefetchName(next);
    if (!name) return;
    let isWanted = true;
    downloadOnce(next.mediaUrl!, name).then(
      (uri) => isWanted && tell({ type: 'prefetched', storyId: next.id, uri }),
      () => {}, // it plays from its address
    );
    return () => void (isWanted = false);
  }, [next]);

  return [state, tell] as const;
}

/** False below another screen, and while the app is not in front: stories must not run out unseen. */
export function useIsInSight(): boolean {
  const [isFocused, setFocused] = useState(true);
  const [isInFront, setInFront] = useState(true);
  useScreenFocus(
    useCallback(() => {
      setFocused(true);
      return () => setFocused(false);
    }, []),
  );
  useEffect(() => {
    const watching = AppState.addEventListener('change', (now) => setInFront(now === 'active'));
    return () => watching.remove();
  }, []);
  return isFocused && isInFront;
}
