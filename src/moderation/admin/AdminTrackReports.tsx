import { router } from 'expo-router';
import { Text } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { diffOf, surfaceLabel } from '@/maps/difficulty';
import { Pressable } from '@/platform/screen/Pressable';
import { Column, Panel, Row } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ComplaintsBox, DeleteButton, HideButton, KeepButton, RestoreButton } from './cardParts';
import { type CardProps, QueueScreen } from './QueueScreen';
import { type TrackReportGroup, type TrackVerdict } from './records';

const BADGES = {
  PUBLISHED: { label: 'на карте', color: HUE.green },
  HIDDEN: { label: 'скрыт', color: C.gold },
  REMOVED: { label: 'удалён', color: C.red },
};

const idOf = ({ trackId }: TrackReportGroup) => String(trackId);

export const AdminTrackReports = () => (
  <QueueScreen
    title="Модерация треков"
    path="/admin/track-reports"
    empty="Очередь модерации пуста"
    idOf={idOf}
    Card={TrackCard}
  />
);

function TrackCard({ group, decide }: CardProps<TrackReportGroup>) {
  const { trackId, status, distanceM, surface } = group;
  const level = diffOf(group.difficulty);
  const facts = dotted(
    distanceM ? `${(distanceM / 1000).toFixed(1)} км` : null,
    surfaceLabel(surface) ?? surface,
  );
  const resolve = (action: TrackVerdict) => () =>
    decide(() => write.post(apiPath`/admin/track-reports/${trackId}/resolve`, { action }));
  return (
    <Panel role="article">
      <Column gap={2}>
        <Row>
          <Pressable
            role="link"
            disabled={status === 'REMOVED'}
            hitSlop={8}
            onPress={() => router.navigate(apiPath`/track/${trackId}`)}
            style={{ flex: 1 }}
          >
            <Txt kind="h1" lines={2}>
              {group.title}
            </Txt>
          </Pressable>
          <Pill {...(own(BADGES, status) ?? BADGES.REMOVED)} />
        </Row>
        <Txt kind="note" color={C.mu} lines={2}>
          {dotted(group.author || '—', group.region)}
          {level ? ' · ' : null}
          {level ? <Text style={{ color: level.color }}>{level.label}</Text> : null}
          {facts ? ` · ${facts}` : null}
        </Txt>
      </Column>
      <ComplaintsBox group={group} />
      <Row wrap>
        {status === 'PUBLISHED' ? <HideButton onPress={resolve('hide')} /> : null}
        {status === 'HIDDEN' ? <RestoreButton onPress={resolve('restore')} /> : null}
        {status === 'REMOVED' ? null : (
          <DeleteButton
            title="Удалить трек?"
            body="Трек исчезнет с народной карты без возможности восстановления."
            onPress={resolve('remove')}
          />
        )}
        <KeepButton label="Отклонить" onPress={resolve('dismiss')} />
      </Row>
    </Panel>
  );
}
