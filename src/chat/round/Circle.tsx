/*
 * Draws the pieces that the views of a round video share: a clipped disc, a still and a dimming
 * veil that fill it, and the square area around it. The area is 220 against the disc's 210, which
 * leaves 5 on each side for the ring.
 */
import { type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { SmartImage } from '@/ui/media/SmartImage';

import { type ChatAttachment } from '../records';

export const ROUND_D = 210;
/** The circle with its ring. */
export const ROUND_AREA = 220;

export const Circle = ({ children }: { children: ReactNode }) => (
  <View style={styles.circle}>{children}</View>
);

/**
 * A draft on the phone has no `thumbUrl`: nothing is drawn then, and the disc's dark background
 * shows.
 */
export const Still = ({ m }: { m: ChatAttachment }) =>
  'thumbUrl' in m && m.thumbUrl ? <SmartImage uri={m.thumbUrl} style={StyleSheet.absoluteFill} /> : null;

export const Veil = ({ children }: { children: ReactNode }) => <View style={styles.veil}>{children}</View>;

const middle = { alignItems: 'center', justifyContent: 'center' } as const;

export const styles = StyleSheet.create({
  area: { width: ROUND_AREA, height: ROUND_AREA, ...middle },
  circle: {
    width: ROUND_D,
    height: ROUND_D,
    borderRadius: ROUND_D / 2,
    overflow: 'hidden',
    backgroundColor: '#1b1d23',
  },
  veil: { ...StyleSheet.absoluteFill, ...middle, backgroundColor: 'rgba(0,0,0,0.25)' },
});
