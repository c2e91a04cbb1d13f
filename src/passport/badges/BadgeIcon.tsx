import { StyleSheet, View } from 'react-native';

import { SmartImage } from '@/ui/media/SmartImage';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Badge } from './badge';

/** The name under a badge or a medal. */
export const BadgeLabel = ({ children, dim }: { children?: string | null; dim?: boolean }) => (
  <Txt kind="micro" weight="800" color={dim ? C.mu2 : C.text} center lines={2} style={styles.label}>
    {children}
  </Txt>
);

type BadgeIconProps = {
  badge?: Pick<Badge, 'title' | 'iconUrl'> | null;
  size?: number;
  label?: boolean;
  dim?: boolean;
};

export function BadgeIcon({ badge, size = 72, label = true, dim = false }: BadgeIconProps) {
  if (!badge) return null;
  return (
    <View style={[styles.column, { width: size + 8 }]}>
      <SmartImage
        uri={badge.iconUrl}
        fit="contain"
        style={{ width: size, height: size, opacity: dim ? 0.55 : 1 }}
      />
      {label ? <BadgeLabel dim={dim}>{badge.title}</BadgeLabel> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { alignItems: 'center' },
  label: { marginTop: 5, fontSize: 9.5, textTransform: 'uppercase' },
});
