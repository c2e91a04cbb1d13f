import { type ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

/** Earned awards side by side. It reaches the screen's edges, past the page's margins. */
export const Shelf = ({ children }: { children: ReactNode }) => (
  <ScrollView
    horizontal
    showsHorizontalScrollIndicator={false}
    style={styles.shelf}
    contentContainerStyle={styles.row}
  >
    {children}
  </ScrollView>
);

const styles = StyleSheet.create({
  shelf: { flexGrow: 0, marginHorizontal: -16 },
  row: { gap: 8, paddingHorizontal: 16, paddingVertical: 4 },
});
