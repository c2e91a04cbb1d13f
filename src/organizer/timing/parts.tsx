import { StyleSheet, View } from 'react-native';

import { Column, Row } from '@/ui/layout';
import { LoadFailed } from '@/ui/LoadFailed';
import { Spinner } from '@/ui/Spinner';
import { C, readable, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

// Small views that the screens of a race's course share.

/** A rider's start number, or the number of a checkpoint. */
export const NumberBox = ({ number, color }: { number?: number | string | null; color?: string }) => (
  <Column style={[styles.box, color ? { backgroundColor: color + '22' } : null]}>
    <Txt
      kind="h2"
      weight="900"
      color={color && readable(color)}
      maxFontSizeMultiplier={1.3}
      style={T.text.num}
    >
      {number ?? '—'}
    </Txt>
  </Column>
);

/** In the place of a whole body. */
export const Waiting = ({ label }: { label?: string }) => (
  <View style={styles.waiting}>
    <Spinner size="large" />
    {label ? <Txt color={C.mu}>{label}</Txt> : null}
  </View>
);

type NotLoadedProps = { error: unknown; loading: boolean; reload: () => Promise<void> };

/** In the place of a body whose first load is under way, or has failed. */
export const NotLoaded = ({ error, loading, reload }: NotLoadedProps) =>
  error ? <LoadFailed busy={loading} onRetry={() => void reload()} /> : <Waiting />;

/** In the place of a row of buttons. */
export const Working = ({ label }: { label: string }) => (
  <Row style={styles.working}>
    <Spinner />
    <Txt kind="bodySm" color={C.mu}>
      {label}
    </Txt>
  </Row>
);

export const Hint = ({ children, center }: { children: string; center?: boolean }) => (
  <Txt kind="bodySm" color={C.mu} center={center} style={center && styles.alone}>
    {children}
  </Txt>
);

/** The coloured left edge of a card. */
export const edged = (color: string) => ({ borderLeftWidth: 4, borderLeftColor: color });

const styles = StyleSheet.create({
  box: {
    minWidth: 40,
    height: 40,
    paddingHorizontal: 6,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: C.bg4,
  },
  waiting: { flex: 1, minHeight: 120, gap: 12, alignItems: 'center', justifyContent: 'center' },
  working: { minHeight: 48, justifyContent: 'center' },
  alone: { paddingVertical: 20 },
});
