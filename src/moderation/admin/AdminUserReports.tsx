import { apiPath } from '@/core/api/apiPath';
import { write } from '@/core/api/write';
import { openPassport } from '@/people/openPassport';
import { Button } from '@/ui/controls/Button';
import { MaybeButton } from '@/ui/controls/MaybeButton';
import { Panel, Row } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ComplaintsBox, KeepButton } from './cardParts';
import { type CardProps, QueueScreen } from './QueueScreen';
import { type UserReportGroup } from './records';
import { userMeta, userName } from './wording';

const idOf = ({ userId }: UserReportGroup) => String(userId);

export const AdminUserReports = () => (
  <QueueScreen
    title="Жалобы на профили"
    path="/admin/user-reports"
    empty="Очередь пуста"
    idOf={idOf}
    Card={UserCard}
  />
);

function UserCard({ group, decide }: CardProps<UserReportGroup>) {
  const { userId, deleted } = group;
  const open = () => openPassport(userId);
  return (
    <Panel role="article">
      <MaybeButton
        aria-label={deleted ? undefined : 'Открыть паспорт райдера'}
        onPress={!deleted && open}
        style={{ gap: 2 }}
      >
        <Txt kind="h1" lines={1}>
          {userName(group)}
        </Txt>
        <Txt kind="note" color={C.mu} lines={2}>
          {userMeta(group)}
        </Txt>
      </MaybeButton>
      <ComplaintsBox bare group={group} />
      <Row wrap>
        {deleted ? null : <Button look="tinted" label="Открыть паспорт" onPress={open} />}
        <KeepButton
          label="Закрыть жалобы"
          onPress={() => decide(() => write.post(apiPath`/admin/user-reports/${userId}/dismiss`))}
        />
      </Row>
    </Panel>
  );
}
