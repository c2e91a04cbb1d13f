import { write } from '@/core/api/write';
import { Pressable } from '@/platform/screen/Pressable';
import { Column, Panel, Row } from '@/ui/layout';
import { openExternal } from '@/ui/openExternal';
import { Pill } from '@/ui/Pill';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { Author, ComplaintsBox, DeleteButton, KeepButton, Thumb } from './cardParts';
import { type CardProps, QueueScreen } from './QueueScreen';
import { type ContentReportGroup } from './records';
import { contentKindOf, contentMeta, expiryText } from './wording';

const idOf = ({ kind, targetId }: ContentReportGroup) => `${kind}:${targetId}`;

export const AdminContentReports = () => (
  <QueueScreen
    title="Жалобы на истории и комментарии"
    path="/admin/content-reports"
    empty="Очередь пуста"
    idOf={idOf}
    Card={ContentCard}
  />
);

function ContentCard({ group, decide }: CardProps<ContentReportGroup>) {
  const { kind, targetId, deleted, text } = group;
  const { badge, what, body } = contentKindOf(kind);
  const expiry = expiryText(group);
  const send = (verdict: 'remove' | 'dismiss') => () =>
    decide(() => write.post(`/admin/content-reports/${verdict}`, { kind, targetId }));
  return (
    <Panel role="article">
      <Row wrap>
        <Pill outlined label={badge} />
        {deleted ? <Pill color={C.gold} label="уже удалено" /> : null}
      </Row>
      <Column gap={2}>
        <Author author={group.author} authorId={group.authorId} />
        <Txt kind="note" color={C.mu} lines={2}>
          {contentMeta(group)}
        </Txt>
        {expiry ? (
          <Txt kind="note" color={C.mu} lines={2}>
            {expiry}
          </Txt>
        ) : null}
      </Column>
      {group.thumbUrl || group.mediaUrl ? <MediaRow group={group} /> : null}
      {text ? <Txt selectable>{text}</Txt> : null}
      <ComplaintsBox group={group} />
      <Row>
        {deleted ? null : <DeleteButton title={`Удалить ${what}?`} body={body} onPress={send('remove')} />}
        <KeepButton label={deleted ? 'Закрыть жалобы' : 'Оставить'} onPress={send('dismiss')} />
      </Row>
    </Panel>
  );
}

function MediaRow({ group: { mediaUrl, thumbUrl, mediaType } }: { group: ContentReportGroup }) {
  const isVideo = mediaType === 'VIDEO';
  return (
    <Pressable
      role="link"
      aria-label="Открыть медиа"
      disabled={!mediaUrl}
      onPress={() => openExternal(mediaUrl)}
    >
      <Row gap={12}>
        <Thumb uri={thumbUrl || (isVideo ? null : mediaUrl)} isVideo={isVideo} />
        <Txt weight="700" color={C.accTxt}>
          {isVideo ? 'Открыть видео' : 'Открыть фото'}
        </Txt>
      </Row>
    </Pressable>
  );
}
