/*
 * Lists the classes of a race with their places and, where the rider may act, a button to enter or
 * change class. Classes settles one action for the whole list and hands it to each card except the
 * rider's own and the full ones. Pressing a card only unfolds it; the button inside runs the
 * action with that card's class. The rings wait for `animate` and then fill one after another.
 */
import { type Ref, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSharedValue, withDelay, withTiming } from 'react-native-reanimated';

import { dotted } from '@/core/text/names';
import { classColor, classLabel } from '@/events/classes';
import { isImported } from '@/events/entry';
import { Section } from '@/events/page/Section';
import { type EventClass } from '@/events/records/race';
import { Button } from '@/ui/controls/Button';
import { MaybeButton } from '@/ui/controls/MaybeButton';
import { Ring } from '@/ui/controls/Ring';
import { Icon, type IconName } from '@/ui/Icon';
import { Column, Panel, Row } from '@/ui/layout';
import { Pill } from '@/ui/Pill';
import { C, ink, M, readable } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type RaceProps } from '../page/useRace';
import { areClassesOnlyNamed, classIcon, metaLine, placesLine, placesOf } from '../registration/classes';
import { ClassChips, ClassPlate } from '../registration/ClassMarks';
import { isRegistrationOpen } from '../rules/regState';

const FILL_MS = 700;
/**
 * Each ring starts this much after the one before. The card at index 5 waits 400 ms and is full
 * 1100 ms after the start.
 */
const STAGGER_MS = 80;

/**
 * One object serves all the cards, so the class is not bound here; the card passes its own id to
 * `run`.
 */
type ClassAction = { icon: IconName; label: string; run: (classId: string) => unknown };

type ClassesProps = RaceProps & {
  /**
   * Goes with onLayout to the outer View, so that the caller can measure where the section stands.
   * That View is marked as not collapsable because Android may otherwise drop a plain wrapper,
   * leaving nothing to measure.
   */
  ref: Ref<View>;
  onLayout: () => void;
  /** The rings fill. */ animate: boolean;
};

export function Classes({ race, animate, ...view }: ClassesProps) {
  const { ctx, event, classes, mine } = race;
  // All four conditions must hold. An incomplete profile or an imported event still shows the
  // cards, only without a way to enter.
  const canRegister = !mine && isRegistrationOpen(event) && ctx.profileComplete && !isImported(event);
  let action: ClassAction | undefined;
  // A locked entry ends with no action at all: it fails this test, and canRegister requires that
  // there is no entry.
  if (mine && !mine.locked)
    action = { icon: 'swap-horizontal', label: 'Сменить на этот класс', run: race.changeClass };
  else if (canRegister) action = { icon: 'add', label: 'Зарегистрироваться в класс', run: race.register };

  // Without classes the outer View is not mounted either, so the caller's ref stays empty.
  if (!classes.length) return null;
  return (
    <View {...view} collapsable={false}>
      <Section title="Классы участия">
        {areClassesOnlyNamed(event) ? (
          <>
            <ClassChips classes={classes} />
            <Txt kind="note">
              Зачёты по анонсу организатора — заявки и распределение по классам ведёт он сам.
            </Txt>
          </>
        ) : (
          classes.map((cls, index) => {
            // Without an entry the right side is undefined, so no card is marked as the rider's.
            const isMine = cls.id === mine?.reg.classId;
            return (
              <ClassCard
                key={cls.id}
                cls={cls}
                index={index}
                animate={animate}
                isMine={isMine}
                myNumber={mine?.reg.startNumber}
                action={isMine || placesOf(cls).full ? undefined : action}
                busy={ctx.regLoading}
              />
            );
          })
        )}
      </Section>
    </View>
  );
}

type RingProps = { cls: EventClass; index: number; animate: boolean };
type ClassCardProps = RingProps & {
  isMine: boolean;
  myNumber?: number | null;
  /**
   * Left out, it makes the card a plain one: no press handler, no chevron and no button, even if
   * the card was unfolded before.
   */
  action?: ClassAction;
  busy: boolean;
};

function ClassCard({ isMine, myNumber, action, busy, ...ring }: ClassCardProps) {
  const { cls } = ring;
  // Kept by each card for itself, so several can be open at once.
  const [isOpen, setOpen] = useState(false);
  // The rider's own card appends '12' to this colour as an alpha byte (18 of 255, about 7%), which
  // needs a colour written as six hex digits.
  const color = classColor(cls.name);
  const meta = metaLine(cls, 1);
  const few = placesLine(cls, 1);
  return (
    <Panel flush style={isMine && { borderWidth: 2, borderColor: color, backgroundColor: color + '12' }}>
      <MaybeButton aria-expanded={isOpen} onPress={action && (() => setOpen(!isOpen))} style={styles.card}>
        <ClassPlate cls={cls} />
        <Column grow gap={2} style={styles.words}>
          {isMine ? (
            <Pill small label={dotted('ВЫ ЗДЕСЬ', myNumber != null && `№${myNumber}`)} color={color} />
          ) : null}
          <Row gap={5}>
            <Icon name={classIcon(cls.name)} size={15} color={color} />
            <Txt kind="h2" weight="800" color={readable(color)} style={styles.label}>
              {classLabel(cls.name)}
            </Txt>
          </Row>
          {meta ? (
            <Txt kind="note" color={C.mu}>
              {meta}
            </Txt>
          ) : null}
          {few ? (
            <Txt kind="caption" color={readable(few.color)}>
              {few.text}
            </Txt>
          ) : null}
        </Column>
        {placesOf(cls).limited ? <FillRing {...ring} /> : null}
        {action ? <Icon name={isOpen ? 'chevron-up' : 'chevron-down'} size={16} color={C.mu2} /> : null}
      </MaybeButton>
      {action && isOpen ? (
        <Button
          look="tinted"
          icon={action.icon}
          label={action.label}
          color={color}
          busy={busy}
          style={styles.action}
          onPress={() => action.run(cls.id)}
        />
      ) : null}
    </Panel>
  );
}

/**
 * Mounted only for classes with limited places, the ones whose taken share can be drawn.
 */
function FillRing({ cls, index, animate }: RingProps) {
  const { fill, taken, places, urgent } = placesOf(cls);
  // A shared value moves the ring without rendering the card again. It starts at 0 and stays there
  // until `animate` is true.
  const progress = useSharedValue(0);
  // Runs again when the fill changes, for example after someone enters. The ring then goes from
  // where it stands to the new share, not from 0, and waits its stagger again.
  useEffect(() => {
    if (animate)
      progress.set(
        withDelay(index * STAGGER_MS, withTiming(fill, { duration: FILL_MS, easing: M.ease.out })),
      );
  }, [animate, fill, index, progress]);
  return (
    <Ring
      size={52}
      stroke={4}
      color={urgent ? C.acc : classColor(cls.name)}
      track={ink(0.1)}
      progress={progress}
    >
      <Txt kind="h2" allowFontScaling={false} style={styles.taken}>
        {taken}
      </Txt>
      <Txt kind="micro" color={C.mu2} allowFontScaling={false} style={styles.places}>{`из ${places}`}</Txt>
    </Ring>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: 10, padding: 12 },
  words: { alignItems: 'flex-start' },
  label: { textTransform: 'uppercase', letterSpacing: 0.5 },
  action: { marginHorizontal: 12, marginBottom: 12 },
  taken: { lineHeight: 17 },
  places: { fontSize: 9, lineHeight: 11 },
});
