import { StyleSheet, View } from 'react-native';

import { Grad } from '@/ui/backdrop/Grad';
import { Column } from '@/ui/layout';
import { SmartImage } from '@/ui/media/SmartImage';
import { Oswald } from '@/ui/Oswald';
import { Pill } from '@/ui/Pill';
import { C, C_DARK, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

type CoverProps = {
  picture?: string | null;
  eyebrow: string;
  title?: string | null;
  sub?: string | null;
  accent: string;
};

/** The head of a page: its words over the picture, or on the page when there is none. */
export function Cover({ picture, eyebrow, title, sub, accent }: CoverProps) {
  const words = (
    <Column gap={6} style={styles.words}>
      <Pill
        small
        outlined
        label={eyebrow}
        color={picture ? '#ffffff' : accent}
        style={picture ? styles.onPicture : null}
      />
      <Oswald role="heading" size={30} bold caps color={picture ? '#fff' : C.text}>
        {title}
      </Oswald>
      {sub ? <Txt color={picture ? C_DARK.text : C.mu}>{sub}</Txt> : null}
    </Column>
  );
  if (!picture) return words;
  return (
    <View style={styles.banner}>
      <SmartImage uri={picture} priority="high" style={StyleSheet.absoluteFill} />
      <Grad from="bottom" alpha={0.92} curve={1.2} style={StyleSheet.absoluteFill} />
      {words}
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    minHeight: 300,
    justifyContent: 'flex-end',
    padding: 16,
    borderRadius: T.radius.sheet,
    overflow: 'hidden',
    backgroundColor: C_DARK.bg3,
  },
  words: { alignItems: 'flex-start' },
  onPicture: { backgroundColor: '#00000066' },
});
