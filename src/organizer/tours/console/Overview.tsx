import { StyleSheet, View } from 'react-native';

import { listOf } from '@/core/api/record';
import { type EventStaffTeam } from '@/events/records/people';
import { type TourProgramDay } from '@/events/records/tour';
import { FaceStack } from '@/people/FaceStack';
import { PersonRow } from '@/people/PersonRow';
import { Pressable } from '@/platform/screen/Pressable';
import { Bar } from '@/ui/Bar';
import { Button } from '@/ui/controls/Button';
import { Card } from '@/ui/form';
import { Icon, type IconName } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { IconTile, ListRow } from '@/ui/ListRow';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { isAdmitted } from '../bookings/states';
import { ACC, OK } from '../frame/look';
import { roleKey, staffLabel } from '../staff/roles';
import {
  type Figure,
  lacksLead,
  type Place,
  type Todo,
  todosOf,
  type TourData,
  tourFigures,
} from './standing';

type OverviewProps = {
  data: TourData;
  team: EventStaffTeam | undefined;
  /** With the unsaved edits. */
  program: TourProgramDay[];
  onGo: (place: Place) => void;
  onNotifyAll: () => void;
  onOpenChat?: () => void;
  onShareList: () => void;
  onDuplicate: () => void;
};

export function Overview({
  data,
  team,
  program,
  onGo,
  onNotifyAll,
  onOpenChat,
  onShareList,
  onDuplicate,
}: OverviewProps) {
  const todos = todosOf(data, team, program);
  const admitted = data.bookings.filter(isAdmitted);
  const nobody = admitted.length === 0;
  const showAll = () => onGo({ tab: 'people', filter: 'all' });
  return (
    <>
      <Card
        title="Нужно сделать"
        right={
          todos.length > 0 ? (
            <Txt kind="note" color={C.mu}>
              {todos.length}
            </Txt>
          ) : null
        }
      >
        {todos.length > 0 ? (
          <View style={styles.todos}>
            {todos.map((todo, i) => (
              <TodoRow
                key={todo.icon}
                todo={todo}
                divided={i > 0}
                onPress={() => (todo.to === 'duplicate' ? onDuplicate() : onGo(todo.to))}
              />
            ))}
          </View>
        ) : (
          <Row>
            <Icon name="checkmark-circle" color={OK} />
            <Txt kind="bodySm">Новых дел нет — заявки разобраны, оплаты сходятся</Txt>
          </Row>
        )}
      </Card>
      <Row wrap gap={10} style={styles.figures}>
        {tourFigures(data).map((figure) => (
          <Kpi key={figure.label} {...figure} />
        ))}
      </Row>
      <Card title="Участники" right={<HeadLink label={`Все ${admitted.length} ›`} onPress={showAll} />}>
        <Column gap={12}>
          {nobody ? (
            <Txt kind="note" color={C.mu}>
              Подтверждённых участников пока нет
            </Txt>
          ) : (
            <Pressable role="button" aria-label={`Участники: ${admitted.length}`} onPress={showAll}>
              <FaceStack
                people={admitted.map(({ user }) => user ?? {})}
                size={38}
                overlap={9}
                max={7}
                total={admitted.length}
              />
            </Pressable>
          )}
          <Row style={styles.quicks}>
            {onOpenChat ? <Quick icon="chatbubbles-outline" label="Чат тура" onPress={onOpenChat} /> : null}
            <Quick
              icon="notifications-outline"
              label="Уведомить всех"
              disabled={nobody}
              onPress={onNotifyAll}
            />
            <Quick icon="list-outline" label="Список" disabled={nobody} onPress={onShareList} />
          </Row>
        </Column>
      </Card>
      {team ? <TeamSummary team={team} onOpen={() => onGo({ tab: 'team' })} /> : null}
    </>
  );
}

const HeadLink = (link: { label: string; onPress: () => void }) => (
  <Button small look="link" color={ACC} style={styles.link} {...link} />
);

