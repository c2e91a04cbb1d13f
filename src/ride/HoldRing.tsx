import { type PressableProps, StyleSheet, type TextStyle, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { holdStyle, useHold } from '@/ui/controls/hold';
import { Ring } from '@/ui/controls/Ring';
import { Icon, type IconName } from '@/ui/Icon';
import { Spinner } from '@/ui/Spinner';
import { C, tone } from '@/ui/theme';

// A browser waits a moment before it reports a press, to see whether a list scrolls: here that would lengthen the hold.
const AT_ONCE = { delayPressIn: 0 } as PressableProps;

type HoldRingProps = {
  onComplete: () => void;
  /** Presses do nothing, and the icon gives way to a spinner. */
  busy?: boolean;
  label: string;
  /** Of the square that the ring is drawn in. */
  size: number;
  radius: number;
  stroke: number;
  color: string;
  track: string;
  /** Milliseconds. */
  duration: number;
  icon: IconName;
  iconSize: number;
  iconColor: string;
  iconStyle?: TextStyle;
  /** The disc in the middle. */
  disc: { size: number; color: string };
};

/** A round control that acts only after it has been held. */
function HoldRing({ onComplete, busy = false, label, duration, disc, ...look }: HoldRingProps) {
  const { progress, handlers } = useHold({ duration, onComplete, disabled: busy, fallBack: 150 });
  const { size, radius, stroke, color, track, icon, iconSize, iconColor, iconStyle } = look;
  return (
    <Pressable
      {...AT_ONCE}
      {...handlers}
      disabled={busy}
      accessibilityRole="button"
      accessibilityLabel={label}
      aria-busy={busy}
      hitSlop={8}
      // A gloved thumb on a shaking bike wanders.
      pressRetentionOffset={48}
      style={holdStyle}
    >
      <Ring size={size} radius={radius} stroke={stroke} color={color} track={track} progress={progress}>
        <View
          style={[
            styles.disc,
            { width: disc.size, height: disc.size, borderRadius: disc.size / 2, backgroundColor: disc.color },
          ]}
        >
          {busy ? (
            <Spinner color={iconColor} />
          ) : (
            <Icon name={icon} size={iconSize} color={iconColor} style={iconStyle} />
          )}
        </View>
      </Ring>
    </Pressable>
  );
}

type ControlProps = { onComplete: () => void; busy?: boolean };

export const HoldStartButton = (props: ControlProps) => (
  <HoldRing
    {...props}
    label="Начать запись"
    size={100}
    radius={46}
    stroke={5}
    color={tone('#14b8a6', '#147b70')}
    track="rgba(20,184,166,0.25)"
    duration={1100}
    icon="play"
    iconSize={34}
    iconColor="#04342c"
    iconStyle={styles.play}
    disc={{ size: 78, color: '#14b8a6' }}
  />
);

export const HoldStopButton = (props: ControlProps) => (
  <HoldRing
    {...props}
    label="Завершить запись"
    size={76}
    radius={34}
    stroke={4}
    color={C.acc}
    track="rgba(232,80,26,0.25)"
    duration={1200}
    icon="stop"
    iconSize={26}
    iconColor="#fff"
    disc={{ size: 56, color: C.acc }}
  />
);

export const SOS_RED = tone('#e24b4a', '#d62423');

export const SosHoldCircle = (props: ControlProps) => (
  <HoldRing
    {...props}
    label="SOS: вызвать помощь"
    size={60}
    radius={27}
    stroke={3}
    color={SOS_RED}
    track={SOS_RED + '40'}
    duration={600}
    icon="warning"
    iconSize={26}
    iconColor={SOS_RED}
    disc={{ size: 50, color: tone('#2b1719', '#fdeeee') }}
  />
);

export const HoldUnlockButton = (props: ControlProps) => (
  <HoldRing
    {...props}
    label="Разблокировать экран"
    size={76}
    radius={34}
    stroke={4}
    color={C.text}
    track="rgba(242,239,233,0.2)"
    duration={900}
    icon="lock-open"
    iconSize={24}
    iconColor={C.text}
    disc={{ size: 60, color: C.brd }}
  />
);

const styles = StyleSheet.create({
  disc: { alignItems: 'center', justifyContent: 'center' },
  // The triangle's weight lies left of its middle.
  play: { marginLeft: 3 },
});
