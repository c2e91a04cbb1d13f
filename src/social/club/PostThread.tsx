import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { dropCache } from '@/core/api/client';
import { useComments } from '@/feed/comments/useComments';
import { toggleLike } from '@/feed/likes';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { TextField } from '@/ui/form';
import { Column, Row } from '@/ui/layout';
import { Avatar } from '@/ui/media/Avatar';
import { NotLoaded } from '@/ui/NotLoaded';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { teamPath } from '../team';
import { type TeamComment, type TeamPost } from './records';
import { type TeamPage } from './teamPage';

/** `path` is the post's on the server. */
type ThreadProps = { page: TeamPage; post: TeamPost; path: string };

const CommentRow = ({ comment }: { comment: TeamComment }) => (
  <Row style={styles.comment}>
    <Avatar circle uri={comment.avatarUrl} name={comment.author} size={26} />
    <Column grow gap={0}>
      <Txt kind="caption" weight="800" lines={1}>
        {comment.author}
      </Txt>
      <Txt kind="bodySm">{comment.text}</Txt>
    </Column>
  </Row>
);

/** The foot of a post's card: its heart and its comments. */
export function PostThread({ page, post, path }: ThreadProps) {
  const [isOpen, setOpen] = useState(false);
  const thread = useComments<TeamComment>(`${path}/comments`, { wanted: isOpen });

  async function like() {
    await toggleLike(`${path}/like`, post, (change) => page.changePost(post.id, change));
    dropCache(teamPath(page.id, '/feed')); // or a return to the page would turn the heart back
  }
  return (
    <>
      <Row gap={10}>
        <Button
          small
          look="link"
          icon={post.liked ? 'heart' : 'heart-outline'}
          color={post.liked ? C.acc : C.mu}
          label={post.likes ? String(post.likes) : ''}
          spoken="Нравится"
          selected={Boolean(post.liked)}
          onPress={like}
          style={styles.control}
        />
        <Button
          small
          look="link"
          icon="chatbubble-outline"
          color={C.mu}
          label={post.comments ? String(post.comments) : 'Обсудить'}
          spoken="Комментарии"
          onPress={() => setOpen(!isOpen)}
          style={styles.control}
        />
      </Row>
      {isOpen ? (
        <Column gap={10} style={styles.panel}>
          {thread.comments.map((comment) => (
            <CommentRow key={comment.id} comment={comment} />
          ))}
          {thread.comments.length > 0 ? null : thread.loading ? (
            <Spinner />
          ) : thread.failed ? (
            <NotLoaded reload={thread.reload}>Комментарии не загрузились</NotLoaded>
          ) : null}
          <Row>
            <TextField
              aria-label="Текст комментария"
              placeholder="Комментарий…"
              returnKeyType="send"
              value={thread.text}
              onChangeText={thread.setText}
              onSubmitEditing={() => void thread.send()}
              style={styles.field}
              inputStyle={styles.input}
            />
            <IconButton
              icon="send"
              label="Отправить комментарий"
              color={C.acc}
              busy={thread.sending}
              onPress={() => void thread.send()}
            />
          </Row>
        </Column>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  control: { minWidth: 48, justifyContent: 'flex-start' },
  panel: { paddingTop: 10, paddingBottom: 8, borderTopWidth: 1, borderTopColor: C.brd },
  comment: { alignItems: 'flex-start' },
  field: { flex: 1 },
  input: { marginBottom: 0 },
});
