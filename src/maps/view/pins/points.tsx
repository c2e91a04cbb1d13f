/*
 * Small drawings for single points: the rider's own position, a selected point and the sign of a
 * trail. They keep no state and get the turn already relative to the screen from `ownPin`.
 */
import { StyleSheet, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';

import { ExtraIcon, type ExtraIconName } from '@/ui/icons/ExtraIcon';
import { C, tone } from '@/ui/theme';

/**
 * Points up at a turn of 0, within a box of 34 whose centre line is x = 17. It is drawn twice: a
 * wide dark outline below, the filled arrow above.
 */
const ARROW = 'M17 3 L27 29 L17 23 L7 29 Z';
const ORANGE = '#ff6a2b';

/** The rider's own position: an arrow where a heading is known. `turn` is in degrees from the top of the screen. */
export function OwnPosition({ turn }: { turn: number | null }) {
  return (
    <View style={[styles.own, turn !== null && { transform: [{ rotate: `${turn}deg` }] }]}>
      {turn === null ? (
        <View style={styles.dot} />
      ) : (
        <Svg width={34} height={34}>
          <Path d={ARROW} fill="none" stroke="rgba(0,0,0,0.55)" strokeWidth={5} strokeLinejoin="round" />
          <Path d={ARROW} fill={ORANGE} stroke="#ffffff" strokeWidth={2.2} strokeLinejoin="round" />
        </Svg>
      )}
    </View>
  );
}

export const SelectedPoint = () => <View style={styles.selected} />;

/**
 * Looked up for thin trails only; a wide one shows `atv` whatever the vehicle, and an unlisted
 * vehicle falls back to `motorbike`.
 */
const RIDDEN_BY: Record<string, ExtraIconName> = { bike: 'bike', foot: 'walk' };

export function TrailSign({ kind, vehicle }: { kind: 'wide' | 'thin'; vehicle: string }) {
  return (
    <View style={styles.trail}>
      <ExtraIcon
        name={kind === 'wide' ? 'atv' : (RIDDEN_BY[vehicle] ?? 'motorbike')}
        size={15}
        color={tone('#e6c48f', '#926621')}
      />
    </View>
  );
}

/**
 * The box of 40 holds the arrow at any turn: its far corners lie about 15.6 from the centre, 18.1
 * with half the outline, below the 20 available.
 */
const styles = StyleSheet.create({
  own: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
  dot: {
    width: 18,
    height: 18,
    borderRadius: 9,
    borderWidth: 3,
    borderColor: '#ffffff',
    backgroundColor: ORANGE,
    boxShadow: '0 1px 4px rgba(0,0,0,0.45)',
  },
  selected: {
    margin: 5,
    width: 20,
    height: 20,
    borderRadius: 10,
    borderWidth: 3,
    borderColor: '#ffffff',
    backgroundColor: C.acc,
    boxShadow: '0 1px 4px rgba(0,0,0,0.45)',
  },
  trail: {
    width: 28,
    height: 28,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderColor: '#d9b27c',
    backgroundColor: tone('#15181e', '#e9e7e2'),
  },
});
