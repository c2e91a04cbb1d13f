/*
 * Draws an attached document as a row with an icon, its title and a line for its state or size. A
 * tap hands the file to `fileActions`, which offers to open or share it; the row itself keeps no
 * state.
 */
import { StyleSheet, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { Icon } from '@/ui/Icon';
import { Column } from '@/ui/layout';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { fileSizeLabel } from '../attachments/labels';
import { LONG_PRESS_MS, ON_OWN, ON_OWN_MUTED } from '../bubbleLook';
import { fileActions, titleOf } from './saving';
import { type ShownFile } from './shownFile';
import { MEDIA_WIDTH } from './tiles';

/**
 * `isUploading` holds from the first progress value on, 0 included, because ChatMedia tests it
 * against undefined.
 */
type FileRowProps = { file: ShownFile; mine: boolean; isUploading: boolean; onLongPress?: () => void };

/** A document inside a bubble. */
export function FileRow({ file, mine, isUploading, onLongPress }: FileRowProps) {
  const mark = mine ? ON_OWN : C.onAcc;
  // The row is disabled during the upload and while the file has no address to open. The second
  // line shows the upload first, then the size, and falls back to an invitation to open when the
  // size gives no label.
  return (
    <Pressable
      role="button"
      aria-label={`Файл ${titleOf(file)}: открыть или сохранить`}
      disabled={isUploading || !file.url}
      onPress={() => fileActions(file)}
      onLongPress={onLongPress}
      delayLongPress={LONG_PRESS_MS}
      style={styles.row}
    >
      <View style={[styles.icon, mine && styles.ownIcon]}>
        {isUploading ? <Spinner color={mark} /> : <Icon name="document-text" size={20} color={mark} />}
      </View>
      <Column grow gap={1}>
        <Txt weight="700" lines={1} color={mine ? ON_OWN : C.text}>
          {titleOf(file)}
        </Txt>
        <Txt kind="note" color={mine ? ON_OWN_MUTED : C.mu}>
          {isUploading ? 'Отправка…' : fileSizeLabel(file.size) || 'Открыть'}
        </Txt>
      </Column>
    </Pressable>
  );
}

/**
 * `maxWidth` lets the row shrink inside a parent that is narrower than the media column.
 */
const styles = StyleSheet.create({
  row: {
    width: MEDIA_WIDTH,
    maxWidth: '100%',
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
  },
  icon: {
    width: 40,
    height: 40,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: C.acc,
  },
  ownIcon: { backgroundColor: 'rgba(255,255,255,0.22)' },
});
