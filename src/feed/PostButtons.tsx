/*
 * Draws the like, comment and share buttons under a post, with room for more at the end. It keeps
 * no state: the heart and the numbers come from the post, so a like shows only once the parent
 * passes a changed one.
 */
import { type ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon, type IconName } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Post } from './records';

type ActionProps = {
  icon: IconName;
  label: string;
  color?: string;
  /**
   * Zero, null and undefined all show no number.
   */
  count?: number | null;
  onPress: () => void;
};

/**
 * The count is spoken as the button's value, apart from its label. The wrapped `onPress` keeps the
 * press event from reaching the handler.
 */
const Action = ({ icon, label, color, count, onPress }: ActionProps) => (
  <Pressable
    role="button"
    aria-label={label}
    aria-valuetext={count ? String(count) : undefined}
    onPress={() => onPress()}
    style={({ pressed }) => [styles.action, pressed && styles.pressed]}
  >
    <Icon name={icon} size={24} color={color} />
    {count ? (
      <Txt weight="700" style={T.text.num}>
        {count}
      </Txt>
    ) : null}
  </Pressable>
);

type PostButtonsProps = {
  post: Post;
  /** What a screen reader calls the comments' button. */
  commentsLabel: string;
  /**
   * Called for a like and for taking it back alike; `post.liked` tells which.
   */
  onLike: () => void;
  onComments: () => void;
  onShare: () => void;
  /** At the row's far end. */
  children?: ReactNode;
};

/** The row under a post's pictures. */
export const PostButtons = ({
  post,
  commentsLabel,
  onLike,
  onComments,
  onShare,
  children,
}: PostButtonsProps) => (
  <Row gap={0} style={styles.row}>
    <Action
      icon={post.liked ? 'heart' : 'heart-outline'}
      color={post.liked ? C.red : C.text}
      label={post.liked ? 'Убрать лайк' : 'Лайк'}
      count={post.likes}
      onPress={onLike}
    />
    <Action icon="chatbubble-outline" label={commentsLabel} count={post.comments} onPress={onComments} />
    <Action icon="paper-plane-outline" label="Поделиться" onPress={onShare} />
    {children}
  </Row>
);

/**
 * The height of 48 gives the 24-point icons a larger area to touch.
 */
const styles = StyleSheet.create({
  row: { paddingHorizontal: 4 },
  action: { flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: 48, paddingHorizontal: 12 },
  pressed: { opacity: 0.6 },
});
