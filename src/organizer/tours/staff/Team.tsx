import { type ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { openDm } from '@/chat/openDm';
import { type Id, listOf } from '@/core/api/record';
import { type EventStaffMember } from '@/events/records/people';
import { Pressable } from '@/platform/screen/Pressable';
import { IconButton } from '@/ui/controls/IconButton';
import { Column, Panel, Row, SectionTitle } from '@/ui/layout';
import { IconTile } from '@/ui/ListRow';
import { Avatar } from '@/ui/media/Avatar';
import { NotLoaded } from '@/ui/NotLoaded';
import { Pill } from '@/ui/Pill';
import { showToast } from '@/ui/sheets';
import { Spinner } from '@/ui/Spinner';
import { C, T, tone } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { Tags } from '../frame/blocks';
import { AddStaffSheet } from './AddStaffSheet';
import { openMemberMenu } from './memberMenu';
import {
  alsoTech,
  type Candidate,
  isOnRoute,
  kindOf,
  type Outing,
  rightsOf,
  roleKey,
  ROLES,
  staffLabel,
} from './roles';
import { type StaffTeam } from './useStaffTeam';

type TeamProps = {
  eventId: string;
  staff: StaffTeam;
  /** Whom the sheet offers: `candidatesOf`. */
  participants?: readonly Candidate[];
  readOnly?: boolean;
  outing?: Outing;
};

const OWNER_COLOR = tone('#fb923c', '#b45309');
const MECHANIC = { label: 'МЕХАНИК', color: tone('#2dd4bf', '#0f766e') };

/** Who runs a tour, a training or a friendly ride. */
export function Team({ eventId, staff, participants = [], readOnly, outing }: TeamProps) {
  const { data: team, error, reload, adding, add } = staff;
  const { accent, where, owner: ownerWord } = kindOf(outing);
  if (error) return <NotLoaded reload={reload}>Не удалось загрузить команду</NotLoaded>;
  if (!team) return <Spinner color={accent} style={styles.alone} />;

  const { owner, ownerIsMe } = team;
  const canEdit = Boolean(team.canManage) && !readOnly;
  const isOwner = Boolean(team.isOwner ?? ownerIsMe);
  const admins = listOf(team.admins);
  const onRoute = admins.filter(isOnRoute);
  const vacant = outing
    ? []
    : (['LEAD', 'TAIL'] as const).filter((key) => !onRoute.some((one) => roleKey(one) === key));
  const chips = (rights: string[]) => (outing ? [] : rights);

  const write = (userId: Id, label: string) => (
    <IconButton icon="chatbubble-outline" label={label} color={accent} onPress={() => openDm(userId)} />
  );
  const menu = (member: EventStaffMember) => (
    <IconButton
      icon="ellipsis-horizontal"
      label={`Действия: ${nameOf(member)}`}
      color={C.mu}
      onPress={() => openMemberMenu(member, { eventId, outing, canEdit, isOwner, onChanged: reload })}
    />
  );

  return (
    <Column>
      <SectionTitle>Организация</SectionTitle>
      {owner ? (
        <Member
          person={owner}
          caption={ownerIsMe ? `${ownerWord} · вы` : ownerWord}
          tag={{ label: outing === 'training' ? 'ТРЕНЕР' : 'ОРГАНИЗАТОР', color: OWNER_COLOR }}
          rights={chips(['Все права', 'Деньги', 'Удаление тура'])}
        >
          {ownerIsMe ? null : write(owner.userId, 'Написать организатору')}
        </Member>
      ) : null}
      {admins
        .filter((member) => ['BOTH', 'MOD'].includes(roleKey(member)))
        .map((member) => (
          <Member
            key={member.userId}
            person={member}
            caption={staffLabel(member)}
            rights={chips(rightsOf(member))}
          >
            {menu(member)}
          </Member>
        ))}
      {canEdit && isOwner && !outing ? (
        <Slot label="Добавить со-организатора" accent={accent} onPress={() => add({ role: 'BOTH' })} />
      ) : null}

      <SectionTitle>{where}</SectionTitle>
      {onRoute.map((member) => (
        <Member
          key={member.userId}
          person={member}
          caption={staffLabel(member)}
          tag={!outing && alsoTech(member) ? MECHANIC : undefined}
          rights={chips(rightsOf(member).slice(0, 2))}
        >
          {write(member.userId, `Написать ${nameOf(member)}`)}
          {canEdit ? menu(member) : null}
        </Member>
      ))}
      {canEdit ? (
        <>
          {vacant.map((role) => (
            <Slot
              key={role}
              label={ROLES[role].label}
              about={ROLES[role].about}
              accent={accent}
              onPress={() => add({ role })}
            />
          ))}
          <Slot
            label="Добавить в команду"
            accent={accent}
            onPress={() => add({ role: outing ? 'COACH' : (vacant[0] ?? 'TECH') })}
          />
        </>
      ) : onRoute.length === 0 ? (
        <Txt kind="note" color={C.mu}>
          {outing ? 'Команда не назначена' : 'Гиды пока не назначены'}
        </Txt>
      ) : null}

      <AddStaffSheet
        eventId={eventId}
        outing={outing}
        isOwner={isOwner}
        participants={participants}
        init={adding}
        onClose={() => add(null)}
        onDone={async (name, role, tech) => {
          add(null);
          await reload();
          showToast(`${name || 'Человек'} теперь ${ROLES[role].short}${tech ? ' и техпомощь' : ''}`);
        }}
      />
    </Column>
  );
}

type Person = Pick<EventStaffMember, 'name' | 'avatarUrl'>;
const nameOf = ({ name }: Person) => name || 'Без имени';

type MemberProps = {
  person: Person;
  caption: string;
  tag?: typeof MECHANIC;
  rights: string[];
  children: ReactNode;
};

const Member = ({ person, caption, tag, rights, children }: MemberProps) => (
  <Panel style={styles.member}>
    <Row>
      <Avatar uri={person.avatarUrl} name={person.name} size={48} />
      <Column grow gap={2} style={styles.texts}>
        <Txt kind="h2" lines={1}>
          {nameOf(person)}
        </Txt>
        <Txt kind="note" color={C.mu} lines={1}>
          {caption}
        </Txt>
        {tag ? <Pill small {...tag} /> : null}
      </Column>
      {children}
    </Row>
    <Tags labels={rights} />
  </Panel>
);

type SlotProps = { label: string; about?: string; accent: string; onPress: () => void };

const Slot = ({ label, about, accent, onPress }: SlotProps) => (
  <Pressable
    role="button"
    aria-label={label}
    onPress={onPress}
    style={[styles.slot, { borderColor: accent + '77' }]}
  >
    <IconTile icon="add" color={accent} />
    <Column grow gap={2}>
      <Txt weight="700">{label}</Txt>
      {about ? (
        <Txt kind="note" color={C.mu}>
          {about}
        </Txt>
      ) : null}
    </Column>
    {about ? <Pill label="Назначить" color={accent} /> : null}
  </Pressable>
);

const styles = StyleSheet.create({
  alone: { marginVertical: 24 },
  member: { padding: 12 },
  texts: { alignItems: 'flex-start', marginLeft: 2 },
  slot: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    padding: 12,
    borderRadius: T.radius.lg,
    borderWidth: 1,
    borderStyle: 'dashed',
  },
});
