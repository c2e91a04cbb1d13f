/*
 * Supplies the buttons of the recording panel: the row with pause, help, stop and lock, and the
 * two wider ones for inviting and for the route. None of them keeps state: props decide what is
 * drawn, disabled or spinning, and each press goes straight to a callback of the parent. All three
 * components are memoised, so they skip a render only if the parent hands them the same callbacks
 * again. `unified` changes the wording throughout and adds the lock.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { holdStyle } from '@/ui/controls/hold';
import { Icon } from '@/ui/Icon';
import { CountBadge } from '@/ui/Pill';
import { Spinner } from '@/ui/Spinner';
import { C, ink, T } from '@/ui/theme';

import { HoldStopButton } from '../HoldRing';
import { TEAL } from '../route/GuideRow';
import { SosControl } from '../sos/SosButton';

/**
 * Names what the press will do, not the present state: while paused it offers to go on. The
 * compact card speaks the same words.
 */
export const pauseLabel = (paused: boolean) => (paused ? 'Продолжить запись' : 'Поставить запись на паузу');

type ControlsProps = {
  paused: boolean;
  /** Something records: before and after it there is nothing to pause. */
  pausable: boolean;
  /**
   * Reaches only the stop button, as its `busy`; pause and lock depend on `pausable` instead.
   */
  saving: boolean;
  unified: boolean;
  landscape: boolean;
  /**
   * Keeps the captions from growing with the system's font size.
   */
  tight: boolean;
  /** Whose people a call for help goes to; null when the panel has no such button. */
  sosEvent: string | null;
  onCallHelp: () => void;
  onTogglePause: () => void;
  onStop: () => void;
  /**
   * Called only with `unified`, since the lock button is not drawn otherwise.
   */
  onLock: () => void;
};

/** What the hand needs while riding: the pause by a press, the end only by a hold. */
export const Controls = memo(function Controls(props: ControlsProps) {
  const { paused, pausable, saving, unified, landscape, tight, sosEvent } = props;
  const { onTogglePause, onStop, onLock, onCallHelp } = props;
  // True when more than pause and stop stand in the row. Three controls at their least width of 76
  // take 3 × 76 + 2 × 18 = 264; the wide gap of 36 would make it 300.
  const many = unified || sosEvent;
  // A cap, not a size: with a system font scale of 1.5 the captions grow by 1.2 at most, or not at
  // all when the cap is 1.
  const most = tight || many ? 1 : 1.2; // beside two others, «Продолжить» has no room to grow
  return (
    <View style={[styles.controls, { gap: landscape || many ? 18 : 36 }]}>
      <Pressable
        onPress={onTogglePause}
        disabled={!pausable}
        accessibilityRole="button"
        accessibilityLabel={pauseLabel(paused)}
        hitSlop={10}
        // A gloved thumb on a shaking bike wanders.
        pressRetentionOffset={40}
        style={({ pressed }) => [holdStyle, styles.control, (pressed || !pausable) && styles.dim]}
      >
        <View style={styles.ringHigh}>
          <View style={[styles.circle, paused && styles.circleOn]}>
            <Icon name={paused ? 'play' : 'pause'} size={28} color={paused ? '#04342c' : C.text} />
          </View>
        </View>
        <Text maxFontSizeMultiplier={most} style={styles.caption}>
          {paused ? 'Продолжить' : 'Пауза'}
        </Text>
      </Pressable>
      {sosEvent ? (
        <View style={styles.control}>
          <View style={styles.ringHigh}>
            <SosControl eventId={sosEvent} compact onHeld={onCallHelp} />
          </View>
          <Text maxFontSizeMultiplier={most} style={styles.caption}>
            SOS
          </Text>
        </View>
      ) : null}
      <View style={styles.control}>
        <HoldStopButton onComplete={onStop} busy={saving} />
        <Text maxFontSizeMultiplier={most} style={styles.caption}>
          {unified ? 'Финиш · удерживайте' : 'Удерживайте — финиш'}
        </Text>
      </View>
      {unified ? (
        <Pressable
          onPress={onLock}
          disabled={!pausable}
          accessibilityRole="button"
          accessibilityLabel="Заблокировать экран"
          hitSlop={8}
          style={({ pressed }) => [styles.control, (pressed || !pausable) && styles.dim]}
        >
          <View style={styles.ringHigh}>
            <View style={styles.circle}>
              <Icon name="lock-closed" size={24} />
            </View>
          </View>
          <Text maxFontSizeMultiplier={most} style={styles.caption}>
            Замок
          </Text>
        </Pressable>
      ) : null}
    </View>
  );
});

