import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';

import { AVA_RADIUS, Avatar } from '@/ui/media/Avatar';
import { C } from '@/ui/theme';

const RING = 1.5;

type FaceStackProps = {
  people: readonly { name?: string | null; avatarUrl?: string | null }[] | null | undefined;
  size?: number;
  /** How far each face lies over its neighbour. */
  overlap?: number;
  max?: number;
  /** How many there are in all: those who are not shown make a last tile, "+3". */
  total?: number;
  circle?: boolean;
  firstOnTop?: boolean;
  /** The colour of what the stack lies on. */
  ring?: string;
  style?: StyleProp<ViewStyle>;
};

/** A few faces, one over the other. A screen reader passes them by: the text beside them says how many. */
export function FaceStack({
  people,
  size = 24,
  overlap = size / 3,
  max = 4,
  total = 0,
  ...look
}: FaceStackProps) {
  const { circle, firstOnTop, ring = C.bg2, style } = look;
  const faces = (people ?? []).slice(0, max);
  const more = total - faces.length;
  if (faces.length === 0) return null;

  const place = (i: number): ViewStyle => ({
    marginLeft: i === 0 ? 0 : -overlap,
    zIndex: firstOnTop ? faces.length - i : i,
    borderWidth: RING,
    borderColor: ring,
    borderRadius: (circle ? size / 2 : AVA_RADIUS(size)) + RING,
    backgroundColor: ring,
  });
  return (
    <View aria-hidden style={[styles.stack, style]}>
      {faces.map(({ name, avatarUrl }, i) => (
        <View key={i} style={place(i)}>
          <Avatar uri={avatarUrl} name={name} size={size} circle={circle} />
        </View>
      ))}
      {more > 0 ? (
        <View style={[place(faces.length), styles.more, { zIndex: max + 1, minWidth: size + 2 * RING }]}>
          <Text allowFontScaling={false} style={[styles.moreText, { fontSize: Math.max(10, size * 0.36) }]}>
            +{more}
          </Text>
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  stack: { flexDirection: 'row', zIndex: 0 },
  more: { alignItems: 'center', justifyContent: 'center', paddingHorizontal: 4, backgroundColor: C.bg3 },
  moreText: { color: C.mu, fontWeight: '800' },
});
