/*
 * Shows a modal list under the status pill from which the rider picks what the recording is for.
 * ContextPicker decides whether the window exists, PickerWindow fades and places it, and
 * ContextList draws a personal ride followed by today's events. The window can outlive `open`:
 * while it fades out it ignores touches and holds its content. A pick or a close is just reported;
 * the parent has to change `open`.
 */
import { useEffect } from 'react';
import { ScrollView, StyleSheet, Text } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { type MyEventsEntry } from '@/events/records/event';
import { Pressable } from '@/platform/screen/Pressable';
import { Held, usePresence, useSlideIn } from '@/ui/entrance';
import { Icon } from '@/ui/Icon';
import { ActionSheetHost } from '@/ui/sheets';
import { ModalWindow } from '@/ui/sheets/ModalWindow';
import { C, ink, T } from '@/ui/theme';

import { contextOfEvent, PERSONAL } from '../context';
import { type RideContext } from '../state';
import { PILL_HEIGHT } from './StatusPill';

type PickerProps = {
  open: boolean;
  /**
   * May be empty; the personal ride is still offered.
   */
  today: readonly MyEventsEntry[];
  /** What is recorded for now. */
  chosen: string | null;
  /**
   * Gets the whole context, not just its id. The list does not close by itself.
   */
  onPick: (context: RideContext) => void;
  /**
   * A request from the backdrop or the window; the list begins to leave once `open` turns false.
   */
  onClose: () => void;
  /** The list has left the screen, and its window with it. */
  onGone: () => void;
};

/** What to record for: hangs below the pill. */
export function ContextPicker({ open, ...picker }: PickerProps) {
  // `present` rather than `open` governs mounting, or the fade out would be cut off.
  const { present, onLeft } = usePresence(open);
  return present ? <PickerWindow {...picker} open={open} onLeft={onLeft} /> : null;
}

function PickerWindow({ open, onLeft, onGone, onClose, ...list }: PickerProps & { onLeft: () => void }) {
  const insets = useSafeAreaInsets();
  const { shown } = useSlideIn(open, onLeft);
  const fade = useAnimatedStyle(() => ({ opacity: shown.get() }));
  // Returns `onGone` as the effect's cleanup, so it runs on unmount. It would also run if a
  // different function were passed, so the parent should keep it the same between renders.
  useEffect(() => onGone, [onGone]);
  // With a top inset of 47 the list starts at 47 + 56 + 20 = 123 px.
  const place = { top: insets.top + PILL_HEIGHT + 20, left: insets.left + 14, bottom: insets.bottom + 14 };
  return (
    <ModalWindow onClose={onClose} host={open ? <ActionSheetHost inline /> : null}>
      <Animated.View style={[styles.fill, fade]} pointerEvents={open ? 'auto' : 'none'}>
        <Pressable role="button" aria-label="Закрыть" onPress={onClose} style={styles.backdrop} />
        <Animated.View style={[styles.place, place]}>
          <Held hold={!open}>
            <ContextList {...list} />
          </Held>
        </Animated.View>
      </Animated.View>
    </ModalWindow>
  );
}

function ContextList({ today, chosen, onPick }: Pick<PickerProps, 'today' | 'chosen' | 'onPick'>) {
  return (
    <ScrollView bounces={false} style={styles.card}>
      <Text role="heading" style={styles.heading}>
        Записывать для
      </Text>
      {[PERSONAL, ...today.map(contextOfEvent)].map((context) => {
        // A personal ride has no event id, so a null `chosen` marks its row.
        const isChosen = context.eventId === chosen;
        return (
          <Pressable
            key={context.eventId ?? ''}
            role="button"
            aria-selected={isChosen}
            onPress={() => onPick(context)}
            style={({ pressed }) => [styles.row, (isChosen || pressed) && styles.chosen]}
          >
            <Icon name={context.eventId ? 'flag' : 'person'} size={20} color={isChosen ? C.accTxt : C.mu} />
            <Text numberOfLines={1} style={[styles.title, isChosen && { color: C.accTxt }]}>
              {context.title}
            </Text>
            {isChosen ? <Icon name="checkmark" size={22} color={C.accTxt} /> : null}
          </Pressable>
        );
      })}
    </ScrollView>
  );
}

/**
 * `place` is `box-none`: a touch beside the card falls through it to the backdrop and closes the
 * list.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  backdrop: { ...StyleSheet.absoluteFill, backgroundColor: 'rgba(0,0,0,0.45)' },
  place: { position: 'absolute', right: 14, maxWidth: 380, pointerEvents: 'box-none' },
  card: {
    flexGrow: 0,
    borderRadius: T.radius.lg,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: C.bg2,
  },
  heading: { ...T.text.label, color: C.mu, paddingHorizontal: 16, paddingTop: 14, paddingBottom: 6 },
  row: {
    minHeight: 60,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderTopColor: C.brd,
  },
  chosen: { backgroundColor: ink(0.06) },
  title: { ...T.text.h2, flex: 1, color: C.text },
});
