import { StyleSheet, View } from 'react-native';

import { Icon, type IconName } from '@/ui/Icon';
import { AVA_RADIUS } from '@/ui/media/Avatar';
import { SmartImage } from '@/ui/media/SmartImage';
import { CountBadge } from '@/ui/Pill';
import { C } from '@/ui/theme';

type ClubLogoProps = {
  url?: string | null;
  size?: number;
  /** In place of a missing picture. */
  icon?: IconName;
  /** A golden rim: the rider has a role there. */
  rim?: boolean;
  badge?: number | null;
};

export const ClubLogo = ({ url, size = 44, icon = 'people', rim, badge }: ClubLogoProps) => (
  <View>
    <View
      style={[styles.tile, { width: size, height: size, borderRadius: AVA_RADIUS(size) }, rim && styles.rim]}
    >
      {url ? (
        <SmartImage uri={url} style={StyleSheet.absoluteFill} />
      ) : (
        <Icon name={icon} size={Math.round(size * 0.45)} color={C.acc} />
      )}
    </View>
    <View style={styles.badge}>
      <CountBadge count={badge} />
    </View>
  </View>
);

const styles = StyleSheet.create({
  tile: {
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: C.brd,
    backgroundColor: C.acc + '14',
  },
  rim: { borderWidth: 2, borderColor: C.gold + '99' },
  badge: { position: 'absolute', top: -5, right: -6 },
});
