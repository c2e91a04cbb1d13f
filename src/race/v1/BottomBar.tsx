/*
 * Picks what stands at the foot of a race page: a reminder, the track button, a list of classes or
 * the button that starts registration. contentOf runs through the cases in order and the first
 * that fits wins; BottomBar puts the notice about a missing name above it and vanishes when there
 * is neither. Whether classes are being chosen is the caller's state, so another part of the page
 * can open the list too.
 */
import { type ReactNode } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { listOf } from '@/core/api/record';
import { dotted } from '@/core/text/names';
import { money } from '@/core/text/numbers';
import { classColor, classLabel } from '@/events/classes';
import { isImported } from '@/events/entry';
import { type EventRecord } from '@/events/records/event';
import { type EventClass } from '@/events/records/race';
import { Button } from '@/ui/controls/Button';
import { Column, Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';
import { C, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { ReminderRow } from '../imported/ReminderRow';
import { TrackButton } from '../page/blocks';
import { type RaceProps } from '../page/useRace';
import { classesToChangeTo, classIcon, freePlaces, numberRange } from '../registration/classes';
import { NameMissing } from '../registration/NameMissing';
import { isOver, isRegistrationOpen } from '../rules/regState';

type BottomBarProps = RaceProps & {
  /** A list of classes stands in the button's place. */
  isChoosing: boolean;
  /**
   * Called with true by the registration button, and with false when a class is picked or the list
   * is cancelled.
   */
  onChoosing: (isChoosing: boolean) => void;
};

/**
 * A price of 0 and a missing price both read as free. With priceFrom set, 1500 becomes "от "
 * followed by the formatted sum.
 */
const feeLabel = ({ priceNow, priceFrom }: EventRecord) =>
  priceNow ? `${priceFrom ? 'от ' : ''}${money(priceNow)}` : 'Бесплатно';

/**
 * The order of the tests carries the rules. A race that is over offers nothing, even to an entered
 * rider, and an imported one gets its reminder before any entry is looked at. An entered rider is
 * served before registration is tested, so changing class does not depend on registration being
 * open.
 */
function contentOf({ race, isChoosing, onChoosing }: BottomBarProps): ReactNode {
  const { ctx, event, mine } = race;
  const onClose = () => onChoosing(false);
  if (isOver(event)) return null;
  if (isImported(event)) return <ReminderRow event={event} generation={1} />;
  // A locked entry keeps the track button even while isChoosing is true, so the list for a change
  // cannot open for it.
  if (mine && (!isChoosing || mine.locked)) return <TrackButton race={race} mine={mine} />;
  if (mine) {
    return (
      <ClassList
        title="Выберите новый класс (оплата и документы сохранятся)"
        classes={classesToChangeTo(listOf(event.classes), mine.reg.classId)}
        subOf={(cls) => dotted(numberRange(cls), freePlaces(cls))}
        empty="Нет других классов со свободными местами"
        onPick={race.changeClass}
        onClose={onClose}
      />
    );
  }
  if (!isRegistrationOpen(event)) return null;
  return isChoosing ? (
    <ClassList
      title="Выберите класс"
      classes={race.classes}
      subOf={numberRange}
      onPick={race.register}
      onClose={onClose}
    />
  ) : (
    <Button
      label={`ЗАРЕГИСТРИРОВАТЬСЯ · ${feeLabel(event)}`}
      busy={ctx.regLoading}
      style={styles.call}
      onPress={() => onChoosing(true)}
    />
  );
}

/** The one thing to do now, under the thumb. */
export function BottomBar(props: BottomBarProps) {
  // The hook has to stay above the early return below, since hooks must run in the same order on
  // every render.
  const { bottom } = useSafeAreaInsets();
  const { ctx, event } = props.race;
  const content = contentOf(props);
  const lacksName = !ctx.profileComplete && !isImported(event);
  // This tests the element, not what it draws: content is null only when contentOf says so. The
  // notice may also stand alone.
  if (!content && !lacksName) return null;
  return (
    <Column gap={10} style={[styles.bar, { paddingBottom: bottom + 12 }]}>
      {lacksName ? <NameMissing text="Заполните имя в профиле для регистрации" link="Перейти →" /> : null}
      {content}
    </Column>
  );
}

type ClassListProps = {
  title: string;
  classes: readonly EventClass[];
  subOf: (cls: EventClass) => string;
  empty?: string;
  /**
   * The result is ignored, so the list neither waits for the request nor reports its failure.
   */
  onPick: (classId: string) => unknown;
  onClose: () => void;
};

function ClassList({ title, classes, subOf, empty, onPick, onClose }: ClassListProps) {
  // Read from the window so that the limit follows a rotation. In a window 800 high the classes
  // get at most 360 and scroll within it.
  const { height } = useWindowDimensions();
  return (
    <>
      <Txt role="heading" kind="h2" center>
        {title}
      </Txt>
      {classes.length ? (
        <Panel flush>
          <ScrollView style={{ maxHeight: height * 0.45 }}>
            {classes.map((cls, i) => (
              <ListRow
                key={cls.id}
                divided={i > 0}
                icon={classIcon(cls.name)}
                color={classColor(cls.name)}
                title={classLabel(cls.name)}
                titleColor={readable(classColor(cls.name))}
                sub={subOf(cls)}
                onPress={() => {
                  // Closing comes first, so the list gives way at once and does not stay open for
                  // a second pick while the first one is running.
                  onClose();
                  onPick(cls.id);
                }}
              />
            ))}
          </ScrollView>
        </Panel>
      ) : (
        <Txt color={C.mu} center>
          {empty}
        </Txt>
      )}
      <Button look="plain" label="Отмена" onPress={onClose} />
    </>
  );
}

const styles = StyleSheet.create({
  bar: {
    paddingHorizontal: 16,
    paddingTop: 12,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: C.brd2,
    backgroundColor: C.bg,
  },
  call: { minHeight: 52 },
});
