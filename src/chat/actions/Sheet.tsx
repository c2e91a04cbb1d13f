import { type ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { Column } from '@/ui/layout';
import { AppSheet } from '@/ui/sheets/AppSheet';

export type SheetProps = { visible: boolean; onClose: () => void };

type Props = SheetProps & { title: string; children: ReactNode };

/** The tall sheet of a list with a button below. What is inside lives only while it is open. */
export const Sheet = ({ children, ...sheet }: Props) => (
  <AppSheet {...sheet} contentPan={false}>
    <Column gap={12} style={styles.content}>
      {children}
    </Column>
  </AppSheet>
);

const styles = StyleSheet.create({ content: { flexShrink: 1, minHeight: 240, paddingHorizontal: 16 } });
