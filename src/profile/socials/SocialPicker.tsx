import { StyleSheet } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Row } from '@/ui/layout';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { Txt } from '@/ui/Txt';

import { field } from '../card/fieldStyles';
import { SocialTile } from './SocialGlyph';
import { type Social } from './socials';

type SocialPickerProps = {
  visible: boolean;
  socials: readonly Social[];
  onPick: (platform: string) => void;
  onClose: () => void;
};

export const SocialPicker = ({ visible, socials, onPick, onClose }: SocialPickerProps) => (
  <AppSheet visible={visible} title="Куда ведём" scroll maxHeightPct={0.7} onClose={onClose}>
    <Row wrap gap={0} style={styles.grid}>
      {socials.map(({ key, label }) => (
        <Pressable
          key={key}
          role="button"
          onPress={() => onPick(key)}
          style={({ pressed }) => [styles.cell, pressed && field.pressed]}
        >
          <SocialTile platform={key} size={52} />
          <Txt kind="caption" lines={1}>
            {label}
          </Txt>
        </Pressable>
      ))}
    </Row>
  </AppSheet>
);

const styles = StyleSheet.create({
  grid: { paddingHorizontal: 12 },
  cell: { width: '33.33%', alignItems: 'center', gap: 6, paddingVertical: 10 },
});
