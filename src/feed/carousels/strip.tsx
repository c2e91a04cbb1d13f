/*
 * Holds the shared parts of the feed's horizontal strips: the scroll settings, the heading, and
 * the card with its backdrop, text line and foot. A card is a link that paints its ground, a sheen
 * and a line of light in a clipped layer, and then draws its children above them. A Glow fills its
 * parent, so it can serve as that ground.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { router } from 'expo-router';
import { type ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon, type IconName } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { C, ink, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

// What the feed's horizontal strips and their cards are made of.

const RADIUS = 22;

/** For a strip's scroll view. Below it is room for the cards' shadows. */
export const STRIP = {
  horizontal: true,
  showsHorizontalScrollIndicator: false,
  contentContainerStyle: { gap: 10, paddingHorizontal: 16, paddingBottom: 18 },
};

/**
 * The title takes the free width and is cut to one line, so the parts on its left and right keep
 * their places.
 */
export const StripHeading = ({
  left,
  title,
  right,
}: {
  left?: ReactNode;
  title: string;
  right?: ReactNode;
}) => (
  <Row gap={6} style={styles.heading}>
    {left}
    <Txt role="heading" kind="label" color={C.mu} grow lines={1}>
      {title}
    </Txt>
    {right}
  </Row>
);

/**
 * The stop is the middle colour's position between 0 and 1. The disc's left is where its centre
 * stands: with a radius of 40, the 80-wide box is pulled 40 up and 40 left by its negative margin,
 * so its upper half lies beyond the top edge.
 */
type GlowProps = { from: string; stop: number; disc: { color: string; radius: number; left: `${number}%` } };

/** A card's colour, fading from its upper left corner, and a disc on its top edge. */
export const Glow = ({ from, stop, disc: { color, radius, left } }: GlowProps) => (
  <LinearGradient
    colors={[from, C.bg2, C.bg]}
    locations={[0, stop, 1]}
    start={{ x: 0, y: 0 }}
    end={{ x: 0.9, y: 1 }}
    style={StyleSheet.absoluteFill}
  >
    <View
      style={[
        styles.disc,
        {
          left,
          margin: -radius,
          width: 2 * radius,
          height: 2 * radius,
          borderRadius: radius,
          backgroundColor: color,
        },
      ]}
    />
  </LinearGradient>
);

type StripCardProps = {
  to: string;
  label: string;
  /** Of the line of light along its top. */
  highlight?: string;
  ground?: ReactNode;
  /**
   * Applied after the card's own look, so it can override it.
   */
  style: StyleProp<ViewStyle>;
  children: ReactNode;
};

/**
 * The backdrop has a layer of its own because clipping the card itself would also cut off its
 * shadow on iOS. It must come before the children, or it would cover them.
 */
export const StripCard = ({ to, label, highlight = ink(0.14), ground, style, children }: StripCardProps) => (
  <Pressable
    role="link"
    aria-label={label}
    onPress={() => router.navigate(to)}
    style={({ pressed }) => [styles.card, style, pressed && styles.pressed]}
  >
    <View style={[StyleSheet.absoluteFill, styles.clip]}>
      {ground}
      <LinearGradient colors={['rgba(255,255,255,0.05)', 'rgba(255,255,255,0)']} style={styles.sheen} />
      <View style={[styles.highlight, { backgroundColor: highlight }]} />
    </View>
    {children}
  </Pressable>
);

export const CardLine = ({ icon, text }: { icon?: IconName; text: string }) => (
  <Row gap={3}>
    {icon ? <Icon name={icon} size={12} color={C.mu2} /> : null}
    <Txt kind="caption" color={C.mu} lines={1}>
      {text}
    </Txt>
  </Row>
);

/** At a card's bottom, under a hairline. */
export const CardFoot = ({ children }: { children: ReactNode }) => (
  <Row gap={4} style={styles.foot}>
    {children}
  </Row>
);

/**
 * The clip's radius is 21, one less than the card's 22, because it lies inside a border 1 wide.
 * The line of light starts and ends 22 from the sides, where the top edge is straight. The foot's
 * automatic top margin takes up spare height and pushes it to the bottom.
 */
const styles = StyleSheet.create({
  heading: { paddingHorizontal: 16, paddingTop: 8, paddingBottom: 10 },
  card: {
    ...T.shadow.card,
    gap: 5,
    padding: 13,
    borderRadius: RADIUS,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.bg2,
  },
  pressed: { opacity: 0.85 },
  clip: { borderRadius: RADIUS - 1, overflow: 'hidden' },
  disc: { position: 'absolute', top: 0 },
  sheen: { height: 56 },
  highlight: { position: 'absolute', top: 0, left: RADIUS, right: RADIUS, height: 1 },
  foot: {
    marginTop: 'auto',
    paddingTop: 9,
    justifyContent: 'space-between',
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: C.brd2,
  },
});
