import { clearVideoCacheAsync } from 'expo-video';

import { type ClearVideoCache } from './videoCache.types';

// Android refuses while any player exists: then the files stay until the next start.
export const clearVideoCache: ClearVideoCache = () =>
  void (async () => clearVideoCacheAsync())().catch(() => {});
