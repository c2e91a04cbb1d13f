import { StyleSheet } from 'react-native';

import { type Id, listOf, sameId } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { PersonRow } from '@/people/PersonRow';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { MaybeButton } from '@/ui/controls/MaybeButton';
import { Icon } from '@/ui/Icon';
import { Panel, Row } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { Avatar } from '@/ui/media/Avatar';
import { Pill } from '@/ui/Pill';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ACC, INFO, OK } from '../frame/look';
import { freeBeds, type Room, type RoomingPerson } from './plan';

// People in rooms, and on their way into one. Without its handlers, a view only shows.

type People = readonly RoomingPerson[];

export const guestName = ({ name }: RoomingPerson): string => name || 'Участник';
const wishesOf = ({ extras, note }: RoomingPerson) => dotted(...listOf(extras), note);
const guestsOf = ({ guests }: Room, people: People): RoomingPerson[] =>
  guests.map((userId) => people.find((one) => sameId(one.userId, userId)) ?? { userId });

export const Unplaced = ({
  people,
  onPress,
}: {
  people: People;
  onPress?: (person: RoomingPerson) => void;
}) => (
  <Panel>
    <Txt role="heading" kind="label" color={C.mu}>
      Без номера · {people.length}
    </Txt>
    <Row wrap gap={6}>
      {people.map((person) => (
        <MaybeButton
          key={person.userId}
          aria-label={onPress && `Поселить ${guestName(person)}`}
          onPress={onPress && (() => onPress(person))}
          style={styles.chip}
        >
          <Avatar uri={person.avatarUrl} name={person.name} size={28} />
          <Txt kind="bodySm" weight="600" lines={1}>
            {guestName(person)}
          </Txt>
          {person.status === 'PENDING' ? <Pill small label="заявка" color={INFO} /> : null}
        </MaybeButton>
      ))}
    </Row>
  </Panel>
);

type RoomEdits = {
  onEdit: () => void;
  onEvict: (userId: Id) => void;
  /** Absent while everybody has a room. */ onFill?: () => void;
};

export function RoomCard({ room, people, edits }: { room: Room; people: People; edits?: RoomEdits }) {
  const { name, beds, guests } = room;
  const free = freeBeds(room);
  return (
    <Panel flush>
      <ListRow
        title={name}
        left={<Icon name="bed-outline" size={20} color={ACC} />}
        right={
          <Txt weight="700" color={free ? C.mu : OK}>
            {guests.length}/{beds}
          </Txt>
        }
        spoken={`${name}, занято ${guests.length} из ${beds}`}
        onPress={edits?.onEdit}
      />
      {guestsOf(room, people).map((person) => (
        <PersonRow
          key={person.userId}
          divided
          person={person}
          size={32}
          title={guestName(person)}
          sub={wishesOf(person)}
          actions={
            edits && (
              <IconButton
                bare
                icon="close"
                color={C.mu}
                label={`Выселить ${guestName(person)}`}
                onPress={() => edits.onEvict(person.userId)}
              />
            )
          }
        />
      ))}
      {!edits || free === 0 ? null : edits.onFill ? (
        <Button
          look="link"
          icon="add"
          label={`Поселить · свободно ${free}`}
          color={ACC}
          style={styles.fill}
          onPress={edits.onFill}
        />
      ) : (
        <Txt kind="bodySm" center color={C.mu} style={styles.free}>
          Свободно {free}
        </Txt>
      )}
    </Panel>
  );
}

export const WhomToPlace = ({ people, onPick }: { people: People; onPick: (userId: Id) => void }) => (
  <Panel flush>
    {people.map((person, i) => (
      <PersonRow
        key={person.userId}
        divided={i > 0}
        person={person}
        title={dotted(guestName(person), person.status === 'PENDING' && 'заявка')}
        sub={dotted(person.bike, wishesOf(person)) || 'без пожеланий'}
        onPress={() => onPick(person.userId)}
      />
    ))}
  </Panel>
);

type WhereToPlaceProps = {
  person: RoomingPerson;
  rooms: readonly Room[];
  people: People;
  onPick: (roomId: string) => void;
};

export function WhereToPlace({ person, rooms, people, onPick }: WhereToPlaceProps) {
  const vacant = rooms.filter(freeBeds);
  return (
    <>
      {wishesOf(person) ? (
        <Txt kind="note" color={C.mu} center>
          {wishesOf(person)}
        </Txt>
      ) : null}
      {vacant.length === 0 ? (
        <Txt center>Свободных мест нет — добавьте номер</Txt>
      ) : (
        <Panel flush>
          {vacant.map((room, i) => (
            <ListRow
              key={room.id}
              divided={i > 0}
              icon="bed-outline"
              color={ACC}
              title={`${room.name} · ${room.guests.length}/${room.beds}`}
              sub={guestsOf(room, people).map(guestName).join(', ') || 'пока пусто'}
              onPress={() => onPick(room.id)}
            />
          ))}
        </Panel>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  chip: {
    maxWidth: '100%',
    minHeight: 42,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 7,
    paddingLeft: 6,
    paddingRight: 10,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: C.bg,
  },
  fill: { borderRadius: 0, borderTopColor: C.brd },
  free: { padding: 12, borderTopWidth: 1, borderTopColor: C.brd },
});
