import { StyleSheet, View } from 'react-native';

import { type IconName } from '@/ui/Icon';
import { ListRow } from '@/ui/ListRow';
import { C } from '@/ui/theme';

type SheetRowProps = {
  icon: IconName;
  label: string;
  sub?: string;
  onPress: () => void;
  danger?: boolean;
  disabled?: boolean;
  last?: boolean;
};

export const SheetRow = ({ label, danger, last, ...row }: SheetRowProps) => (
  <View style={last ? null : styles.ruled}>
    <ListRow
      oneLine
      {...row}
      title={label}
      spoken={label}
      color={danger ? C.acc : C.mu}
      titleColor={danger ? C.accTxt : undefined}
      right={null}
    />
  </View>
);

const styles = StyleSheet.create({ ruled: { borderBottomWidth: 1, borderBottomColor: C.brd } });
