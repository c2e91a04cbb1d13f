import { useEffect, useState } from 'react';

import { useScreenFocus } from '@/core/load/screenFocus';
import { useStore } from '@/core/state/store';
import { clearVideoCache } from '@/platform/media/videoCache';
import { Reveal } from '@/ui/motion/Reveal';
import { Screen } from '@/ui/screen';

import { CommentsSheetHost } from '../comments/CommentsSheet';
import { FeedListBoundary } from '../FeedListBoundary';
import { useBoxWidth } from '../mediaBox';
import { FeedList } from './FeedList';
import { feedLoader } from './feedLoader';
import { FeedSkeleton } from './FeedSkeleton';
import { FeedTitle } from './FeedTitle';

export function HomeScreen() {
  const [feed] = useState(feedLoader);
  const state = useStore(feed.state);
  const width = useBoxWidth();
  useEffect(() => feed.start(), [feed]);
  useEffect(() => clearVideoCache(), []);
  useScreenFocus(feed.onFocus);
  return (
    <Screen tab="index" title={<FeedTitle />}>
      <Reveal ready={!state.loading} placeholder={<FeedSkeleton />} style={{ width, alignSelf: 'center' }}>
        {state.loading ? null : (
          <FeedListBoundary>
            <FeedList feed={feed} state={state} />
          </FeedListBoundary>
        )}
      </Reveal>
      <CommentsSheetHost />
    </Screen>
  );
}
