import { type ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { own } from '@/core/ownKey';
import { dotted } from '@/core/text/names';
import { Pressable } from '@/platform/screen/Pressable';
import { Button } from '@/ui/controls/Button';
import { Icon, type IconName } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { C, ink, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { dueInfo } from '../due';
import { COST_CATEGORIES } from '../journal/categories';
import { type MaintenanceReminder } from '../records';
import { columns, currentColumn, type DoneHours, marksFor, shortTitle } from './grid';
import { Mark, MARK_NAMES } from './Mark';
import { everyHours, everyMonths } from './plans';

export const CAT_ICON: Record<string, IconName> = Object.fromEntries(
  Object.entries(COST_CATEGORIES).map(([category, { icon }]) => [category, icon]),
);

const VIOLET = { tint: 'rgba(167,139,250,.16)', color: C.pur };
const GOLD = { tint: 'rgba(245,184,0,.14)', color: C.gold };
const GREY = { tint: ink(0.08), color: C.mu };
const TILES = {
  PLANNED_SERVICE: { tint: 'rgba(47,208,110,.14)', color: C.grn },
  CONSUMABLES: { tint: 'rgba(74,144,240,.14)', color: C.blu },
  REPAIR: { tint: 'rgba(232,80,26,.14)', color: C.accTxt },
  SUSPENSION: VIOLET,
  FUEL: GOLD,
  TUNING: VIOLET,
  STORAGE: GOLD,
  GEAR: VIOLET,
  OTHER: GREY,
};

type WorkNameProps = {
  work: MaintenanceReminder;
  icon: IconName;
  lines: number;
  sub: string;
  subColor: string;
  spoken: string;
  onPress: (work: MaintenanceReminder) => void;
};

function WorkName({ work, icon, lines, sub, subColor, spoken, onPress }: WorkNameProps) {
  const { tint, color } = own(TILES, work.category) ?? GREY;
  return (
    <Pressable
      role="button"
      aria-label={`${shortTitle(work.title)}. ${spoken}`}
      onPress={() => onPress(work)}
      style={({ pressed }) => [styles.name, pressed && styles.pressed]}
    >
      <View style={[styles.tile, { backgroundColor: tint }]}>
        <Icon name={icon} size={14} color={color} />
      </View>
      <Column grow gap={2}>
        <Txt kind="caption" weight="700" lines={lines} maxFontSizeMultiplier={1.2}>
          {shortTitle(work.title)}
        </Txt>
        <Txt kind="micro" weight="500" color={subColor} lines={1} maxFontSizeMultiplier={1.2}>
          {sub}
        </Txt>
      </Column>
    </Pressable>
  );
}

/** On a narrow phone the cells give way, or the names of the works could not be read. */
function Cell({ current, children }: { current: boolean; children: ReactNode }) {
  const width = useWindowDimensions().width < 384 ? 25 : 30;
  return <View style={[styles.cell, { width }, current && styles.current]}>{children}</View>;
}

const GridHead = ({ cols, current }: { cols: number[]; current: number }) => (
  <View style={styles.head}>
    <Txt kind="label" color={C.mu2} grow maxFontSizeMultiplier={1.2} style={styles.caption}>
      Работа
    </Txt>
    {cols.map((value, i) => (
      <Cell key={value} current={i === current}>
        <Txt
          kind="micro"
          color={i === current ? C.accTxt : C.mu2}
          allowFontScaling={false}
          style={T.text.num}
        >
          {value}
        </Txt>
      </Cell>
    ))}
  </View>
);

type RegTableProps = {
  /** The works that repeat by engine hours. */
  reminders: readonly MaintenanceReminder[];
  /** All the others. */
  calendar: readonly MaintenanceReminder[];
  hours: number;
  planTitle?: string | null;
  doneHours: DoneHours;
  onPressWork: (work: MaintenanceReminder) => void;
  onSettings: () => void;
};

/** The maintenance schedule: works against engine hours. */
export function RegTable({
  reminders,
  calendar,
  hours,
  planTitle,
  doneHours,
  onPressWork,
  onSettings,
}: RegTableProps) {
  const cols = columns(hours);
  const current = currentColumn(cols, hours);
  return (
    <Panel flush>
      <Row style={styles.top}>
        <Txt role="heading" kind="h2" grow>
          {planTitle ? `Регламент ${planTitle}` : 'Регламент обслуживания'}
        </Txt>
        <Button
          small
          look="plain"
          icon="options-outline"
          label="Настроить"
          spoken="Настроить регламент"
          onPress={onSettings}
        />
      </Row>
      <GridHead cols={cols} current={current} />
      {reminders.map((work) => {
        const every = everyHours(work.intervalHours ?? 0);
        return (
          <View key={work.id} style={styles.row}>
            <WorkName
              work={work}
              icon={own(CAT_ICON, work.category) ?? 'construct'}
              lines={2}
              sub={every}
              subColor={C.mu2}
              spoken={`Интервал: ${every}`}
              onPress={onPressWork}
            />
            {marksFor(work, hours, cols, doneHours).map((kind, i) => (
              <Cell key={cols[i]} current={i === current}>
                <Mark kind={kind} spoken={kind === 'dot' ? undefined : `${cols[i]}: ${MARK_NAMES[kind]}`} />
              </Cell>
            ))}
          </View>
        );
      })}
      {calendar.map((work) => {
        const due = dueInfo(work);
        return (
          <View key={work.id} style={styles.row}>
            <WorkName
              work={work}
              icon="calendar-outline"
              lines={1}
              sub={dotted(due?.txt, everyMonths(work.intervalMonths))}
              subColor={readable(due?.color ?? C.mu)}
              spoken={due?.txt ?? ''}
              onPress={onPressWork}
            />
          </View>
        );
      })}
      <Row wrap gap={14} style={styles.legend}>
        {(['done', 'next', 'over'] as const).map((kind) => (
          <Row key={kind} gap={5}>
            <Mark kind={kind} />
            <Txt kind="note">{MARK_NAMES[kind]}</Txt>
          </Row>
        ))}
      </Row>
    </Panel>
  );
}

const lined = { borderTopWidth: 1, borderTopColor: C.brd };

const styles = StyleSheet.create({
  top: { padding: 12 },
  head: { height: 26, flexDirection: 'row', paddingRight: 4 },
  caption: { alignSelf: 'center', paddingLeft: 12 },
  row: { minHeight: 58, flexDirection: 'row', paddingRight: 4, ...lined },
  name: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 8, paddingLeft: 12, paddingVertical: 3 },
  pressed: { opacity: 0.6 },
  tile: { width: 26, height: 26, borderRadius: 8, alignItems: 'center', justifyContent: 'center' },
  cell: { alignItems: 'center', justifyContent: 'center' },
  current: { backgroundColor: C.acc + '17' },
  legend: { padding: 12, ...lined },
});
