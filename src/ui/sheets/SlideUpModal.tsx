import { type ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';

import { Held, usePresence, useSlideIn } from '../entrance';
import { C } from '../theme';
import { ActionSheetHost } from './ActionSheetHost';
import { useSheetOnScreen } from './afterSheet';
import { ModalWindow } from './ModalWindow';

type SlideUpModalProps = {
  visible: boolean;
  /** The back button. */
  onClose: () => void;
  children: ReactNode;
  backgroundColor?: string;
};

/** A full screen that slides up over the one below: a map to pick a place on, an editor. Sheets and toasts show above. */
export function SlideUpModal({ visible, ...screen }: SlideUpModalProps) {
  const { present, onLeft } = usePresence(visible);
  return present ? <Screen {...screen} open={visible} onLeft={onLeft} /> : null;
}

type ScreenProps = Omit<SlideUpModalProps, 'visible'> & { open: boolean; onLeft: () => void };

function Screen({ open, onLeft, onClose, children, backgroundColor = C.bg }: ScreenProps) {
  useSheetOnScreen();
  const { slide } = useSlideIn(open, onLeft);
  return (
    <ModalWindow onClose={open ? onClose : undefined} host={open ? <ActionSheetHost inline /> : null}>
      <Animated.View style={[styles.fill, { backgroundColor }, slide]}>
        <Held hold={!open}>{children}</Held>
      </Animated.View>
    </ModalWindow>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
