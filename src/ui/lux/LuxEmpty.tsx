/*
 * Lays out a centred column: an icon inside three nested rings, a title, and under it an optional
 * line and whatever action the caller passes.
 */
import { type ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Icon, type IconName } from '../Icon';
import { C, T } from '../theme';
import { type LuxTone, toneColor } from './tones';

type LuxEmptyProps = { icon: IconName; title: string; sub?: string; tone?: LuxTone; action?: ReactNode };

/** What a list shows when there is nothing to show. */
export function LuxEmpty({ icon, title, sub, tone = 'accent', action }: LuxEmptyProps) {
  const color = toneColor(tone);
  // Half the width as radius makes a circle: 104 gives 52. The alpha is two hex digits added to
  // the colour, and the rings grow stronger inwards: '18' is about 9%, '2e' 18%, '55' 33%.
  const circle = (across: number, alpha: string) => [
    styles.circle,
    { width: across, height: across, borderRadius: across / 2, borderColor: color + alpha },
  ];
  return (
    <View style={styles.column}>
      <View style={circle(104, '18')}>
        <View style={circle(82, '2e')}>
          <View style={[circle(58, '55'), { backgroundColor: color + '14' }]}>
            <Icon name={icon} size={26} color={color} />
          </View>
        </View>
      </View>
      <Text style={styles.title}>{title}</Text>
      {sub ? <Text style={styles.sub}>{sub}</Text> : null}
      {action}
    </View>
  );
}

/**
 * The circle style centres its child, which is what keeps the rings concentric.
 */
const styles = StyleSheet.create({
  column: { alignItems: 'center', paddingVertical: 30, paddingHorizontal: 26 },
  circle: { borderWidth: 1, alignItems: 'center', justifyContent: 'center' },
  title: { ...T.text.h2, fontWeight: '800', color: C.text, textAlign: 'center', marginTop: T.space.lg },
  sub: { ...T.text.bodySm, color: C.mu2, textAlign: 'center', marginTop: 6 },
});
