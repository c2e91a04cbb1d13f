/*
 * Draws the face of one map marker, choosing among four looks by its type and icon: the own place,
 * a round pin with a glyph, a round start or finish, or a rounded square with a number. It holds
 * no state; `markerPins` supplies the colour and the turn.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Icon, type IconName } from '@/ui/Icon';
import { C, ink } from '@/ui/theme';

/**
 * Glyphs, corner radii and the number's font are fractions of this, so a pin is resized here
 * alone.
 */
const SIZE = 32;

type MarkerIconProps = {
  type: string;
  /**
   * Used by the pins with a glyph or a number; the start, the finish and the own place have fixed
   * colours.
   */
  color: string;
  icon?: IconName;
  /** Degrees. */
  turn?: number;
  /**
   * Without a number the square stays empty.
   */
  order?: number | null;
};

/**
 * The order of the checks is the priority: `POS` ignores an icon, and a start or finish with an
 * icon of its own shows that one in `color`, not the green or accent pin. `turn` has an effect
 * only together with an icon.
 */
export function MarkerIcon({ type, color, icon, turn = 0, order }: MarkerIconProps) {
  if (type === 'POS') return <OwnPlace />;
  if (icon) {
    return (
      <View
        style={[styles.pin, styles.round, { backgroundColor: color, transform: [{ rotate: `${turn}deg` }] }]}
      >
        <Icon name={icon} size={SIZE / 2} color="#ffffff" />
      </View>
    );
  }
  if (type === 'START' || type === 'FINISH') {
    const isStart = type === 'START';
    return (
      <View style={[styles.pin, styles.round, { backgroundColor: isStart ? '#22c55e' : C.acc }]}>
        <Icon name={isStart ? 'play' : 'flag'} size={SIZE * 0.45} color="#ffffff" />
      </View>
    );
  }
  return (
    <View style={[styles.pin, styles.square, { backgroundColor: color }]}>
      <Text style={styles.order} allowFontScaling={false}>
        {order}
      </Text>
    </View>
  );
}

/**
 * The arrowhead is a box without content: two transparent side borders of 5 and a lower one of 10
 * leave a triangle 10 wide and 10 high. The dot comes last so that it lies on top.
 */
const OwnPlace = () => (
  <View style={styles.own}>
    <View style={styles.halo} />
    <View style={styles.up} />
    <View style={styles.dot} />
  </View>
);

const styles = StyleSheet.create({
  pin: {
    width: SIZE,
    height: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderColor: ink(0.8),
    margin: 6, // the phone cuts a shadow off where its marker ends
    boxShadow: '0 2px 5px rgba(0,0,0,0.4)',
  },
  round: { borderRadius: SIZE / 2 },
  square: { borderRadius: SIZE / 4 },
  order: { color: '#ffffff', fontWeight: '900', fontSize: SIZE * 0.35, includeFontPadding: false },
  own: { width: 36, height: 36, alignItems: 'center', justifyContent: 'center' },
  halo: {
    position: 'absolute',
    width: 30,
    height: 30,
    borderRadius: 15,
    backgroundColor: 'rgba(232,80,26,0.15)',
  },
  up: {
    position: 'absolute',
    top: 0,
    borderLeftWidth: 5,
    borderRightWidth: 5,
    borderBottomWidth: 10,
    borderLeftColor: 'transparent',
    borderRightColor: 'transparent',
    borderBottomColor: C.acc,
  },
  dot: {
    width: 14,
    height: 14,
    borderRadius: 7,
    borderWidth: 2.5,
    borderColor: '#ffffff',
    backgroundColor: C.acc,
  },
});
