import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { apiPath } from '@/core/api/apiPath';
import { useApi } from '@/core/load/useApi';
import { useRequireAuth } from '@/core/session/session';
import { sendLike, withLike } from '@/feed/likes';
import { type Story } from '@/feed/records';
import { Pressable } from '@/platform/screen/Pressable';
import { Spinner } from '@/ui/Spinner';
import { T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { Bars, PhotoFill, VideoFill } from './Bars';
import { type Playing, type PlayingEvent, type Slide } from './playing';
import { ActionRow, AuthorRow } from './rows';
import { storyActions } from './storyActions';
import { StoryComments } from './StoryComments';
import { StoryMedia } from './StoryMedia';
import { useIsInSight, usePlaying } from './usePlaying';
import { useSwipes } from './useSwipes';

export function StoryViewer() {
  useRequireAuth();
  const { userId } = useLocalSearchParams<{ userId: string }>();
  const [state, tell] = usePlaying(userId);
  const inSight = useIsInSight();
  const { top, bottom } = useSafeAreaInsets();
  const slide = state.slides[state.at];
  return (
    <View style={[styles.screen, { paddingTop: top, paddingBottom: bottom }]}>
      {inSight ? <StatusBar barStyle="light-content" /> : null}
      {slide ? (
        <Showing slide={slide} state={state} tell={tell} inSight={inSight} />
      ) : (
        <Spinner size="large" color="#fff" style={styles.fill} />
      )}
    </View>
  );
}

type ShowingProps = { slide: Slide; state: Playing; tell: (event: PlayingEvent) => void; inSight: boolean };

function Showing({ slide, state, tell, inSight }: ShowingProps) {
  const { story, group, index } = slide;
  const { clip, photo, turn } = state;
  const swipes = useSwipes(tell);
  const [commentsOf, setCommentsOf] = useState<string | null>(null);
  const isCommenting = commentsOf === story.id;
  const held = state.paused || isCommenting || !inSight || state.phase === 'closed';

  const path = apiPath`/stories/${story.id}`;
  const query = useApi<Story>(path, { onFocus: false });
  const details = query.error ? undefined : query.data;
  function toggleLike() {
    if (!details) return;
    query.setData(withLike(details, !details.liked));
    void sendLike(`${path}/like`, !details.liked); // the heart stays as the rider has set it
  }

  const zone = {
    role: 'button',
    onLongPress: () => tell({ type: 'pause' }),
    onPressOut: swipes.onPressOut,
  } as const;
  return (
    <>
      <GestureDetector gesture={swipes.gesture}>
        <Animated.View style={[styles.fill, swipes.style]}>
          <Bars count={group.stories!.length} index={index}>
            {clip ? (
              <VideoFill key={turn} progress={clip.progress} />
            ) : (
              <PhotoFill
                key={turn}
                held={held || photo === 'awaited'}
                onEnd={() => tell({ type: 'timeout', turn })}
              />
            )}
          </Bars>
          <AuthorRow group={group} details={details} onClose={() => tell({ type: 'close' })} />
          <View style={styles.stage}>
            <StoryMedia story={story} clip={clip} photo={photo} turn={turn} held={held} tell={tell} />
            <Pressable
              {...zone}
              aria-label="Предыдущая история"
              onPress={() => tell({ type: 'previous' })}
              style={{ flex: 35 }}
            />
            <Pressable
              {...zone}
              aria-label="Следующая история"
              onPress={() => tell({ type: 'next' })}
              style={{ flex: 65 }}
            />
            {story.caption ? (
              <View style={styles.caption}>
                <Txt kind="h2" weight="500" color="#fff" center>
                  {story.caption}
                </Txt>
              </View>
            ) : null}
          </View>
          <ActionRow
            {...storyActions(slide, tell)}
            details={details}
            onLike={toggleLike}
            onComments={() => setCommentsOf(story.id)}
          />
        </Animated.View>
      </GestureDetector>
      <StoryComments
        key={story.id}
        storyId={story.id}
        visible={isCommenting}
        onClose={() => {
          setCommentsOf(null);
          tell({ type: 'resume' });
        }}
        onSent={() => query.setData((now) => ({ ...now, comments: (now.comments ?? 0) + 1 }))}
      />
    </>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, overflow: 'hidden', backgroundColor: '#000' },
  fill: { flex: 1 },
  stage: { flex: 1, flexDirection: 'row' },
  caption: {
    position: 'absolute',
    left: 16,
    right: 16,
    bottom: 16,
    padding: 12,
    borderRadius: T.radius.md,
    backgroundColor: 'rgba(0,0,0,0.55)',
    pointerEvents: 'none',
  },
});
