import { router } from 'expo-router';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { listOf } from '@/core/api/record';
import { type Post } from '@/feed/records';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { SmartImage } from '@/ui/media/SmartImage';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

const GAP = 4;

/** Three in a row, between the page's margins. Rounded down: a fraction too much would wrap the third. */
export const useCellSide = (): number => Math.floor((useWindowDimensions().width - 32 - 2 * GAP) / 3);

function Cell({ post, side }: { post: Post; side: number }) {
  const media = listOf(post.media);
  const first = media[0];
  const isVideo = first?.kind === 'VIDEO';
  const picture = first?.thumbUrl || (isVideo ? null : first?.url);
  const mark = media.length > 1 ? 'copy' : isVideo && picture ? 'play' : null;
  return (
    <Pressable
      role="button"
      aria-label="Открыть публикацию"
      onPress={() => router.navigate(apiPath`/posts/${post.id}`)}
      style={[styles.cell, { width: side, height: side }]}
    >
      {picture ? (
        <SmartImage uri={picture} style={StyleSheet.absoluteFill} />
      ) : (
        <Icon name={isVideo ? 'play-circle-outline' : 'document-text-outline'} size={24} color={C.mu2} />
      )}
      {!first && post.caption ? (
        <Txt kind="note" center lines={3}>
          {post.caption}
        </Txt>
      ) : null}
      {mark ? (
        <View style={styles.mark}>
          <Icon name={mark} size={11} color="#fff" />
        </View>
      ) : null}
    </Pressable>
  );
}

/** What members have published for the club in the common feed. */
export function ClubPostsGrid({ posts }: { posts: readonly Post[] | null }) {
  const side = useCellSide();
  return posts?.length ? (
    <Row wrap gap={GAP}>
      {posts.map((post) => (
        <Cell key={post.id} post={post} side={side} />
      ))}
    </Row>
  ) : null;
}

const styles = StyleSheet.create({
  cell: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    padding: 6,
    overflow: 'hidden',
    borderRadius: T.radius.sm,
    backgroundColor: C.bg3,
  },
  mark: {
    position: 'absolute',
    top: 5,
    right: 5,
    padding: 4,
    borderRadius: 6,
    backgroundColor: 'rgba(0,0,0,0.55)',
  },
});
