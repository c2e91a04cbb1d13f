/*
 * Shows an invitation to an event: who sent it, the event's own card, and below it either three
 * answer buttons or a banner with the answer just given. A press goes through `answer`, which puts
 * a yes or a no into `given` before `onRsvp` has settled, so the banner appears without waiting
 * for the server. If the promise gives false, `given` is emptied and the buttons return. The
 * stored answer belongs to the parent and arrives in `event.inviteStatus`; a "maybe" is shown from
 * there alone.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';

import { Icon, type IconName } from '@/ui/Icon';
import { Column, Row } from '@/ui/layout';
import { PressScale } from '@/ui/lux';
import { C, HUE, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type MyEventsEntry, type RsvpStatus } from '../records/event';
import { EventCard } from './EventCard';
import { senderText } from './texts';

/** True when the server has taken the answer. Never rejects. */
export type OnRsvp = (event: MyEventsEntry, status: RsvpStatus) => Promise<boolean>;

/**
 * The order here is the order on the screen. `status` serves as key and answer, and whatever else
 * an entry holds is spread into `RsvpBtn` as props.
 */
const ANSWERS: { status: RsvpStatus; label: string; icon: IconName; color: string }[] = [
  { status: 'GOING', label: 'Участвую', icon: 'checkmark-circle-outline', color: HUE.green },
  { status: 'MAYBE', label: 'Возможно', icon: 'help-circle-outline', color: C.gold },
  { status: 'DECLINED', label: 'Не участвую', icon: 'close-circle-outline', color: C.acc },
];

/**
 * MAYBE has no entry because it does not close the question: the buttons stay, and the rider can
 * still choose. `as const` keeps the icon names literal, so that they fit the icon's type.
 */
const FINAL = {
  GOING: { text: 'Участие подтверждено', icon: 'checkmark-circle', color: HUE.green },
  DECLINED: { text: 'Участие отклонено', icon: 'close-circle', color: C.mu2 },
} as const;
type FinalAnswer = keyof typeof FINAL;

/** An event that waits for the rider's answer. A yes or a no shows at once, and is taken back if it does not arrive. */
export function InviteCard({ event, busy, onRsvp }: { event: MyEventsEntry; busy: boolean; onRsvp: OnRsvp }) {
  // Laid over `event.inviteStatus` while it is not null. Success does not clear it, so the banner
  // stays for as long as the card is mounted, whatever the parent passes later.
  const [given, setGiven] = useState<FinalAnswer | null>(null);
  const isSending = useRef(false); // `busy` comes a drawing later than a second tap may
  // A missing status counts as PENDING. This only decides whether "Участвую" is highlighted; after
  // a "maybe" the buttons can still be pressed.
  const isOpen = (event.inviteStatus ?? 'PENDING') === 'PENDING';

  // The lock is set before the first `await` and released on the last line, so it relies on
  // `onRsvp` not rejecting: a rejection would skip both the taking back and the release. For a
  // "maybe" that fails, `setGiven(null)` changes nothing, as `given` was null already.
  async function answer(status: RsvpStatus) {
    if (busy || isSending.current) return;
    isSending.current = true;
    if (status !== 'MAYBE') setGiven(status);
    if (!(await onRsvp(event, status))) setGiven(null);
    isSending.current = false;
  }

  return (
    <Column style={styles.frame}>
      <Row gap={6} style={styles.line}>
        <Icon name={event.inviteViaClub ? 'people' : 'mail-open-outline'} size={14} color={C.pur} />
        <Txt kind="caption" color={C.pur} lines={1}>
          {senderText(event)}
        </Txt>
      </Row>
      <EventCard event={event} invite={given ?? event.inviteStatus} />
      {given ? (
        <Confirmation answer={given} />
      ) : (
        <>
          <Txt kind="note" color={C.mu} style={styles.line}>
            Участие · ответ увидит организатор
          </Txt>
          <Row gap={6}>
            {ANSWERS.map(({ status, ...look }) => (
              <RsvpBtn
                key={status}
                {...look}
                active={event.inviteStatus === status}
                hot={isOpen && status === 'GOING'}
                disabled={busy}
                onPress={() => void answer(status)}
              />
            ))}
          </Row>
        </>
      )}
    </Column>
  );
}

type RsvpBtnProps = {
  label: string;
  icon: IconName;
  color: string;
  active: boolean;
  hot: boolean;
  disabled: boolean;
  onPress: () => void;
};

const HOT = { ground: '#22c55e', edge: '#22c55e', ink: C.onAcc };
const PLAIN = { ground: C.bg3, edge: C.brd, ink: C.mu };

function RsvpBtn({ label, icon, color, active, hot, disabled, onPress }: RsvpBtnProps) {
  // The stored answer wins over the highlight. The two digits added are the alpha of a six-digit
  // hex colour: '#22c55e' becomes '#22c55e22', and 0x22 is 34 of 255, about 13%. A short or named
  // colour would not work here.
  const { ground, edge, ink } = active
    ? { ground: color + '22', edge: color, ink: readable(color) }
    : hot
      ? HOT
      : PLAIN;
  return (
    <PressScale
      role="button"
      aria-label={label}
      aria-selected={active}
      disabled={disabled}
      onPress={onPress}
      style={styles.third}
    >
      <Row gap={4} style={[styles.plate, { backgroundColor: ground, borderColor: edge }]}>
        <Icon name={icon} size={14} color={ink} />
        <Txt kind="caption" weight="700" color={ink} lines={1} adjustsFontSizeToFit>
          {label}
        </Txt>
      </Row>
    </PressScale>
  );
}

function Confirmation({ answer }: { answer: FinalAnswer }) {
  const { text, icon, color } = FINAL[answer];
  const shown = useSharedValue(0);
  useEffect(() => shown.set(withSpring(1, { stiffness: 425, damping: 25, mass: 1 })), [shown]);
  // With this stiffness and mass the spring would need a damping of about 41 not to overshoot; at
  // 25 it runs to about 1.09 before it settles. Opacity is therefore capped at 1, while the scale
  // goes from 0.92 to slightly over 1 and back.
  const growing = useAnimatedStyle(() => ({
    opacity: Math.min(1, shown.get()),
    transform: [{ scale: 0.92 + 0.08 * shown.get() }],
  }));
  return (
    <Animated.View accessible role="alert" aria-live="polite" style={growing}>
      <Row
        style={[styles.plate, styles.banner, { backgroundColor: color + '14', borderColor: color + '55' }]}
      >
        <Icon name={icon} size={20} color={color} />
        <Txt kind="h2" color={color}>
          {text}
        </Txt>
      </Row>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  frame: {
    padding: 8,
    borderRadius: 20,
    borderWidth: 1,
    borderColor: C.pur + '55',
    backgroundColor: C.pur + '14',
  },
  line: { paddingHorizontal: 6 },
  third: { flex: 1 },
  plate: {
    minHeight: 48,
    justifyContent: 'center',
    paddingHorizontal: 2,
    borderRadius: T.radius.md,
    borderWidth: 1,
  },
  // As tall as the caption with the buttons: the list below stays where it is.
  banner: { minHeight: 72 },
});
