/*
 * Offers to save or share the viewer's current file and shows the outcome in a short note above
 * the buttons. Both actions get `say`, which puts their messages into `note`; an effect clears it
 * after a while. A file without `url`, such as the empty one the pager passes when it has none,
 * gets no buttons.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon, type IconName } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { Txt } from '@/ui/Txt';

import { saveToGallery, type Say, shareFile } from './saving';
import { type ShownFile } from './shownFile';

const NOTE_MS = 2600;
export const OVER_PICTURE = 'rgba(40,40,44,0.85)';

/** The foot of the viewer: saving and sharing, and how they went. */
export function ViewerActions({ file }: { file: ShownFile }) {
  const { bottom } = useSafeAreaInsets();
  const [note, setNote] = useState<{ text: string; tone: string } | null>(null);
  // The cleanup stops the previous note's timer, so a new note gets its full time: one set 2000 ms
  // after another stays until 4600 ms, not 2600. It also runs on unmounting.
  useEffect(() => {
    if (!note) return;
    const timer = setTimeout(() => setNote(null), NOTE_MS);
    return () => clearTimeout(timer);
  }, [note]);
  // Each call makes a new object, so even a repeated text restarts the timer.
  const say: Say = (text, tone) => setNote({ text, tone });
  // The buttons end 62 points above the inset, 14 plus their height of 48, so a note at 76 clears
  // them by 14.
  return (
    <>
      {note ? (
        <Row
          accessible
          role="alert"
          aria-live="polite"
          style={[styles.line, styles.untouched, { bottom: bottom + 76 }]}
        >
          <Txt color="#fff" center style={[styles.note, note.tone === 'danger' && styles.danger]}>
            {note.text}
          </Txt>
        </Row>
      ) : null}
      {file.url ? (
        <View style={[styles.line, { bottom: bottom + 14 }]}>
          <Action
            icon="download-outline"
            label="Сохранить"
            spoken="Сохранить в галерею"
            onPress={() => void saveToGallery(file, say)}
          />
          <Action icon="share-social-outline" label="Поделиться" onPress={() => void shareFile(file, say)} />
        </View>
      ) : null}
    </>
  );
}

/**
 * `spoken` replaces the visible label for screen readers, where that alone says too little.
 */
type ActionProps = { icon: IconName; label: string; spoken?: string; onPress: () => void };

const Action = ({ icon, label, spoken = label, onPress }: ActionProps) => (
  <Pressable
    role="button"
    aria-label={spoken}
    onPress={onPress}
    style={({ pressed }) => [styles.action, pressed && styles.pressed]}
  >
    <Icon name={icon} size={19} color="#fff" />
    <Txt weight="700" color="#fff">
      {label}
    </Txt>
  </Pressable>
);

/**
 * `box-none` leaves the empty parts of the full-width strip open to touches, so a swipe can still
 * begin there.
 */
const styles = StyleSheet.create({
  line: {
    position: 'absolute',
    left: 20,
    right: 20,
    flexDirection: 'row',
    justifyContent: 'center',
    gap: 12,
    pointerEvents: 'box-none',
  },
  untouched: { pointerEvents: 'none' },
  note: {
    paddingHorizontal: 14,
    paddingVertical: 9,
    borderRadius: 12,
    overflow: 'hidden',
    backgroundColor: OVER_PICTURE,
  },
  danger: { backgroundColor: '#b3261e' },
  action: {
    height: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 14,
    borderRadius: 24,
    backgroundColor: OVER_PICTURE,
  },
  pressed: { opacity: 0.7 },
});
