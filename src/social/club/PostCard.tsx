import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { IconButton } from '@/ui/controls/IconButton';
import { Icon } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { LuxCard } from '@/ui/lux';
import { Avatar } from '@/ui/media/Avatar';
import { SmartImage } from '@/ui/media/SmartImage';
import { type ActionOptions, useAction } from '@/ui/sheets';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { dayAndMonth } from '../dates';
import { PostThread } from './PostThread';
import { type TeamPost } from './records';
import { type TeamPage } from './teamPage';

type CardProps = { page: TeamPage; post: TeamPost };

function Moderation({ page, post: { pinned }, path }: CardProps & { path: string }) {
  const [busy, run] = useAction();
  const act = (send: () => Promise<unknown>, options?: ActionOptions) =>
    run(() => send().then(() => page.reloadList('feed')), options);
  const remove = () =>
    act(() => write.delete(path), {
      confirm: { title: 'Удалить пост?', confirmLabel: 'Удалить', tone: 'danger' },
      phrase: 'удалить пост',
    });
  return (
    <>
      <IconButton
        bare
        size={36}
        icon={pinned ? 'pin' : 'pin-outline'}
        color={pinned ? readable(C.gold) : C.mu}
        label={pinned ? 'Открепить' : 'Закрепить'}
        disabled={busy}
        onPress={() => act(() => write.post(`${path}/pin`, { pinned: !pinned }))}
      />
      <IconButton
        bare
        size={36}
        icon="trash-outline"
        color={C.mu}
        label="Удалить пост"
        disabled={busy}
        onPress={remove}
      />
    </>
  );
}

export function PostCard({ page, post, moderates }: CardProps & { moderates: boolean }) {
  const path = post.id == null ? null : apiPath`/teams/${page.id}/posts/${post.id}`;
  return (
    <LuxCard tone={post.pinned ? 'gold' : 'accent'} style={styles.card}>
      {post.pinned ? (
        <Row gap={4}>
          <Icon name="pin" size={12} color={readable(C.gold)} />
          <Txt kind="label" color={readable(C.gold)}>
            Закреплено
          </Txt>
        </Row>
      ) : null}
      <Row gap={10}>
        <Avatar circle uri={post.avatarUrl} name={post.author} size={32} />
        <Column grow gap={0}>
          <Txt weight="800" lines={1}>
            {post.author}
          </Txt>
          <Txt kind="note">{dayAndMonth(post.createdAt)}</Txt>
        </Column>
        {moderates && path ? <Moderation page={page} post={post} path={path} /> : null}
      </Row>
      {post.text ? <Txt>{post.text}</Txt> : null}
      {post.imageUrl ? <SmartImage uri={post.imageUrl} style={styles.picture} /> : null}
      {path ? <PostThread page={page} post={post} path={path} /> : null}
    </LuxCard>
  );
}

const styles = StyleSheet.create({
  card: { gap: 8, padding: 14, paddingBottom: 6 },
  picture: { width: '100%', height: 180, borderRadius: T.radius.md },
});
