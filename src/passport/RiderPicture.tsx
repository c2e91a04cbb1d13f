import { StyleSheet, Text, View } from 'react-native';

import { initials } from '@/core/text/names';
import { Avatar, AVA_RADIUS } from '@/ui/media/Avatar';
import { C } from '@/ui/theme';

/** A rider's picture; without one, two initials on a tint. */
export function RiderPicture({
  uri,
  name,
  size,
}: {
  uri?: string | null;
  name?: string | null;
  size: number;
}) {
  if (uri) return <Avatar uri={uri} size={size} />;
  return (
    <View style={[styles.tint, { width: size, height: size, borderRadius: AVA_RADIUS(size) }]}>
      <Text allowFontScaling={false} style={[styles.letters, { fontSize: 0.36 * size }]}>
        {initials(name)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  tint: { alignItems: 'center', justifyContent: 'center', backgroundColor: C.acc + '26' },
  letters: { fontWeight: '900', color: C.accTxt },
});
