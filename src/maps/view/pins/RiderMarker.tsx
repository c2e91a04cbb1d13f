/*
 * Draws a rider on the map: a round face with a photo, start number or initials, a ring and a chip
 * for the state, and a name tag below. `riderState` turns the raw position into `motion`,
 * `isOnline` and `looksAtApp` once, and ring, chip and fading all follow from that.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Icon, type IconName } from '@/ui/Icon';
import { SmartImage } from '@/ui/media/SmartImage';
import { C, tone } from '@/ui/theme';

import { initialsOf, riderState, riderTag } from '../riders';
import { type LivePosition } from '../types';

const GREEN = '#22c55e';
/**
 * Height of the name tag, also used for the padding above the face; the two must stay equal.
 */
const TAG = 16;

/**
 * A photo goes before the start number, and the number before the initials. A start number of 0
 * counts as none.
 */
export function RiderMarker({ rider }: { rider: LivePosition }) {
  const { motion, isOnline, looksAtApp } = riderState(rider);
  // Being offline is checked first, so a rider lost while standing gets the grey ring, not the
  // gold one. Online riders who are not stopped are green, moving or not.
  const ring = !isOnline ? C.mu : motion === 'stopped' ? C.gold : GREEN;
  return (
    <View style={[styles.rider, !isOnline && styles.away]}>
      <View>
        <View style={[styles.face, { borderColor: ring }]}>
          {rider.avatarUrl ? (
            <SmartImage uri={rider.avatarUrl} style={styles.photo} />
          ) : (
            <Text style={styles.initials} allowFontScaling={false}>
              {rider.start_number || initialsOf(rider.rider_name)}
            </Text>
          )}
        </View>
        {looksAtApp ? <View style={styles.looking} /> : null}
        <Chip motion={motion} />
      </View>
      <View style={styles.tag}>
        <Text style={styles.name} numberOfLines={1} allowFontScaling={false}>
          {riderTag(rider)}
        </Text>
      </View>
    </View>
  );
}

const AWAY = tone('#5d636d', '#a29d92');
/**
 * The `Record` over the motions of `riderState` makes the compiler ask for an entry when a new one
 * appears. `null` means no chip: being online without known motion is told by the ring alone.
 */
const CHIPS: Record<
  ReturnType<typeof riderState>['motion'],
  { icon: IconName; ink: string; fill: string } | null
> = {
  stopped: { icon: 'pause', ink: C.bg, fill: C.gold },
  moving: { icon: 'play', ink: C.bg, fill: GREEN },
  online: null,
  offline: { icon: 'cloud-offline', ink: '#ffffff', fill: AWAY },
  lostWhileStopped: { icon: 'pause', ink: '#ffffff', fill: AWAY },
};

/**
 * A `null` entry is returned as it is, and React draws nothing for it.
 */
function Chip({ motion }: { motion: keyof typeof CHIPS }) {
  const chip = CHIPS[motion];
  return (
    chip && (
      <View style={[styles.chip, { backgroundColor: chip.fill }]}>
        <Icon name={chip.icon} size={9} color={chip.ink} />
      </View>
    )
  );
}

const PLATE = tone('rgba(16,18,22,0.92)', 'rgba(255,255,255,0.95)');

/**
 * Padding 18, face 34, gap 2 and tag 16 make 70, with the middle of the face at 18 + 17 = 35, the
 * centre of the view. The photo's 29 is the face's 34 less two borders of 2.5.
 */
const styles = StyleSheet.create({
  // As much room above as the tag takes below: the face stands on the rider's place.
  rider: { alignItems: 'center', gap: 2, paddingTop: TAG + 2, paddingHorizontal: 5 },
  away: { opacity: 0.62 },
  face: {
    width: 34,
    height: 34,
    borderRadius: 17,
    borderWidth: 2.5,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: PLATE,
  },
  photo: { width: 29, height: 29 },
  initials: { fontSize: 11.5, fontWeight: '800', color: C.text },
  looking: {
    position: 'absolute',
    left: -2,
    top: -2,
    width: 10,
    height: 10,
    borderRadius: 5,
    borderWidth: 1.5,
    borderColor: C.bg,
    backgroundColor: GREEN,
  },
  chip: {
    position: 'absolute',
    right: -4,
    bottom: -3,
    width: 15,
    height: 15,
    borderRadius: 7.5,
    alignItems: 'center',
    justifyContent: 'center',
  },
  tag: {
    height: TAG,
    justifyContent: 'center',
    maxWidth: 128,
    borderRadius: 8,
    paddingHorizontal: 6,
    backgroundColor: PLATE,
  },
  name: { fontSize: 10.5, fontWeight: '700', color: C.text },
});