const TodoRow = ({ todo, divided, onPress }: { todo: Todo; divided: boolean; onPress: () => void }) => (
  <Pressable
    role="button"
    aria-label={`${todo.title}. ${todo.button}`}
    onPress={onPress}
    style={[styles.todo, divided && styles.divided]}
  >
    <IconTile icon={todo.icon} color={todo.color} size={34} />
    <Column grow gap={1}>
      <Row gap={6}>
        <Txt kind="bodySm" weight="700" grow lines={2}>
          {todo.title}
        </Txt>
        <Txt kind="caption" weight="700" color={readable(todo.color)}>
          {todo.button}
        </Txt>
      </Row>
      {todo.caption ? (
        <Txt kind="note" color={C.mu} lines={2}>
          {todo.caption}
        </Txt>
      ) : null}
    </Column>
  </Pressable>
);

const Kpi = ({ label, value, sub, bar }: Figure) => (
  <Panel gap={6} style={styles.figure}>
    <Txt kind="label" color={C.mu}>
      {label}
    </Txt>
    <Txt kind="title" lines={1} adjustsFontSizeToFit>
      {value}
    </Txt>
    {bar ? <Bar label={label} {...bar} /> : null}
    <Txt kind="note" color={C.mu} lines={2}>
      {sub}
    </Txt>
  </Panel>
);

type QuickProps = { icon: IconName; label: string; disabled?: boolean; onPress: () => void };

const Quick = ({ icon, label, disabled, onPress }: QuickProps) => (
  <Pressable
    role="button"
    aria-label={label}
    disabled={disabled}
    onPress={onPress}
    style={[styles.quick, disabled && styles.off]}
  >
    <Icon name={icon} color={ACC} />
    <Txt kind="caption" center>
      {label}
    </Txt>
  </Pressable>
);

function TeamSummary({ team, onOpen }: { team: EventStaffTeam; onOpen: () => void }) {
  const crew = listOf(team.admins).filter((member) => ['LEAD', 'TAIL', 'TECH'].includes(roleKey(member)));
  const rows = [
    ...(team.owner ? [{ person: team.owner, sub: team.ownerIsMe ? 'организатор · вы' : 'организатор' }] : []),
    ...crew.slice(0, 3).map((person) => ({ person, sub: staffLabel(person) })),
  ];
  return (
    <Card
      title="Команда"
      right={<HeadLink label={team.canManage ? 'Управлять ›' : 'Все ›'} onPress={onOpen} />}
    >
      <View style={styles.members}>
        {rows.map(({ person, sub }) => (
          <PersonRow
            key={person.userId}
            oneLine
            size={36}
            title={person.name || 'Без имени'}
            person={person}
            sub={sub}
          />
        ))}
        {lacksLead(team) ? (
          <ListRow
            title="Ведущий гид не назначен"
            titleColor={C.mu}
            left={
              <View style={styles.vacancy}>
                <Icon name="add" color={ACC} />
              </View>
            }
            onPress={onOpen}
          />
        ) : null}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  link: { marginVertical: -10 },
  todos: { marginVertical: -8 },
  todo: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 10, paddingVertical: 8 },
  divided: { borderTopWidth: 1, borderTopColor: C.brd },
  figures: { alignItems: 'stretch', marginBottom: 12 },
  figure: { flexBasis: '45%', flexGrow: 1 },
  quicks: { alignItems: 'stretch' },
  quick: {
    flex: 1,
    alignItems: 'center',
    gap: 5,
    paddingVertical: 10,
    paddingHorizontal: 2,
    borderRadius: T.radius.md,
    backgroundColor: C.bg3,
  },
  off: { opacity: 0.45 },
  members: { marginHorizontal: -14, marginVertical: -8 },
  vacancy: {
    width: 36,
    height: 36,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: ACC,
  },
});
