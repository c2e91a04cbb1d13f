/*
 * Lets the user choose a still of a video as its cover. `findFrames` delivers the stills one by
 * one, the strip fills as they come, and the selected one is shown large with its time. Nothing
 * leaves the window until it is confirmed; then `onDone` gets the picture's uri together with its
 * second.
 */
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { mmss } from '@/core/time/mmss';
import { OverlayChip } from '@/feed/card/OverlayChip';
import { Pressable } from '@/platform/screen/Pressable';
import { SmartImage } from '@/ui/media/SmartImage';
import { Spinner } from '@/ui/Spinner';
import { C_DARK } from '@/ui/theme';

import { DarkWindow } from '../DarkWindow';
import { type Cover, findFrames, type Frame, FRAMES, nearestFrame } from './covers';

type CoverPickerProps = {
  uri: string;
  durationSec?: number | null;
  /** Of the cover that was chosen before. */
  initialTime?: number | null;
  onDone: (cover: Cover) => void;
  onCancel: () => void;
};

export function CoverPicker({ uri, durationSec, initialTime, onDone, onCancel }: CoverPickerProps) {
  // `frames` is replaced by a longer list after each still found. `isAll` turns true when the
  // search ends, even with fewer than `FRAMES` stills, and then the blank places in the strip go
  // away.
  const [{ frames, isAll }, setFound] = useState({ frames: [] as Frame[], isAll: false });
  const [tapped, setTapped] = useState<Frame | null>(null);
  // `findFrames` returns its own stop function, which serves as the effect's cleanup: after
  // closing, or when the video changes, a still that arrives late is dropped instead of being set
  // as state.
  useEffect(
    () => findFrames(uri, durationSec, (frames, isAll) => setFound({ frames, isAll })),
    [uri, durationSec],
  );

  // Waits for the whole search, or the selection would jump as nearer stills arrive. The length
  // check is needed because `nearestFrame` reduces without a starting value and throws on an empty
  // list. For an 80 second video the stills lie at 5, 15, 25, 35 seconds and so on, so an earlier
  // time of 37 selects the one at 35.
  const earlier =
    isAll && initialTime != null && frames.length > 0 ? nearestFrame(frames, initialTime) : null;
  // A tap wins over the earlier cover, and that over the first still. Comparing by identity works
  // because `findFrames` carries the same frame objects into each longer list; a tapped frame that
  // is no longer in the list is ignored.
  const selected = frames.find((frame) => frame === tapped) ?? earlier ?? frames[0];

  return (
    <DarkWindow
      title="Обложка"
      hint="Выберите кадр — он станет обложкой видео в ленте"
      disabled={!selected}
      onDone={() => selected && onDone({ thumbUri: selected.uri, thumbTime: selected.sec })}
      onCancel={onCancel}
    >
      <View style={styles.stage}>
        {selected ? (
          <>
            <SmartImage uri={selected.uri} fit="contain" style={StyleSheet.absoluteFill} />
            <OverlayChip text={mmss(selected.sec)} style={styles.time} />
          </>
        ) : (
          <Spinner color="#fff" />
        )}
      </View>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        style={styles.strip}
        contentContainerStyle={styles.row}
      >
        {frames.map((frame) => (
          <Pressable
            key={frame.sec}
            role="button"
            aria-label={`Кадр ${mmss(frame.sec)}`}
            aria-selected={frame === selected}
            onPress={() => setTapped(frame)}
            style={[styles.frame, frame === selected && styles.selected]}
          >
            <SmartImage uri={frame.uri} style={StyleSheet.absoluteFill} />
          </Pressable>
        ))}
        {Array.from({ length: isAll ? 0 : FRAMES - frames.length }, (_, i) => (
          <View key={i} style={styles.frame} />
        ))}
      </ScrollView>
    </DarkWindow>
  );
}

const styles = StyleSheet.create({
  stage: { flex: 1, margin: 16, alignItems: 'center', justifyContent: 'center' },
  time: { position: 'absolute', right: 8, bottom: 8 },
  strip: { flexGrow: 0, flexShrink: 0 },
  row: { gap: 6, paddingHorizontal: 16 },
  frame: {
    width: 64,
    height: 64,
    overflow: 'hidden',
    borderRadius: 8,
    backgroundColor: 'rgba(255,255,255,0.08)',
  },
  selected: { borderWidth: 3, borderColor: C_DARK.acc },
});
