import { type ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { CommentThread } from './CommentThread';
import { type CommentThreadState } from './useCommentThread';
import { type PostComment } from '../records';

/** Stands where comments would be: "none yet" would be untrue. */
export const CommentsFailed = ({ onRetry, color = C.mu }: { onRetry: () => void; color?: string }) => (
  <Pressable role="button" onPress={onRetry} style={styles.waiting}>
    <Icon name="cloud-offline-outline" size={32} color={color} />
    <Txt kind="bodySm" color={color} center>
      Комментарии не загрузились. Нажмите, чтобы повторить.
    </Txt>
  </Pressable>
);

type CommentsProps = {
  thread: CommentThreadState;
  onAuthor: (comment: PostComment) => void;
  empty: ReactNode;
  bg?: string;
};

/** A post's comments, in the feed's sheet and on its own page. */
export function Comments({ thread, ...view }: CommentsProps) {
  if (thread.loading) return <Spinner style={styles.waiting} />;
  if (thread.failed) return <CommentsFailed onRetry={() => void thread.reload()} />;
  return (
    <CommentThread
      comments={thread.comments}
      onReply={thread.startReply}
      onLike={thread.toggleLike}
      onDelete={thread.remove}
      {...view}
    />
  );
}

const styles = StyleSheet.create({ waiting: { alignItems: 'center', gap: 10, padding: 32 } });
