import { type ReactElement, type ReactNode } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { C, ink, tone } from '@/ui/theme';

import { type OstraMapProps } from '../types';

type Controls = Pick<OstraMapProps, 'bigControls' | 'bottomInset'> & {
  top?: ReactElement | null;
  relief: boolean;
  satellite: boolean;
  /** What the locate button stands for: a map that follows, one that was taken away, or a free one. */
  locate: 'follows' | 'away' | 'arrow' | 'dot';
  /** A button without its action is not there. */
  onFit?: () => void;
  onLocate?: () => void;
  on3D?: () => void;
  onSatellite?: () => void;
};

/** Three big buttons, with the screen's own above them. */
const LOW = 300;

const LOCATE_COLORS: Record<Controls['locate'], string> = {
  follows: tone('#c9ccd2', '#2d3036'),
  away: '#ff6a2b',
  arrow: '#ff6a2b',
  dot: tone('#3b82f6', '#2469da'),
};

export function MapControls({ bigControls: big = false, bottomInset = 0, locate, ...rest }: Controls) {
  const { top, relief, satellite, onFit, onLocate, on3D, onSatellite } = rest;
  // A ride's full panel leaves a small phone room for one line: what only changes the ground waits for the small panel.
  const inLine = useWindowDimensions().height - bottomInset < LOW && big;
  const place = { bottom: (inLine ? 12 : 40) + bottomInset, right: big ? 12 : 10, gap: big ? 10 : 8 };
  return (
    <View style={[styles.column, place, inLine && styles.line]} pointerEvents="box-none">
      {big && top && !inLine ? <View style={styles.beside}>{top}</View> : top}
      {onFit && (
        <Control label="Развернуть" onPress={onFit} big={big}>
          <Icon name="expand-outline" size={18} color={LOCATE_COLORS.follows} />
        </Control>
      )}
      {onLocate && (
        <Control label="Моё положение" onPress={onLocate} big={big} away={locate === 'away'}>
          <Icon
            name={locate === 'follows' ? 'navigate-outline' : 'navigate'}
            size={big ? 22 : 18}
            color={LOCATE_COLORS[locate]}
          />
        </Control>
      )}
      {on3D && !inLine && (
        <Control label="Объёмный рельеф" onPress={on3D} big={big} on={relief}>
          <Text
            style={[styles.text, { fontSize: big ? 13 : 11 }, relief && styles.textOn]}
            allowFontScaling={false}
          >
            3D
          </Text>
        </Control>
      )}
      {onSatellite && !inLine && (
        <Control label="Спутниковый снимок" onPress={onSatellite} big={big} on={satellite}>
          <Icon name="earth" size={big ? 21 : 17} color={satellite ? C.onAcc : LOCATE_COLORS.follows} />
        </Control>
      )}
    </View>
  );
}

type ControlProps = {
  label: string;
  onPress: () => void;
  big: boolean;
  away?: boolean;
  /** Only for a switch. */
  on?: boolean;
  children: ReactNode;
};

const Control = ({ label, onPress, big, away, on, children }: ControlProps) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={label}
    aria-pressed={on}
    hitSlop={8}
    onPress={onPress}
    style={({ pressed }) => [
      styles.control,
      big && styles.big,
      away && styles.away,
      on && styles.on,
      pressed && styles.pressed,
    ]}
  >
    {children}
  </Pressable>
);

const styles = StyleSheet.create({
  column: { position: 'absolute', alignItems: 'flex-end' },
  line: { flexDirection: 'row', gap: 6 },
  // Five big buttons do not fit above a ride's panel: the topmost would lie under the screen's own.
  beside: { position: 'absolute', right: 58, bottom: 0, gap: 10 },
  control: {
    width: 38,
    height: 38,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: ink(0.1),
    backgroundColor: tone('rgba(22,24,30,0.9)', 'rgba(255,255,255,0.9)'),
  },
  big: { width: 48, height: 48, borderRadius: 14 },
  away: {
    borderColor: 'rgba(255,106,43,0.7)',
    backgroundColor: tone('rgba(40,18,10,0.95)', 'rgba(255,255,255,0.95)'),
  },
  on: { backgroundColor: C.acc },
  pressed: { opacity: 0.75 },
  text: { fontWeight: '700', color: LOCATE_COLORS.follows },
  textOn: { color: C.onAcc },
});
