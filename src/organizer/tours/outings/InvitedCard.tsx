import { useState } from 'react';

import { apiPath } from '@/core/api/apiPath';
import { listOf, sameId } from '@/core/api/record';
import { getOwnerId } from '@/core/api/token';
import { write } from '@/core/api/write';
import { useLoad } from '@/core/load/load';
import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { EventInviteSheet } from '@/events/invite/EventInviteSheet';
import { type EventRecord } from '@/events/records/event';
import { type FriendlyParticipant } from '@/events/records/people';
import { DashedRow } from '@/organizer/create/fields';
import { GRN } from '@/organizer/create/outing/kinds';
import { IconButton } from '@/ui/controls/IconButton';
import { Card } from '@/ui/form';
import { Column, Row } from '@/ui/layout';
import { Avatar } from '@/ui/media/Avatar';
import { Pill } from '@/ui/Pill';
import { runAction } from '@/ui/sheets';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { OK } from '../frame/look';
import { isOver } from './source';

const ANSWERS = {
  GOING: { icon: 'checkmark-circle', color: OK, label: 'участвует' },
  MAYBE: { icon: 'help-circle', color: C.gold, label: 'возможно' },
  DECLINED: { icon: 'close-circle', color: C.mu2, label: 'не участвует' },
  PENDING: { icon: 'mail', color: C.mu2, label: 'приглашён' },
} as const;

const nameOf = ({ name }: FriendlyParticipant) => name || 'Участник';

/** Whom a friendly ride has called, and what they have answered. */
export function InvitedCard({
  event,
  reload,
  onHint,
}: {
  event: EventRecord;
  reload: () => Promise<void>;
  onHint: () => void;
}) {
  const [inviting, setInviting] = useState(false);
  const { data: myId } = useLoad<string | null>('owner', (show) => getOwnerId().then(show));
  const people = listOf(event.participants);
  const { going, pending } = event.participantCounts ?? {};
  const remove = (person: FriendlyParticipant) =>
    runAction(() => write.delete(apiPath`/events/${event.id}/invites/${person.userId}`).then(reload), {
      confirm: {
        title: 'Убрать участника?',
        body: `${nameOf(person)}. Выезд пропадёт из его календаря.`,
        confirmLabel: 'Убрать',
        tone: 'danger',
      },
    });
  return (
    <Card
      title="УЧАСТНИКИ"
      icon="people-outline"
      accent={GRN}
      delay={120}
      aside={dotted(`Участвуют ${going ?? 0}`, pending && `без ответа ${pending}`)}
      onHint={onHint}
    >
      {isOver(event) ? null : (
        <DashedRow
          icon="person-add-outline"
          label="Пригласить друзей или клуб"
          accent={GRN}
          onPress={() => setInviting(true)}
        />
      )}
      <Column gap={10}>
        {people.length === 0 ? (
          <Txt kind="note" color={C.mu}>
            Приглашённых нет
          </Txt>
        ) : null}
        {people.map((person) => (
          <Row key={person.userId} gap={6}>
            <Avatar circle uri={person.avatarUrl} name={person.name} />
            <Column grow gap={0} style={{ marginLeft: 4 }}>
              <Txt weight="700" lines={2}>
                {dotted(nameOf(person), sameId(person.userId, myId) && 'вы')}
              </Txt>
              {person.bike || person.team ? (
                <Txt kind="note" color={C.mu} lines={1}>
                  {person.bike || person.team}
                </Txt>
              ) : null}
            </Column>
            <Pill small {...(own(ANSWERS, person.status) ?? ANSWERS.PENDING)} />
            {person.isHost ? null : (
              <IconButton
                bare
                icon="close-circle"
                size={36}
                color={C.mu2}
                label={`Убрать участника: ${nameOf(person)}`}
                onPress={() => remove(person)}
              />
            )}
          </Row>
        ))}
      </Column>
      <EventInviteSheet
        eventId={event.id}
        visible={inviting}
        onClose={() => {
          setInviting(false);
          void reload();
        }}
      />
    </Card>
  );
}
