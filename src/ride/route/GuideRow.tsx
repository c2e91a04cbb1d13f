import { StyleSheet, Text, View } from 'react-native';

import { Bar } from '@/ui/Bar';
import { Icon } from '@/ui/Icon';
import { C, ink, T, tone } from '@/ui/theme';

import { type GuideLine } from './guideLine';

/** The colour of being led. */
export const TEAL = tone('#14b8a6', '#147b70');

const colorOf = ({ phase }: GuideLine) => (phase === 'off' ? C.red : TEAL);

function Sign({ line }: { line: GuideLine }) {
  const color = colorOf(line);
  if (!line.away)
    return <Icon name={line.phase === 'done' ? 'checkmark-circle' : 'navigate'} color={color} />;
  return (
    <View style={[styles.badge, { backgroundColor: color + '2e' }]}>
      <View style={{ transform: [{ rotate: `${line.away.angle}deg` }] }}>
        <Icon name="arrow-up" size={26} color={color} />
      </View>
    </View>
  );
}

const Words = ({ line }: { line: GuideLine }) => (
  <Text maxFontSizeMultiplier={1.2} style={[styles.text, line.phase === 'off' && styles.red]}>
    {line.text}
  </Text>
);

/**
 * The way to the route, or how much of it is left. `brief`: without the hint, for a small phone. No live region: it would
 * be read out each second, and the guide itself says what has happened.
 */
export const GuideRow = ({ line, brief }: { line: GuideLine; brief: boolean }) => (
  <View style={[styles.row, line.phase === 'off' && styles.off]}>
    <Sign line={line} />
    <View style={styles.middle}>
      <Words line={line} />
      {line.hint && !brief ? (
        <Text maxFontSizeMultiplier={1.2} style={styles.hint}>
          {line.hint}
        </Text>
      ) : null}
      {line.pct === null ? null : (
        <Bar share={Math.max(2, line.pct) / 100} label="Пройдено" color={TEAL} style={styles.bar} />
      )}
    </View>
    {line.pct === null ? null : <Text allowFontScaling={false} style={styles.pct}>{`${line.pct} %`}</Text>}
  </View>
);

/** Over the map, when the panel is too small to show the way. */
export const GuideBanner = ({ line }: { line: GuideLine }) => (
  <View style={[styles.row, styles.banner, { borderColor: colorOf(line) }]}>
    <Sign line={line} />
    <Words line={line} />
  </View>
);

const styles = StyleSheet.create({
  row: {
    minHeight: 54,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 10,
    paddingVertical: 6,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: ink(0.05),
  },
  off: { borderColor: C.red + '88', backgroundColor: C.red + '1a' },
  banner: { maxWidth: '100%', paddingRight: 16, backgroundColor: C.bg2 },
  badge: { width: 40, height: 40, borderRadius: 20, alignItems: 'center', justifyContent: 'center' },
  middle: { flex: 1 },
  text: { ...T.text.h2, flexShrink: 1, color: C.text },
  red: { color: C.red },
  hint: { ...T.text.caption, color: C.mu },
  bar: { marginTop: 5 },
  pct: { ...T.text.num, fontSize: 17, lineHeight: 22, fontWeight: '900', color: TEAL },
});
