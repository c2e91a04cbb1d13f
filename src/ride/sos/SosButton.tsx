/*
 * Offers a button that is held to call for help, and replaces it with the state of the call once
 * one is open. SosControl reads the event's alerts from the store that ownCalls gives and keeps
 * them fresh by reloading. Holding the button sends nothing by itself: it calls onHeld, which in
 * SosButton opens the sheet.
 */
import { memo, useEffect, useState } from 'react';
import { AppState, StyleSheet, View } from 'react-native';

import { type Id } from '@/core/api/record';
import { useStore } from '@/core/state/store';
import { HoldButton } from '@/ui/controls/HoldButton';
import { Icon } from '@/ui/Icon';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { SOS_RED, SosHoldCircle } from '../HoldRing';
import { type SosAlert, stateOf } from './alert';
import { ownCalls } from './ownCalls';
import { SosSheet } from './SosSheet';

const EVERY_MS = 15_000;

type SosButtonProps = {
  eventId: Id;
  label?: string;
  /** Help can be called for another rider too, by his start number. */
  allowOther?: boolean;
};

/** Calls the event's people for help. While a call is open, it shows how that stands instead. */
export function SosButton({ eventId, label, allowOther = true }: SosButtonProps) {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <SosControl eventId={eventId} label={label} onHeld={() => setOpen(true)} />
      <SosSheet eventId={eventId} allowOther={allowOther} visible={isOpen} onClose={() => setOpen(false)} />
    </>
  );
}

type SosControlProps = Pick<SosButtonProps, 'eventId' | 'label'> & {
  /** A circle of 60 instead of the full width. */
  compact?: boolean;
  onHeld: () => void;
};

/** The button alone, for a screen that keeps the sheet apart because it builds its buttons anew when the phone turns. */
export const SosControl = memo(function SosControl(props: SosControlProps) {
  const { eventId, label = 'SOS · ВЫЗВАТЬ ПОМОЩЬ', compact = false, onHeld } = props;
  const calls = ownCalls(eventId);
  const alerts = useStore(calls.alerts);
  // Loads the calls on mount and again whenever the app comes to the front, so a call that was
  // opened or changed meanwhile shows up. The effect depends on calls, so ownCalls has to give the
  // same object for the same event, or every render would reload.
  useEffect(() => {
    void calls.reload();
    const subscription = AppState.addEventListener(
      'change',
      (state) => state === 'active' && void calls.reload(),
    );
    return () => subscription.remove();
  }, [calls]);
  const count = alerts.length;
  // Polls only while a call is open. Depending on the count and not on the list keeps the timer
  // running when a reload brings a new array of the same length.
  useEffect(() => {
    if (!count) return;
    const timer = setInterval(() => void calls.reload(), EVERY_MS);
    return () => clearInterval(timer);
  }, [count, calls]);

  // An open call takes the button's place, in the compact form too, so no further call can be
  // started from here. Just the first alert is shown.
  if (alerts[0]) return <SosStatus alert={alerts[0]} compact={compact} />;
  if (compact) return <SosHoldCircle onComplete={onHeld} />;
  return (
    <HoldButton
      onComplete={onHeld}
      duration={600}
      tint
      color={SOS_RED}
      icon="warning"
      label={label}
      idleSub="удерживайте"
      holdSub="отпустите для отмены"
    />
  );
});

const INK = '#10120f';

/**
 * The label carries the title and the line in both forms, so a screen reader still gets the words
 * that the compact badge leaves out. The polite live region lets a change of state be read out
 * without interrupting.
 */
function SosStatus({ alert, compact }: { alert: SosAlert; compact: boolean }) {
  const { isTaken, title, line } = stateOf(alert);
  return (
    <View
      accessible
      role="status"
      aria-label={`${title}. ${line}`}
      aria-live="polite"
      style={[compact ? styles.badge : styles.card, { backgroundColor: isTaken ? '#22c55e' : C.acc }]}
    >
      <Icon name={isTaken ? 'shield-checkmark' : 'alert-circle'} size={30} color={INK} />
      {compact ? null : (
        <View style={styles.texts}>
          <Txt kind="h2" color={INK}>
            {title}
          </Txt>
          <Txt kind="bodySm" color={INK}>
            {line}
          </Txt>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  badge: { width: 60, height: 60, borderRadius: 30, alignItems: 'center', justifyContent: 'center' },
  card: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 14, borderRadius: T.radius.md },
  texts: { flex: 1 },
});
