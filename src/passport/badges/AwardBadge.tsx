import { StyleSheet, View } from 'react-native';
import Svg, { Circle, Path } from 'react-native-svg';

import { Icon, type IconName } from '@/ui/Icon';
import { C, readable, tone } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { BadgeLabel } from './BadgeIcon';

const LEAF = 'M0 0C2.8 -3.4 2.8 -8.2 0 -11.5C-2.8 -8.2 -2.8 -3.4 0 0Z';

/** Nine leaves climb each side from the bottom, and shrink on the way. */
const leavesOf = (box: number): string[] =>
  [1, -1].flatMap((side) =>
    Array.from({ length: 9 }, (_, i) => {
      const degrees = 86 - (144 * i) / 8;
      const angle = (degrees * Math.PI) / 180;
      const x = box * (0.5 + side * 0.375 * Math.cos(angle));
      const y = box * (0.5 + 0.375 * Math.sin(angle));
      const scale = ((1.06 - (0.5 * i) / 8) * box) / 100;
      return `translate(${x.toFixed(1)} ${y.toFixed(1)}) rotate(${side * (degrees + 26)}) scale(${scale.toFixed(2)})`;
    }),
  );

function Wreath({ box, color, opacity }: { box: number; color: string; opacity: number }) {
  const ring = { cx: box / 2, cy: box / 2, stroke: color };
  const r = 0.235 * box;
  return (
    <Svg width={box} height={box} style={[StyleSheet.absoluteFill]} aria-hidden>
      {leavesOf(box).map((transform) => (
        <Path key={transform} d={LEAF} transform={transform} fill={color} fillOpacity={opacity} />
      ))}
      <Circle {...ring} r={r} fill={C.bg2} strokeOpacity={opacity} strokeWidth={0.014 * box} />
      <Circle {...ring} r={0.8 * r} fill="none" strokeOpacity={0.3 * opacity} strokeWidth={1} />
    </Svg>
  );
}

type AwardBadgeProps = {
  icon: IconName;
  color?: string;
  label?: string | null;
  sub?: string;
  size?: number;
  earned?: boolean;
};

/** A medal in a wreath, for an award that has no picture. */
export const AwardBadge = ({
  icon,
  color = C.gold,
  label,
  sub,
  size = 92,
  earned = true,
}: AwardBadgeProps) => (
  <View style={{ width: size }}>
    <View style={[styles.medal, { height: size }]}>
      <Wreath box={size} color={earned ? color : C.mu2} opacity={earned ? 0.95 : 0.55} />
      <View>
        <Icon name={icon} size={0.19 * size} color={earned ? color : tone('#5d636d', '#a29d92')} />
      </View>
    </View>
    <BadgeLabel dim={!earned}>{label}</BadgeLabel>
    {sub ? (
      <Txt
        kind="micro"
        color={earned ? readable(color) : tone('#5c626e', '#676e7b')}
        center
        lines={1}
        style={styles.sub}
      >
        {sub}
      </Txt>
    ) : null}
  </View>
);

const styles = StyleSheet.create({
  medal: { alignItems: 'center', justifyContent: 'center' },
  sub: { fontSize: 8, letterSpacing: 0.5, textTransform: 'uppercase' },
});
