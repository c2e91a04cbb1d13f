import { type ReactNode, useState } from 'react';
import { StyleSheet } from 'react-native';

import { firstName } from '@/people/names';
import { Pressable } from '@/platform/screen/Pressable';
import { Card } from '@/ui/form';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { Avatar } from '@/ui/media/Avatar';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { DashedRow } from '../fields';
import { GRN } from '../outing/kinds';
import { type Invitees } from './invitees';
import { InviteSheet } from './InviteSheet';

export function GuestsCard({ invitees, onHint }: { invitees: Invitees; onHint: () => void }) {
  const [open, setOpen] = useState(false);
  const { people, clubs, summary } = invitees;
  function openInviteSheet() {
    setOpen(true);
    invitees.open();
  }
  return (
    <Card title="УЧАСТНИКИ" icon="people-outline" accent={GRN} delay={120} onHint={onHint}>
      {summary ? (
        <Row wrap style={styles.chips}>
          {clubs.map(({ id, name }) => (
            <Guest
              key={`club ${id}`}
              name={name ?? ''}
              spoken={`Не приглашать клуб ${name}`}
              onPress={() => invitees.toggleClub(id)}
            >
              <Icon name="flag" size={16} color={GRN} />
            </Guest>
          ))}
          {people.map((person) => (
            <Guest
              key={person.key}
              name={person.typed ? person.name : firstName(person.name)}
              spoken={`Не приглашать: ${person.name}`}
              onPress={() => invitees.togglePerson(person)}
            >
              {person.typed ? (
                <Icon name="person" size={16} color={GRN} />
              ) : (
                <Avatar uri={person.avatarUrl} name={person.name} size={24} />
              )}
            </Guest>
          ))}
        </Row>
      ) : null}
      <DashedRow
        icon="person-add-outline"
        label="Пригласить друзей или клуб"
        accent={GRN}
        onPress={openInviteSheet}
      />
      <Row gap={6}>
        <Icon name="lock-closed-outline" size={14} color={C.mu} />
        <Txt kind="caption" color={C.mu} grow>
          {summary
            ? `Выезд видят только приглашённые · ${summary}`
            : 'Выезд видят только приглашённые. Пригласить можно и после создания'}
        </Txt>
      </Row>
      <InviteSheet visible={open} invitees={invitees} onClose={() => setOpen(false)} />
    </Card>
  );
}

type GuestProps = { name: string; spoken: string; onPress: () => void; children: ReactNode };

const Guest = ({ name, spoken, onPress, children }: GuestProps) => (
  <Pressable role="button" aria-label={spoken} onPress={onPress} style={styles.chip}>
    {children}
    <Txt kind="bodySm" weight="600" lines={1}>
      {name}
    </Txt>
    <Icon name="close" size={16} color={C.mu} />
  </Pressable>
);

const styles = StyleSheet.create({
  chips: { marginBottom: 10 },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    maxWidth: '100%',
    minHeight: 44,
    paddingHorizontal: 10,
    borderWidth: 1,
    borderColor: C.brd,
    borderRadius: 22,
    backgroundColor: C.bg,
  },
});
