import { api } from '@/core/api/client';
import { batcher } from '@/core/load/batcher';
import { createStore } from '@/core/state/store';

// What all the videos of the feed share.

/** Every decoder costs memory and battery: the one that plays, and the one that loads ahead. */
export const MAX_LIVE_PLAYERS = 2;

export type PlayerSlot = { active: boolean; off(): void };

/** The oldest claim first. */
let slots: PlayerSlot[] = [];

export function releasePlayerSlot(slot: PlayerSlot): void {
  slots = slots.filter((held) => held !== slot);
}

export function claimPlayerSlot(slot: PlayerSlot): void {
  releasePlayerSlot(slot);
  slots.push(slot);
  while (slots.length > MAX_LIVE_PLAYERS) {
    const evicted = slots.find(({ active }) => !active) ?? slots[0]!;
    releasePlayerSlot(evicted);
    evicted.off();
  }
}

/** Not stored: every start of the app is silent. */
export const feedSound = createStore(false);
export const setFeedSound = (on: boolean): void => feedSound.set(on);
export const flipFeedSound = (): void => setFeedSound(!feedSound.get());

const watched = batcher<string>((postIds) => api.post('/feed/watched', { postIds }));

/** Once for a post while the app runs. */
export function reportWatched(postId: string): void {
  if (postId) watched.add(postId);
}

/** Whether so many seconds of playing count as having watched it. */
export const isWatched = (seconds: number, duration: number): boolean =>
  duration > 0 && seconds >= Math.min(0.8 * duration, 45);
