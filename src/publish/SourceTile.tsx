import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { Spinner } from '@/ui/Spinner';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

const ICONS = { Галерея: 'images-outline', Камера: 'camera-outline' } as const;

type SourceTileProps = {
  source: keyof typeof ICONS;
  onPress: () => void;
  busy?: boolean;
  disabled: boolean;
  style: StyleProp<ViewStyle>;
};

/** Where a photo or a video may come from. */
export const SourceTile = ({ source, onPress, busy, disabled, style }: SourceTileProps) => (
  <Pressable
    role="button"
    aria-label={source}
    disabled={disabled}
    onPress={() => onPress()}
    style={({ pressed }) => [styles.tile, style, (pressed || disabled) && styles.dim]}
  >
    {busy ? <Spinner /> : <Icon name={ICONS[source]} size={28} color={C.accTxt} />}
    <Txt kind="bodySm" weight="700" color={C.mu}>
      {source}
    </Txt>
  </Pressable>
);

const styles = StyleSheet.create({
  tile: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: C.brd2,
    borderRadius: T.radius.md,
    backgroundColor: C.bg2,
  },
  dim: { opacity: 0.6 },
});
