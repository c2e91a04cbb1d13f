import { useEffect, useLayoutEffect, useState } from 'react';

import { createStore, useStore } from '@/core/state/store';

import { feedIdleMs, markPlayerLive } from '../state';
import { claimPlayerSlot, type PlayerSlot, releasePlayerSlot } from './players';

/** Whoever scrolls back within this time finds the video still loaded. */
export const PLAYER_RELEASE_MS = 6000;
/** Freeing a decoder costs frames: it waits for the list to rest. */
const RESTING_MS = 250;
const LOOK_AGAIN_MS = 300;

function newSlide() {
  const live = createStore(false);
  const slot: PlayerSlot = { active: false, off: () => live.set(false) };
  return {
    live,
    mark: (active: boolean) => void (slot.active = active),
    claim() {
      live.set(true);
      claimPlayerSlot(slot);
    },
    release() {
      live.set(false);
      releasePlayerSlot(slot);
    },
  };
}

/** Whether a video slide holds a player, and not only its poster. */
export function useLivePlayer(postId: string, active: boolean, warm: boolean): boolean {
  const [slide] = useState(newSlide);
  const isLive = useStore(slide.live);

  // All layout effects of a change run before its claims: no claim evicts the video that has just become active.
  useLayoutEffect(() => slide.mark(active), [slide, active]);

  useEffect(() => {
    if (active || warm) return slide.claim();
    if (!slide.live.get()) return;
    let timer = setTimeout(function release() {
      if (feedIdleMs() < RESTING_MS) timer = setTimeout(release, LOOK_AGAIN_MS);
      else slide.release();
    }, PLAYER_RELEASE_MS);
    return () => clearTimeout(timer);
  }, [slide, active, warm]);
  useEffect(() => slide.release, [slide]);

  useEffect(() => {
    if (!isLive) return;
    markPlayerLive(postId, true);
    return () => markPlayerLive(postId, false);
  }, [postId, isLive]);

  return isLive;
}
