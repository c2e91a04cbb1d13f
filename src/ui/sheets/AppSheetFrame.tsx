import { type ReactNode, type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector, GestureHandlerRootView } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { overlay } from '@/platform/screen/overlay';
import { Pressable } from '@/platform/screen/Pressable';

import { useCover } from '../Cover';
import { Held, usePresence, useSlideIn } from '../entrance';
import { useKeyboardInset } from '../keyboard';
import { C, ink, M, SCHEME, T } from '../theme';
import { useSheetOnScreen } from './afterSheet';
import { ModalWindow, useDismissKey } from './ModalWindow';
import { type SheetScroll } from './reveal';
import { SheetHeading } from './SheetHeading';
import { useSheetSwipeFull } from './useSheetSwipe';

export type SheetProps = {
  visible: boolean;
  /** The user wants it closed: a tap beside it, the back button, a drag down. */
  onClose: () => void;
  children: ReactNode;
  title?: string;
  /** Stays in sight above content that scrolls. */
  head?: ReactNode;
  /** A tap beside the sheet does not close it. */
  ignoresBackdrop?: boolean;
  /** The content scrolls. */
  scroll?: boolean;
  /** From `useReveal`. */
  scrollRef?: Ref<SheetScroll>;
  /** False for content that is dragged itself, as a map or a long list: then only the sheet's top drags the sheet. */
  contentPan?: boolean;
  backgroundColor?: string;
  /** For a ground that is dark in both appearances. */
  handleColor?: string;
  /** Greatest height as a share of the window. */
  maxHeightPct?: number;
  /** A fixed height instead: "88%" of the window. */
  snapTo?: `${number}%`;
  /** Drawn over the surrounding view instead of in a modal window of its own. */
  inline?: boolean;
};

type PanelProps = Omit<SheetProps, 'visible'> & { open: boolean; onLeft: () => void };

function Panel({ open, onClose, onLeft, children, title, inline, snapTo, ...look }: PanelProps) {
  const { scroll, scrollRef, contentPan, backgroundColor = C.bg2, maxHeightPct = 0.92 } = look;
  const insets = useSafeAreaInsets();
  const keyboard = useKeyboardInset();
  const sheet = useRef<View>(null);
  const swipe = useSheetSwipeFull(onClose, contentPan);
  const { dragStyle, offset, gesture, listRef, listGesture, onScroll } = swipe;
  const { shown, slide } = useSlideIn(open, onLeft, offset);

  useDismissKey(open, onClose);
  useCover(open && inline);
  useSheetOnScreen();
  useImperativeHandle(
    scrollRef,
    () => (y) => (y === undefined ? listRef.current?.scrollToEnd() : listRef.current?.scrollTo({ y })),
    [listRef],
  );

  // The second tap of a double one lands beside the sheet that the first has opened.
  const [hasArrived, setArrived] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setArrived(true), M.dur.sheet);
    return () => clearTimeout(timer);
  }, []);

  useEffect(() => {
    if (!sheet.current) return;
    const giveFocusBack = overlay.takeFocus(sheet.current);
    const letPull = overlay.keepPullDown(sheet.current);
    return () => {
      letPull();
      giveFocusBack();
    };
  }, []);

  const backdrop = useAnimatedStyle(() => ({ opacity: shown.get() * Math.max(0, 1 - offset.get() / 500) }));

  const tall = snapTo ? { height: snapTo } : { maxHeight: `${Math.round(maxHeightPct * 100)}%` as const };
  // In a modal window the sheet already stands on the keyboard.
  const covered = inline ? keyboard : 0;
  const margin = (keyboard > 0 ? 0 : insets.bottom) + 16;
  const content = (
    <Held hold={!open}>
      {title ? <SheetHeading style={styles.title}>{title}</SheetHeading> : null}
      {children}
    </Held>
  );

  return (
    <GestureHandlerRootView
      style={[StyleSheet.absoluteFill, styles.window]}
      pointerEvents={open ? 'auto' : 'none'}
    >
      {/* Before the backdrop, so that a screen reader begins with the sheet. */}
      <Animated.View style={[styles.place, tall, slide]}>
        <GestureDetector gesture={gesture}>
          <Animated.View
            ref={sheet}
            role={inline ? 'dialog' : undefined} // the modal window is one already
            aria-modal={inline || undefined}
            aria-label={inline ? (title ?? 'Окно') : undefined}
            tabIndex={-1}
            style={[
              styles.sheet,
              snapTo && styles.fill,
              { backgroundColor, paddingBottom: covered + (scroll ? 0 : margin) },
              dragStyle,
            ]}
          >
            <View style={[styles.handle, { backgroundColor: look.handleColor ?? ink(0.28) }]} />
            {look.head}
            {scroll ? (
              <GestureDetector gesture={listGesture}>
                <Animated.ScrollView
                  ref={listRef}
                  onScroll={onScroll}
                  scrollEventThrottle={16}
                  keyboardShouldPersistTaps="handled"
                  overScrollMode="never"
                  style={styles.list}
                  contentContainerStyle={{ paddingBottom: margin }}
                >
                  {content}
                </Animated.ScrollView>
              </GestureDetector>
            ) : (
              content
            )}
          </Animated.View>
        </GestureDetector>
      </Animated.View>
      <Animated.View style={[StyleSheet.absoluteFill, styles.backdrop, backdrop]}>
        {look.ignoresBackdrop ? null : (
          <Pressable
            role="button"
            aria-label="Закрыть"
            disabled={!hasArrived}
            onPress={onClose}
            style={styles.fill}
          />
        )}
      </Animated.View>
    </GestureHandlerRootView>
  );
}

/** The sheet without a host of its own. Views use `AppSheet`; the host itself is drawn with this one. */
export function SheetFrame({ visible, host, ...sheet }: SheetProps & { host?: ReactNode }) {
  const { present, onLeft } = usePresence(visible);
  if (!present) return null;

  const panel = <Panel {...sheet} open={visible} onLeft={onLeft} />;
  if (sheet.inline) return panel;
  // The host leaves at once, so that the next request goes to a host that stays.
  return (
    <ModalWindow label={sheet.title} host={visible ? host : null}>
      {panel}
    </ModalWindow>
  );
}

const styles = StyleSheet.create({
  window: { justifyContent: 'flex-end', alignItems: 'center' },
  fill: { flex: 1 },
  backdrop: { backgroundColor: 'rgba(0,0,0,0.6)' },
  place: { width: '100%', maxWidth: 560, zIndex: 1 },
  sheet: {
    flexShrink: 1,
    paddingTop: 8,
    borderTopLeftRadius: T.radius.sheet,
    borderTopRightRadius: T.radius.sheet,
    outlineStyle: 'solid', // a browser's own ring ignores the width
    outlineWidth: 0,
  },
  handle: {
    width: 40,
    height: 4,
    borderRadius: 2,
    marginVertical: 6,
    alignSelf: 'center',
  },
  list: { flexGrow: 0, flexShrink: 1 },
  title: {
    marginTop: 4,
    marginBottom: 12,
    paddingHorizontal: 16,
    fontSize: 16,
    fontWeight: '800',
    textAlign: 'center',
    color: SCHEME === 'dark' ? '#fff' : C.text,
  },
});
