/*
 * Lays the author's avatar, name, time and place over the top of a post's picture, with the post's
 * marks below them and the follow and menu buttons at the right. Presses hand the post to the
 * caller's handlers; only the ad mark acts by itself and opens the ad sheet. The shade is drawn
 * first, so it lies under the texts and keeps them readable on a bright picture.
 */
import { StyleSheet, View } from 'react-native';

import { useFreshTimes } from '@/core/load/renewed';
import { dotted } from '@/core/text/names';
import { Pressable } from '@/platform/screen/Pressable';
import { Grad } from '@/ui/backdrop/Grad';
import { IconButton } from '@/ui/controls/IconButton';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { C, C_DARK } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { openAdSheet } from '../ads';
import { fmtWhen } from '../age';
import { PostAvatar } from '../PostAvatar';
import { type Post, type StoryGroup } from '../records';
import { useAllSeen } from '../seenStories';
import { OverlayChip, overlayGround } from './OverlayChip';

/**
 * The first three handlers are required. Without `onAuthorPress` a press on the name does what
 * `onOpen` does, and without `onFollow` there is no follow button.
 */
type CardHeaderProps = { post: Post; story?: StoryGroup } & Record<
  'onOpen' | 'onMenu' | 'onAvatarPress',
  Handler
> &
  Partial<Record<'onAuthorPress' | 'onFollow', Handler>>;
type Handler = (post: Post) => void;

/** Who has posted it, when and for whom: over the top of the picture. */
export function CardHeader({ post, story, onOpen, onMenu, onAvatarPress, ...optional }: CardHeaderProps) {
  const { onAuthorPress = onOpen, onFollow } = optional;
  useFreshTimes();
  // An empty name is replaced too, since this text also completes the labels for a screen reader.
  const name = post.userName || 'Райдер';
  // A hook, so it is called on every render, even when the post comes without a story.
  const allSeen = useAllSeen(story);
  // Without a story the ring is transparent rather than absent: its border keeps its width, so the
  // avatar stands in the same spot on every card. A story with something unseen gets the accent
  // colour, one seen to the end a pale ring.
  const ring = !story ? 'transparent' : allSeen ? 'rgba(255,255,255,0.45)' : C.acc;
  return (
    <>
      <Grad alpha={0.58} curve={1.7} style={styles.scrim} />
      <View style={styles.header}>
        <Pressable
          role="button"
          aria-label={story ? `Истории: ${name}` : `Паспорт: ${name}`}
          hitSlop={4}
          onPress={() => onAvatarPress(post)}
          style={[styles.ring, { borderColor: ring }]}
        >
          <PostAvatar post={post} size={34} badge={17} />
        </Pressable>
        <View style={styles.names}>
          <Pressable
            role="button"
            aria-label={`Паспорт автора: ${name}`}
            onPress={() => onAuthorPress(post)}
            style={styles.author}
          >
            <Row gap={4}>
              <Txt weight="800" lines={1} maxFontSizeMultiplier={1.3} style={styles.onPicture}>
                {name}
              </Txt>
              {post.isOfficial ? <Icon name="checkmark-circle" size={15} color="#3b82f6" /> : null}
              {post.isAmbassador ? (
                <Icon name="star" size={13} color={C_DARK.gold} label="Амбассадор" />
              ) : null}
            </Row>
            <Txt kind="caption" lines={1} maxFontSizeMultiplier={1.3} style={styles.onPicture}>
              {dotted(fmtWhen(post.createdAt), post.placeName)}
            </Txt>
          </Pressable>
          <Marks post={post} />
        </View>
        {onFollow && post.followed === false && !post.isOwner && !post.isOfficial ? (
          <Pressable
            role="button"
            aria-label={`Подписаться на ${name}`}
            hitSlop={{ top: 9, bottom: 9 }}
            onPress={() => onFollow(post)}
            style={styles.follow}
          >
            <Txt kind="caption" weight="800" color="#fff" maxFontSizeMultiplier={1.2}>
              Подписаться
            </Txt>
          </Pressable>
        ) : null}
        <IconButton
          bare
          icon="ellipsis-horizontal"
          color="#fff"
          label="Действия с постом"
          onPress={() => onMenu(post)}
        />
      </View>
    </>
  );
}

/**
 * An ad mark can stand beside an audience mark, but the two audience marks exclude each other, as
 * `visibility` holds one value; for other values neither shows. The ad mark is a button and widens
 * its touch area downwards and sideways, not up towards the author's button above it. The audience
 * marks do nothing when pressed, so they are notes with a fuller label for a screen reader.
 */
const Marks = ({ post: { ad, visibility, clubName } }: { post: Post }) => (
  <Row gap={6} style={styles.marks}>
    {ad ? (
      <Pressable
        role="button"
        aria-label="Реклама — подробнее о рекламодателе"
        hitSlop={{ bottom: 14, left: 8, right: 8 }}
        onPress={() => openAdSheet(ad)}
      >
        <OverlayChip icon="information-circle" text="Реклама" />
      </Pressable>
    ) : null}
    {visibility === 'FRIENDS' ? (
      <OverlayChip
        accessible
        role="note"
        aria-label="Видно только друзьям"
        icon="people"
        text="только друзья"
      />
    ) : null}
    {visibility === 'CLUB' ? (
      <OverlayChip
        accessible
        role="note"
        aria-label={`Видно участникам клуба${clubName ? `: ${clubName}` : ''}`}
        icon="shield-checkmark"
        text="только клуб"
      />
    ) : null}
  </Row>
);

/**
 * Without `as const` the position would widen to a plain string, which the style types refuse.
 */
const top = { position: 'absolute', top: 0, left: 0, right: 0 } as const;

/**
 * `box-none` on the header and the names lets a touch between the buttons through to what lies
 * beneath, while the buttons still take theirs. Sizes depend on each other: the ring's 40 less two
 * borders of 2 leaves 36 for the avatar of 34, and the follow button's 30 with a `hitSlop` of 9
 * above and below gives 48 to touch. Change one and its partner needs changing too.
 */
const styles = StyleSheet.create({
  scrim: { ...top, height: 96 },
  header: {
    ...top,
    flexDirection: 'row',
    alignItems: 'flex-start',
    paddingTop: 10,
    paddingLeft: 12,
    paddingRight: 6,
    pointerEvents: 'box-none',
  },
  ring: {
    width: 40,
    height: 40,
    borderRadius: 13,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  names: { flex: 1, marginHorizontal: 9, alignItems: 'flex-start', pointerEvents: 'box-none' },
  author: { maxWidth: '100%', minHeight: 40, justifyContent: 'center' },
  onPicture: {
    color: '#fff',
    textShadowColor: 'rgba(0,0,0,0.6)',
    textShadowOffset: { width: 0, height: 1 },
    textShadowRadius: 3,
  },
  marks: { marginTop: 2 },
  follow: {
    ...overlayGround,
    height: 30,
    marginTop: 5,
    justifyContent: 'center',
    paddingHorizontal: 10,
    borderRadius: 10,
    borderWidth: 1,
    borderColor: 'rgba(255,255,255,0.45)',
  },
});
