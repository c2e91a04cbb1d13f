import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { AVA_RADIUS } from '@/ui/media/Avatar';
import { SmartImage } from '@/ui/media/SmartImage';
import { C, tone } from '@/ui/theme';

const RING = 1.5;

type ClubLogoBadgeProps = {
  urls?: readonly (string | null | undefined)[] | null;
  size?: number;
  style?: StyleProp<ViewStyle>;
};

/** The logos of up to four clubs in one small square: whole, in halves, in quarters. One club alone is an `Avatar`. */
export function ClubLogoBadge({ urls, size = 17, style }: ClubLogoBadgeProps) {
  const logos: string[] = (Array.isArray(urls) ? urls : []).filter(Boolean).slice(0, 4);
  if (logos.length === 0) return null;
  const radius = AVA_RADIUS(size);
  const cell = { width: logos.length > 1 ? size / 2 : size, height: logos.length > 2 ? size / 2 : size };
  return (
    <View aria-hidden style={[styles.ring, { borderRadius: radius + RING }, style]}>
      <View style={[styles.square, { width: size, height: size, borderRadius: radius }]}>
        {logos.map((uri, i) => (
          // By position: halves of an odd size, rounded to pixels, would not fit into one row.
          <SmartImage
            key={i}
            uri={uri}
            style={[styles.logo, cell, { left: (i % 2) * cell.width, top: i > 1 ? cell.height : 0 }]}
          />
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  ring: { alignSelf: 'flex-start', padding: RING, backgroundColor: C.bg },
  square: { overflow: 'hidden', backgroundColor: tone('#2a2d35', '#d5d1ca') },
  logo: { position: 'absolute' },
});
