import { memo } from 'react';
import { View } from 'react-native';

import { PostButtons } from '../PostButtons';
import { sharePost } from '../postMenu';
import { type Post, type StoryGroup } from '../records';
import { useFeedSlot } from '../state';
import { CardHeader } from './CardHeader';
import { CardMedia } from './CardMedia';
import { CardText } from './CardText';

type Handler = (post: Post) => void;

export type PostCardProps = {
  post: Post;
  /** The author's stories: the avatar gets a ring. */
  story?: StoryGroup;
  /** Outside the feed's list, in place of the post's slot. */
  isActive?: boolean;
  isWarm?: boolean;
  onLike: Handler;
  /** Stands in for `onComments` and `onAuthorPress`. */
  onOpen: Handler;
  onComments?: Handler;
  onMenu: Handler;
  onAvatarPress: Handler;
  onAuthorPress?: Handler;
  onFollow?: Handler;
};

/** One post of the feed. It sends no request of its own. */
export const PostCard = memo(function PostCard(props: PostCardProps) {
  const { post, onLike, onOpen, onComments = onOpen } = props;
  const slot = useFeedSlot(post.id);
  const { isActive = slot.isActive, isWarm = slot.isWarm } = props;
  return (
    <View role="article" style={{ paddingBottom: 10 }}>
      <CardMedia post={post} isActive={isActive} isWarm={isWarm} onLike={onLike}>
        <CardHeader {...props} />
      </CardMedia>
      <PostButtons
        post={post}
        commentsLabel="Комментарии"
        onLike={() => onLike(post)}
        onComments={() => onComments(post)}
        onShare={() => sharePost(post, post.userName || 'Райдер')}
      />
      <CardText post={post} onComments={() => onComments(post)} />
    </View>
  );
});
