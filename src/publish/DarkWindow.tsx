import { type ReactNode } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Pressable } from '@/platform/screen/Pressable';
import { IconButton } from '@/ui/controls/IconButton';
import { useKeyboardInset } from '@/ui/keyboard';
import { Row } from '@/ui/layout';
import { SlideUpModal } from '@/ui/sheets/SlideUpModal';
import { Spinner } from '@/ui/Spinner';
import { C_DARK } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

export const useWindowTop = (): number => Math.max(54, useSafeAreaInsets().top);

type DoneProps = { onDone: () => void; busy?: boolean; disabled?: boolean };

export const DoneButton = ({ onDone, busy, disabled }: DoneProps) => (
  <Pressable
    role="button"
    aria-label="Готово"
    aria-busy={busy}
    disabled={busy || disabled}
    onPress={() => onDone()}
    style={[styles.side, styles.done, disabled && styles.dim]}
  >
    {busy ? (
      <Spinner />
    ) : (
      <Txt kind="h1" color={C_DARK.accTxt} maxFontSizeMultiplier={1.2}>
        Готово
      </Txt>
    )}
  </Pressable>
);

type DarkWindowProps = DoneProps & {
  /** A text, or tools in its place. */
  title: ReactNode;
  hint?: string;
  onCancel: () => void;
  children: ReactNode;
  /** Lies over all of it, and ends at the keyboard. */
  cover?: ReactNode;
};

/** The black window in which a picture is worked on, in both appearances. Its caller removes it. */
export function DarkWindow({ title, hint, onCancel, children, cover, ...done }: DarkWindowProps) {
  const paddingTop = useWindowTop();
  const paddingBottom = Math.max(useSafeAreaInsets().bottom, 12);
  const keyboard = useKeyboardInset();
  return (
    <SlideUpModal visible onClose={onCancel} backgroundColor="#000">
      <StatusBar barStyle="light-content" />
      {/* The picture stays where it is when the keyboard comes. */}
      <View
        collapsable={false} // or hiding it would take the picture out of its window for a moment
        aria-hidden={Boolean(cover)}
        style={{ flex: 1, paddingTop, paddingBottom, marginBottom: -keyboard }}
      >
        <Row gap={0} style={[styles.header, cover ? styles.covered : null]}>
          <View style={styles.side}>
            <IconButton bare icon="close" label="Отмена" size={48} color="#fff" onPress={onCancel} />
          </View>
          <Row grow gap={6} style={styles.middle}>
            {typeof title === 'string' ? (
              <Txt role="heading" kind="h1" color="#fff">
                {title}
              </Txt>
            ) : (
              title
            )}
          </Row>
          <DoneButton {...done} />
        </Row>
        {children}
        {hint ? (
          <Txt kind="bodySm" color={C_DARK.mu} center style={styles.hint}>
            {hint}
          </Txt>
        ) : null}
      </View>
      {cover}
    </SlideUpModal>
  );
}

const styles = StyleSheet.create({
  header: { paddingHorizontal: 6 },
  covered: { opacity: 0 },
  side: { minWidth: 80, height: 48 },
  middle: { justifyContent: 'center' },
  done: { alignItems: 'flex-end', justifyContent: 'center', paddingRight: 10 },
  dim: { opacity: 0.4 },
  hint: { paddingHorizontal: 16, paddingVertical: 12, flexShrink: 0 },
});
