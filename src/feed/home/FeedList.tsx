import { type LegendListRef } from '@legendapp/list/react-native';
import { router } from 'expo-router';
import { type RefObject, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { useScreenFocus } from '@/core/load/screenFocus';
import { Button } from '@/ui/controls/Button';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { ScreenList } from '@/ui/screen';
import { T } from '@/ui/theme';

import { PostCard } from '../card/PostCard';
import { FeedCarousel } from '../carousels/FeedCarousel';
import { cardsFromKeys } from '../carousels/serviceCards';
import { ServiceCarousel } from '../carousels/ServiceCarousel';
import { TeamFeedBand } from '../carousels/TeamFeedBand';
import { boxHeight, useBoxWidth } from '../mediaBox';
import { type StoryGroup } from '../records';
import { EmptyFeed, FeedFooter } from './FeedEnds';
import { type FeedLoader } from './feedLoader';
import { endOf, type FeedState } from './feedState';
import { listSight, SIGHT_PERCENT, watchSight } from './inSight';
import { type FeedRow, withServiceCards } from './list';
import { StoriesRing } from './StoriesRing';
import { type PostActions, usePostActions } from './usePostActions';

const VIEWABLE = { itemVisiblePercentThreshold: SIGHT_PERCENT, minimumViewTime: 100 };

type RowNeeds = {
  actions: PostActions;
  byAuthor: Map<string, StoryGroup>;
  onAnswered: (key: string) => void;
};

function keyOf(row: FeedRow, index: number): string {
  if (row.type === 'post') return `p${row.post.id}`;
  return row.type === 'service' ? 'svc' : (row.carousel?.key ?? `${row.type}${index}`);
}
const typeOf = (row: FeedRow) => row.type;

function renderRow({ item, extraData }: { item: FeedRow; extraData: RowNeeds }) {
  const { actions, byAuthor, onAnswered } = extraData;
  if (item.type === 'service') return <ServiceCarousel cards={item.cards} onAnswered={onAnswered} />;
  if (item.type !== 'post')
    return item.carousel && <FeedCarousel key={item.carousel.key} carousel={item.carousel} />;
  return (
    <PostCard
      post={item.post}
      story={byAuthor.get(item.post.userId)}
      onLike={actions.togglePostLike}
      onOpen={actions.onPostOpen}
      onComments={actions.onPostComments}
      onMenu={actions.postMenu}
      onAvatarPress={actions.onPostAvatar}
      onAuthorPress={actions.onPostAuthor}
      onFollow={actions.followAuthor}
    />
  );
}

const FeedHead = ({ stories, teamFeed }: Pick<FeedState, 'stories' | 'teamFeed'>) => (
  <View style={styles.head}>
    <FadeInUp>
      <StoriesRing
        groups={stories}
        onAdd={() => router.navigate('/create')}
        onOpen={(userId) => router.navigate(apiPath`/stories/${userId}`)}
      />
    </FadeInUp>
    <FadeInUp delay={90}>
      <TeamFeedBand posts={teamFeed} />
    </FadeInUp>
  </View>
);

/** Returns what the list tells of its rows in sight, of its head, and of each scroll. */
function useSight(feed: FeedLoader, { list }: FeedState, listRef: RefObject<LegendListRef | null>) {
  const [sight] = useState(() => watchSight(() => feed.state.get().list));
  useScreenFocus(sight.onFocus);
  useEffect(() => sight.onListChange(), [sight, list]);

  const width = useBoxWidth();
  const [rows] = useState(() => listSight(sight.onViewable));
  const look = useCallback(
    () => rows.look(listRef.current?.getState(), ({ media }) => boxHeight(width, media?.[0])),
    [rows, listRef, width],
  );
  const onViewableItemsChanged = useCallback(
    ({ viewableItems }: { viewableItems: { item: FeedRow }[] }) => {
      rows.setViewable(viewableItems.map(({ item }) => item));
      look();
    },
    [rows, look],
  );
  return { onScrolled: look, onMetricsChange: rows.setHead, onViewableItemsChanged };
}

export function FeedList({ feed, state }: { feed: FeedLoader; state: FeedState }) {
  const { list, stories, teamFeed, serviceKeys } = state;
  const listRef = useRef<LegendListRef>(null);
  const { onScrolled, ...sight } = useSight(feed, state, listRef);

  const cards = useMemo(() => cardsFromKeys(serviceKeys), [serviceKeys]);
  const rows = useMemo(() => withServiceCards(list, cards), [list, cards]);
  const byAuthor = useMemo(() => new Map(stories.map((group) => [group.userId, group])), [stories]);
  const actions = usePostActions(feed.setList, byAuthor);
  const needs = useMemo<RowNeeds>(
    () => ({ actions, byAuthor, onAnswered: feed.onAnswered }),
    [actions, byAuthor, feed],
  );
  const head = useMemo(() => <FeedHead stories={stories} teamFeed={teamFeed} />, [stories, teamFeed]);

  const showFresh = () => {
    feed.takeParked();
    void listRef.current?.scrollToOffset({ offset: 0, animated: true });
  };
  return (
    <>
      <ScreenList
        listRef={listRef}
        inset={0}
        gap={0}
        data={rows}
        extraData={needs}
        renderItem={renderRow}
        keyExtractor={keyOf}
        getItemType={typeOf}
        recycleItems
        estimatedItemSize={420}
        drawDistance={700}
        viewabilityConfig={VIEWABLE}
        {...sight}
        onEndReachedThreshold={0.6}
        onEndReached={() => void feed.loadNext()}
        scrollEventThrottle={32}
        onScroll={({ nativeEvent }) => {
          feed.onScroll(nativeEvent.contentOffset.y);
          onScrolled();
        }}
        onRefresh={() => feed.loadFirst(true)}
        showsVerticalScrollIndicator={false}
        ListHeaderComponent={head}
        ListEmptyComponent={<EmptyFeed failed={state.first.failed} onRetry={feed.retryFirst} />}
        ListFooterComponent={<FeedFooter end={endOf(state)} onRetry={feed.retryNext} />}
      />
      {state.parked ? (
        <FadeInUp distance={-10} style={styles.fresh}>
          <Button
            small
            icon="arrow-up"
            label="Свежие посты"
            spoken="Показать свежие посты"
            onPress={showFresh}
            style={styles.chip}
          />
        </FadeInUp>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  head: { paddingBottom: 8 },
  fresh: { position: 'absolute', top: 10, alignSelf: 'center' },
  chip: { ...T.shadow.card, borderRadius: 18, paddingHorizontal: 14 },
});
