import { createContext, type ReactNode, useContext, useEffect, useEffectEvent, useState } from 'react';
import { Modal } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';

import { overlay } from '@/platform/screen/overlay';

import { Coverable } from '../Cover';
import { useKeyboardInset } from '../keyboard';
import { receiverStack } from './receivers';

type Layers = ReturnType<typeof receiverStack<() => void>>;
const WindowLayers = createContext<Layers | null>(null);

/**
 * Closes an open overlay on the phone's back button or the browser's Escape key, the one on top first. In a modal
 * window the window hears these keys and passes them on.
 */
export function useDismissKey(open: boolean, close: () => void) {
  const layers = useContext(WindowLayers);
  const onKey = useEffectEvent(close);
  useEffect(() => {
    if (!open) return;
    return layers ? layers.add(() => onKey()) : overlay.onDismissKey(() => onKey());
  }, [open, layers]);
}

type ModalWindowProps = {
  /** The back button, when nothing inside the window wants it. */
  onClose?: () => void;
  /** What a screen reader calls it. */
  label?: string;
  children: ReactNode;
  /** Drawn above the children and not moved by the keyboard: the window's host for sheets and toasts. */
  host?: ReactNode;
};

/** A window above everything, with what views inside it rely on: gestures, the back button, room for the keyboard. */
export function ModalWindow({ onClose, label = 'Окно', children, host }: ModalWindowProps) {
  const [layers] = useState<Layers>(receiverStack);
  const keyboard = useKeyboardInset();
  return (
    <Modal
      aria-label={label}
      visible
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      animationType="none"
      onRequestClose={() => (layers.top() ?? onClose)?.()}
    >
      <GestureHandlerRootView style={{ flex: 1 }}>
        <WindowLayers value={layers}>
          <Coverable over={host} style={{ flex: 1, marginBottom: keyboard }}>
            {children}
          </Coverable>
        </WindowLayers>
      </GestureHandlerRootView>
    </Modal>
  );
}
