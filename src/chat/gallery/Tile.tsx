/*
 * Draws one photo or video as a pressable thumbnail of a given size. The layers lie in order over
 * the picture: a play mark, the length of a video, and during an upload a dark veil with a
 * spinner. Whether `progress` is present switches between the two states: with it the tile is
 * disabled and veiled, without it a press calls `onPress`.
 */
import { StyleSheet, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { Spinner } from '@/ui/Spinner';
import { ink } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { durationLabel } from '../attachments/labels';
import { LONG_PRESS_MS } from '../bubbleLook';
import { Pic } from './Pic';
import { type ShownFile } from './shownFile';
import { type TileSize } from './tiles';

type TileProps = {
  file: ShownFile;
  /**
   * Applied last in the style list, so it overrides any width or height from the shared styles.
   */
  size: TileSize;
  /** From 0 to 1, while the file is being uploaded. */
  progress?: number;
  /** One of a dense grid: a video is marked in the corner only. */
  compact?: boolean;
  onPress: () => void;
  onLongPress?: () => void;
};

/** A photo or a video that opens in the viewer. */
export function Tile({ file, size, progress, compact, onPress, onLongPress }: TileProps) {
  const isVideo = file.kind === 'video';
  // An upload that has just begun reports 0, so the test is against undefined and not for truth.
  const isUploading = progress !== undefined;
  // Without a known duration a compact video still gets a word in its corner, while a large one
  // shows no label, as it has the play mark.
  const length = durationLabel(file.durationS) || (compact ? 'видео' : '');
  // A video with neither preview nor local file gets no `Pic`, which would otherwise fall back to
  // `url` and load the video itself as an image. The percentage shows strictly between 0 and 1:
  // 0.426 reads 43%, while both ends show the spinner alone.
  return (
    <Pressable
      role="button"
      aria-label={isVideo ? 'Открыть видео' : 'Открыть фото'}
      disabled={isUploading}
      onPress={onPress}
      onLongPress={onLongPress}
      delayLongPress={LONG_PRESS_MS}
      style={[styles.tile, compact && styles.compact, size]}
    >
      {!isVideo || file.thumbUrl || file.uri ? <Pic file={file} /> : null}
      {isVideo && !isUploading && !compact ? (
        <View style={styles.play}>
          <Icon name="play" size={22} color="#fff" />
        </View>
      ) : null}
      {isVideo && length ? (
        <Row gap={3} style={styles.length}>
          {compact ? <Icon name="play" size={10} color="#fff" /> : null}
          <Txt kind="caption" color="#fff">
            {length}
          </Txt>
        </Row>
      ) : null}
      {isUploading ? (
        <View style={styles.veil}>
          <Spinner color="#fff" />
          {progress > 0 && progress < 1 ? (
            <Txt kind="caption" color="#fff">{`${Math.round(progress * 100)}%`}</Txt>
          ) : null}
        </View>
      ) : null}
    </Pressable>
  );
}

/**
 * `as const` keeps the literal types, which the style typings need once this is spread into them.
 */
const centred = { alignItems: 'center', justifyContent: 'center' } as const;

const styles = StyleSheet.create({
  tile: { ...centred, borderRadius: 12, overflow: 'hidden', backgroundColor: ink(0.1) },
  compact: { borderRadius: 6 },
  play: {
    ...centred,
    width: 44,
    height: 44,
    paddingLeft: 3,
    borderRadius: 22,
    backgroundColor: 'rgba(0,0,0,0.5)',
  },
  length: {
    position: 'absolute',
    left: 6,
    bottom: 6,
    paddingHorizontal: 6,
    paddingVertical: 1,
    borderRadius: 9,
    backgroundColor: 'rgba(0,0,0,0.6)',
  },
  veil: { ...StyleSheet.absoluteFill, ...centred, gap: 6, backgroundColor: 'rgba(0,0,0,0.45)' },
});
