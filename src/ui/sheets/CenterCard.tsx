import { type ReactNode, useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';

import { C, M, T } from '../theme';
import { ActionSheetHost } from './ActionSheetHost';
import { ModalWindow } from './ModalWindow';
import { SheetHeading } from './SheetHeading';
import { TapShield } from './TapShield';

/** A card in the middle of a dimmed screen, for as long as it is mounted. A tap beside it does not close it. */
export function CenterCard({
  title,
  onClose,
  unasked,
  children,
}: {
  title: string;
  onClose: () => void;
  /** Opens by itself, where a finger may be tapping: it takes no touch at first. */
  unasked?: boolean;
  children: ReactNode;
}) {
  const shown = useSharedValue(0);
  useEffect(() => shown.set(withTiming(1, { duration: M.dur.fast })), [shown]);
  const fading = useAnimatedStyle(() => ({ opacity: shown.get() }));
  return (
    <ModalWindow
      label={title}
      onClose={onClose}
      host={
        <>
          {unasked ? <TapShield /> : null}
          <ActionSheetHost inline />
        </>
      }
    >
      <Animated.View style={[styles.scrim, fading]}>
        <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.middle}>
          <View style={styles.card}>
            <SheetHeading style={styles.title}>{title}</SheetHeading>
            {children}
          </View>
        </ScrollView>
      </Animated.View>
    </ModalWindow>
  );
}

const styles = StyleSheet.create({
  scrim: { flex: 1, backgroundColor: T.color.scrim },
  middle: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: 20 },
  card: {
    width: '100%',
    maxWidth: 420,
    gap: 10,
    padding: 18,
    borderRadius: T.radius.sheet,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: C.bg2,
  },
  title: { ...T.text.h1, color: C.text },
});
