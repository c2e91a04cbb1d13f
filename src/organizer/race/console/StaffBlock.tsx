import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { apiPath } from '@/core/api/apiPath';
import { sameId } from '@/core/api/record';
import { write } from '@/core/api/write';
import { dotted } from '@/core/text/names';
import { type EventStaffMember } from '@/events/records/people';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { Row } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { runAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { AddMemberSheet, type NewRole } from './AddMemberSheet';
import { Block, Hints, Inset, type RaceProps } from './Block';
import { marshalsOf, staffStateOf } from './staff';

type MemberProps = { name?: string | null; phone?: string | null; role: string; onRemove?: () => void };

function Member({ name, phone, role, onRemove }: MemberProps) {
  const title = name || phone || '—';
  return (
    <ListRow
      icon="person"
      title={title}
      sub={role}
      actions={
        onRemove ? (
          <IconButton bare icon="close" label={`Убрать: ${title}`} color={C.mu} onPress={onRemove} />
        ) : null
      }
    />
  );
}

export function StaffBlock({ id, race, loadConsole }: RaceProps & { loadConsole: () => Promise<void> }) {
  const [adding, setAdding] = useState<NewRole | null>(null);
  const { organizer, moderator } = race.event;
  const { status, hints } = staffStateOf(race);
  const marshals = marshalsOf(race);
  const moderators = race.staff.filter(({ role }) => role === 'MODERATOR');

  const remove = (title: string, send: () => Promise<unknown>) => () =>
    void runAction(() => send().then(loadConsole), {
      confirm: { title, confirmLabel: 'Удалить', tone: 'danger' },
    });
  const removeLegacyModerator = remove('Удалить модератора?', () =>
    write.patch(apiPath`/events/${id}`, { moderatorId: null }),
  );
  const rows = (members: EventStaffMember[], role: string) =>
    members.map((member) => (
      <Member
        key={member.id}
        name={member.name}
        phone={member.phone}
        role={role}
        onRemove={remove('Удалить из команды?', () =>
          write.delete(apiPath`/events/${id}/admins/${member.userId ?? member.id}`),
        )}
      />
    ));

  return (
    <Block title="КОМАНДА" step={2} status={status}>
      {organizer ? (
        <Member
          name={organizer.owner?.name || organizer.name || String(organizer.ownerId ?? '')}
          role={sameId(organizer.ownerId, race.me) ? 'Организатор (вы)' : 'Организатор'}
        />
      ) : null}
      {rows(
        race.staff.filter(({ role }) => role === 'BOTH' || role === 'ORGANIZER'),
        'Соорганизатор',
      )}
      {moderator && moderators.length === 0 ? (
        <Member {...moderator} role="Модератор" onRemove={removeLegacyModerator} />
      ) : null}
      {rows(moderators, 'Модератор')}
      {marshals.length > 0 ? (
        <Txt role="heading" kind="label" color={C.mu2} style={styles.heading}>
          Маршалы на КП
        </Txt>
      ) : null}
      {marshals.map(({ name, phone, posts }) => (
        <Member key={phone} name={name} role={dotted('Маршал', posts.length > 1 && `${posts.length} КП`)} />
      ))}
      <Hints hints={hints} />
      <Inset>
        <Row wrap>
          <Button
            small
            look="plain"
            icon="add"
            label="Добавить модератора"
            style={styles.add}
            onPress={() => setAdding('MODERATOR')}
          />
          <Button
            small
            look="plain"
            icon="add"
            label="Соорганизатор"
            style={styles.add}
            onPress={() => setAdding('BOTH')}
          />
        </Row>
      </Inset>
      <AddMemberSheet eventId={id} role={adding} onAdded={loadConsole} onClose={() => setAdding(null)} />
    </Block>
  );
}

const styles = StyleSheet.create({
  heading: { paddingHorizontal: 14, paddingTop: 6 },
  add: { flexGrow: 1, minHeight: 44 },
});
