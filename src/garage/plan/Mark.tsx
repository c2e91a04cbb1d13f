import { StyleSheet, Text, View } from 'react-native';

import { C } from '@/ui/theme';

import { type MarkKind } from './grid';

export const MARK_NAMES = { done: 'выполнено', next: 'предстоит', over: 'просрочено' } as const;

const LOOKS = {
  done: { sign: '✓', color: C.grn },
  next: { sign: null, color: C.gold },
  over: { sign: '!', color: C.red },
  dot: { sign: '·', color: C.mu3 },
};

/** One cell of the schedule. A screen reader passes it by unless it is told what to say. */
export function Mark({ kind, spoken }: { kind: MarkKind; spoken?: string }) {
  const { sign, color } = LOOKS[kind];
  return (
    <View
      {...(spoken ? { accessible: true, role: 'img', 'aria-label': spoken } : { 'aria-hidden': true })}
      style={[styles.disc, kind !== 'dot' && { backgroundColor: color + '29' }]}
    >
      {sign ? (
        <Text allowFontScaling={false} style={[styles.sign, { color }]}>
          {sign}
        </Text>
      ) : (
        <View style={styles.point} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  disc: { width: 20, height: 20, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
  point: { width: 7, height: 7, borderRadius: 4, backgroundColor: C.gold },
  sign: { fontSize: 12, lineHeight: 16, fontWeight: '900' },
});
