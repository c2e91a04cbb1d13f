import { ScrollView } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { dotted } from '@/core/text/names';
import { Column, Panel, Row } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { takePostAway } from '../takenAway';
import {
  Author,
  ComplaintsBox,
  DeleteButton,
  HideButton,
  KeepButton,
  RestoreButton,
  Thumb,
} from './cardParts';
import { type CardProps, QueueScreen } from './QueueScreen';
import { type PostReportGroup } from './records';
import { whenText } from './wording';

const idOf = ({ postId }: PostReportGroup) => String(postId);

export const AdminPostReports = () => (
  <QueueScreen
    title="Жалобы на посты"
    path="/admin/post-reports"
    empty="Очередь модерации пуста"
    idOf={idOf}
    Card={PostCard}
  />
);

function PostCard({ group, decide }: CardProps<PostReportGroup>) {
  const { postId, isHidden, media, caption, likes, comments, views } = group;
  const post = (path: string) => () => decide(() => write.post(path));
  return (
    <Panel role="article">
      <Column gap={2}>
        <Row>
          <Author author={group.author} authorId={group.authorId} />
          {isHidden ? <Pill color={C.gold} label="скрыт" /> : null}
          {group.visibility === 'FRIENDS' ? <Pill label="друзьям" /> : null}
        </Row>
        <Txt kind="note" color={C.mu} lines={2}>
          {dotted(
            whenText(group.createdAt),
            group.placeName,
            `${likes ?? 0} ♥ · ${comments ?? 0} комм. · ${views ?? 0} просм.`,
          )}
        </Txt>
      </Column>
      {media?.length ? (
        <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={{ gap: 6 }}>
          {media.map(({ id, thumbUrl, kind }) => (
            <Thumb key={id} uri={thumbUrl} isVideo={kind === 'VIDEO'} />
          ))}
        </ScrollView>
      ) : null}
      {caption ? <Txt selectable>{caption}</Txt> : null}
      <ComplaintsBox group={group} />
      <Row wrap>
        {isHidden ? (
          <RestoreButton onPress={post(apiPath`/admin/posts/${postId}/unhide`)} />
        ) : (
          <HideButton onPress={() => decide(() => takePostAway(postId, 'hide'))} />
        )}
        <DeleteButton
          title="Удалить пост?"
          body="Пропадут медиа, лайки и комментарии. Отменить нельзя."
          onPress={() => decide(() => takePostAway(postId, 'delete'))}
        />
        <KeepButton label="Оставить" onPress={post(apiPath`/admin/post-reports/${postId}/dismiss`)} />
      </Row>
    </Panel>
  );
}
