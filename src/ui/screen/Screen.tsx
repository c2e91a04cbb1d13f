import { createContext, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useGoBack } from '@/core/links/goBack';
import { useRequireAuth } from '@/core/session/session';

import { AppBackground } from '../backdrop/AppBackground';
import { C } from '../theme';
import { Header, type HeaderProps } from './Header';

/** The name of the tab that a view stands in, as the dock knows it. */
export const TabName = createContext<string | null>(null);

export type ScreenProps = HeaderProps & {
  /** For a tab, its name: it has no way back, and its lists mind the dock. */
  tab?: string;
  /** Where "back" leads when the screen was opened by its address. */
  fallback?: string;
  onBack?: () => void;
  /** Opens without a token too. */
  open?: boolean;
  /** No header and no room for the status bar: for a screen that begins with a picture or a map. */
  bare?: boolean;
  children?: ReactNode;
};

function SignInGuard() {
  useRequireAuth();
  return null;
}

/** What every screen stands in. */
export function Screen({ tab, fallback, onBack, open, bare, children, ...header }: ScreenProps) {
  const { top, left, right } = useSafeAreaInsets();
  const goBack = useGoBack(fallback);
  return (
    <View style={[styles.screen, !bare && { paddingTop: top, paddingLeft: left, paddingRight: right }]}>
      <AppBackground />
      {open || tab ? null : <SignInGuard />}
      {bare ? null : <Header {...header} onBack={tab ? undefined : (onBack ?? goBack)} />}
      <TabName value={tab ?? null}>{children}</TabName>
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: C.bg } });
