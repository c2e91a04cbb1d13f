import { Button } from '@/ui/controls/Button';
import { Icon } from '@/ui/Icon';
import { Panel, Row } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type RoleApplication } from '../records';
import { NoticeCard } from './NoticeCard';
import { NotifyReminder } from './NotifyReminder';
import { statusNotice } from './roles';

const LINES = [
  ['orgName', 'business-outline'],
  ['city', 'location-outline'],
  ['contact', 'call-outline'],
] as const;

export function ApplicationState({
  application,
  onEdit,
}: {
  application: RoleApplication;
  onEdit: () => void;
}) {
  const notice = statusNotice(application);
  const lines = LINES.filter(([field]) => application[field]);
  return (
    <>
      <NoticeCard tinted notice={notice} />
      {application.status === 'pending' ? <NotifyReminder color={notice.color} /> : null}
      {lines.length ? (
        <Panel>
          {lines.map(([field, icon]) => (
            <Row key={field} gap={10}>
              <Icon name={icon} size={16} color={C.mu2} />
              <Txt lines={1}>{application[field]}</Txt>
            </Row>
          ))}
        </Panel>
      ) : null}
      <Button
        look="plain"
        icon="create-outline"
        label={application.status === 'rejected' ? 'Исправить и отправить снова' : 'Изменить заявку'}
        onPress={onEdit}
      />
    </>
  );
}