/**
 * `company` is the count on the badge; when it is undefined or 0, the spoken label leaves the
 * number out.
 */
type InviteButtonProps = { inviting: boolean; company?: number; unified: boolean; onInvite: () => void };

export const InviteButton = memo(function InviteButton({
  inviting,
  company,
  unified,
  onInvite,
}: InviteButtonProps) {
  // Serves as both the visible text and the start of the spoken label, so the two cannot drift
  // apart. With a company of 3 the spoken one ends in ", 3".
  const label = unified ? 'Пригласить друзей' : 'Позвать друзей';
  return (
    <Pressable
      onPress={onInvite}
      disabled={inviting}
      accessibilityRole="button"
      accessibilityLabel={company ? `${label}, ${company}` : label}
      aria-busy={inviting}
      style={({ pressed }) => [styles.action, pressed && styles.dim]}
    >
      <View>
        {inviting ? <Spinner size={20} color={C.blu} /> : <Icon name="people" color={C.blu} />}
        <View style={styles.company}>
          <CountBadge count={company} color={C.blu} />
        </View>
      </View>
      <Text numberOfLines={2} maxFontSizeMultiplier={1.2} style={styles.actionText}>
        {label}
      </Text>
    </Pressable>
  );
});

type RouteButtonProps = {
  /**
   * Where the button stands. 'column' gets the shortest text, and 'preparation' leaves the spoken
   * label to the visible text.
   */
  place: 'preparation' | 'row' | 'column';
  hasRoute: boolean;
  /** A file is being read. */
  busy: boolean;
  unified: boolean;
  onPress: () => void;
};

/**
 * The order matters: the narrow column takes its one word before anything else is asked. With
 * `unified` a route changes the text in both other places; without it only in the row, so a
 * preparation that already has a route still offers to load a track.
 */
function routeText({ place, hasRoute, unified }: RouteButtonProps): string {
  if (place === 'column') return 'Маршрут';
  if (unified) return hasRoute ? 'Сменить маршрут' : 'Выбрать маршрут';
  return hasRoute && place === 'row' ? 'Маршрут на карте' : 'Загрузить трек';
}

/**
 * Unlike the invitation, it stays pressable while busy: only the icon gives way to the spinner, so
 * onPress can still come while a file is being read.
 */
export const RouteButton = memo(function RouteButton(props: RouteButtonProps) {
  const { place, hasRoute, busy, onPress } = props;
  // The column's single word does not tell whether a route is loaded; this label does.
  const spoken = hasRoute ? 'Маршрут на карте' : 'Загрузить трек';
  return (
    <Pressable
      onPress={onPress}
      accessibilityRole="button"
      accessibilityLabel={place === 'preparation' ? undefined : spoken}
      aria-busy={busy}
      style={({ pressed }) => [styles.action, hasRoute && styles.actionOn, pressed && styles.dim]}
    >
      {busy ? <Spinner size={20} color={TEAL} /> : <Icon name="map" color={TEAL} />}
      <Text numberOfLines={2} maxFontSizeMultiplier={1.2} style={styles.actionText}>
        {routeText(props)}
      </Text>
    </Pressable>
  );
});

/**
 * The 60 px circle is centred in the 76 px of ringHigh, which leaves 8 above and below. TEAL gets
 * two hex digits appended as alpha, so it has to be a colour written as #rrggbb.
 */
const styles = StyleSheet.create({
  controls: { flexDirection: 'row', justifyContent: 'center' },
  control: { minWidth: 76, alignItems: 'center', flexShrink: 1, gap: 2 },
  dim: { opacity: 0.55 },
  // As high as the ring beside it, so that both captions stand on one line.
  ringHigh: { height: 76, justifyContent: 'center' },
  circle: {
    width: 60,
    height: 60,
    borderRadius: 30,
    borderWidth: 1.5,
    alignItems: 'center',
    justifyContent: 'center',
    borderColor: ink(0.35),
    backgroundColor: ink(0.1),
  },
  circleOn: { borderColor: '#14b8a6', backgroundColor: '#14b8a6' },
  caption: { ...T.text.caption, textAlign: 'center', color: C.mu },
  action: {
    flex: 1,
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 7,
    paddingHorizontal: 8,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: ink(0.05),
  },
  // On the icon: beside the words it would break them in the narrow column.
  company: { position: 'absolute', top: -11, left: 5 },
  actionOn: { borderColor: TEAL + '88', backgroundColor: TEAL + '1f' },
  actionText: { ...T.text.h2, lineHeight: 18, flexShrink: 1, color: C.text },
});
