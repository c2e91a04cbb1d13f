/*
 * Draws a horizontal band of team posts, or nothing at all when the list is null or empty. Posts
 * are shown in the order received, with the text cut at three lines and the like and comment
 * counts as plain figures. Pressing a card navigates by the post's team id, so two posts of one
 * team lead to the same page.
 */
import { router } from 'expo-router';
import { ScrollView, StyleSheet, View } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { Pressable } from '@/platform/screen/Pressable';
import { Icon, type IconName } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { Avatar } from '@/ui/media/Avatar';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type TeamFeedPost } from '../records';
import { STRIP, StripHeading } from './strip';

/** What the rider's own teams have written lately. A card leads to its team. */
export const TeamFeedBand = ({ posts }: { posts?: readonly TeamFeedPost[] | null }) =>
  posts?.length ? (
    <View>
      <StripHeading left={<Icon name="people-circle" size={16} color={C.pur} />} title="ИЗ ВАШИХ КОМАНД" />
      <ScrollView {...STRIP} contentContainerStyle={[STRIP.contentContainerStyle, styles.strip]}>
        {posts.map((post) => (
          <TeamPostCard key={post.id} post={post} />
        ))}
      </ScrollView>
    </View>
  ) : null;

/**
 * The whole card is one link, and the counts inside it can't be pressed by themselves. `style` is
 * a function because the card dims while it is held. A team without a logo gets an icon in place
 * of the avatar.
 */
const TeamPostCard = ({ post }: { post: TeamFeedPost }) => (
  <Pressable
    role="link"
    onPress={() => router.navigate(apiPath`/team/${post.teamId}`)}
    style={({ pressed }) => [styles.card, pressed && styles.pressed]}
  >
    <Row>
      {post.logoUrl ? (
        <Avatar uri={post.logoUrl} size={24} />
      ) : (
        <Icon name="people" size={22} color={C.pur} />
      )}
      <Txt kind="caption" weight="800" color={C.pur} lines={1}>
        {post.teamName}
      </Txt>
    </Row>
    <Txt kind="bodySm" lines={3} style={styles.text}>
      {post.text}
    </Txt>
    <Row gap={14} style={styles.foot}>
      <Count icon="heart-outline" count={post.likes} />
      <Count icon="chatbubble-outline" count={post.comments} />
    </Row>
  </Pressable>
);

/**
 * A missing count is shown as 0, so the footer keeps both figures on every card.
 */
const Count = ({ icon, count }: { icon: IconName; count?: number | null }) => (
  <Row gap={4}>
    <Icon name={icon} size={13} color={C.mu2} />
    <Txt kind="caption" color={C.mu2}>
      {count ?? 0}
    </Txt>
  </Row>
);

/**
 * `strip` is listed after the shared strip style, so its bottom padding wins over one set there.
 * `text` reserves two lines even for a single word, which evens out cards with short posts, and
 * `foot` is pushed to the bottom when a neighbour makes the card taller.
 */
const styles = StyleSheet.create({
  strip: { paddingBottom: 6 },
  card: {
    width: 220,
    gap: 6,
    padding: 11,
    borderRadius: T.radius.lg,
    borderWidth: 1,
    borderColor: C.pur + '40',
    backgroundColor: C.bg2,
  },
  pressed: { opacity: 0.85 },
  text: { minHeight: 2 * T.text.bodySm.lineHeight },
  foot: { marginTop: 'auto' },
});
