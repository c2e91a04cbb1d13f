import { StyleSheet, View } from 'react-native';

import { type ChatAttachment } from '../records';
import { RoundBubble } from '../round/RoundBubble';
import { VoiceBubble } from '../voice/VoiceBubble';
import { FileRow } from './FileRow';
import { Tile } from './Tile';
import { isVisual, MEDIA_WIDTH, TILE_GAP, tileSizes } from './tiles';

type ChatMediaProps = {
  media: ChatAttachment[];
  /** It stands on the own bubble's colour. */
  mine: boolean;
  /** Only then a round video has a player: a phone has few decoders. */
  isSeen: boolean;
  /** `lid` → the uploaded fraction, for the files that are under way. */
  progress: Record<string, number> | null;
  /** The place among the photos and videos, as the viewer counts. */
  onOpen: (index: number) => void;
  onLongPress?: () => void;
};

const keyOf = (file: ChatAttachment, place: number) => ('lid' in file ? file.lid : (file.id ?? place));

/** All that is attached to one message. */
export function ChatMedia({ media, mine, isSeen, progress, onOpen, onLongPress }: ChatMediaProps) {
  const progressOf = (file: ChatAttachment) => ('lid' in file ? progress?.[file.lid] : undefined);
  const ofKind = (kind: ChatAttachment['kind']) => media.filter((file) => file.kind === kind);
  const pictures = media.filter(isVisual);
  const round = pictures.length === 1 && pictures[0]?.round ? pictures[0] : null;
  const sizes = tileSizes(pictures);
  return (
    <View style={styles.column}>
      {round ? (
        <RoundBubble m={round} isSeen={isSeen} progress={progressOf(round)} onLongPress={onLongPress} />
      ) : null}
      {pictures.length && !round ? (
        <View style={styles.grid}>
          {pictures.map((file, i) => (
            <Tile
              key={keyOf(file, i)}
              file={file}
              size={sizes[i]!}
              progress={progressOf(file)}
              onPress={() => onOpen(i)}
              onLongPress={onLongPress}
            />
          ))}
        </View>
      ) : null}
      {ofKind('voice').map((file, i) => (
        <VoiceBubble key={keyOf(file, i)} m={file} mine={mine} progress={progressOf(file)} />
      ))}
      {ofKind('file').map((file, i) => (
        <FileRow
          key={keyOf(file, i)}
          file={file}
          mine={mine}
          isUploading={progressOf(file) !== undefined}
          onLongPress={onLongPress}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: 6, marginBottom: 4 },
  // A point to spare: on a screen whose pixels do not divide the sizes, the second tile of a row would wrap.
  grid: { width: MEDIA_WIDTH + 1, marginRight: -1, flexDirection: 'row', flexWrap: 'wrap', gap: TILE_GAP },
});
