import { type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { IconButton } from '@/ui/controls/IconButton';
import { Screen } from '@/ui/screen';
import { C_DARK } from '@/ui/theme';

type FullScreenProps = { onBack: () => void; open?: boolean; children: ReactNode };

/** A moving picture on black, with nothing over it but the way back. */
export function FullScreen({ onBack, open, children }: FullScreenProps) {
  const { top, left } = useSafeAreaInsets();
  return (
    <Screen bare open={open}>
      <View style={styles.stage}>{children}</View>
      <IconButton
        bare
        icon="chevron-back"
        label="Назад"
        color={C_DARK.text}
        onPress={onBack}
        style={[styles.back, { top: top + 8, left: left + 14 }]}
      />
    </Screen>
  );
}

/** A parameter of a route that is given twice counts by its first value. */
export const firstOf = (param?: string | string[]): string | undefined => [param].flat()[0];

const styles = StyleSheet.create({
  stage: { flex: 1, backgroundColor: '#000' },
  back: { position: 'absolute', backgroundColor: 'rgba(21,23,29,0.72)' },
});
