import { useRef, useState } from 'react';
import { StyleSheet } from 'react-native';

import { arrivalsAt } from '@/core/api/arrived';
import { dropCache } from '@/core/api/client';
import { readFresh } from '@/core/api/readFresh';
import { listOf, type Sent } from '@/core/api/record';
import { write } from '@/core/api/write';
import { newestWins } from '@/core/load/newestWins';
import { useStore } from '@/core/state/store';
import { unsent } from '@/core/state/unsent';
import { toggleLike } from '@/feed/likes';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { TextField } from '@/ui/form';
import { Column, Row } from '@/ui/layout';
import { Avatar } from '@/ui/media/Avatar';
import { useAction } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type TeamComment, type TeamPost } from './records';
import { type TeamPage } from './teamPage';
import { teamPath } from '../team';

/** `path` is the post's on the server. */
type ThreadProps = { page: TeamPage; post: TeamPost; path: string };

function useComments(path: string) {
  const [comments, setComments] = useState<TeamComment[] | null>(null);
  const draft = unsent(path, '');
  const text = useStore(draft);
  const [sending, run] = useAction();
  const answers = useRef(newestWins());

  const readComments = async () =>
    listOf((await readFresh<Sent<{ comments: TeamComment[] }>>(path)).comments);

  async function read() {
    const counts = answers.current.ticket();
    const newest = await readComments();
    if (counts()) setComments(newest);
  }
  async function send() {
    const typed = text.trim();
    await arrivalsAt(path)({
      what: typed,
      send: () => write.post(path, { text: typed }),
      read: readComments, // anew: of another rider's same words nothing tells that they are not one's own
      isIt: (comment) => comment.text === typed,
    });
    if (draft.get() === text) draft.set(''); // unless the rider has typed on
    await read();
  }
  return {
    comments,
    text,
    type: draft.set,
    sending,
    load: () => read().catch(() => setComments((now) => now ?? [])),
    send: () => void (text.trim() && run(send)),
  };
}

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
  const thread = useComments(`${path}/comments`);

  async function like() {
    await toggleLike(`${path}/like`, post, (change) => page.changePost(post.id, change));
    dropCache(teamPath(page.id, '/feed')); // or a return to the page would turn the heart back
  }
  function toggle() {
    setOpen(!isOpen);
    if (!isOpen && !thread.comments) void thread.load();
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
          onPress={toggle}
          style={styles.control}
        />
      </Row>
      {isOpen ? (
        <Column gap={10} style={styles.panel}>
          {thread.comments?.map((comment) => <CommentRow key={comment.id} comment={comment} />) ?? (
            <Spinner />
          )}
          <Row>
            <TextField
              aria-label="Текст комментария"
              placeholder="Комментарий…"
              returnKeyType="send"
              value={thread.text}
              onChangeText={thread.type}
              onSubmitEditing={thread.send}
              style={styles.field}
              inputStyle={styles.input}
            />
            <IconButton
              icon="send"
              label="Отправить комментарий"
              color={C.acc}
              busy={thread.sending}
              onPress={thread.send}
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
