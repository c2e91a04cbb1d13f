import { StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Button } from '@/ui/controls/Button';
import { Icon, type IconName } from '@/ui/Icon';
import { Column } from '@/ui/layout';
import { C, C_DARK, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

type NoticeProps = {
  icon: IconName;
  title: string;
  text: string;
  button: string;
  onPress: () => void;
  /** On the scanner's black. */
  dark?: boolean;
};

/** Why nothing is scanned, and what to do about it. */
export function Notice({ icon, title, text, button, onPress, dark }: NoticeProps) {
  const colors = dark ? C_DARK : C;
  return (
    <Column grow gap={T.space.md} style={[styles.notice, { paddingTop: useSafeAreaInsets().top }]}>
      <Icon name={icon} size={48} color={colors.mu} />
      <Txt role="heading" kind="title" color={colors.text} center>
        {title}
      </Txt>
      <Txt color={colors.mu} center>
        {text}
      </Txt>
      <Button label={button} onPress={onPress} style={styles.button} />
    </Column>
  );
}

const styles = StyleSheet.create({
  notice: { alignItems: 'center', justifyContent: 'center', paddingHorizontal: T.space.h1 },
  button: { marginTop: T.space.sm, paddingHorizontal: T.space.xxl },
});
