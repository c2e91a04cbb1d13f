import { type ComponentProps, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useGoBack } from '@/core/links/goBack';

import { Drafts, useDrafts } from '../form/drafts';
import { ScreenHeader } from '../form/frame';
import { useLeaveForm } from '../form/leave';
import { KeyboardSafeBar } from '../keyboard';
import { C } from '../theme';
import { Screen, type ScreenProps } from './Screen';
import { ScreenScroll, type ScreenScrollProps } from './ScreenScroll';

type FormScreenProps = Omit<ScreenProps, 'tab' | 'bare'> &
  Pick<ScreenScrollProps, 'scrollRef' | 'onRefresh'> & {
    /** With it, the header's button and the phone's ask before the form is left. */
    changed: boolean;
    warning?: string;
    /** `onBack` has a question of its own: the phone's button goes there too. */
    asks?: boolean;
    /** The header of a long form in place of the usual one: its title in the middle, beside an icon. */
    head?: Pick<ComponentProps<typeof ScreenHeader>, 'icon' | 'accent' | 'backLabel'>;
    /** Stays below the header: an `AnchorBar`. */
    top?: ReactNode;
    /** Stays above the keyboard, in a row: a `Cta`, and a `SecondaryBtn` beside it. */
    footer?: ReactNode;
  };

export function FormScreen({
  changed,
  warning,
  asks,
  head,
  top,
  footer,
  scrollRef,
  onRefresh,
  onBack,
  children,
  ...screen
}: FormScreenProps) {
  const insets = useSafeAreaInsets();
  const goBack = useGoBack(screen.fallback);
  const [drafts, losses] = useDrafts();
  const leave = useLeaveForm(
    changed || losses.length > 0,
    onBack ?? goBack,
    changed ? warning : losses.join(' '),
    asks,
  );
  return (
    <Screen {...screen} bare={Boolean(head)} onBack={leave}>
      {head ? (
        <View style={{ paddingTop: insets.top }}>
          <ScreenHeader {...head} title={String(screen.title)} right={screen.right} onBack={leave} />
        </View>
      ) : null}
      {top}
      <ScreenScroll
        gap={0}
        scrollRef={scrollRef}
        onRefresh={onRefresh}
        contentContainerStyle={footer ? styles.aboveFooter : null}
      >
        <Drafts value={drafts}>{children}</Drafts>
      </ScreenScroll>
      {footer ? (
        <KeyboardSafeBar minPad={12} style={styles.footer}>
          {footer}
        </KeyboardSafeBar>
      ) : null}
    </Screen>
  );
}

const styles = StyleSheet.create({
  aboveFooter: { paddingBottom: 16 }, // the footer makes the room for the keyboard
  footer: {
    flexDirection: 'row',
    gap: 9,
    paddingHorizontal: 16,
    paddingTop: 12,
    borderTopWidth: 1,
    borderTopColor: C.brd,
    backgroundColor: C.bg2,
  },
});
