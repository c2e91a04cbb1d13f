import { listOf } from '@/core/api/record';
import { onTokenChange } from '@/core/api/token';
import { createStore, useStore } from '@/core/state/store';

import { type StoryGroup } from './records';

// What has been watched since the feed was loaded: its rings fade at once, and not with its next load.
const seen = createStore<readonly string[]>([]);
onTokenChange(() => seen.set([]));

export const noteStorySeen = (storyId: string): void => seen.set((now) => [...now, storyId]);

export function useAllSeen({ allSeen, stories }: Partial<StoryGroup> = {}): boolean {
  const ids = useStore(seen);
  const all = listOf(stories);
  return Boolean(allSeen) || (all.length > 0 && all.every(({ id }) => ids.includes(id)));
}
