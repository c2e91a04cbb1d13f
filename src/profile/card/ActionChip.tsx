import { StyleSheet } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon, type IconName } from '@/ui/Icon';
import { C, ink, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

type ActionChipProps = { label: string; icon?: IconName; onPress: () => void; accent?: boolean };

export const ActionChip = ({ label, icon = 'chevron-forward', onPress, accent }: ActionChipProps) => (
  <Pressable
    role="button"
    aria-label={label}
    hitSlop={10}
    onPress={onPress}
    style={({ pressed }) => [styles.chip, accent && styles.accent, pressed && styles.pressed]}
  >
    <Txt kind="caption" weight="700" color={accent ? C.accTxt : C.mu}>
      {label}
    </Txt>
    <Icon name={icon} size={11} color={accent ? C.accTxt : C.mu2} />
  </Pressable>
);

const styles = StyleSheet.create({
  chip: {
    minHeight: 28,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 10,
    borderRadius: T.radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: ink(0.1),
    backgroundColor: C.bg3,
  },
  accent: { borderColor: C.acc + '44', backgroundColor: C.acc + '12' },
  pressed: { opacity: 0.75 },
});
